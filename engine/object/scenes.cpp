#include "engine/object/scenes.h"

#include <deque>

#include "engine/base/guard.h"
#include "engine/base/log.h"
#include "engine/object/pool.h"
#include "engine/sound/sound.h"
#include "engine/time/frame.h"

namespace Engine {

namespace {

struct Request {
  std::string name;
  std::function<void()> done;
};

struct Stage {
  std::map<std::string, Scenes::Build> builders;
  SceneObject *scene = nullptr, *persistent = nullptr;
  std::string current;
  std::deque<Request> due;
  std::vector<std::function<void()>> loaded;
};

Stage stage;

}  // namespace

void Scenes::Define(const std::string& name, Build build) { stage.builders[name] = std::move(build); }
bool Scenes::IsDefined(const std::string& name) { return stage.builders.contains(name); }
const std::string& Scenes::Current() { return stage.current; }
SceneObject& Scenes::Root() { return *stage.scene; }
SceneObject& Scenes::Persistent() { return *stage.persistent; }

void Scenes::Load(const std::string& name, std::function<void()> done) {
  if (!IsDefined(name)) throw std::invalid_argument("no scene \"" + name + "\"");
  stage.due.push_back({name, std::move(done)});
}

SceneObject* Scenes::FindObject(std::string_view name) {
  SceneObject* found = Root().Child(name, Search::Active);
  return found ? found : Persistent().Child(name, Search::Active);
}

void Scenes::Begin() {
  for (SceneObject** root : {&stage.scene, &stage.persistent}) {
    *root = new SceneObject(root == &stage.scene ? "scene" : "persistent");
    (*root)->isRoot = (*root)->active = true;
  }
}

void Scenes::End() {
  stage.due.clear();
  stage.loaded.clear();
  // Who goes may still look round, or make something.
  auto* nothing = new SceneObject("nothing");
  SceneObject *scene = std::exchange(stage.scene, nothing), *persistent = std::exchange(stage.persistent, nothing);
  Empty(scene);
  Pool::DropScene();
  Empty(persistent);
  Pool::DropAll();
  Empty(nothing);
  stage = {};
}

void Scenes::Empty(SceneObject*& root) {
  // Everything is switched off before anything is destroyed, so that no callback meets a half-dead neighbour.
  root->isRoot = false;
  root->Refresh();
  root->Destroy();
  Frame::FreeGone();
  root = nullptr;
}

bool Scenes::LoadWhatIsDue() {
  if (stage.due.empty()) return false;
  Request next = std::move(stage.due.front());
  stage.due.pop_front();
  auto* fresh = new SceneObject(next.name);
  SceneObject* old = std::exchange(stage.scene, fresh);  // what dying objects still make must not be lost
  Empty(old);
  Pool::DropScene();
  Sound::StopLoopsOfScene();
  fresh->isRoot = true;
  stage.current = next.name;
  fresh->active = false;
  fresh->Refresh();
  Guarded(fresh, [&] { stage.builders.at(next.name)(*fresh); });
  stage.loaded.push_back(next.done ? std::move(next.done) : [] {});
  return true;
}

void Scenes::TellLoaded() {
  for (auto& done : std::exchange(stage.loaded, {})) Guarded(stage.scene, done);
}

}  // namespace Engine
