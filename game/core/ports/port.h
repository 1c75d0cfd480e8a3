#pragma once

namespace Drevan {

// The way to something that a room above brings along: Port<Tutorial>::Get(). Until that room fills it in, the
// interface's own operations answer.
template <class Interface>
class Port {
 public:
  static Interface& Get() {
    static Interface standIn;
    return filled ? *filled : standIn;
  }
  // None takes it back. It must live as long as it is filled in.
  static void Fill(Interface* by) { filled = by; }

 private:
  inline static Interface* filled = nullptr;
};

}  // namespace Drevan
