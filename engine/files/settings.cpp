#include "engine/files/settings.h"

#include <cstdlib>

namespace Engine {

Settings::Settings(const std::string& path, std::string_view program) : program(program) {
  if (!std::filesystem::exists(path)) return;
  file = Json::Read(path);
  if (!file.IsObject()) file.Fail("expected an object");
}

std::string Settings::VariableOf(std::string_view name) const {
  std::string variable = program + '_' + std::string(name);
  for (char& c : variable) c = c == '.' ? '_' : c >= 'a' && c <= 'z' ? char(c - 'a' + 'A') : c;
  return variable;
}

Json Settings::InFile(std::string_view name) const {
  std::size_t dot = name.find('.');
  Json found = file[name.substr(0, dot)];
  for (; dot != name.npos; found = found[name.substr(0, dot)]) name.remove_prefix(dot + 1), dot = name.find('.');
  return found.IsNull() ? Json() : found;
}

Json Settings::Find(std::string_view name) const {
  std::string variable = VariableOf(name);
  const char* value = std::getenv(variable.c_str());
  return value ? Json::Parse(value, variable) : InFile(name);
}

std::string Settings::Text(std::string_view name, std::string_view none) const {
  const char* value = std::getenv(VariableOf(name).c_str());
  return value ? value : InFile(name).Text(none);
}

int Settings::Int(std::string_view name, int none) const { return Find(name).Int(none); }

bool Settings::Flag(std::string_view name, bool none) const {
  Json found = Find(name);
  return found.IsNumber() ? found.Int() != 0 : found.Bool(none);
}

std::vector<std::string> Settings::Texts(std::string_view name) const {
  std::vector<std::string> texts;
  for (auto [key, value] : Find(name)) texts.push_back(value.Text());
  return texts;
}

}  // namespace Engine
