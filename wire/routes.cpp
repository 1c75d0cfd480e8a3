#include "wire/routes.h"

#include <cstdlib>

#include "engine/record/record_json.h"
#include "wire/codec.h"

namespace Wire {

std::vector<const Route*>& AllRoutes() {
  static std::vector<const Route*> all;
  return all;
}

std::string Signature(const Route& route, const Fields& fields, std::string_view key) {
  auto value = [&](std::string_view name) {
    auto found = fields.find(name);
    return found == fields.end() ? std::string() : found->second;
  };
  auto number = [&](std::string_view name) { return std::strtoull(value(name).c_str(), nullptr, 10); };
  std::string text;
  for (std::string_view name : route.isSigned) {
    if (name == normalCode) {
      text += NormalCode(value("code"));
    } else if (name == timeAndVersion) {
      text += std::to_string(std::int64_t(number("created_time") + number("api_version")));
    } else {
      text += value(name);
    }
  }
  return SecurityHelper::HashHelper::HashSHA256(text.append(key));
}

void PackMetadata(Fields& fields) {
  const CorvelSaveLoad::SaveMetadata data{std::atoi(fields["snapshot_type"].c_str()),
                                          fields["description"],
                                          fields["game_version"],
                                          fields["device_model"],
                                          fields["device_name"],
                                          fields["device_id"],
                                          std::atoll(fields["created_time"].c_str()),
                                          fields["hash"]};
  fields["metadata"] = CorvelSaveLoad::StringCompressor::CompressString(Engine::WriteJson(data));
}

void ReadMetadata(Fields& fields) {
  constexpr std::size_t longest = 1 << 16;
  CorvelSaveLoad::SaveMetadata data;
  std::string text = CorvelSaveLoad::StringCompressor::DecompressString(fields["metadata"], longest);
  Engine::ReadJson(data, Engine::Json::Parse(std::move(text), "metadata"), Engine::ReadMode::Checked);
  fields["snapshot_type"] = std::to_string(data.SnapshotType);
  fields["description"] = data.Description;
  fields["game_version"] = data.GameVersion;
  fields["device_model"] = data.DeviceModel;
  fields["device_name"] = data.DeviceName;
  fields["device_id"] = data.DeviceId;
  fields["created_time"] = std::to_string(data.CreatedTime);
  fields["hash"] = data.Hash;
}

std::string NormalCode(std::string_view code) {
  constexpr const char* space = " \t\r\n\v\f";
  std::size_t begin = code.find_first_not_of(space);
  if (begin == code.npos) return "";
  std::string normal(code.substr(begin, code.find_last_not_of(space) + 1 - begin));
  for (char& c : normal)
    if (c >= 'a' && c <= 'z') c = char(c - 'a' + 'A');
  return normal;
}

}  // namespace Wire
