#pragma once

#include <string_view>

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

}  // namespace Drevan
