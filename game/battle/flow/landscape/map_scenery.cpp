#include "game/battle/flow/landscape/map_scenery.h"

#include "game/battle/flow/landscape/map_picture.h"

namespace Drevan {

using namespace Engine;

static constexpr int ground = -1;

void MapScenery::Enter() {
  if (!picture) picture = MapPicture::Of(file);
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
}

// While the camera glides, all of the map moves by whole pixels together: by itself each tree would tremble.
void MapScenery::DrawInWorld(DrawList& list, const Affine& seen, int step) {
  Affine lens = seen;
  lens.x0 = std::round(lens.x0), lens.y0 = std::round(lens.y0);
  if (step == ground)
    picture->DrawGround(list, lens);
  else
    picture->DrawThing(list, lens, picture->standing[std::size_t(step)]);
}

}  // namespace Drevan
