#pragma once

#include <functional>
#include <vector>

namespace Drevan {

// What was changed for a while. All of it is given back, the last first, when this ends.
class Hold {
 public:
  Hold() = default;
  Hold(const Hold&) = delete;
  Hold& operator=(const Hold&) = delete;
  ~Hold() { Release(); }

  void Keep(std::function<void()> giveBack) { held.push_back(std::move(giveBack)); }
  void Release() {
    while (!held.empty()) {
      const std::function<void()> giveBack = std::move(held.back());
      held.pop_back();
      giveBack();
    }
  }

 private:
  std::vector<std::function<void()>> held;
};

}  // namespace Drevan
