#include "engine/program/program.h"

#include <chrono>
#include <csignal>

#include "engine/assets/assets.h"
#include "engine/base/json.h"
#include "engine/contacts/contacts.h"
#include "engine/effects/recipes.h"
#include "engine/motion/skeletons.h"
#include "engine/motion/stage.h"
#include "engine/sound/sound.h"
#include "engine/widgets/camera.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/input.h"

namespace Engine {

namespace {

volatile std::sig_atomic_t asked = 0;

Settings ReadSettings(const Program::Options& options) {
  std::filesystem::path file = Folders::Of(options.name).config / "settings.json";
  return Settings(std::filesystem::exists(file) ? file : std::filesystem::path(), options.name);
}

}  // namespace

Program::Program(const Options& options)
    : platform(ReadSettings(options), Folders::Of(options.name)),
      graphics(Assets::Folder().string()),
      window({.title = options.title, .headless = options.headless}, graphics.pictures, graphics.stamps),
      widgets(graphics),
      layouts((Assets::Folder() / "Layouts").string()),
      list(graphics.pictures),
      headless(options.headless) {
  for (int signal : {SIGTERM, SIGINT, SIGHUP}) std::signal(signal, [](int) { asked = 1; });
  Contacts::SetLayers(Json::Read((Assets::Folder() / "layers.json").string()));
  Skeletons::Open((Assets::Folder() / "Skeletons").string());
  Effects::Recipes::Open((Assets::Folder() / "Effects").string());
  Sound::Open((Assets::Folder() / "Sounds").string(), !headless);
  widgets.playSound = [](std::string_view sound) { Sound::Play(sound); };
  Glass::Set(window.Size());
  Input::Reset();
  Input::SetWindow(&window);
  Frame::At(Moment::Input, [this] {
    std::vector<InputEvent> events = window.Poll();
    for (const InputEvent& event : events) {
      if (event.kind == InputEvent::Kind::Resized) Glass::Set(event.at);
      if (event.kind == InputEvent::Kind::Quit) asked = 1;
    }
    Input::Feed(events);
  });
  Frame::At(Moment::Answers, [this] { platform.Deliver(Time::RealDelta()); });
  Frame::At(Moment::Draw, [this] {
    Sound::Update(Time::RealDelta());
    if (!headless) Draw();
  });
}

Program::~Program() {
  Input::SetWindow(nullptr);
  Sound::Close();
}

void Program::Draw() {
  list.Clear();
  list.Fill({0, 0, Glass::Size().x, Glass::Size().y}, {0, 0, 0, 1});
  if (Camera* camera = Camera::OfWorld()) Stage::Draw(list, camera->Lens());
  Canvas::DrawAll(list);
  window.Show(list);
}

bool Program::SavePicture(const std::string& file) {
  Draw();
  return window.Save(file);
}

void Program::Step(float realDelta) {
  if (asked) Frame::Quit();
  Frame::Run(realDelta);
}

void Program::Turn() {
  auto now = std::chrono::steady_clock::now();
  Step(std::chrono::duration<float>(now - std::exchange(last, now)).count());
}

void Program::Run() {
  while (!Frame::HasQuit()) Turn();
}

}  // namespace Engine
