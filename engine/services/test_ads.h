#pragma once

#include <set>

#include "engine/services/ads.h"

namespace Engine {

class Mailbox;

// Adverts for nothing: they take their time and pay the reward.
class TestAds : public AdService {
 public:
  explicit TestAds(Mailbox& mailbox, bool hasAds = true) : hasAds(hasAds), mailbox(mailbox) {}

  bool hasAds;
  double seconds = 5;       // how long an advert runs
  double revenue = 0;       // what one brings; nothing is reported for 0
  End end = End::Rewarded;  // how one ends that nobody shows
  // Shows the advert to the player, who may close it early. No answer counts as closed.
  std::function<void(const std::string& placement, double seconds, std::function<void(End)> answer)> show;

  void Start(const Setup& setup, std::function<void(bool)> done) override;
  void SetUser(const std::string&) override {}
  void Load(const std::string& unit, std::function<void(bool)> done) override;
  bool IsReady(const std::string& unit) const override { return ready.contains(unit); }
  void Show(const std::string& unit, const std::string& placement, std::function<void(End)> done) override;

 private:
  Mailbox& mailbox;
  std::set<std::string> ready;
};

}  // namespace Engine
