#pragma once

#include "engine/base/signal.h"
#include "engine/motion/skeleton_asset.h"
#include "engine/time/routine.h"

namespace Engine {

// An animation on a track: it waits, plays, or is over. It may be kept after its end and then calls nobody any more.
class TrackEntry {
 public:
  enum class State { Waiting, Playing, Over };

  TrackEntry(Name name, const Animation& animation, bool loop)
      : name(name), length(animation.length), loop(loop), animation(&animation) {}

  State GetState() const { return state; }
  bool IsOver() const { return state == State::Over; }
  bool IsComplete() const { return completedIn > 0; }           // it reached its end at least once
  float Time() const { return std::max(time, 0.0f); }           // seconds of the running pass
  const Animation& GetAnimation() const { return *animation; }  // while the skeleton keeps its asset
  float Share() const { return length > 0 ? std::min(Time() / length, 1.0f) : 0; }
  float MixShare() const { return mix > 0 ? std::min(played / mix, 1.0f) : 1; }

  const Name name;
  const float length;
  bool loop;
  float speed = 1;
  float mix = 0.1f;  // seconds in which it takes over from what was seen before

  Signal<TrackEntry&> completed;  // at the end of every pass
  Signal<TrackEntry&> ended;      // another one took its place, or the track was cleared
  Signal<TrackEntry&, Name> event;

  // What routines wait for: the end of the running pass, or an event. The answer is false when it comes no more.
  struct Awaiter : WaitPoint::Awaiter {
    bool await_ready() const { return !point; }
  };
  Awaiter Completion();
  Awaiter Event(Name name);

 private:
  friend class SkeletonState;
  float NextMark() const;
  void Forget();

  const Animation* animation;
  State state = State::Waiting;
  bool rests = false;          // at the end of one that doesn't loop
  float time = 0, played = 0;  // of this pass, and since the start
  float delay = 0;             // of one that waits: after the start of the one before it; 0: after its end
  std::size_t nextEvent = 0;
  std::uint32_t startedIn = 0, completedIn = 0;  // frames
  int calls = 0;                                 // it is telling its listeners something
  WaitPoint completion;
  std::map<Name, WaitPoint> awaitedEvents;
};
using TrackEntryRef = std::shared_ptr<TrackEntry>;

// The running animations of one unit. Events and ends come from here whether or not the unit is drawn.
class SkeletonState {
 public:
  SkeletonState();  // of nothing: it knows no animation
  explicit SkeletonState(std::shared_ptr<const SkeletonAsset> asset) : asset(std::move(asset)) {}
  ~SkeletonState() { Drop(); }
  SkeletonState(const SkeletonState&) = delete;
  SkeletonState& operator=(const SkeletonState&) = delete;

  const std::shared_ptr<const SkeletonAsset>& Asset() const { return asset; }
  void SetAsset(std::shared_ptr<const SkeletonAsset> other);  // drops what runs

  // Takes the place of all on the track. An unknown animation is logged and completes in the next frame.
  TrackEntryRef Set(int track, Name animation, bool loop);
  // Follows what the track holds: when that completes, or `delay` seconds after its start.
  TrackEntryRef Add(int track, Name animation, bool loop, float delay = 0);
  void Clear(int track);
  void Clear();
  // How often an animation has taken over from another one, and the one that did so last.
  std::uint32_t Changes() const { return changes; }
  const TrackEntry* Newest() const { return newest.get(); }
  // The running ones, from the lowest track up.
  template <class Visit>
  void ForEach(const Visit& visit) const {
    for (const auto& [number, track] : tracks)
      if (track.current) visit(*track.current);
  }
  const TrackEntry* Lowest() const {
    for (const auto& [number, track] : tracks)
      if (track.current) return track.current.get();
    return nullptr;
  }
  // For a unit that leaves: forgets what runs and whom it would call. The skeleton's own listeners stay.
  void Drop();

  // None on an empty track.
  TrackEntryRef Current(int track = 0) const;
  Name CurrentName(int track = 0) const;
  float Length(Name animation) const;  // 0 for an unknown one

  // An event comes in the frame nearest to its time, and before the completion of its pass.
  void Advance(float seconds);

  float speed = 1;  // 0 freezes

  // Throws for one that the skeleton doesn't have; the empty name stands for the plain look.
  void SetSkin(Name name);
  Name SkinName() const { return skin; }

  Signal<TrackEntry&> started, completed, ended;
  Signal<TrackEntry&, Name> event;

 private:
  struct Track {
    TrackEntryRef current;
    std::vector<TrackEntryRef> queue;
  };

  TrackEntryRef Make(Name animation, bool loop) const;
  void Play(Track& track, TrackEntryRef entry);
  void End(TrackEntry& entry);
  void Pass(Track& track, float reach);
  void Follow(Track& track, float reach);
  template <class... Args>
  void Tell(TrackEntry& entry, Signal<TrackEntry&, Args...>& own, WaitPoint* waiters, Signal<TrackEntry&, Args...>* all,
            Args... args);

  std::shared_ptr<const SkeletonAsset> asset;
  std::map<int, Track> tracks;
  Name skin;
  TrackEntryRef newest;
  std::uint32_t frame = 0, drops = 0, changes = 0;
};

}  // namespace Engine
