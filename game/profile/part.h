#pragma once

#include "engine/record/type.h"

namespace Drevan {

// A part of a saved record that is always there. Its class need only be known where it is used, so that a change of one
// part doesn't concern whoever reads another.
template <class T>
class Part {
 public:
  Part() : object(new T()) {}
  ~Part() { delete object; }
  Part(const Part&) = delete;
  Part& operator=(const Part&) = delete;

  T& operator*() const { return *object; }
  T* operator->() const { return object; }

 private:
  T* const object;
};

}  // namespace Drevan

namespace Engine {

// Documents read into the part that is there, and can't take it away.
template <class T>
inline constexpr ValueType::Holder partOf = {
    [](const void* part) -> void* { return &**static_cast<const Drevan::Part<T>*>(part); },
    [](void* part) -> void* { return &**static_cast<Drevan::Part<T>*>(part); }, [](void*) {}, nullptr, nullptr};

template <class T>
inline constexpr ValueType typeOf<Drevan::Part<T>> = {
    .kind = ValueType::Kind::Holder, .element = &typeOf<T>, .holder = &partOf<T>};

}  // namespace Engine
