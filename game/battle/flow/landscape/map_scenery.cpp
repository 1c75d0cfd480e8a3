#include "game/battle/flow/landscape/map_scenery.h"

#include "engine/draw/graphics.h"
#include "engine/time/frame.h"
#include "game/battle/flow/landscape/map_picture.h"
#include "game/core/app/device_utils.h"
#include "game/core/battle_entry.h"
#include "game/core/game_config.h"

namespace Drevan {

using namespace Engine;

static constexpr int ground = -1, dusk = -2;

void MapScenery::PutOutLamps() { putOutAt = Time::RealNow(); }

static bool IsMidnight() {
  return BattleEntry::gameMode == GameMode::CampaignMode && BattleEntry::CampaignId % 100 == CampaignMode::Nightmare;
}

void MapScenery::Enter() {
  if (!picture) picture = MapPicture::Of(file, IsMidnight());
  DrawRank rank = StagePart::Rank();
  rank.plane = DrawRank::Ground;
  rank.nearness = std::numeric_limits<float>::lowest();  // below all marks on it
  Join(rank, ground);
  rank.plane = DrawRank::Standing;
  for (std::size_t i = 0; i < picture->standing.size(); i++) {
    const float y = picture->standing[i].foot.y;
    rank.nearness = -y / 10, rank.lowness = -y, rank.order = int(i);
    Join(rank, int(i));
  }
  if (putOutAt >= 0) Join({.layer = std::numeric_limits<int>::max()}, dusk);
}

// While the camera glides, all of the map moves by whole pixels together: by itself each tree would tremble.
void MapScenery::DrawInWorld(DrawList& list, const Affine& seen, int step) {
  Affine lens = seen;
  lens.x0 = std::round(lens.x0), lens.y0 = std::round(lens.y0);
  const bool areLampsLit = putOutAt < 0;
  if (step == dusk) {
    const float share = std::min(1.f, float(Time::RealNow() - putOutAt) / 0.8f);
    return list.Fill({0, 0, Glass::Size().x, Glass::Size().y}, Colour{14, 16, 58, 150}.Faded(share));
  }
  if (step == ground) return picture->DrawGround(list, lens, areLampsLit);
  Scenery::Thing thing = picture->standing[std::size_t(step)];
  if (!areLampsLit && thing.IsLamp()) {
    thing.picture = Graphics::Get().pictures.Find("scenery/lamp_cold");
    thing.life = Scenery::Life::Still;
  }
  picture->DrawThing(list, lens, thing, DeviceUtils::QualityLevel() > 0 ? std::max(Time::Now(), 0.01) : 0);
}

}  // namespace Drevan
