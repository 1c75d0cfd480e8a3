#pragma once

#include <string_view>
#include <vector>

#include "game/core/ui/properties.h"

namespace Drevan {

// A screen: the path of its layout.
struct AnyScreen {
  constexpr explicit AnyScreen(const char* path) : path(path) {}
  constexpr operator const char*() const { return path; }
  constexpr operator std::string_view() const { return path; }
  friend constexpr bool operator==(std::string_view path, const AnyScreen& screen) { return path == screen.path; }

  const char* path;
};

// With the record that it is opened with. Only who opens it needs to know more of the record than its name.
template <class TProps = NoProperties>
struct Screen : AnyScreen {
  using AnyScreen::AnyScreen;
};

// Gives a screen its name, beside the record that it is opened with:
//   SCREEN(shop_scene, ShopWindowProperties)
// and then Open(ScreenIds::shop_scene, {.shopTabId = ShopTabId::Gem}). One that needs no values stands beside its
// class, or in game/screens/ when rooms below open it.
#define SCREEN(name, ...)                                                   \
  namespace ScreenIds {                                                     \
  inline constexpr Screen<__VA_ARGS__> name{"Art/Prefabs/Screens/" #name};  \
  inline const bool name##IsKnown = (KnownScreens().push_back(name), true); \
  }

inline std::vector<AnyScreen>& KnownScreens() {
  static std::vector<AnyScreen> screens;
  return screens;
}

}  // namespace Drevan
