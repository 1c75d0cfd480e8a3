#include "game/core/ports/online.h"
#include "game/profile/user_shop_data.h"
#include "game/shop/shop_service.h"
#include "tests/game/profile/profile_test.h"

namespace Drevan {

TEST_F(ProfileTest, WhatIsBoughtWhileConnectedIsSavedInTheCloud) {
  struct : CloudSave {
    int saves = 0;
    bool AutoSave(bool) override { return ++saves; }
    bool IsAuthenticated() override { return true; }
  } cloud;
  Port<CloudSave>::Fill(cloud);
  User().userShopData->isStackPurchased = true;
  ShopService::Instance()->ShowPopup();
  ShopService::Instance()->ShowPopup();  // of no other purchase
  EXPECT_EQ(cloud.saves, 1);
}

}  // namespace Drevan
