#include "engine/time/frame.h"

#include "engine/base/guard.h"
#include "engine/base/silence.h"
#include "engine/events/events.h"
#include "engine/object/pool.h"
#include "engine/object/scene_object.h"
#include "engine/object/scenes.h"
#include "engine/time/routine.h"
#include "engine/time/tween.h"

namespace Engine {

// Components that are called together, by their order number. Leaving is a hole that the next pass closes.
class CallList {
 public:
  explicit CallList(int which) : which(which) {}

  void Join(Component& one) {
    Row& row = rows[one.kind->order];
    one.places[which] = int(row.all.size());
    row.all.push_back(&one);
  }
  void Leave(Component& one) {
    Row& row = rows[one.kind->order];
    row.all[std::size_t(one.places[which])] = nullptr;
    row.holes++;
    one.places[which] = -1;
  }
  void Call(void (Component::*callback)()) {
    for (auto& [order, row] : rows) {
      if (row.holes) Close(row);
      for (std::size_t i = 0, end = row.all.size(); i < end; i++) {
        Component* one = row.all[i];
        if (one && one->started) Guarded(one, [&] { (one->*callback)(); });
      }
    }
  }

 private:
  struct Row {
    std::vector<Component*> all;
    int holes = 0;
  };

  void Close(Row& row) {
    std::erase(row.all, nullptr);
    for (std::size_t i = 0; i < row.all.size(); i++) row.all[i]->places[which] = int(i);
    row.holes = 0;
  }

  int which;
  std::map<int, Row> rows;
};

namespace {

struct Clock {
  float scale = 1, delta = 0, realDelta = 0;
  double now = 0, realNow = 0, steps = 0;
  std::uint32_t frame = 0;
};

struct Loop {
  CallList physics{0}, updates{1}, lateUpdates{2};
  std::vector<Component*> waiting;  // for their start
  std::vector<Tracked*> gone;
  std::vector<std::function<void()>> acts[std::size_t(Moment::count)];
  bool inTurn = false, quitAsked = false, quit = false;
};

Clock theClock;
std::unique_ptr<Loop> loop;

}  // namespace

float Time::Delta() { return theClock.delta; }
float Time::RealDelta() { return theClock.realDelta; }
double Time::Now() { return theClock.now; }
double Time::RealNow() { return theClock.realNow; }
std::uint32_t Time::Frame() { return theClock.frame; }
float Time::Scale() { return theClock.scale; }
void Time::SetScale(float scale) { theClock.scale = std::max(scale, 0.f); }

Frame::World::World() {
  if (loop) throw std::logic_error("there is a world already");
  theClock = {};
  loop = std::make_unique<Loop>();
  Scenes::Begin();
}

Frame::World::~World() {
  Silence silence;
  loop->quit = true;
  Routines::StopAll();
  Scenes::End();
  Routines::StopAll();
  Tweens::Clear();
  Events::Clear();
  FreeGone();
  loop.reset();
}

void Frame::At(Moment moment, std::function<void()> act) { loop->acts[std::size_t(moment)].push_back(std::move(act)); }

void Frame::Call(Moment moment) {
  auto& acts = loop->acts[std::size_t(moment)];
  for (std::size_t i = 0; i < acts.size(); i++) Guarded(nullptr, acts[i]);
}

void Frame::Run(float realDelta) {
  if (loop->quit) return;
  loop->inTurn = true;
  Clock& clock = theClock;
  clock.frame++;
  clock.realDelta = std::clamp(realDelta, 0.f, Time::longest);
  clock.delta = clock.realDelta * clock.scale;
  clock.now += clock.delta;
  clock.realNow += clock.realDelta;

  clock.steps += clock.delta / double(Time::step);
  for (; clock.steps > 1 - 1e-6; clock.steps--) {
    StartWaiting();
    loop->physics.Call(&Component::OnPhysicsStep);
    StartWaiting();
    Routines::BeginPhysicsStep();
    Call(Moment::Contacts);
    Routines::EndPhysicsStep();
  }
  clock.steps = std::max(clock.steps, 0.0);

  Call(Moment::Input);
  StartWaiting();
  Scenes::TellLoaded();
  StartWaiting();
  loop->updates.Call(&Component::OnUpdate);
  Pool::DespawnWhatIsDue();
  Events::EmitWhatIsDue();
  Routines::ResumeWhatIsDue();
  Tweens::Advance();
  Call(Moment::Skeletons);
  loop->lateUpdates.Call(&Component::OnLateUpdate);
  Call(Moment::Answers);
  Call(Moment::Draw);
  Routines::EndFrame();
  FreeGone();
  // So a scene goes the same way whenever it begins.
  if (!loop->quitAsked && Scenes::LoadWhatIsDue()) clock.steps = 0;
  Call(Moment::EndOfFrame);
  FreeGone();
  loop->inTurn = false;
  if (loop->quitAsked) Quit();
}

void Frame::Quit() {
  if (loop->inTurn || loop->quit) return void(loop->quitAsked = true);
  loop->inTurn = true;  // who asks again while he hears of it is heard already
  for (SceneObject* root : {&Scenes::Root(), &Scenes::Persistent()})
    for (Component* one : root->GetAllInChildren<Component>(Search::All))
      if (one->created) Guarded(one, [&] { one->OnQuit(); });
  Events::EmitAllPending();
  Call(Moment::Quit);
  loop->quit = true;
}

bool Frame::HasQuit() { return loop && loop->quit; }

void Frame::Join(Component& one) {
  if (one.kind->calls & ComponentKind::PhysicsSteps) loop->physics.Join(one);
  if (one.kind->calls & ComponentKind::Updates) loop->updates.Join(one);
  if (one.kind->calls & ComponentKind::LateUpdates) loop->lateUpdates.Join(one);
  if (one.started || one.waitsForStart) return;
  one.waitsForStart = true;
  loop->waiting.push_back(&one);
}

void Frame::Leave(Component& one) {
  if (one.kind->calls & ComponentKind::PhysicsSteps) loop->physics.Leave(one);
  if (one.kind->calls & ComponentKind::Updates) loop->updates.Leave(one);
  if (one.kind->calls & ComponentKind::LateUpdates) loop->lateUpdates.Leave(one);
}

void Frame::StartWaiting() {
  while (!loop->waiting.empty()) {
    auto batch = std::exchange(loop->waiting, {});
    for (Component* one : batch) {
      one->waitsForStart = false;
      if (!one->on || one->started) continue;
      one->started = true;
      Guarded(one, [&] { one->OnStart(); });
    }
  }
}

void Frame::FreeLater(Tracked& doomed) { loop->gone.push_back(&doomed); }

void Frame::FreeGone() {
  if (loop->gone.empty()) return;
  std::erase_if(loop->waiting, [](Component* one) { return one->gone; });
  while (!loop->gone.empty())
    for (Tracked* doomed : std::exchange(loop->gone, {})) delete doomed;
}

}  // namespace Engine
