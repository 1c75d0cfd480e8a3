#include "game/battle/hud/tower_info.h"

#include "engine/object/scenes.h"
#include "engine/widgets/canvas.h"
#include "game/battle/hud/stands_on_map.h"
#include "game/battle/units/enemy_base.h"
#include "game/core/text/localization.h"
#include "game/data/game_container.h"
#include "game/localization_catalogue/gameplay.h"
#include "game/localization_catalogue/popup.h"

namespace Drevan {

using namespace Engine;

void BuildingInfoPopup::SetInfo(const BuildingInfoContent& info, float ringReach) {
  txtTitle->SetText(info.title);
  txtContent->SetText(info.content);
  iconDamage->SetPicture(info.SignOfDamage());
  txtDamage->SetText(info.DamageText());
  txtAtkSpeed->SetText(info.atkSpeed);
  txtAtkType->SetText(info.atkType);
  Object().SetActive(true);
  UpdatePosition(ringReach);
}

// How many enemies are seen in a part of the screen.
static int CountEnemies(const Rect& pixels) {
  const Camera& battle = *Camera::Main();
  return int(std::ranges::count_if(Scenes::FindAll<EnemyBase>(), [&](const EnemyBase* enemy) {
    return enemy->IsAlive() && pixels.Contains(battle.ToScreen(enemy->Place()));
  }));
}

// On the side with fewer enemies, else to the right, if there is room for it, and beside what stands in the screen's
// corners.
void BuildingInfoPopup::UpdatePosition(float ringReach) {
  constexpr float defaultPos = 545, gap = 8;
  Canvas& canvas = *Object().GetInParents<Canvas>();
  canvas.Refresh();  // so that its height is known
  auto& widget = *Get<Widget>();
  const Vec2 size = widget.Size(), screen = canvas.Size();
  const Vec2 ring = canvas.GetCamera()->ToScreen(Object().Parent()->Position()) / canvas.PixelsPerUnit();
  const float least = ringReach + gap + size.x / 2;  // from the ring's middle to the card's
  const float right = std::min(defaultPos, screen.x - gap - size.x / 2 - ring.x);
  const float left = -std::min(defaultPos, ring.x - gap - size.x / 2);
  const auto enemiesAt = [&](float across) {
    const float unit = canvas.PixelsPerUnit();
    const Vec2 corner = (ring + Vec2{across, 0} - size / 2) * unit;
    return CountEnemies({corner.x, corner.y, size.x * unit, size.y * unit});
  };
  const bool fitsRight = right >= least, fitsLeft = -left >= least;
  Box box = widget.GetBox();
  box.move.x = fitsRight && !(fitsLeft && enemiesAt(left) < enemiesAt(right)) ? right : fitsLeft ? left : -defaultPos;
  const Vec2 corner = ring + Vec2{box.move.x, 0} - size / 2;
  box.move.y = StandsOnMap::OutOfCorners({corner.x, corner.y, size.x, size.y}, screen);
  widget.SetBox(box);
}

// --- what it says

static std::string Text(std::string_view pattern, int towerId, int number) {
  return Localization::Current().Get("tower", Format(pattern, towerId, number));
}

static std::string Change(const std::string& from, const std::string& to) {
  return from == to ? std::string() : from + " → " + to;
}

// A number would need an explanation.
static BuildingInfoContent GetInfo(const TowerData& data, int level) {
  BuildingInfoContent info = data.GetInfo(level);
  const float speed = data.GetDataStatFinalByLevel(level).attackSpeed;
  info.atkSpeed = speed < 0.6f ? L::gameplay::slow() : speed < 1 ? L::gameplay::medium() : L::gameplay::fast();
  return info;
}

BuildingInfoContent TowerTexts::Raise(int towerId, int level) {
  const TowerData& data = *GameContainer::Instance().GetTowerData(towerId);
  BuildingInfoContent info = GetInfo(data, level + 1);
  info.title = Text("tower_name_{0}_{1}", towerId, level);
  info.content = Text("tower_des_{0}_{1}", towerId, level);
  if (level == 0) return info;
  const BuildingInfoContent now = GetInfo(data, level);
  info.damage = Change(now.damage, info.damage);
  info.atkSpeed = Change(now.atkSpeed, info.atkSpeed);
  if (info.atkType == now.atkType) info.atkType.clear();
  return info;
}

BuildingInfoContent TowerTexts::Skill(int towerId, int skillId, int learned) {
  return {.title = Text("tower_skill_{0}_{1}", towerId, skillId),
          .content = GameContainer::Instance().GetTowerData(towerId)->GetInfoSkill(
              skillId, learned, Text("tower_skill_des_{0}_{1}", towerId, skillId))};
}

BuildingInfoContent TowerTexts::Lock(int towerId, int level, int branch) {
  const int reached = Port<TowerProgress>::Get().GetHighestPlayedStage();
  int stage = reached + 1;
  for (const TowerUnlock& row : GameContainer::Instance().GetTowerUnlocks())
    if (row.branch == branch && row.stage > reached) {
      stage = row.stage;
      break;
    }
  return {.title = branch ? Text("tower_skill_{0}_{1}", towerId, branch - 1)
                          : Text("tower_name_{0}_{1}", towerId, level - 1),
          .content = Phrase(L::popup::unlock_upgrade_tower(), stage + 1)};
}

}  // namespace Drevan
