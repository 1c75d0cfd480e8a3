#include "game/battle/units/hero_kind.h"

#include <map>

#include "engine/base/random.h"
#include "engine/sound/sound.h"

namespace Drevan {

void AnySound::Play() const {
  if (!last) return void(Engine::Sound::Play(name));
  Engine::Sound::Play(name + std::to_string(Engine::Random::Looks().Int(first, last + 1)));
}

static std::map<int, HeroKind>& HeroKinds() {
  static std::map<int, HeroKind> kinds;
  return kinds;
}

HeroKind::Known::Known(HeroKind kind) { HeroKinds()[kind.id] = std::move(kind); }

const HeroKind& HeroKind::Of(int id) {
  static const HeroKind plain;
  const auto found = HeroKinds().find(id);
  return found == HeroKinds().end() ? plain : found->second;
}

std::vector<int> HeroKind::All() {
  std::vector<int> ids;
  for (const auto& one : HeroKinds()) ids.push_back(one.first);
  return ids;
}

}  // namespace Drevan
