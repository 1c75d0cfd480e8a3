#pragma once

#include <utility>
#include <vector>

namespace Drevan {

// The way to something that a room above brings along: Port<Tutorial>::Get(). Until that room fills it in, the
// interface's own operations answer, and again once what was filled in is gone. The interface derives from its port.
template <class Interface>
class Port {
 public:
  Port() = default;
  Port(const Port&) = delete;

  static Interface& Get() {
    static Interface standIn;
    return filled ? static_cast<Interface&>(*filled) : standIn;
  }
  static void Fill(Interface& by);
  static void Empty() { filled = nullptr; }

 protected:
  ~Port() {
    if (filled == this) filled = nullptr;
  }

 private:
  inline static Port* filled = nullptr;
  inline static bool isKnown = false;
};

// All of them together.
class Ports {
 public:
  static void Empty() {
    for (void (*empty)() : known) empty();
  }

 private:
  template <class>
  friend class Port;
  inline static std::vector<void (*)()> known;  // that were filled
};

template <class Interface>
void Port<Interface>::Fill(Interface& by) {
  if (!std::exchange(isKnown, true)) Ports::known.push_back(&Empty);
  filled = &by;
}

}  // namespace Drevan
