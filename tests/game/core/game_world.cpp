#include "tests/game/core/game_world.h"

#include "game/battle/flow/game_play_data.h"
#include "game/core/ports/player_state.h"
#include "game/core/text/localization.h"
#include "game/data/event_database.h"
#include "game/online/own_server.h"
#include "game/online/reports.h"
#include "game/profile/badge_flags.h"
#include "game/profile/save_file.h"

namespace Drevan {

static void Leave() {
  Engine::Assets::Close();
  Ports::Empty();
  GameContainer::Instance().Get<CorvelUtils::OpeningEventData>().DictEventConditions.reset();
  BattleEntry::playMode = PlayMode::None;
  BattleEntry::gameMode = GameMode::CampaignMode;
  BattleEntry::CampaignId = 0;
  BattleEntry::heroList.clear();
  BattleEntry::IsTrialCampaign = false;
  BattleEntry::heroSkinDict.clear();
  BattleEntry::RequestScreenOpenOnMenu.reset();
}

FreshProcess::FreshProcess() {
  SaveFile::Close();  // the player of a test that didn't
  Context::Current().Dispose();
  Engine::Input::Reset();
  LaunchFlags::Current() = {};
  TimeManager::Restart();
  DeviceClock::FollowFrames(noon);
  Leave();
  GameContainer::Instance().Get<EventDatabase>() = {};  // whose rows a server may have replaced
  Port<PlayerState>::Get() = PlayerState();
  GamePlayData::Instance() = {};
  BadgeFlags::openNewSpell = false;
  Localization::Current().SetLocalCultureInfo(Locale::DefaultCultureInfo);
  Localization::Current().CultureInfoChanged.Clear();
  FirebaseLogic::Instance().Restart();
  OwnServer::Get().Stop();  // who waits for it
  OwnServer::Get().isOn = false;
}

FreshProcess::~FreshProcess() {
  Leave();
  LaunchFlags::Current() = {};
  DeviceClock::FollowDevice();
}

}  // namespace Drevan
