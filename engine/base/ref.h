#pragma once

#include <cstdint>
#include <type_traits>

namespace Engine {

// What a Ref may point to.
class Tracked {
 public:
  Tracked();
  virtual ~Tracked();
  Tracked(const Tracked&) = delete;
  Tracked& operator=(const Tracked&) = delete;

  // New for each life: when it is made, and whenever the pool hands it out again. For maps keyed by unit.
  std::uint32_t LifeId() const;
  // Destroyed: in no look-up and no list of listeners any more, but usable until the end of the frame.
  bool IsGone() const { return gone; }
  virtual const char* NameForLog() const { return "object"; }

 protected:
  bool gone = false;

 private:
  friend class Pool;
  friend struct RefSlot;
  void BeginLife();

  std::uint32_t slot;
};

// Numbers are never used twice, so one comparison tells whether the target is still the same.
struct RefSlot {
  Tracked* target = nullptr;
  std::uint32_t made = 0, life = 0;

  static RefSlot* all;
  static std::uint32_t Of(const Tracked& target) { return target.slot; }
};

namespace Detail {

template <class T>
const Tracked* ToTracked(const T* target) {
  if constexpr (std::is_base_of_v<Tracked, T>) {
    return target;
  } else {
    return dynamic_cast<const Tracked*>(target);
  }
}

[[noreturn]] void ThrowNone(const char* type);

// `stamp` says which number of the slot must still hold.
template <class T, std::uint32_t RefSlot::*stamp>
class Reference {
 public:
  Reference() = default;
  Reference(std::nullptr_t) {}
  Reference(const T* target) {
    if (!target) return;
    slot = RefSlot::Of(*ToTracked(target));
    number = RefSlot::all[slot].*stamp;
  }
  Reference(const T& target) : Reference(&target) {}
  template <class U>
  requires(!std::is_same_v<T, U> && std::is_convertible_v<U*, T*>) Reference(const Reference<U, stamp>& other)
      : Reference(other.Get()) {}

  T* Get() const {
    const RefSlot& found = RefSlot::all[slot];
    if (found.*stamp != number) return nullptr;
    if constexpr (std::is_base_of_v<Tracked, T>) {
      return static_cast<T*>(found.target);
    } else {
      return dynamic_cast<T*>(found.target);
    }
  }
  explicit operator bool() const { return (RefSlot::all[slot].*stamp == number) && number; }
  T* operator->() const { return &**this; }
  T& operator*() const {
    T* target = Get();
    if (!target) ThrowNone(typeid(T).name());
    return *target;
  }
  friend bool operator==(const Reference& a, const Reference& b) { return a.Get() == b.Get(); }
  friend bool operator==(const Reference& a, const T* b) { return a.Get() == b; }

 private:
  std::uint32_t slot = 0, number = 0;
};

}  // namespace Detail

// Points to an object, a component or an interface of one; reads as none once the target is freed.
template <class T>
using Ref = Detail::Reference<T, &RefSlot::made>;

// Also reads as none once the target has been taken from the pool again: for targets, blockers, creators, effects.
template <class T>
using LifeRef = Detail::Reference<T, &RefSlot::life>;

}  // namespace Engine
