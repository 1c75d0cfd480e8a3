#include "engine/files/preferences.h"

#include <charconv>

namespace Engine {

namespace {

template <class T>
T Read(std::string_view text, T none) {
  T value;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  return error == std::errc() && end == text.data() + text.size() ? value : none;
}

template <class T>
std::string Write(T value) {
  char text[32];
  return {text, std::to_chars(text, text + sizeof text, value).ptr};
}

}  // namespace

Preferences::Preferences(std::filesystem::path file, std::shared_ptr<InstallKey> installKey)
    : key(installKey->Text()), store(std::move(file), [installKey] { installKey->Keep(); }) {
  store.Load(key);
}

int Preferences::Int(std::string_view name, int none) const { return Read(store.Get(name), none); }
float Preferences::Float(std::string_view name, float none) const { return Read(store.Get(name), none); }
std::string Preferences::Text(std::string_view name, std::string_view none) const {
  return std::string(Has(name) ? store.Get(name) : none);
}

void Preferences::Set(std::string_view name, int value) { Set(name, Write(value)); }
void Preferences::Set(std::string_view name, float value) { Set(name, Write(value)); }
void Preferences::Set(std::string_view name, std::string_view value) {
  store.Put(name, std::string(value));
  Save();
}

void Preferences::Delete(std::string_view name) {
  store.Remove(name);
  Save();
}

}  // namespace Engine
