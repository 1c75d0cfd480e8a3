#include "game/kit/stat_rows.h"

#include <cmath>

#include "game/core/assets/resource_utils.h"
#include "game/core/base/text_format.h"
#include "game/core/update/invoke.h"
#include "game/core/utilities/ultilities.h"

namespace Drevan {

using namespace Engine;

namespace {

// Halves go to the even side, so that a column of gains isn't too good on average.
float Rounded(float value, float steps) { return std::nearbyint(value * steps) / steps; }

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
  const float shown = Rounded(value, 100), more = Rounded(gain, 10);
  Say(statValue, isPercent ? Format("{0}%", Rounded(shown * 100, 1)) : Format("{0}", shown));
  Say(statLvlUp, more <= 0 ? "" : isPercent ? Format("+{0}%", Rounded(more * 100, 1)) : Format("+{0}", more));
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
  txtValueStat->SetText(
      Format("{0}{1:n1}{2}", isMore ? "+" : "-", std::abs(change) * (isPercent ? 100 : 1), isPercent ? "%" : ""));
  txtNameStat->SetText(Ultilities::GetNameStat(type));
  ResourceUtils::GetVfx("UI", isGain ? "fx_ui_stat_up" : "fx_ui_stat_down", {}, 0, goContent.Get());
  Invoke::InvokeProxy::Iinvoke().Invoke(
      *this, "end", [this] { Object().Destroy(); }, 1.2f);
}

}  // namespace Drevan
