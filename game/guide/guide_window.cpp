#include "game/guide/guide_window.h"

namespace Drevan {

using namespace Engine;

constexpr int contents = int(EncyclopediaTab::Main);

void EncyclopediaWindowController::AddListeners() {
  backButton->onClick.Add(this, [this] { GoBack(); });
  for (EncyMainButton* chapter : goMainPage->GetAllInChildren<EncyMainButton>(Search::All))
    chapter->Get<Button>()->onClick.Add(this, [this, chapter] { tabsManager->SetSelected(chapter->_tabIndex); });
}

void EncyclopediaWindowController::OnPropertiesSet() {
  const auto isWritten = [this](int tab) {
    return std::size_t(tab) < tabContainers.size() && tabContainers[std::size_t(tab)];
  };
  for (EncyMainButton* chapter : goMainPage->GetAllInChildren<EncyMainButton>(Search::All))
    chapter->Object().SetActive(isWritten(chapter->_tabIndex));
  for (const auto& bookmark : tabsManager->Tabs()) bookmark->Object().SetActive(isWritten(bookmark->GetIndex()));
  const int tab = int(Properties().tabId);
  tabsManager->InitTabManager(this, isWritten(tab) ? tab : contents);
}

void EncyclopediaWindowController::OnTabBarChanged(int indexActive) {
  goMainPage->SetActive(indexActive == contents);
  backButton->Object().SetActive(indexActive != contents);
  for (std::size_t i = 0; i < tabContainers.size(); i++)
    if (tabContainers[i]) int(i) == indexActive ? tabContainers[i]->ShowContainer() : tabContainers[i]->HideContainer();
}

void EncyclopediaWindowController::GoBack() {
  const std::size_t open = std::size_t(tabsManager->ActiveIndex());
  if (open >= tabContainers.size() || !tabContainers[open] || !tabContainers[open]->GoBack())
    tabsManager->SetSelected(contents);
}

}  // namespace Drevan
