#include "engine/object/scene_object.h"

#include "engine/base/guard.h"
#include "engine/object/pool.h"
#include "engine/object/scenes.h"
#include "engine/time/frame.h"
#include "engine/time/routine.h"

namespace Engine {

namespace {

// Components that one change switches on or off. Changes nest, so they share one list that only grows.
class Batch {
 public:
  Batch() : first(all.size()) {}
  ~Batch() { all.resize(first); }
  static void Add(Component* one) { all.push_back(one); }
  std::size_t Begin() const { return first; }
  static std::size_t End() { return all.size(); }
  static Component& At(std::size_t i) { return *all[i]; }
  template <class Less>
  void Sort(Less less) {
    std::stable_sort(all.begin() + std::ptrdiff_t(first), all.end(), less);
  }

 private:
  static std::vector<Component*> all;
  std::size_t first;
};

std::vector<Component*> Batch::all;

}  // namespace

const char* Component::NameForLog() const { return object ? object->NameForLog() : "component"; }

void Component::SetEnabled(bool wanted) {
  if (enabled == wanted) return;
  enabled = wanted;
  if (created) SceneObject::Sync(*this);
}

SceneObject& SceneObject::Make(std::string name, SceneObject* parent) {
  auto* made = new SceneObject(std::move(name));
  made->Enter(parent ? *parent : Scenes::Root());
  made->Refresh();
  return *made;
}

SceneObject::~SceneObject() {
  for (SceneObject* child : children) delete child;
  for (Component* component : components) delete component;
}

void SceneObject::Sync(Component& component) {
  bool wanted = component.created && component.enabled && component.object->active && !component.gone;
  if (component.on == wanted) return;
  component.on = wanted;
  if (wanted) {
    Frame::Join(component);
    Guarded(&component, [&] { component.OnEnable(); });
  } else {
    Frame::Leave(component);
    Guarded(&component, [&] { component.OnDisable(); });
  }
}

// Brings the flags of the whole tree up to date and notes the components whose object has changed.
void SceneObject::Spread(bool above) {
  bool now = above && switchedOn && !gone;
  if (active == now) return;
  active = now;
  for (Component* component : components) Batch::Add(component);
  for (SceneObject* child : children) child->Spread(now);
}

void SceneObject::Refresh() {
  Batch changed;
  bool before = active;
  Spread(isRoot || (parent && parent->active));
  if (active == before) return;
  std::size_t end = Batch::End();
  if (active) {
    bool ordered = true;
    for (std::size_t i = changed.Begin() + 1; i < end && ordered; i++)
      ordered = Batch::At(i - 1).kind->order <= Batch::At(i).kind->order;
    if (!ordered) changed.Sort([](Component* a, Component* b) { return a->kind->order < b->kind->order; });
    for (std::size_t i = changed.Begin(); i < end; i++) {
      Component& component = Batch::At(i);
      if (component.created || component.gone || !component.object->active) continue;
      component.created = true;
      Guarded(&component, [&] { component.OnCreate(); });
    }
  } else {
    Walk(Search::All, [](const SceneObject& one) {
      if (one.firstRoutine) Routines::OwnerSwitchedOff(one);
      return false;
    });
  }
  for (std::size_t i = changed.Begin(); i < end; i++) Sync(Batch::At(i));
}

void SceneObject::SetActive(bool on) {
  if (switchedOn == on) return;
  switchedOn = on;
  Reshaped();
  Refresh();
}

void SceneObject::Reshaped() {
  for (SceneObject* one = this; one; one = one->parent) one->shape++;
}

Component& SceneObject::Attach(Component* made, const ComponentKind& kind) {
  made->kind = &kind;
  made->object = this;
  components.push_back(made);
  Reshaped();
  if (active) {
    changes++;
    made->created = true;
    Guarded(made, [&] { made->OnCreate(); });
    Sync(*made);
  }
  return *made;
}

void SceneObject::Remove(Component& component) {
  if (component.gone) return;
  component.gone = true;
  Sync(component);
  Routines::OwnerGone(*this, &component);
  if (component.created) Guarded(&component, [&] { component.OnDestroy(); });
}

void SceneObject::Destroy(Component& component) {
  if (component.gone) return;
  std::erase(components, &component);
  Reshaped();
  changes++;
  Remove(component);
  Frame::FreeLater(component);
}

void SceneObject::Destroy() {
  if (gone || isRoot) return;
  ReturnPooledChildren();
  gone = true;
  Refresh();
  if (home) Pool::Forget(*this);
  if (parent) Leave();
  Walk(Search::All, [](const SceneObject& one) {
    auto& doomed = const_cast<SceneObject&>(one);
    doomed.gone = true;
    Routines::OwnerGone(doomed, nullptr);
    for (std::size_t i = 0; i < doomed.components.size(); i++) doomed.Remove(*doomed.components[i]);
    return false;
  });
  Frame::FreeLater(*this);
}

void SceneObject::DestroyChildren() {
  while (!children.empty()) children.back()->Destroy();
}

void SceneObject::ReturnPooledChildren() {
  for (std::size_t i = children.size(); i-- > 0;) {
    if (i >= children.size()) continue;  // the child's own callbacks may have taken others along
    SceneObject& child = *children[i];
    if (child.home) {
      Pool::Despawn(child);
    } else {
      child.ReturnPooledChildren();
    }
  }
}

SceneObject* SceneObject::Child(std::string_view wanted, Search search) const {
  SceneObject* found = nullptr;
  for (SceneObject* child : children) {
    if (child->Walk(search, [&](const SceneObject& one) {
          if (one.name != wanted) return false;
          found = const_cast<SceneObject*>(&one);
          return true;
        }))
      break;
  }
  return found;
}

void SceneObject::Leave() {
  std::erase(parent->children, this);
  parent->Reshaped();
  parent = nullptr;
}

void SceneObject::Enter(SceneObject& to) {
  parent = &to;
  to.children.push_back(this);
  to.Reshaped();
  Moved();
}

void SceneObject::SetParent(SceneObject* to, Keep keep) {
  SceneObject& next = to ? *to : Scenes::Root();
  for (SceneObject* above = &next; above; above = above->parent)
    if (above == this) throw std::logic_error(name + " can't hang under itself");
  if (parent == &next) return;
  Vec3 place = Position();
  float turn = Rotation();
  Affine before = World();
  if (parent) Leave();
  Enter(next);
  changes++;
  if (keep == Keep::World) {
    const Affine& outer = next.World();
    float across = std::hypot(outer.xx, outer.xy), along = std::hypot(outer.yx, outer.yy);
    bool mirrored = (before.Determinant() < 0) != (outer.Determinant() < 0);
    Vec2 size{std::hypot(before.xx, before.xy), std::hypot(before.yx, before.yy)};
    scale = {across > 0 ? size.x / across : size.x, along > 0 ? size.y / along : size.y};
    if (mirrored) scale.x = -scale.x;
    SetRotation(turn);
    SetPosition(place);
  }
  Refresh();
}

int SceneObject::SiblingIndex() const {
  if (!parent) return 0;
  return int(std::find(parent->children.begin(), parent->children.end(), this) - parent->children.begin());
}

void SceneObject::SetSiblingIndex(int index) {
  if (!parent) return;
  auto& all = parent->children;
  std::erase(all, this);
  all.insert(all.begin() + std::clamp(index, 0, int(all.size())), this);
  parent->Moved();
  parent->Reshaped();
}

void SceneObject::MoveToLast() {
  if (parent) SetSiblingIndex(int(parent->children.size()));
}

void SceneObject::Moved() const {
  if (stale) return;
  stale = true;
  for (SceneObject* child : children) child->Moved();
}

void SceneObject::Place() const {
  Affine own = Affine::Of(position.Flat(), rotation, scale);
  world = parent ? parent->World() * own : own;
  depth = parent ? parent->depth + position.z : position.z;
  stale = false;
}

void SceneObject::SetLocalPosition(Vec3 place) {
  if (position == place) return;
  position = place;
  Moved();
}

void SceneObject::SetLocalRotation(float degrees) {
  if (rotation == degrees) return;
  rotation = degrees;
  Moved();
}

void SceneObject::SetLocalScale(Vec2 factor) {
  if (scale == factor) return;
  scale = factor;
  Moved();
}

Vec3 SceneObject::Position() const {
  const Affine& placed = World();
  return {placed.x0, placed.y0, depth};
}

void SceneObject::SetPosition(Vec3 place) {
  if (!parent) return SetLocalPosition(place);
  Vec2 local = parent->ToLocal(place.Flat());
  SetLocalPosition({local, place.z - parent->depth});
}

float SceneObject::Rotation() const {
  const Affine& placed = World();
  return placed.Determinant() < 0 ? std::atan2(-placed.xy, -placed.xx) / degree
                                  : std::atan2(placed.xy, placed.xx) / degree;
}

void SceneObject::SetRotation(float degrees) {
  if (!parent) return SetLocalRotation(degrees);
  bool mirrored = parent->World().Determinant() < 0;
  SetLocalRotation(mirrored ? parent->Rotation() - degrees : degrees - parent->Rotation());
}

}  // namespace Engine
