#include "game/core/assets/frame_effects.h"

#include "engine/object/pool.h"
#include "engine/sound/sound.h"
#include "engine/time/frame.h"
#include "engine/time/routine.h"
#include "game/core/assets/resource_utils.h"

namespace Drevan {

using namespace Engine;

constexpr float frameRate = 30;

void DestroyMe::OnUpdate() {
  timer += ignoreTimeScale ? Time::RealDelta() : Time::Delta();
  if (timer >= deathtimer) isNeccessory ? Pool::Despawn(Object()) : Object().Destroy();
}

// What is written down for an animation.
template <class Entry>
static const Entry* Of(const std::vector<Entry>& entries, Name animName) {
  for (const Entry& entry : entries)
    if (entry.animName == animName.Text()) return &entry;
  return nullptr;
}

// --- effects

void PlayEffectByFrame::OnCreate() {
  anim = Object().GetInChildren<Skeleton>(Search::All);
  if (!anim) return;
  SkeletonState& state = *anim;
  state.started.Add(this, [this](TrackEntry& entry) { PlayAnimationEffectByName(entry.name); });
  state.completed.Add(this, [this](TrackEntry& entry) {
    if (entry.name == playingAnimation) playingAnimation = {};
  });
}

void PlayEffectByFrame::PlayAnimationEffectByName(Name animName) {
  if (!Object().IsActive()) return;
  playingAnimation = animName;
  StopAnimationEffect();
  if (Of(totalAnim, animName)) running = Run(Play(animName), Scope::Active);
}

Routine PlayEffectByFrame::Play(Name animName) {
  std::vector<FrameData> due = Of(totalAnim, animName)->effects;
  const float speed = anim ? anim->speed : 1;
  for (float elapsed = 0; !due.empty(); elapsed += ignoreTimeScale ? Time::RealDelta() : Time::Delta()) {
    const std::string skin = anim ? anim->SkinName().Text() : "";
    std::vector<FrameData> now;
    std::erase_if(due, [&](const FrameData& frame) {
      if (!frame.skinName.empty() && frame.skinName != skin) return false;
      if (float(frame.startFrame) >= elapsed * speed * frameRate) return false;
      now.push_back(frame);
      return true;
    });
    for (const FrameData& frame : now) Spawn(frame);
    if (!playingAnimation) co_return;  // its first pass is over
    co_await EndOfFrame();
  }
}

void PlayEffectByFrame::Spawn(const FrameData& frame) {
  SceneObject* parent = frame.parent.empty() ? nullptr : Object().Child(frame.parent);
  const Vec2 offset{frame.localPosition[0], frame.localPosition[1]};
  SceneObject* effect = nullptr;
  if (parent && frame.isChildParent) {
    effect = ResourceUtils::GetVfx(frame.effectType, frame.effectName, offset, 0, parent);
    if (effect) effect->SetLocalScale({frame.localScale[0], frame.localScale[1]});
  } else {
    const SceneObject& at = parent ? *parent : Object();
    effect = ResourceUtils::GetVfx(frame.effectType, frame.effectName, at.Position() + (parent ? Vec3() : Vec3(offset)),
                                   parent ? at.Rotation() : 0);
    if (effect) effect->SetLocalScale(at.LocalScale());
  }
}

// --- sounds

void PlaySoundEffectByFrame::PlayAnimationEffectByName(Name animName) {
  StopAnimationEffect();
  if (Of(soundEffects, animName)) running = Run(Play(animName), Scope::Active);
}

Routine PlaySoundEffectByFrame::Play(Name animName) {
  std::vector<SoundFrameData> due = Of(soundEffects, animName)->listSoundFrameData;
  for (float elapsed = 0; !due.empty(); elapsed += Time::Delta()) {
    std::erase_if(due, [&](const SoundFrameData& frame) {
      if (float(frame.frame) >= elapsed * frameRate) return false;
      Sound::Play(frame.sound);
      return true;
    });
    co_await NextFrame();
  }
}

float SpineUtils::GetAnimationTime(const SkeletonState& state, Name animationName) {
  const float length = state.Length(animationName);
  if (length <= 0) throw std::out_of_range("Can't find animation: " + animationName.Text());
  return length;
}

}  // namespace Drevan
