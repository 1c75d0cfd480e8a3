#pragma once

#include "engine/object/component.h"
#include "engine/object/scene_object.h"
#include "engine/record/record.h"

// Describes a component's fields once, and makes it known by its name, for layouts, templates and copies:
//
//   class HeroBar : public Component { public: Ref<ListView> hScroller; std::vector<Ref<Label>> names; ... };
//   COMPONENT(HeroBar, hScroller, names)
//
// stands after the class in the same namespace. COMPONENT_OF(Derived, Base, fields...) adds to what Base lists.
#define COMPONENT(Class, ...)                           \
  ENGINE_DESCRIBE(Class, {}, #__VA_ARGS__, __VA_ARGS__) \
  static_assert(Engine::isNamedKind<Engine::NamedKind::of<Class>>);

#define COMPONENT_OF(Class, Base, ...)                                               \
  ENGINE_DESCRIBE(Class, (Engine::BaseOf<Class, Base>()), #__VA_ARGS__, __VA_ARGS__) \
  static_assert(Engine::isNamedKind<Engine::NamedKind::of<Class>>);

namespace Engine {

// Each COMPONENT makes one, so that files can name the class.
struct NamedKind {
  template <class Class>
  static const NamedKind of;

  const ComponentKind& (*kind)();

  explicit NamedKind(const ComponentKind& (*kind)());
  NamedKind(const NamedKind&) = delete;
};

template <class Class>
const NamedKind NamedKind::of{&ComponentKind::Of<Class>};

template <const NamedKind&>
constexpr bool isNamedKind = true;

// What a described field of the type Ref<T> or LifeRef<T> may point to.
struct ReferenceType : ValueType::Custom {
  // Points the field to an object, or to the first fitting component on it. False when there is none.
  bool (*bind)(void* reference, SceneObject& object);
  Tracked* (*get)(const void* reference);
  // Points it to something else; false, and nothing changes, when that is of another kind.
  bool (*set)(void* reference, Tracked* target);
  bool (*fits)(const Tracked* target);
  // What can be added to an object that lacks it; none for objects, interfaces and bases.
  const ComponentKind* (*kind)();

  static const ReferenceType* Of(const ValueType& type);  // none for another kind of field
};

namespace Detail {

bool ReadReference(void* reference, const Json& json, RecordReader& reader);
void WriteReference(const void* reference, RecordWriter& writer);

template <class R, class T>
constexpr ReferenceType DescribeReference() {
  ReferenceType type{};
  type.read = &ReadReference;
  type.write = &WriteReference;
  type.copy = [](void* to, const void* from, void*) { *static_cast<R*>(to) = *static_cast<const R*>(from); };
  type.equal = [](const void* a, const void* b) { return *static_cast<const R*>(a) == *static_cast<const R*>(b); };
  type.bind = [](void* reference, SceneObject& object) {
    T* found = nullptr;
    if constexpr (std::is_same_v<T, SceneObject>) {
      found = &object;
    } else {
      found = object.Get<T>();
    }
    if (found) *static_cast<R*>(reference) = found;
    return found != nullptr;
  };
  type.get = [](const void* reference) -> Tracked* {
    T* target = static_cast<const R*>(reference)->Get();
    return target ? const_cast<Tracked*>(ToTracked(target)) : nullptr;
  };
  type.set = [](void* reference, Tracked* target) {
    T* fitting = dynamic_cast<T*>(target);
    if (target && !fitting) return false;
    *static_cast<R*>(reference) = fitting;
    return true;
  };
  type.fits = [](const Tracked* target) { return dynamic_cast<const T*>(target) != nullptr; };
  type.kind = []() -> const ComponentKind* {
    if constexpr (std::is_base_of_v<Component, T> && std::is_default_constructible_v<T>) {
      return &ComponentKind::Of<T>();
    } else {
      return nullptr;
    }
  };
  return type;
}

template <class R, class T>
inline constexpr ReferenceType referenceOf = DescribeReference<R, T>();

}  // namespace Detail

template <class T, std::uint32_t RefSlot::*stamp>
inline constexpr ValueType typeOf<Detail::Reference<T, stamp>> = {
    .kind = ValueType::Kind::Custom, .custom = &Detail::referenceOf<Detail::Reference<T, stamp>, T>};

}  // namespace Engine
