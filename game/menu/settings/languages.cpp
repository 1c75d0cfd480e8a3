#include "game/menu/settings/languages.h"

#include <set>

#include "engine/events/events.h"
#include "game/core/app/load_scene.h"
#include "game/core/events/game_play_event.h"
#include "game/core/text/localization.h"
#include "game/profile/setting_data.h"
#include "game/profile/user_data.h"

namespace Drevan {

using Corvel::Localization::LocalizeProvider;

std::vector<int> Languages::Offered(std::size_t most) {
  std::vector<int> offered;
  std::set<std::string> cultures;  // some languages share one
  Translations translations;
  for (int language : Locale::SupportLanguages()) {
    if (offered.size() >= most) break;
    const std::string culture = Locale::GetCultureInfoByLanguage(language);
    if (cultures.insert(culture).second && translations.IsComplete(culture)) offered.push_back(language);
  }
  return offered;
}

std::string Languages::NativeName(const std::string& cultureInfo) {
  const LocalizeProvider::Sheet sheet = LocalizeProvider::Load(cultureInfo, "ui");
  const std::string* name = sheet.Find("language");
  return name ? *name : cultureInfo;
}

void Languages::Change(int language) {
  User().settingData->userLanguage = language;
  Localization::Current().SetLocalCultureInfo(Locale::GetCultureInfoByLanguage(language));
  LoadSceneUtils::LoadScene(SceneName::Start);
  Engine::Events::Emit(GamePlayEvent::OnChangeLanggueSuccess);
}

}  // namespace Drevan
