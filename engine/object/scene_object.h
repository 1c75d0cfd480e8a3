#pragma once

#include <string>
#include <vector>

#include "engine/object/component.h"

namespace Engine {

enum class Search : std::uint8_t { Active, All };

// A thing in the world: a place, a name, components and children. Its parent owns it. "Active" means that it and all
// its parents are switched on; what has no parent, like an object that rests in the pool, is never active.
class SceneObject final : public Tracked {
 public:
  // Made empty, under the running scene when no parent is given.
  static SceneObject& Make(std::string name, SceneObject* parent = nullptr);

  const std::string& GetName() const { return name; }
  void SetName(std::string text) { name = std::move(text); }
  const char* NameForLog() const override { return name.c_str(); }
  Name tag, layer;

  bool IsActive() const { return active; }          // in the hierarchy
  bool IsSwitchedOn() const { return switchedOn; }  // its own flag
  void SetActive(bool on);

  // Takes it out of the world at once; it is freed at the end of the frame. Pooled objects below go back to their pool.
  void Destroy();
  // Takes out one component in the same way.
  void Destroy(Component& component);
  void DestroyChildren();

  // --- components
  template <class T>
  T& Add() {
    return static_cast<T&>(Attach(new T, ComponentKind::Of<T>()));
  }
  Component& Attach(Component* made, const ComponentKind& kind);
  template <class T>
  T* Get() const {  // component or interface
    for (Component* one : components)
      if (T* found = As<T>(one)) return found;
    return nullptr;
  }
  template <class T>
  T& GetOrAdd() {
    T* found = Get<T>();
    return found ? *found : Add<T>();
  }
  template <class T>
  T* GetInChildren(Search search = Search::Active) const {  // itself first, then depth first
    T* found = nullptr;
    Walk(search, [&](const SceneObject& one) { return (found = one.Get<T>()) != nullptr; });
    return found;
  }
  template <class T>
  std::vector<T*> GetAllInChildren(Search search = Search::Active) const {
    std::vector<T*> all;
    Walk(search, [&](const SceneObject& one) {
      for (Component* component : one.components)
        if (T* found = As<T>(component)) all.push_back(found);
      return false;
    });
    return all;
  }
  template <class T>
  T* GetInParents() const {  // itself first
    for (const SceneObject* one = this; one; one = one->parent)
      if (T* found = one->Get<T>()) return found;
    return nullptr;
  }
  const std::vector<Component*>& Components() const { return components; }
  // Another number after active objects have got other components or parents, for who remembers what he found there.
  static std::uint32_t Changes() { return changes; }

  // --- the tree
  SceneObject* Parent() const { return parent; }
  const std::vector<SceneObject*>& Children() const { return children; }
  SceneObject* Child(std::string_view name, Search search = Search::All) const;  // at any depth, nearest in tree order
  enum class Keep : std::uint8_t { Local, World };
  void SetParent(SceneObject* parent, Keep keep = Keep::Local);  // none: the running scene
  int SiblingIndex() const;
  void SetSiblingIndex(int index);
  void MoveToLast();
  void MoveToFirst() { SetSiblingIndex(0); }
  // Another number whenever something in this tree came, went, changed places, was switched on or off or got another
  // component: for whoever keeps a list of it.
  std::uint32_t Shape() const { return shape; }
  // Calls `visit` for itself and all below in tree order until it answers true.
  template <class Visit>
  bool Walk(Search search, Visit&& visit) const {
    if (search == Search::Active && !active) return false;
    if (visit(*this)) return true;
    for (std::size_t i = 0; i < children.size(); i++)
      if (children[i]->Walk(search, visit)) return true;
    return false;
  }

  // --- its place: y up, turns counter-clockwise in degrees, negative scale mirrors
  Vec3 LocalPosition() const { return position; }
  void SetLocalPosition(Vec3 place);
  float LocalRotation() const { return rotation; }
  void SetLocalRotation(float degrees);
  Vec2 LocalScale() const { return scale; }
  void SetLocalScale(Vec2 factor);
  void SetLocalScale(float factor) { SetLocalScale({factor, factor}); }
  Vec3 Position() const;
  void SetPosition(Vec3 place);
  float Rotation() const;
  void SetRotation(float degrees);
  const Affine& World() const {
    if (stale) Place();
    return world;
  }
  Vec2 ToWorld(Vec2 local) const { return World()(local); }
  Vec2 ToLocal(Vec2 place) const { return World().Inverse()(place); }

 private:
  friend class Component;
  friend class Frame;
  friend class Pool;
  friend class Routines;
  friend class Scenes;
  friend class Template;
  friend class TemplateReader;

  explicit SceneObject(std::string name) : name(std::move(name)) {}
  ~SceneObject() override;

  template <class T>
  static T* As(Component* one) {
    if constexpr (std::is_same_v<T, Component>) {
      return one;
    } else {
      if constexpr (std::is_base_of_v<Component, T>)
        if (typeid(*one) == typeid(T)) return static_cast<T*>(one);
      if constexpr (std::is_final_v<T>) return nullptr;
      return dynamic_cast<T*>(one);
    }
  }

  void Moved() const;
  void Reshaped();
  void Place() const;
  void Leave();                 // its parent
  void Enter(SceneObject& to);  // as the last child
  void Refresh();               // after anything that may have changed what is active
  void Spread(bool above);
  void Remove(Component& component);
  void ReturnPooledChildren();
  static void Sync(Component& component);

  static inline std::uint32_t changes = 0;
  std::string name;
  SceneObject* parent = nullptr;
  std::vector<SceneObject*> children;
  std::vector<Component*> components;
  Vec3 position;
  Vec2 scale{1, 1};
  float rotation = 0;
  mutable float depth = 0;
  mutable Affine world;
  mutable bool stale = true;
  bool switchedOn = true, active = false, isRoot = false;
  std::uint32_t shape = 0;
  std::uint32_t firstRoutine = 0;    // of those that it owns
  struct PoolEntry* home = nullptr;  // where it goes when despawned
  bool resting = false;              // in its pool
};

template <class T>
T* Component::Get() const {
  return object->Get<T>();
}

inline Vec3 Component::Position() const { return object->Position(); }

}  // namespace Engine
