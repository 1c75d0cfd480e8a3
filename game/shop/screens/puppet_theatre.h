#pragma once

#include "engine/motion/skeleton.h"
#include "engine/services/ads.h"
#include "engine/widgets/controls.h"
#include "game/core/ui/screen_controller.h"

namespace Drevan {

struct PuppetTheatreProperties {
  using Answer = std::function<void(Engine::AdService::End)>;
  float seconds = 5;
  Answer answer;
};
SCREEN(puppet_theatre, PuppetTheatreProperties)

// What adverts are in Drevan: the two puppets of the day play a short act. Seen to its end it earns its reward.
class PuppetTheatre : public AWindowController<PuppetTheatreProperties> {
 public:
  Engine::Ref<Engine::Skeleton> left, right;
  Engine::Ref<Engine::Label> title, ending, secondsLeft;
  Engine::Ref<Engine::Button> closeButton;

  void OnCreate() override;
  void OnUpdate() override;

  static void TeachAds();  // from now on they are shown here

 protected:
  void OnPropertiesSet() override;
  void WhileHiding() override { Answer(Engine::AdService::End::Closed); }

 private:
  struct Puppet {
    Engine::Ref<Engine::Skeleton> figure;
    float place = 0, goal = 0, speed = 0;
  };
  void Answer(Engine::AdService::End end);
  void PlayCues();
  void Move(Puppet& puppet, float seconds);

  Puppet puppets[2];
  std::string_view blow;  // how today's hero strikes
  int act = 0;
  std::size_t nextCue = 0;
  float passed = 0;
};
COMPONENT(PuppetTheatre, left, right, title, ending, secondsLeft, closeButton)

}  // namespace Drevan
