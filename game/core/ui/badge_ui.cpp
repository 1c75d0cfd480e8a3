#include "game/core/ui/badge_ui.h"

#include "engine/events/events.h"
#include "engine/object/of_world.h"
#include "engine/time/frame.h"
#include "game/core/events/game_play_event.h"
#include "game/core/update/invoke.h"

namespace Drevan {

namespace {

struct Watched {
  Badges::Rule rule;
  BadgeLook look;
  std::int64_t frame = -1;  // when it was asked last
};

std::map<BadgeType, Watched>& Rules() {
  static Engine::OfWorld<std::map<BadgeType, Watched>> rules;
  return *rules;
}

}  // namespace

void Badges::Add(BadgeType type, Rule rule) { Rules()[type] = {std::move(rule), {}}; }

BadgeLook Badges::Ask(BadgeType type) {
  auto found = Rules().find(type);
  if (found == Rules().end()) return {.dot = false};
  Watched& watched = found->second;
  if (std::exchange(watched.frame, Engine::Time::Frame()) != Engine::Time::Frame()) watched.look = watched.rule();
  return watched.look;
}

std::vector<BadgeType> Badges::Known() {
  std::vector<BadgeType> types;
  for (const auto& [type, watched] : Rules()) types.push_back(type);
  return types;
}

void BadgeUI::OnCreate() {
  Engine::Events::Listen(GamePlayEvent::OnUpdateBadge, this, &BadgeUI::HandleUpdateBadge);
  if (isFresh)
    Invoke::InvokeProxy::Iinvoke().InvokeRepeating(
        *this, "refresh", [this] { HandleUpdateBadge(); }, timeRefresh, timeRefresh);
}

void BadgeUI::OnDestroy() { Engine::Events::StopAll(this); }

void BadgeUI::OnLateUpdate() {
  if (!std::exchange(isDue, false)) return;
  const BadgeLook look = Look();
  if (look.lock && goIconLock) goIconLock->Object().SetActive(*look.lock);
  if (!look.dot) return;
  UpdateBadge(*look.dot);
  if (goIconNotice) goIconNotice->SetPicture(look.Picture());
}

void BadgeUI::UpdateBadge(bool isShow) {
  if (goIconNotice) goIconNotice->Object().SetActive(isShow);
}

}  // namespace Drevan
