#pragma once

#include <compare>
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

namespace Engine {

// A text that is compared and looked up as a number. Making one from text costs a look-up, so keep those that are used
// often in constants. The empty name is 0.
class Name {
 public:
  constexpr Name() = default;
  Name(std::string_view text);
  Name(const std::string& text) : Name(std::string_view(text)) {}
  Name(const char* text) : Name(std::string_view(text)) {}

  const std::string& Text() const;
  std::uint32_t Id() const { return id; }
  explicit operator bool() const { return id != 0; }
  friend bool operator==(Name, Name) = default;
  friend auto operator<=>(Name, Name) = default;

 private:
  std::uint32_t id = 0;
};

}  // namespace Engine

template <>
struct std::hash<Engine::Name> {
  std::size_t operator()(Engine::Name name) const { return name.Id(); }
};
