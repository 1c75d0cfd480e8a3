#include "game/kit/small_widgets.h"

#include "game/core/assets/resource_utils.h"
#include "game/core/base/text_format.h"
#include "game/core/utilities/ultilities.h"
#include "game/localization_catalogue/button.h"
#include "game/localization_catalogue/gameplay.h"

namespace Drevan {

void TimeCountDownUi::SetTitle(const std::string& title) {
  if (!titleTimeCountdown) return;
  titleTimeCountdown->SetText(title.empty() ? L::button::free_name() : title);
  titleTimeCountdown->Object().SetActive(true);
}

void TimeCountDownUi::SetData(std::int64_t timeRemain, TimeRemainUi::TimeRemainFormatType formatType,
                              std::function<void()> callbackEnd) {
  if (timeRemain < 1) {
    if (callbackEnd) callbackEnd();
    return;
  }
  timeRemainUi->SetActive(true);
  timeRemainUi->SetTimeRemain(timeRemain, formatType, std::move(callbackEnd));
}

void ProgressBar::SetData(float percent) {
  if (rect) rect->SetAmount(percent);
  if (textPercent) textPercent->SetText(Phrase("{0}%", int(percent * 100)));
}

void GachaTabController::SetTabActiveChangeImgAndLabel(bool isActive, Engine::Colour colorActiveText,
                                                       Engine::Colour colorInactiveText) {
  lbButton->SetText(index == 0 ? L::gameplay::name_tab_spell() : L::gameplay::name_tab_rune());
  lbButton->SetColour(isActive ? colorActiveText : colorInactiveText);
  button->SetTint(Ultilities::GetColorFromHtmlString(isActive ? colorActive : colorDeactive));
  const std::string sprite = Format("icon_tab_gacha_{0}_{1}", index, isActive ? "on" : "off");
  imgSymbol->SetPicture(ResourceUtils::GetSpriteAtlas("tab_image", sprite));
}

}  // namespace Drevan
