#include "engine/motion/skeleton_state.h"

#include "engine/base/log.h"

namespace Engine {

float TrackEntry::NextMark() const {
  if (rests) return std::numeric_limits<float>::infinity();
  return nextEvent < animation->events.size() ? animation->events[nextEvent].at : length;
}

TrackEntry::Awaiter TrackEntry::Completion() {
  if (IsOver() || rests) return {{nullptr, rests}};
  return {{&completion}};
}

TrackEntry::Awaiter TrackEntry::Event(Name name) {
  if (IsOver() || rests) return {{nullptr, false}};
  return {{&awaitedEvents[name]}};
}

// A listener often holds the entry itself, so all go when nothing is left to tell them.
void TrackEntry::Forget() {
  completed.Clear(), ended.Clear(), event.Clear();
  completion.Abandon();
  for (auto& [name, point] : awaitedEvents) point.Abandon();
}

template <class... Args>
void SkeletonState::Tell(TrackEntry& entry, Signal<TrackEntry&, Args...>& own, WaitPoint* waiters,
                         Signal<TrackEntry&, Args...>* all, Args... args) {
  const std::uint32_t before = drops;
  entry.calls++;
  own.Emit(entry, args...);
  if (waiters) waiters->Come();
  if (all && drops == before) all->Emit(entry, args...);
  if (--entry.calls == 0 && entry.IsOver()) entry.Forget();
}

SkeletonState::SkeletonState() {
  static const auto nothing = std::make_shared<const SkeletonAsset>();
  asset = nothing;
}

void SkeletonState::SetAsset(std::shared_ptr<const SkeletonAsset> other) {
  Drop();
  asset = std::move(other);
  skin = {};
}

TrackEntryRef SkeletonState::Make(Name name, bool loop) const {
  static const Animation none;
  const Animation* animation = asset->Find(name);
  if (!animation) Log::Once(Log::Level::Error, asset->name + ": no animation \"" + name.Text() + "\"");
  return std::make_shared<TrackEntry>(name, animation ? *animation : none, loop);
}

TrackEntryRef SkeletonState::Set(int number, Name animation, bool loop) {
  Track& track = tracks[number];
  TrackEntryRef entry = Make(animation, loop);
  const std::vector<TrackEntryRef> waiting = std::exchange(track.queue, {});
  Play(track, entry);
  for (const TrackEntryRef& one : waiting) End(*one);
  return entry;
}

TrackEntryRef SkeletonState::Add(int number, Name animation, bool loop, float delay) {
  Track& track = tracks[number];
  if (!track.current) return Set(number, animation, loop);
  track.queue.push_back(Make(animation, loop));
  track.queue.back()->delay = delay;
  return track.queue.back();
}

void SkeletonState::Clear(int number) {
  Track& track = tracks[number];
  const TrackEntryRef current = std::exchange(track.current, nullptr);
  const std::vector<TrackEntryRef> waiting = std::exchange(track.queue, {});
  if (current) End(*current);
  for (const TrackEntryRef& one : waiting) End(*one);
}

void SkeletonState::Clear() {
  for (const auto& [number, track] : tracks) Clear(number);
}

void SkeletonState::Drop() {
  drops++;
  newest.reset();
  for (auto& [number, track] : tracks) {
    const Track old = std::exchange(track, {});
    const auto drop = [](TrackEntry& entry) { entry.state = TrackEntry::State::Over, entry.Forget(); };
    if (old.current) drop(*old.current);
    for (const TrackEntryRef& one : old.queue) drop(*one);
  }
}

void SkeletonState::Play(Track& track, TrackEntryRef entry) {
  const TrackEntryRef old = std::exchange(track.current, entry);
  entry->state = TrackEntry::State::Playing;
  entry->startedIn = frame;
  newest = entry;
  changes++;
  if (old) End(*old);
  if (track.current == entry) started.Emit(*entry);
}

void SkeletonState::End(TrackEntry& entry) {
  const bool played = entry.state == TrackEntry::State::Playing;
  entry.state = TrackEntry::State::Over;
  Tell(entry, entry.ended, nullptr, played ? &ended : nullptr);
}

TrackEntryRef SkeletonState::Current(int number) const {
  const auto found = tracks.find(number);
  return found == tracks.end() ? nullptr : found->second.current;
}

Name SkeletonState::CurrentName(int number) const {
  const auto found = tracks.find(number);
  return found == tracks.end() || !found->second.current ? Name() : found->second.current->name;
}

float SkeletonState::Length(Name name) const {
  const Animation* animation = asset->Find(name);
  return animation ? animation->length : 0;
}

void SkeletonState::SetSkin(Name name) {
  if (name && !asset->FindSkin(name)) throw std::invalid_argument(asset->name + ": no skin \"" + name.Text() + "\"");
  skin = name;
}

void SkeletonState::Advance(float seconds) {
  frame++;
  for (auto& [number, track] : tracks) {
    TrackEntry* entry = track.current.get();
    if (!entry || entry->startedIn == frame) continue;  // a handler has just set it
    const float step = seconds * speed * entry->speed;
    if (!(step > 0)) continue;
    entry->played += step;
    if (!entry->rests) entry->time += step;
    if (entry->NextMark() <= entry->time + step / 2) Pass(track, step / 2);
    if (!track.queue.empty()) Follow(track, step / 2);
  }
}

// Tells what lies before the moment that is nearest to this frame.
void SkeletonState::Pass(Track& track, float reach) {
  const TrackEntryRef entry = track.current;
  while (track.current == entry && speed * entry->speed > 0 && entry->NextMark() <= entry->time + reach) {
    const auto& events = entry->animation->events;
    if (entry->nextEvent < events.size()) {
      const Name name = events[entry->nextEvent++].name;
      const auto waiters = entry->awaitedEvents.find(name);
      Tell(*entry, entry->event, waiters == entry->awaitedEvents.end() ? nullptr : &waiters->second, &event, name);
      continue;
    }
    entry->completedIn = frame;
    entry->nextEvent = 0;
    entry->rests = !entry->loop;
    entry->time = entry->loop ? entry->time - entry->length : entry->length;
    Tell(*entry, entry->completed, &entry->completion, &completed);
    if (!track.queue.empty() || !(entry->length > 0)) return;
  }
}

// Starts the next in the queue when its time has come.
void SkeletonState::Follow(Track& track, float reach) {
  if (!track.current || track.queue.empty()) return;
  const TrackEntry& entry = *track.current;
  const float delay = track.queue.front()->delay;
  if (delay > 0 ? entry.played + reach < delay : !entry.rests && entry.completedIn != frame) return;
  const TrackEntryRef next = track.queue.front();
  track.queue.erase(track.queue.begin());
  Play(track, next);
}

}  // namespace Engine
