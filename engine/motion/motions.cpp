#include "engine/motion/motions.h"

#include "engine/base/json.h"

namespace Engine::Cutout {
namespace {

template <class Found>
const Found& Look(const std::map<std::string, Found, std::less<>>& known, std::string_view name, const Json& place) {
  const auto found = known.find(name);
  if (found == known.end()) place.Fail("unknown \"" + std::string(name) + "\"");
  return found->second;
}

std::vector<Key> ReadKeys(const Json& json) {
  static const std::map<std::string, Ease, std::less<>> eases{
      {"line", Ease::Line}, {"in", Ease::In}, {"out", Ease::Out}, {"over", Ease::Over}, {"hold", Ease::Hold}};
  if (json.IsNumber()) return {{0, json.Float()}, {1, json.Float()}};
  if (json.Size() == 0) json.Fail("no keys");
  std::vector<Key> keys;
  for (auto [_, key] : json) {
    if (key.Size() < 2) key.Fail("a key is [percent, value] or [percent, value, \"ease\"]");
    keys.push_back({key[0].Float() / 100, key[1].Float()});
    if (key[2]) keys.back().ease = Look(eases, key[2].View(), key);
    if (keys.size() > 1 && keys.back().at < keys[keys.size() - 2].at) key.Fail("keys are out of order");
  }
  return keys;
}

// New tracks replace those that the motion took over.
void ReadTracks(Motion& motion, const Json& parts) {
  static const std::map<std::string, std::pair<Channel, bool>, std::less<>> channels{
      {"turn", {Channel::Turn, false}},  {"points", {Channel::Turn, true}}, {"x", {Channel::X, false}},
      {"y", {Channel::Y, false}},        {"wide", {Channel::Wide, false}},  {"tall", {Channel::Tall, false}},
      {"alpha", {Channel::Alpha, false}}};
  std::vector<Track> tracks;
  for (auto [part, moves] : parts)
    for (auto [name, keys] : moves) {
      const auto [channel, direction] = Look(channels, name, keys);
      tracks.push_back({std::string(part), channel, direction, ReadKeys(keys)});
    }
  std::erase_if(motion.tracks, [&](const Track& old) {
    return std::ranges::any_of(tracks, [&](const Track& t) { return t.part == old.part && t.channel == old.channel; });
  });
  std::ranges::move(tracks, std::back_inserter(motion.tracks));
}

Motion ReadMotion(const Motions& known, const Json& json) {
  Motion motion;
  if (json["like"]) motion = Look(known, json["like"].View(), json);
  for (auto [member, value] : json) {
    if (member == "length")
      motion.length = value.Float();
    else if (member == "loop")
      motion.loop = value.Bool();
    else if (member == "stays")
      motion.stays = value.Bool();
    else if (member == "parts")
      ReadTracks(motion, value);
    else if (member != "like" && member != "moments")
      value.Fail("unknown member \"" + std::string(member) + "\"");
  }
  if (!(motion.length > 0)) json.Fail("a motion needs a length");
  return motion;
}

Motions Read(const std::string& folder, std::string_view archetype, int kin) {
  const Json json = Json::Read(folder + "/" + std::string(archetype) + ".json");
  Motions motions;
  if (json["like"]) {
    if (kin > 5) json.Fail("is like itself");
    motions = Read(folder, json["like"].View(), kin + 1);
  }
  for (auto [name, value] : json["motions"]) motions.insert_or_assign(std::string(name), ReadMotion(motions, value));
  return motions;
}

}  // namespace

Motions ReadMotions(const std::string& folder, std::string_view archetype) { return Read(folder, archetype, 0); }

}  // namespace Engine::Cutout
