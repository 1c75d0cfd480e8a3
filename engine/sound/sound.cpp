#include "engine/sound/sound.h"

#include <SDL.h>

#include <atomic>

#include "engine/base/guard.h"
#include "engine/base/json.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/sound/from.h"
#include "engine/sound/limiter.h"
#include "engine/sound/names.h"
#include "engine/sound/recorder.h"
#include "engine/sound/renderer.h"
#include "engine/sound/standstill.h"

namespace Engine::Sound {

namespace {

// The build puts them beside the program.
std::string Recordings() {
  std::error_code none;
  return (std::filesystem::read_symlink("/proc/self/exe", none).parent_path() / "recorded").string();
}

// What exists only where something can be heard or is recorded.
struct Device {
  explicit Device(const std::string& folder) : renderer(folder, Recordings()) {}

  void Open() {
    SDL_AudioSpec wanted{};
    wanted.freq = Synth::sampleRate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = 1024;
    wanted.userdata = this;
    wanted.callback = [](void* device, Uint8* out, int size) {
      const std::span<float> block(reinterpret_cast<float*>(out), std::size_t(size) / sizeof(float));
      static_cast<Device*>(device)->Mix(block);
    };
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) id = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    if (id) SDL_PauseAudioDevice(id, 0);
  }
  ~Device() {
    if (id) SDL_CloseAudioDevice(id);
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
  }

  void Mix(std::span<float> block) {
    const float next = isPaused ? 0 : 1, before = std::exchange(level, next);
    if (before == 0 && next == 0) {
      std::ranges::fill(block, 0.f);
      return;
    }
    mixer.Mix(block);
    limiter.Run(block);
    if (before == next) return;
    for (std::size_t i = 0; i < block.size(); i++)
      block[i] *= std::lerp(before, next, float(i / 2) / float(block.size() / 2));
  }

  Mixer mixer;
  Limiter limiter;
  Renderer renderer;
  std::atomic<bool> isPaused = false;
  float level = 1;  // at the end of the last block
  SDL_AudioDeviceID id = 0;
};

// Sounds of one kind in a battle, which together would become a wall.
struct Crowd {
  double last = -1;
  std::string_view recipe{};  // that it played last
  float heard = 0;            // how many of late
};

struct Player {
  std::string folder;
  Names names;
  std::unique_ptr<Device> device;
  std::unique_ptr<Recorder> recorder;
  std::string recorded = "{}";  // what the last one found
  double unheard = 0;           // frames that are still to be mixed, without a device
  std::map<std::string, std::array<double, 3>, std::less<>> starts;  // the last ones of each recipe
  std::map<std::string, Crowd, std::less<>> crowds;
  Crowd everybody;  // all of them together
  double now = 1;
  float soundVolume = 1, musicVolume = 1;
  bool timeStands = false, isPaused = false;
  int lastId = 0;
};

std::optional<Player> player;
float side = 0;  // where battle sounds come from
std::map<int, std::function<void(const Request&)>> listeners;

Player& Get() { return player ? *player : player.emplace(); }

// Calls this with the mixer when there is one.
template <class Action>
void Tell(Action action) {
  if (player && player->device) action(player->device->mixer);
}

// The recipe of a name; empty when nothing is to play.
std::string_view Ask(Request::Kind kind, std::string_view name, float volume) {
  if (name.empty()) return {};
  const Names& names = Get().names;
  Request request{kind, name, names.Recipe(name), volume};
  auto present = listeners;
  for (auto& [id, hear] : present) hear(request);
  if (request.recipe.empty() && !names.Lines().empty())
    Log::Once(Log::Level::Warning, "no sound is called " + std::string(name));
  return request.recipe;
}

// Many at once would only be loud.
bool TakeTurn(std::string_view recipe) {
  Player& player = Get();
  auto starts = player.starts.find(recipe);
  if (starts == player.starts.end()) starts = player.starts.emplace(recipe, std::array<double, 3>{}).first;
  double& oldest = *std::ranges::min_element(starts->second);
  if (player.now - oldest < 0.1) return false;
  oldest = player.now;
  return true;
}

Crowd& CrowdOf(std::string_view recipe) {
  std::string_view kind = Names::Kind(recipe);
  auto& crowds = Get().crowds;
  auto found = crowds.find(kind);
  return found != crowds.end() ? found->second : crowds.emplace(kind, Crowd()).first->second;
}

// The more of its kind are heard already, the softer the next one is. None when it would only double the last.
float TakeTurn(Crowd& crowd) {
  const double passed = Get().now - crowd.last;
  if (crowd.last >= 0 && passed < 0.1) return 0;
  crowd.last = Get().now;
  crowd.heard *= float(std::exp(-passed / 0.6));
  return 1 / (1 + 0.35f * crowd.heard++);
}

// What all sounds of a battle are turned down by, so that a large one is hardly louder than a small one.
float ShareInAll() {
  constexpr float few = 4, many = 10, most = 3;  // heard at once; dB
  Crowd& all = Get().everybody;
  all.heard *= float(std::exp((std::exchange(all.last, Get().now) - Get().now) / 0.6));
  const float over = std::clamp((all.heard++ - few) / (many - few), 0.f, 1.f);
  return std::pow(10.0f, -most * over / 20);
}

ClipRef Clip(std::string_view recipe) {
  Player& player = Get();
  ClipRef clip = player.device->renderer.Get(recipe);
  if (!player.device->id) clip->ready.wait(false);  // a recording's time stands still meanwhile
  return clip;
}

int Start(std::string_view recipe, float volume, bool loops, float speed = 1, float from = 0) {
  Player& player = Get();
  int id = ++player.lastId;
  if (player.isPaused && !loops) return id;  // it would be over by the time that somebody listens
  if (player.recorder) player.recorder->Start(recipe);
  if (!player.device) return id;
  if (loops && recipe.starts_with("battle/"))
    player.device->mixer.PlayInTime(id, Clip(recipe), volume);
  else
    player.device->mixer.Play(id, Clip(recipe), volume, loops, speed, from);
  return id;
}

}  // namespace

void Open(const std::string& folder, bool useDevice) {
  Close();
  Player& player = Get();
  player.folder = folder;
  try {
    player.names = Names(folder + "/names.json");
  } catch (const FileError& error) {
    Log::Error(error.what());
  }
  if (!useDevice) return;
  player.device = std::make_unique<Device>(folder);
  player.device->Open();
  if (!player.device->id) {
    Log::Warning(std::string("no sound: ") + SDL_GetError());
    player.device.reset();
    return;
  }
  // Music and ambience are long and rarely wanted at once.
  for (const Names::Line& line : player.names.Lines())
    for (const std::string& recipe : line.recipes)
      if (!recipe.starts_with("music/") && !recipe.starts_with("ambience/")) player.device->renderer.Prepare(recipe);
}

void Close() {
  if (player && player->recorder) Guarded(nullptr, [] { Record(""); });  // a script may end while it records
  player.reset();
}

void Update(float realSeconds) {
  Player& player = Get();
  player.now += realSeconds;
  if (!player.device) return;
  for (const std::string& fault : player.device->renderer.TakeFaults()) Log::Error(fault);
  if (player.device->id) return;
  player.unheard += realSeconds * double(Synth::sampleRate);
  std::vector<float> block(2 * std::size_t(player.unheard));
  player.unheard -= double(block.size() / 2);
  player.device->Mix(block);
  if (player.recorder) player.recorder->Hear(block);
}

void StopTime(bool stands) {
  if (std::exchange(Get().timeStands, stands) != stands) Tell([stands](Mixer& mixer) { mixer.StopTime(stands); });
}

void SetPaused(bool paused) {
  Get().isPaused = paused;
  if (player->device) player->device->isPaused = paused;
}

void Record(const std::string& file) {
  Player& player = Get();
  if (player.recorder) {
    player.recorded = player.recorder->Figures();
    std::exchange(player.recorder, nullptr)->End();
  }
  if (file.empty()) return;
  player.recorder = std::make_unique<Recorder>(file);
  if (player.device && !player.device->id) return;
  player.device = std::make_unique<Device>(player.folder);
  player.device->mixer.SetVolumes(player.soundVolume, player.musicVolume);
  player.device->mixer.StopTime(player.timeStands);
  player.device->isPaused = player.isPaused;
}

std::string Recorded() { return Get().recorder ? Get().recorder->Figures() : Get().recorded; }

bool Exists(std::string_view name) { return !Get().names.Recipe(name).empty(); }

std::string At(std::string_view place, const std::string& name) {
  const std::string there = std::string(place) + "/" + name;
  return Exists(there) ? there : name;
}

int Play(std::string_view name, float volume) {
  std::string_view recipe = Ask(Request::Kind::Once, name, volume);
  if (recipe.empty()) return 0;
  const bool warns = recipe.starts_with("warnings/");
  if (!warns && !recipe.starts_with("battle/")) return TakeTurn(recipe) ? Start(recipe, volume, false) : 0;
  Crowd& crowd = CrowdOf(recipe);
  float share = TakeTurn(crowd);
  if (share == 0) return 0;
  if (!warns) share *= ShareInAll();
  if (recipe == crowd.recipe) recipe = Get().names.Recipe(name, recipe);
  crowd.recipe = recipe;
  // No two blows sound the same.
  Random& chance = Random::Looks();
  const float louder = std::pow(10.0f, chance.Float(-1.5f, 1.5f) / 20), speed = chance.Float(0.92f, 1.08f);
  return Start(recipe, volume * share * louder, false, speed, side);
}

int PlayLoop(std::string_view name, float volume) {
  std::string_view recipe = Ask(Request::Kind::Loop, name, volume);
  return recipe.empty() ? 0 : Start(recipe, volume, true);
}

void Stop(int id) {
  Tell([&](Mixer& mixer) { mixer.Stop(id); });
}

void PlayMusic(std::string_view name, float volume, bool keptAcrossScenes) {
  std::string_view recipe = Ask(Request::Kind::Music, name, volume);
  if (recipe.empty()) return;
  Tell([&](Mixer& mixer) { mixer.PlayMusic(Clip(recipe), volume, keptAcrossScenes); });
}

void StopLoopsOfScene() {
  Tell([](Mixer& mixer) { mixer.StopLoopsOfScene(); });
}

float MusicVolume() { return Get().musicVolume; }

void SetSoundVolume(float volume) {
  Get().soundVolume = std::max(0.0f, volume);
  Tell([](Mixer& mixer) { mixer.SetVolumes(player->soundVolume, player->musicVolume); });
}

void SetMusicVolume(float volume) {
  Get().musicVolume = std::max(0.0f, volume);
  Tell([](Mixer& mixer) { mixer.SetVolumes(player->soundVolume, player->musicVolume); });
}

From::From(float wanted) : before(std::exchange(side, std::clamp(wanted, -1.f, 1.f))) {}

From::~From() { side = before; }

Listener::Listener(std::function<void(const Request&)> hear) {
  static int lastId = 0;
  listeners[id = ++lastId] = std::move(hear);
}

Listener::~Listener() { listeners.erase(id); }

}  // namespace Engine::Sound
