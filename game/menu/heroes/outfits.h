#pragma once

#include <string>

#include "engine/base/ref.h"
#include "game/data/skins.h"

namespace Drevan {

// The one thing that the player can do with an outfit just now. Cards and windows only draw it.
enum class OutfitWay { TakeOff, PutOn, Buy, Unlock, GoToEvent, ComingSoon };

struct Outfits {
  static OutfitWay WayOf(const Skin::SkinItem& skin);
  static std::string NameOf(OutfitWay way, const Skin::SkinItem& skin);  // what a button says
  static std::string PriceOf(const Skin::SkinItem& skin);
  static std::string ProductOf(const Skin::SkinItem& skin);  // empty for one that isn't sold
  static std::string FormerPriceOf(const Skin::SkinItem& skin);
  // Does it. What changes for the player is told by events.
  static void Go(const Skin::SkinItem& skin);

  // For a show it can be worn in a battle, a few times a day.
  enum class Trial { None, Locked, Watch, Over, PutOn, IsOn };
  static Trial TrialOf(const Skin::SkinItem& skin);
  static void WatchForTrial(int skinId, const Engine::Tracked* owner);
  static void PutOnTrial(int skinId);
};

}  // namespace Drevan
