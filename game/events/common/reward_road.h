#pragma once

#include "engine/widgets/list_view.h"
#include "game/core/events/game_play_event.h"
#include "game/core/ui/tabs.h"
#include "game/data/pass_tracks.h"

// A road of gifts that open one after the other with a balance. At each stop one gift is free, and another is for who
// has the pass. Stops count from 1.
namespace Drevan {

// What one road differs in from another. Its state is a part of the player's.
class RewardRoad {
 public:
  virtual ~RewardRoad() = default;

  virtual int Stops() const = 0;
  virtual const TrackStep& Step(int stop) const = 0;
  virtual int Need(int stop) const = 0;  // the balance that opens it
  virtual int Currency() const = 0;
  virtual int Unlocked() const = 0;
  virtual int FirstToLookAt() const = 0;
  virtual bool HasPass() const = 0;
  virtual bool IsTaken(int stop, bool isPaid) const = 0;
  virtual void SetTaken(int stop, bool isPaid) = 0;
  virtual const char* Source(bool isPaid) const = 0;  // in reports
  virtual bool Sparks(int stop, bool isPaid) const;   // it is shown off

  std::optional<Reward> GiftAt(int stop, bool isPaid) const;
  bool IsWaiting(int stop, bool isPaid) const;  // its stop is open, and it wasn't taken; maybe it needs the pass
  bool CanClaim(int stop, bool isPaid) const { return IsWaiting(stop, isPaid) && (!isPaid || HasPass()); }
  bool CanClaimAny() const;
  std::vector<Reward> Claim(int stop, bool isPaid);  // pays and marks; says what is to be shown
  std::vector<Reward> ClaimAll();
};

// Whose steps are taken in a PassTrack.
template <class State>
class RewardRoadOf : public RewardRoad {
 public:
  bool HasPass() const override { return Saved().IsUnlockPremium(); }
  bool IsTaken(int stop, bool isPaid) const override {
    return isPaid ? Saved().IsPremiumRewardTaken(stop) : Saved().IsFreeRewardTaken(stop);
  }
  void SetTaken(int stop, bool isPaid) override {
    isPaid ? Saved().SetClaimPremiumReward(stop) : Saved().SetClaimFreeReward(stop);
  }

 protected:
  virtual State& Saved() const = 0;
};

class RoadGift : public Engine::Component {
 public:
  Engine::Ref<Engine::SceneObject> glowEffect, sparkEffect, itemContainer, takenIcon, lockIcon;
  Engine::Ref<Engine::Button> claimRewardButton;

  virtual void Repaint(const RewardRoad& road, int stop, bool isPaid);
};
COMPONENT(RoadGift, glowEffect, sparkEffect, itemContainer, takenIcon, lockIcon, claimRewardButton)

class RoadStop : public Engine::Component {
 public:
  Engine::Ref<Engine::Label> numberText;
  Engine::Ref<Engine::SceneObject> numberBgDisable, numberBgEnable, disableProgressBar, enableProgressBar, glowMark;
  Engine::Ref<RoadGift> freeItem, premiumItem;

  virtual void Repaint(const RewardRoad& road, int stop);
};
COMPONENT(RoadStop, numberText, numberBgDisable, numberBgEnable, disableProgressBar, enableProgressBar, glowMark,
          freeItem, premiumItem)

// How far the player has come, and the lock on the second row of gifts.
class RoadHead : public Engine::Component {
 public:
  Engine::Ref<Engine::Label> balanceText, nextText;
  Engine::Ref<Engine::Button> infoButton, unlockButton;
  Engine::Ref<Engine::SceneObject> lockIcon;

  virtual void Repaint(const RewardRoad& road);
};
COMPONENT(RoadHead, balanceText, nextText, infoButton, unlockButton, lockIcon)

class RoadPage : public TabPage {
 public:
  Engine::Ref<RoadHead> titleUi;
  Engine::Ref<Engine::ListView> hScroller;

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void ShowContainer() override;

 protected:
  virtual RewardRoad& Road() const = 0;
  virtual const EventName& RepaintEvent() const = 0;
  virtual std::string Rules() const = 0;
  virtual void BuyPass() = 0;
  virtual void TapLocked() = 0;   // a gift that needs the pass
  virtual void AfterGifts() = 0;  // were shown; the page may be gone

  void Initialize();
  void Show(const std::vector<Reward>& won);

 private:
  int shows = 0;
};
COMPONENT(RoadPage, titleUi, hScroller)

}  // namespace Drevan
