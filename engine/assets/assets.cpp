#include "engine/assets/assets.h"

#include "engine/base/json.h"
#include "engine/base/log.h"
#include "engine/object/template.h"

namespace Engine {

namespace {

struct State {
  std::filesystem::path folder;
  std::unordered_map<std::string, std::filesystem::path> files;  // by their path in lower case
  std::unordered_map<std::string, std::unique_ptr<Template>> templates;
  std::vector<Assets::Source> sources;
};

State& Get() {
  static State& state = *new State;
  return state;
}

std::string Lower(std::string_view text) {
  std::string lower(text);
  for (char& c : lower)
    if (c >= 'A' && c <= 'Z') c = char(c + 32);
  return lower;
}

const Template* Look(std::string_view path) {
  State& state = Get();
  std::string key = Lower(path);
  if (auto known = state.templates.find(key); known != state.templates.end()) return known->second.get();
  std::unique_ptr<Template> found;
  try {
    if (auto file = Assets::Find(path); !file.empty()) found = Template::Read(Json::Read(file.string()));
    for (std::size_t i = 0; i < state.sources.size() && !found; i++) found = state.sources[i](std::string(path));
  } catch (const std::exception& error) {
    Log::Error(error.what());
    found.reset();
  }
  return (state.templates[key] = std::move(found)).get();
}

}  // namespace

std::uint32_t Assets::changes = 1;

const std::filesystem::path& Assets::Folder() {
  State& state = Get();
  if (!state.folder.empty()) return state.folder;
  std::error_code none;
  std::filesystem::path above = std::filesystem::read_symlink("/proc/self/exe", none).parent_path();
  while (!std::filesystem::is_directory(above / "assets", none) && above != above.root_path())
    above = above.parent_path();
  return state.folder = above / "assets";
}

void Assets::Open(std::filesystem::path folder) {
  changes++;
  Get().folder = std::move(folder);
  Get().files.clear();
  Get().templates.clear();
}

std::filesystem::path Assets::Find(std::string_view path, std::string_view ending) {
  State& state = Get();
  if (state.files.empty()) {
    std::error_code none;
    std::size_t skip = Folder().string().size() + 1;
    for (auto& entry : std::filesystem::recursive_directory_iterator(Folder(), none))
      if (entry.is_regular_file()) state.files[Lower(entry.path().string().substr(skip))] = entry.path();
  }
  auto found = state.files.find(Lower(path) + std::string(ending));
  return found == state.files.end() ? std::filesystem::path() : found->second;
}

const Template* Assets::FindTemplate(std::string_view path) {
  const Template* found = Look(path);
  if (!found) Log::Once(Log::Level::Warning, "no asset \"" + std::string(path) + "\"");
  return found;
}

const Template& Assets::GetTemplate(std::string_view path) {
  if (const Template* found = Look(path)) return *found;
  throw std::out_of_range("no asset \"" + std::string(path) + "\"");
}

bool Assets::HasTemplate(std::string_view path) { return Look(path) != nullptr; }

void Assets::AddSource(Source source) {
  changes++;
  Get().sources.push_back(std::move(source));
}

void Assets::Close() {
  changes++;
  Get().templates.clear();
  Get().sources.clear();
}

const Template* TemplateLink::Find() const {
  if (since == Assets::changes) return found;
  found = path.empty() ? nullptr : Assets::FindTemplate(path);
  since = Assets::changes;  // also when it is missing
  return found;
}

}  // namespace Engine
