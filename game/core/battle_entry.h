#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

namespace Corvel::UIFramework {
class IScreenProperties;
}

namespace Drevan {

enum class GameMode { CampaignMode, DefenseMode, TournamentMode };
enum class PlayMode { None, Campaign, ReplayCampaign, Lobby };
enum class GamePlayState { Init, Called, End };

struct RequestScreenOpen {
  std::string ScreenId;  // empty once it was opened
  std::shared_ptr<Corvel::UIFramework::IScreenProperties> Properties;
  void ExecuteRequest() { ScreenId.clear(); }
};

// What the menus tell a battle before its scene is loaded, and what a battle tells the menus when it is left. It
// outlives every scene and is never saved.
struct BattleEntry {
  inline static PlayMode playMode = PlayMode::None;  // what the home screen opens again
  inline static GameMode gameMode = GameMode::CampaignMode;
  inline static int CampaignId = 0;  // world * 10000 + map * 100 + mode; in the other modes the map's id
  inline static std::vector<int> heroList;
  inline static bool IsTrialCampaign = false;     // one of them is lent by the stage
  inline static std::map<int, int> heroSkinDict;  // hero to skin
  inline static std::shared_ptr<RequestScreenOpen> RequestScreenOpenOnMenu;
};

}  // namespace Drevan
