#pragma once

#include "game/core/ui/screen_controller.h"
#include "game/data/shop.h"
#include "game/kit/reward_cells.h"
#include "game/kit/small_widgets.h"

// The market's stalls. An offer tells what it holds, what it costs and when it ends; buying closes it and shows what
// came.
namespace Drevan {

// One pack for sale: its goods and its price.
class OfferPack : public Engine::Component {
 public:
  Engine::Ref<Engine::Button> buyButton;
  Engine::Ref<Engine::Label> price;
  Engine::Ref<Engine::SceneObject> goods, acorn;

  void ShowPrice(const ShopItemData& item);  // or that it was bought: many packs can be had only once
  void ShowGoods(std::span<const Reward> rewards, Engine::SceneObject& place, bool isTall = false);
  void ReturnPool();

 private:
  std::vector<Engine::Ref<RewardUI>> cells;
};
COMPONENT(OfferPack, buyButton, price, goods, acorn)

// What a stall offers today.
struct Offer {
  std::string title;
  std::vector<ShopItemData> packs;
  std::optional<std::int64_t> secondsLeft;  // none: it stays
};

// The body of every stall. A kind of its own says what it offers.
class OfferWindow : public Corvel::UIFramework::IWindowController {
 public:
  Engine::Ref<Engine::Label> title;
  Engine::Ref<TimeCountDownUi> timer;
  std::vector<Engine::Ref<OfferPack>> packs;

  void OnCreate() override;

 protected:
  virtual Offer GetOffer() const = 0;
  virtual const char* Source() const { return "shop"; }  // for reports
  virtual void ShowPack(OfferPack& pack, const ShopItemData& item);
  virtual void OnBought() {}  // before it closes
  virtual void OnTimeOver() {}
  virtual std::function<void()> AfterGifts() const { return nullptr; }  // runs once they were seen

  void OnPropertiesSet() override;
  void Leave();  // it is bought or over, and home may have to take its button away

 private:
  void Buy(std::size_t index);
  void ShowTime();
  void ShowGifts();

  Offer offer;
  std::vector<Reward> received;
};
COMPONENT(OfferWindow, title, timer, packs)

// A stall that is opened without anything to say.
using PlainOffer = Corvel::UIFramework::OpenedWith<OfferWindow, Corvel::UIFramework::NoProperties>;

}  // namespace Drevan
