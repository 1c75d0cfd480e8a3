#pragma once

#include <any>
#include <cstdint>
#include <functional>
#include <type_traits>
#include <typeinfo>

#include "engine/base/name.h"
#include "engine/base/ref.h"

namespace Engine {

// What an event carries: nothing, a number, or any copyable value. A number may be read as any kind of number.
class Payload {
 public:
  Payload() = default;
  template <class T>
  requires(!std::is_same_v<std::remove_cvref_t<T>, Payload>) Payload(T&& value) {
    using Value = std::remove_cvref_t<T>;
    if constexpr (std::is_floating_point_v<Value>) {
      kind = Kind::Real, real = value;
    } else if constexpr (std::is_arithmetic_v<Value> || std::is_enum_v<Value>) {
      kind = Kind::Integer, integer = std::int64_t(value);
    } else if constexpr (std::is_convertible_v<Value, const char*>) {
      kind = Kind::Other, other = std::string(value);
    } else {
      kind = Kind::Other, other = std::forward<T>(value);
    }
  }

  // The default when there is none of this type.
  template <class T>
  T Get() const {
    if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>) {
      return kind == Kind::Real ? T(real) : kind == Kind::Integer ? T(integer) : T{};
    } else {
      const T* found = std::any_cast<T>(&other);
      return found ? *found : T{};
    }
  }
  // Where it lies, without a copy; none when there is none of this type. Not for numbers.
  template <class T>
  const T* Find() const {
    return std::any_cast<T>(&other);
  }

 private:
  enum class Kind : std::uint8_t { None, Integer, Real, Other };
  Kind kind = Kind::None;
  union {
    std::int64_t integer = 0;
    double real;
  };
  std::any other;
};

// Events by name, heard at once and in the order of listening. A listener's owner that is destroyed hears no more.
class Events {
 public:
  // The same owner and handler listen once. Handlers are told apart by the member function, or by the place in the code
  // where their lambda stands.
  template <class Owner, class Class>
  requires std::is_base_of_v<Class, Owner>
  static void Listen(Name name, Owner* owner, void (Class::*handler)()) {
    Handler key = KeyOf(handler);
    Add(name, owner, key, [owner, handler] { (owner->*handler)(); });
  }
  template <class Act>
  requires std::is_invocable_v<Act>
  static void Listen(Name name, const Tracked* owner, Act act) {
    Add(name, owner, {&typeid(Act), 0, 0}, std::move(act));
  }

  static void Stop(Name name, const Tracked* owner);  // all of the owner's handlers
  template <class Owner, class Class>
  static void Stop(Name name, Owner* owner, void (Class::*handler)()) {
    Remove(name, owner, KeyOf(handler));
  }
  static void StopAll(const Tracked* owner);

  static void Emit(Name name) { Emit(name, Payload()); }
  static void Emit(Name name, Payload payload);
  static void Emit(Name name, Payload payload, float delay);  // after so many game seconds
  static void Set(Name name, Payload payload);                // keeps it without telling anybody

  // The last payload of that name; inside a handler the one of the emit that called it.
  static const Payload& Last(Name name);
  template <class T>
  static T Get(Name name) {
    return Last(name).Get<T>();
  }

 private:
  friend class Frame;
  friend struct EventState;

  struct Handler {
    const std::type_info* type;
    std::uintptr_t part[2];
    bool operator==(const Handler&) const = default;
  };
  template <class Class>
  static Handler KeyOf(void (Class::*handler)()) {
    Handler key{&typeid(handler), {0, 0}};
    static_assert(sizeof handler <= sizeof key.part);
    std::memcpy(key.part, &handler, sizeof handler);
    return key;
  }

  static void Add(Name name, const Tracked* owner, Handler key, std::function<void()> act);
  static void Remove(Name name, const Tracked* owner, Handler key);
  static void EmitWhatIsDue();
  static void EmitAllPending();
  static void Clear();
};

}  // namespace Engine
