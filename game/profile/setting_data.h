#pragma once

#include "engine/record/date.h"
#include "engine/record/record.h"
#include "game/core/text/locale.h"
#include "game/profile/day.h"

namespace Drevan {

struct SettingData {
  bool music = true, sound = true, shake = true, batterySave = true, notification = true;
  int graphicQuality = 2;
  int countOnlineTime = 0;
  bool isFirstSetGraphic = false;  // the player chose the quality
  int maxCampaignId = -1;
  int savedToday = 0;  // in the cloud
  DateTime lastSaved = noDate;
  int userLanguage = Locale::Unknown;

  bool CheckCampaignFirstUnlock(int campId) const { return campId == maxCampaignId; }
};
RECORD(SettingData, music, sound, shake, batterySave, notification, graphicQuality, countOnlineTime, isFirstSetGraphic,
       maxCampaignId, savedToday, lastSaved, userLanguage)

}  // namespace Drevan
