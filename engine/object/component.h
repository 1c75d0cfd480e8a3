#pragma once

#include <string_view>
#include <type_traits>
#include <typeinfo>

#include "engine/base/name.h"
#include "engine/base/ref.h"
#include "engine/base/vec.h"

namespace Engine {

class Collider;
class Component;
class SceneObject;
class Routine;
class RoutineHandle;
class Record;
enum class Scope : std::uint8_t;

// What the runtime knows of a component's class: which of the calls below it has, so that nobody is called in vain.
struct ComponentKind {
  enum Calls : std::uint8_t {
    PhysicsSteps = 1,
    Updates = 2,
    LateUpdates = 4,
    Contacts = 8,
    ContactStays = 16,
    OwnsColliders = 32
  };

  const std::type_info* type;
  int order;  // lower ones are created and updated first
  std::uint8_t calls;
  Component* (*make)();
  const Record* fields;                  // what templates fill and copies take over; none unless COMPONENT describes it
  void* (*whole)(Component& component);  // what the fields' offsets count from

  template <class T>
  static const ComponentKind& Of();
  // A class that COMPONENT describes, by its name without the outermost namespace, with dots: "Shop.PackView".
  static const ComponentKind* Find(std::string_view name);
};

// One behaviour of a scene object. The runtime calls it in this order: created (once) -> enabled (each activation) ->
// started (once, before the first step or frame that reaches it) -> frames -> disabled -> destroyed. Enabled and
// disabled run inside the call that causes them.
class Component : public Tracked {
 public:
  static constexpr int order = 0;
  static constexpr bool ownsColliders = false;  // hears of the contacts of colliders further down, too

  SceneObject& Object() const { return *object; }
  // Its own flag, and whether it is on with all that is above it.
  bool IsEnabled() const { return enabled; }
  bool IsOn() const { return on; }
  void SetEnabled(bool enabled);
  const char* NameForLog() const override;
  const ComponentKind& Kind() const { return *kind; }

  // Shorthands for the object's.
  template <class T>
  T* Get() const;
  Vec3 Position() const;

  // Starts a routine that belongs to this component; see time/routine.h.
  RoutineHandle Run(Routine routine, Scope scope);
  RoutineHandle Run(Routine routine);  // ends with this life of the object

  virtual void OnCreate() {}
  virtual void OnEnable() {}
  virtual void OnStart() {}
  virtual void OnPhysicsStep() {}
  virtual void OnUpdate() {}
  virtual void OnLateUpdate() {}
  virtual void OnDisable() {}
  virtual void OnDestroy() {}
  virtual void OnDespawn() {}  // back to the pool, after it was disabled
  virtual void OnQuit() {}     // the program ends, everything still works

  virtual void OnContactEnter(Collider& /*own*/, Collider& /*other*/) {}
  virtual void OnContactStay(Collider& /*own*/, Collider& /*other*/) {}
  virtual void OnContactLeave(Collider& /*own*/, Collider& /*other*/) {}

 private:
  friend class CallList;
  friend class Contacts;
  friend class Frame;
  friend class SceneObject;
  friend class Template;
  friend class TemplateReader;

  const ComponentKind* kind = nullptr;
  SceneObject* object = nullptr;
  int places[3] = {-1, -1, -1};  // in the lists of who is called
  bool enabled = true, on = false, created = false, started = false, waitsForStart = false;
};

// The described fields of a class, if it has any.
template <class T>
const Record* FieldsOf() {
  if constexpr (requires(const T* t) { DescribeRecord<void>(t); }) {
    return &DescribeRecord<void>(static_cast<const T*>(nullptr));
  } else {
    return nullptr;
  }
}

template <class T>
const ComponentKind& ComponentKind::Of() {
  static const ComponentKind kind = [] {
    std::uint8_t calls = 0;
    if (!std::is_same_v<decltype(&T::OnPhysicsStep), decltype(&Component::OnPhysicsStep)>) calls |= PhysicsSteps;
    // Another interface may have an OnUpdate with arguments, which isn't this call.
    if constexpr (requires { static_cast<void (T::*)()>(&T::OnUpdate); })
      if (!std::is_same_v<decltype(&T::OnUpdate), decltype(&Component::OnUpdate)>) calls |= Updates;
    if (!std::is_same_v<decltype(&T::OnLateUpdate), decltype(&Component::OnLateUpdate)>) calls |= LateUpdates;
    bool stays = !std::is_same_v<decltype(&T::OnContactStay), decltype(&Component::OnContactStay)>;
    if (stays) calls |= Contacts | ContactStays;
    if (!std::is_same_v<decltype(&T::OnContactEnter), decltype(&Component::OnContactEnter)>) calls |= Contacts;
    if (!std::is_same_v<decltype(&T::OnContactLeave), decltype(&Component::OnContactLeave)>) calls |= Contacts;
    if (T::ownsColliders) calls |= OwnsColliders;
    Component* (*make)() = nullptr;
    if constexpr (std::is_default_constructible_v<T>) make = []() -> Component* { return new T; };
    return ComponentKind{&typeid(T),    T::order,
                         calls,         make,
                         FieldsOf<T>(), [](Component& component) -> void* { return static_cast<T*>(&component); }};
  }();
  return kind;
}

}  // namespace Engine
