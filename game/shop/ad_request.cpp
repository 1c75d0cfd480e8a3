#include "game/shop/ad_request.h"

#include "engine/object/scene_object.h"
#include "game/core/ui/absence.h"
#include "game/data/game_container.h"
#include "game/shop/video_ad_player.h"

namespace Drevan {

const std::string& AdRequest::Placement(AdPlace place) {
  return GameContainer::Instance().GetAdRewardDatabase().At(place).placementName;
}

bool AdRequest::CanPlay(AdPlace place) {
  const VideoAdPlayer* player = VideoAdPlayer::Instance();
  return player && !player->IsPlaying() && VideoAdPlayer::HasShow(Placement(place));
}

void AdRequest::Play(AdPlace place, const Engine::Tracked* owner, std::function<void(bool)> done,
                     Engine::SceneObject* blocker) {
  VideoAdPlayer* player = VideoAdPlayer::Instance();
  if (!player || player->IsPlaying()) return done(false);
  if (blocker) blocker->SetActive(true);
  auto answer = [owner = Engine::Ref<const Engine::Tracked>(owner), needsOwner = owner != nullptr,
                 blocker = Engine::Ref<Engine::SceneObject>(blocker), done = std::move(done),
                 absence = std::make_shared<Absence>()](bool isEarned) {
    if (blocker) blocker->SetActive(false);
    if (!needsOwner || (owner && !owner->IsGone())) done(isEarned);
    absence->End();
  };
  player->PlayAdClick(Placement(place), std::move(answer));
}

}  // namespace Drevan
