#include "engine/program/program.h"

#include <chrono>
#include <csignal>

#include "engine/assets/assets.h"
#include "engine/base/json.h"
#include "engine/base/random.h"
#include "engine/contacts/contacts.h"
#include "engine/draw/raster.h"
#include "engine/effects/recipes.h"
#include "engine/motion/skeletons.h"
#include "engine/motion/stage.h"
#include "engine/services/pointers.h"
#include "engine/sound/sound.h"
#include "engine/sound/standstill.h"
#include "engine/widgets/camera.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/input.h"

namespace Engine {

namespace {

volatile std::sig_atomic_t asked = 0;

Settings ReadSettings(const Program::Options& options) {
  const std::filesystem::path folder = Folders::Of(options.name).config, file = folder / "settings.json";
  std::error_code none;  // who looks for it finds it there
  std::filesystem::create_directories(folder, none);
  return Settings(std::filesystem::exists(file) ? file : std::filesystem::path(), options.name);
}

// What the desktop shows for the window.
Bitmap Icon(Graphics& graphics) {
  Bitmap icon(64, 64);
  const bool always = std::exchange(graphics.pictures.always, true);  // there is no later
  if (Picture lantern = graphics.pictures.Find("screens/board_trail_lantern_on")) {
    DrawList list(graphics.pictures);
    const Rect box = graphics.pictures.Box(lantern);
    const float k = 64 / std::max(box.w, box.h);
    list.Draw(lantern, {32 - box.w * k / 2, 32 - box.h * k / 2, box.w * k, box.h * k});
    Rasterise(list, graphics.stamps, icon);
  }
  graphics.pictures.always = always;
  return icon;
}

// There is room for home, whose map alone is as large as eight screens, and for the rooms round it.
void FitTo(Vec2 size, Stamps& stamps) {
  Glass::Set(size);
  constexpr std::size_t MB = std::size_t(1) << 20, screens = 36;
  stamps.budget = std::clamp(screens * std::size_t(size.x * size.y) * sizeof(Pixel), 96 * MB, 512 * MB);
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
  if (!headless) window.SetIcon(Icon(graphics));
  Contacts::SetLayers(Json::Read((Assets::Folder() / "layers.json").string()));
  Skeletons::Open((Assets::Folder() / "Skeletons").string());
  Effects::Recipes::Open((Assets::Folder() / "Effects").string());
  Sound::Open((Assets::Folder() / "Sounds").string(), !headless);
  widgets.playSound = [](std::string_view sound) { Sound::Play(sound); };
  FitTo(window.Size(), graphics.stamps);
  Input::Reset();
  Input::SetWindow(&window);
  if (!headless) Input::ExpectTouches(HasOnlyTouchScreen());
  Frame::At(Moment::Input, [this] {
    std::vector<InputEvent> events = window.Poll();
    for (const InputEvent& event : events) {
      if (event.kind == InputEvent::Kind::Resized) FitTo(event.at, graphics.stamps);
      if (event.kind == InputEvent::Kind::Hidden) Sound::SetPaused(true);
      if (event.kind == InputEvent::Kind::Resized) Sound::SetPaused(false);  // it is shown again
      if (event.kind == InputEvent::Kind::Quit) asked = 1;
      if (event.kind == InputEvent::Kind::KeyDown && event.text == "F11" && !event.repeated)
        window.SetFullScreen(!window.FullScreen());
    }
    Input::Feed(events);
  });
  Frame::At(Moment::Answers, [this] { platform.Deliver(Time::RealDelta()); });
  Frame::At(Moment::Draw, [this] {
    Sound::StopTime(Time::Scale() == 0);
    Sound::Update(Time::RealDelta());
    if (!headless) Draw();
  });
}

Program::~Program() {
  Input::SetWindow(nullptr);
  Sound::Close();
}

std::size_t Program::List(DrawList& list, bool halvesWorld) {
  list.Clear();
  list.Fill({0, 0, Glass::Size().x, Glass::Size().y}, {0, 0, 0});
  const Vec2 size = Glass::Size();
  const Edges unsafe = Glass::Unsafe();
  if (halvesWorld) Glass::Set(size / 2);  // so that everything is drawn at just that size
  if (Camera* camera = Camera::OfWorld()) Stage::Draw(list, camera->Lens());
  const std::size_t ofWorld = list.Commands().size();
  if (halvesWorld) Glass::Set(size, unsafe);
  Canvas::DrawAll(list);
  return ofWorld;
}

void Program::Draw() {
  const bool halves = window.HalvesWorld();
  const std::size_t ofWorld = List(list, halves);
  window.Show(list, halves ? ofWorld : 0);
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
  Random::Surprise();
  while (!Frame::HasQuit()) Turn();
}

}  // namespace Engine
