#include "game/core/ui/tabs.h"

#include "game/core/utilities/popup_utils.h"
#include "game/core/utilities/ultilities.h"
#include "game/localization_catalogue/common.h"

namespace Drevan {

using Engine::Colour;

void TabButton::OnCreate() {
  button->onClick.Add(this, [this] { TabOnClick(); });
}

void TabButton::TabOnClick() {
  if (OnClickButton) OnClickButton(index);
}

void TabButton::SetTabActiveChangeColor(bool isActive, Colour active, Colour inactive, Colour activeText,
                                        Colour inactiveText) {
  HandleUiCommon(isActive);
  button->SetTint(isActive ? active : inactive);
  if (lbButton) lbButton->SetColour(isActive ? activeText : inactiveText);
}

void TabButton::SetTabActiveChangeImgAndLabel(bool isActive, Colour, Colour) { HandleUiCommon(isActive); }

void TabButton::HandleUiCommon(bool isActive) {
  button->Object().SetActive(true);
  button->SetTint(isActive ? Colour() : *Colour::Parse("#9a9aa8"));  // only its back: it can be tapped, and looks so
  if (focus) focus->Object().SetActive(isActive);
}

void ShowPage(const std::vector<Engine::Ref<TabContainer>>& pages, int index) {
  for (std::size_t i = 0; i < pages.size(); i++)
    if (pages[i]) int(i) == index ? pages[i]->ShowContainer() : pages[i]->HideContainer();
}

void TabsManager::Collect() {
  tabs.clear();
  for (TabButton* tab : Object().GetAllInChildren<TabButton>(Engine::Search::All)) {
    tab->OnClickButton = [this](int index) { OnTabClicked(index); };
    tabs.push_back(tab);
  }
}

void TabsManager::InitTabManager(IUpdateTabBarChanged* tabClickedListeners, int indexStart) {
  if (tabs.empty()) Collect();
  listener = tabClickedListeners;
  SetSelected(indexStart);
}

void TabsManager::Restyle() {
  auto colour = [](const std::string& text) { return Ultilities::GetColorFromHtmlString(text); };
  const Colour activeText = colour(colorConfig.colorTextActive), inactiveText = colour(colorConfig.colorTextInactive);
  for (const auto& tab : tabs) {
    if (!tab) continue;
    const bool isActive = tab->GetIndex() == activeIndex;
    if (changeColor) {
      tab->SetTabActiveChangeColor(isActive, colour(colorConfig.colorActive), colour(colorConfig.colorInactive),
                                   activeText, inactiveText);
    } else if (changeImageAndLabel) {
      tab->SetTabActiveChangeImgAndLabel(isActive, activeText, inactiveText);
    } else {
      tab->SetTabActiveChangeImg(isActive);
    }
  }
}

void TabsManager::SetSelected(int selindex) {
  activeIndex = selindex;
  Restyle();
  if (listener) listener->OnTabBarChanged(activeIndex);
}

void TabsManager::CloseSubWindows(int indexClicked) {
  for (const auto& window : subWindows)
    if (window) window->Close(indexClicked);
}

void TabsManager::OnTabClicked(int indexActive) {
  if (indexActive == activeIndex) return;
  CloseSubWindows(indexActive);
  const bool isThere = std::find(listTabDisable.begin(), listTabDisable.end(), indexActive) == listTabDisable.end();
  if (isThere) activeIndex = indexActive;
  Restyle();
  if (!isThere) return PopupUtils::ShowToastNoti(L::common::coming_soon());
  if (listener) listener->OnTabBarChanged(activeIndex);
  if (OnTabEnter) OnTabEnter(activeIndex);
}

}  // namespace Drevan
