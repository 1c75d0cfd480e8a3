#include "game/menu/towers/tower_unlock.h"

#include "engine/widgets/input.h"
#include "game/core/assets/resource_utils.h"
#include "game/core/base/text_format.h"
#include "game/core/text/localization.h"
#include "game/data/game_container.h"
#include "game/data/towers.h"
#include "game/localization_catalogue/popup.h"

namespace Drevan {

using namespace Engine;

static Picture PictureOf(int towerId, int level) {
  return ResourceUtils::GetSpriteAtlas("avatar_tower", Format("tower_{0}_lv{1}_rect", towerId, level));
}

void UnlockInfoPopup::SetInfo(float across, const BuildingInfoContent& content, Picture icon) {
  Get<Widget>()->SetOffset({across, -30});
  iconTower->SetPicture(icon);
  txtTitle->SetText(content.title);
  txtContent->SetText(content.content);
  iconDamage->SetPicture(content.SignOfDamage());
  txtDamage->SetText(content.DamageText());
  txtAtkSpeed->SetText(content.atkSpeed);
  txtAtkType->SetText(content.atkType);
  Object().SetActive(true);
}

void UnlockInfoPopup::OnUpdate() {
  if (Input::IsDown() && !bgr->OnScreen().Contains(Input::Pointer())) Object().SetActive(false);
}

void PopupTowerUnlockWindow::OnPropertiesSet() {
  const auto [branch, level] = Properties();
  title->SetText(branch ? L::popup::new_tower_skill_unlock_title() : L::popup::new_level_tower_unlock_title());
  notice->SetText(branch ? L::popup::new_tower_skill_unlock_txt() : L::popup::New_level_tower_unlock_txt(level));
  _unlockInfoPopup->Object().SetActive(false);
  parentTower->Show(std::array{2001, 2002, 2003, 2004}, [this](ItemTowerUnlockUi& cell, int towerId) {
    cell.iconTower->SetPicture(PictureOf(towerId, Properties().level));
    cell.buttonClick->onClick.Set(
        this, [this, towerId, widget = cell.Get<Widget>()] { ItemClick(towerId, widget->Object().LocalPosition().x); });
  });
}

void PopupTowerUnlockWindow::ItemClick(int towerId, float across) {
  const auto [branch, level] = Properties();
  const TowerData* data = GameContainer::Instance().GetTowerData(towerId);
  if (!data) return;
  const auto text = [&](std::string_view pattern, int number) {
    return Localization::Current().Get("tower", Format(pattern, towerId, number));
  };
  BuildingInfoContent info;
  if (branch) {
    info.title = text("tower_skill_{0}_{1}", branch - 1);
    info.content = data->GetInfoSkill(branch - 1, level - 1, text("tower_skill_des_{0}_{1}", branch - 1));
  } else {
    info = data->GetInfo(level);
    info.title = text("tower_name_{0}_{1}", level - 1);
    info.content = text("tower_des_{0}_{1}", level - 1);
  }
  _unlockInfoPopup->SetInfo(across, info, PictureOf(towerId, level));
}

}  // namespace Drevan
