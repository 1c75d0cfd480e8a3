#include "game/kit/stat_rows.h"

#include <cmath>

#include "game/core/assets/resource_utils.h"
#include "game/core/base/text_format.h"
#include "game/core/update/invoke.h"
#include "game/core/utilities/ultilities.h"
#include "game/localization_catalogue/gameplay.h"

namespace Drevan {

using namespace Engine;

namespace {

void Say(const Ref<Label>& label, const std::string& text) {
  if (label) label->SetText(text);
}

}  // namespace

bool ItemStatInfo::IsPercent(RPGStatType type) {
  using enum RPGStatType;
  return type == CritChance || type == CritDamage || type == CooldownReduction || type == LifeSteal;
}

void ItemStatInfo::ShowInfoStat(float value, float gain, bool isPercent) {
  if (iconStat) iconStat->SetPicture(ResourceUtils::GetSpriteAtlas("stat_icons", Format("icon_stat_{0}", int(type))));
  const bool isNear = type == RPGStatType::RangeDetect && value <= 0;
  const float shown = std::nearbyint(100 * value), more = isPercent ? std::nearbyint(100 * gain) : gain;
  Say(statValue, isNear ? L::gameplay::short_distance() : isPercent ? Phrase("{0}%", shown) : ShortNumber(value));
  Say(statLvlUp, more < 0.1f ? "" : Phrase(isPercent ? "+{0}%" : "+{0}", ShortNumber(more)));
  Say(statDesc, Ultilities::GetNameStat(type));
}

void EnhanceStatInfo::SetData(const std::string& title, const std::string& statCurr, const std::string& statNext) {
  txtTitleStat->SetText(title);
  txtStatCurr->SetText(statCurr);
  txtStatNext->SetText(statNext);
}

void EffectStatChangeController::ShowEffect(RPGStatType type, float change) {
  // Who waits less is better off. The cooldown's figure says how much is taken off it.
  const bool isGain = (change > 0) != (type == RPGStatType::TimeRevive);
  const bool isMore = (change > 0) != (type == RPGStatType::CooldownReduction);
  const bool isPercent = ItemStatInfo::IsPercent(type);
  txtValueStat->SetColour(Ultilities::GetColorFromHtmlString(isGain ? "#8FFF14" : "#FF5556"));
  txtValueStat->SetText(Phrase(isPercent ? "{0}{1}%" : "{0}{1}", isMore ? "+" : "-",
                               ShortNumber(std::abs(change) * (isPercent ? 100 : 1))));
  txtNameStat->SetText(Ultilities::GetNameStat(type));
  ResourceUtils::GetVfx("UI", isGain ? "fx_ui_stat_up" : "fx_ui_stat_down", {}, 0, goContent.Get());
  Invoke::InvokeProxy::Iinvoke().Invoke(
      *this, "end", [this] { Object().Destroy(); }, 1.2f);
}

}  // namespace Drevan
