#include "game/battle/units/unit_spine.h"

#include "engine/base/random.h"
#include "game/battle/units/heard_at.h"
#include "game/battle/units/unit.h"

namespace Drevan {

using namespace Engine;

UnitSpine::UnitSpine(Unit& owner) : owner(owner), skeleton(owner.Get<Skeleton>()) {
  static const SpineKind usual{.names = {{Motion::Idle, {"idle"}},
                                         {Motion::Move, {"move"}},
                                         {Motion::Stun, {"stun"}},
                                         {Motion::Die, {"die"}},
                                         {Motion::Reborn, {"die_to_idle"}},
                                         {Motion::Appear, {"appear"}},
                                         {Motion::AttackMelee, {"attack_melee_1"}},
                                         {Motion::AttackRange, {"attack_range_1"}}}};
  Use(usual);
  Skeleton* found = GetSkeleton();
  if (!found) return;
  found->event.Add([this](TrackEntry& entry, Name event) { HandleEvent(entry, event); });
  found->completed.Add([this](TrackEntry& entry) { HandleComplete(entry); });
}

void UnitSpine::Use(const SpineKind& kind) {
  kinds.push_back(&kind);
  for (const SpineKind::Names& one : kind.names) SetNames(one.motion, one.names, one.pick);
}

void UnitSpine::SetNames(Motion motion, std::vector<Name> names, SpineKind::Pick pick) {
  const Name first = names.empty() ? Name() : names[0];
  motions[std::size_t(motion)] = {std::move(names), pick, 0, first};
}

Name UnitSpine::NameOf(Motion motion) const { return motions[std::size_t(motion)].last; }

float UnitSpine::LengthOf(Motion motion) const {
  const Skeleton* found = GetSkeleton();
  return found && NameOf(motion) ? found->Length(NameOf(motion)) : 0;
}

Name UnitSpine::Choose(Motion motion) {
  Animations& one = motions[std::size_t(motion)];
  if (one.names.size() < 2) return one.last;
  if (one.pick == SpineKind::Pick::InTurn) return one.names[one.next++ % one.names.size()];
  return one.names[std::size_t(Random::Game().Int(0, int(one.names.size())))];
}

UnitSpine::Entry UnitSpine::Play(Motion motion, std::function<void()> whenDone) {
  if (motion != Motion::Die && !owner.IsAlive()) return nullptr;
  const Name name = Choose(motion);
  if (!name || (motion == Motion::Move && IsPlayingAnimation(name))) return nullptr;
  motions[std::size_t(motion)].last = name;
  const bool loop = motion == Motion::Idle || motion == Motion::Move || motion == Motion::Stun;
  Entry entry = SetAnimation(0, name, loop, std::move(whenDone));
  if (entry && (motion == Motion::AttackMelee || motion == Motion::AttackRange))
    entry->speed = std::max(owner.Stats().Value(RPGStatType::AttackSpeed), 1.f);
  return entry;
}

UnitSpine::Entry UnitSpine::SetAnimation(int track, Name animation, bool loop, std::function<void()> whenDone) {
  Skeleton* found = GetSkeleton();
  if (!found) return nullptr;
  Entry entry = found->Set(track, animation, loop);
  if (track == 0) {
    awaited = whenDone ? entry : nullptr;
    done = std::move(whenDone);
  }
  return entry;
}

void UnitSpine::KeepPace() {
  const RPGStat* speed = owner.Stats().GetStat(RPGStatType::MoveSpeed);
  if (speed && speed->StatBaseValue() > 0 && IsPlaying(Motion::Move))
    GetSkeleton()->Current()->speed = std::max(speed->StatValue() / speed->StatBaseValue(), 0.f);
}

void UnitSpine::Forget(const Entry& entry) {
  if (!entry || entry != awaited) return;
  awaited = nullptr;
  done = nullptr;
}

bool UnitSpine::IsPlayingAnimation(Name animation) const {
  const Skeleton* found = GetSkeleton();
  return found && animation && found->CurrentName(0) == animation;
}

void UnitSpine::Complete() {
  if (!awaited) return;
  const HeardAt here(owner.Place());
  awaited = nullptr;
  std::exchange(done, nullptr)();
}

void UnitSpine::HandleComplete(TrackEntry& entry) {
  if (&entry == awaited.get()) Complete();
}

void UnitSpine::HandleEvent(TrackEntry& entry, Name event) {
  const HeardAt here(owner.Place());
  for (std::size_t i = kinds.size(); i-- > 0;)
    for (const SpineKind::Event& one : kinds[i]->events)
      // What a skill waits for is only named there, so that the check can look for it.
      if (one.act && one.event == event && (one.during == Motion::count || entry.name == NameOf(one.during)))
        return one.act(owner);
  owner.Skills().Tell([&](Skill& skill) {
    if (entry.name == NameOf(skill.motion)) skill.OnMoment(event);
  });
}

void UnitSpine::SetSkinSpine(Name skin) {
  if (Skeleton* found = GetSkeleton()) found->SetSkin(skin);
}

void UnitSpine::SetFrozen(bool frozen) {
  if (Skeleton* found = GetSkeleton()) found->speed = frozen ? 0 : 1;
}

}  // namespace Drevan
