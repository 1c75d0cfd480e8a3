#include "engine/contacts/contacts.h"

#include "engine/base/guard.h"
#include "engine/base/json.h"
#include "engine/base/log.h"
#include "engine/base/silence.h"
#include "engine/contacts/collider.h"
#include "engine/contacts/contact_grid.h"
#include "engine/object/scene_object.h"
#include "engine/time/frame.h"

namespace Engine {

namespace {

struct LayerTable {
  std::vector<std::int8_t> numbers;  // by the name's id; -1 for other names
  std::vector<ContactGrid::Layers> meetings;

  int NumberOf(Name layer) const { return layer.Id() < numbers.size() ? numbers[layer.Id()] : -1; }
};

LayerTable layers;

}  // namespace

struct Contacts::World {
  using Callback = void (Component::*)(Collider&, Collider&);
  enum class What : std::uint8_t { Leave, Enter, Stay };
  struct Event {
    What what;
    Collider *a, *b;
    bool told = false, over = false;  // over: they parted before both had been told

    bool Has(const Collider& one) const { return a == &one || b == &one; }
  };

  // Made with the first collider, and gone with the world that it lives in.
  static World& Get();

  void Place(Collider& collider) {
    grid.SetLayer(collider.id, layers.NumberOf(collider.Object().layer));
    collider.Place(grid, collider.id);
  }
  void FindListeners(Collider& collider);
  void Step();
  void Part(Collider& collider);
  void Tell(std::size_t event);
  void EndTelling();
  void Tell(Callback callback, Collider& own, Collider& other);

  ContactGrid grid;
  std::vector<Collider*> colliders;  // by their number in the grid
  std::vector<Event> events;         // of the step that is being told, and of what was switched off
  std::size_t next = 0;              // the first that may not have been told
  int telling = 0;
  std::vector<Component*> hearing;  // those who are being told; calls nest, so it only grows
  std::uint32_t changes = 0;        // of the scene's tree when listeners were last looked for
  static std::weak_ptr<World> current;
};

std::weak_ptr<Contacts::World> Contacts::World::current;

Contacts::World& Contacts::World::Get() {
  std::shared_ptr<World> world = current.lock();
  if (!world) {
    current = world = std::make_shared<World>();
    world->grid.SetMeetings(layers.meetings);
    Frame::At(Moment::Contacts, [world] { world->Step(); });
  }
  return *world;
}

// Components on the collider's object hear of it; without an owner among them, the nearest one further up as well.
void Contacts::World::FindListeners(Collider& collider) {
  std::uint8_t calls = 0;
  collider.owner = nullptr;
  for (SceneObject* object = &collider.Object(); object && !(calls & ComponentKind::OwnsColliders);
       object = object->Parent()) {
    for (Component* one : object->Components()) {
      if (object != &collider.Object()) {
        if (!(one->kind->calls & ComponentKind::OwnsColliders)) continue;
        collider.owner = object;
      }
      calls |= one->kind->calls;
    }
  }
  grid.SetHeard(collider.id, calls & ComponentKind::Contacts, calls & ComponentKind::ContactStays);
}

void Contacts::World::Step() {
  if (std::exchange(changes, SceneObject::Changes()) != SceneObject::Changes()) {
    for (Collider* one : colliders)
      if (one) FindListeners(*one);
  }
  for (Collider* one : colliders)
    if (one) Place(*one);
  grid.Step();
  auto collect = [&](What what, std::span<const ContactGrid::Pair> pairs) {
    for (auto [a, b] : pairs) events.push_back({what, colliders[std::size_t(a)], colliders[std::size_t(b)]});
  };
  collect(What::Leave, grid.Ended());
  collect(What::Enter, grid.Begun());
  collect(What::Stay, grid.Lasting());
  telling++;
  for (next = 0; next < events.size(); next++) Tell(next);
  EndTelling();
}

void Contacts::World::EndTelling() {
  if (--telling) return;
  events.clear();
  next = 0;
}

void Contacts::World::Part(Collider& collider) {
  for (int id : grid.Remove(collider.id)) {
    Collider* other = colliders[std::size_t(id)];
    auto entering = std::find_if(events.begin() + std::ptrdiff_t(next), events.end(), [&](const Event& event) {
      return event.what == What::Enter && !event.told && event.Has(collider) && event.Has(*other);
    });
    if (entering == events.end()) {
      events.push_back({What::Leave, &collider, other});
    } else {
      entering->over = true;
    }
  }
  colliders[std::size_t(collider.id)] = nullptr;
  collider.id = -1;
  telling++;
  for (std::size_t i = next; i < events.size(); i++) {
    if (!events[i].Has(collider)) continue;
    if (events[i].what == What::Leave) Tell(i);
    if (events[i].what == What::Stay) events[i].told = true;
  }
  EndTelling();
}

// An enter counts as told only after both sides have heard it, a leave at once: so whoever switches a collider off in
// between neither loses a leave nor hears it twice.
void Contacts::World::Tell(std::size_t index) {
  auto [what, a, b, told, over] = events[index];
  if (told) return;
  auto both = [this, a = a, b = b](Callback callback) {
    Tell(callback, *a, *b);
    Tell(callback, *b, *a);
  };
  if (what == What::Enter) {
    both(&Component::OnContactEnter);
    events[index].told = true;
    if (events[index].over) both(&Component::OnContactLeave);
  } else {
    events[index].told = true;
    both(what == What::Leave ? &Component::OnContactLeave : &Component::OnContactStay);
  }
}

void Contacts::World::Tell(Callback callback, Collider& own, Collider& other) {
  if (Silence::Reigns()) return;
  auto tell = [&](SceneObject& object, ComponentKind::Calls who) {
    std::size_t first = hearing.size();
    for (Component* one : object.Components())
      if (one->kind->calls & who) hearing.push_back(one);
    for (std::size_t i = first, end = hearing.size(); i < end; i++) {
      Component* one = hearing[i];
      if (one->IsGone() && !object.IsGone()) continue;  // the one before has taken it off
      Guarded(one, [&] { (one->*callback)(own, other); });
    }
    hearing.resize(first);
  };
  SceneObject* owner = own.owner.Get();
  tell(own.Object(), ComponentKind::Contacts);
  if (owner) tell(*owner, ComponentKind::OwnsColliders);
}

void Contacts::SetLayers(const Json& table) {
  LayerTable read;
  std::vector<Name> names;
  if (!table.IsObject()) table.Fail("expected an object of layers");
  for (Json::Member layer : table) names.push_back(layer.key);
  if (names.size() > ContactGrid::layerCount) table.Fail("there are too many layers");
  for (std::size_t i = 0; i < names.size(); i++) {
    if (names[i].Id() >= read.numbers.size()) read.numbers.resize(names[i].Id() + 1, -1);
    read.numbers[names[i].Id()] = std::int8_t(i);
  }
  read.meetings.resize(names.size());
  for (Json::Member layer : table) {
    int number = read.NumberOf(layer.key);
    if (!layer.value.IsList()) layer.value.Fail("expected a list of layers");
    for (Json::Member met : layer.value) {
      int other = read.NumberOf(met.value.View());
      if (other < 0) met.value.Fail("there is no such layer");
      read.meetings[std::size_t(number)] |= 1u << other;
      read.meetings[std::size_t(other)] |= 1u << number;
    }
  }
  layers = std::move(read);
  if (auto world = World::current.lock()) world->grid.SetMeetings(layers.meetings);
}

std::vector<Collider*> Contacts::At(Vec2 point, const std::vector<Name>& wanted) {
  World& world = World::Get();
  std::vector<Collider*> found;
  for (Collider* one : world.colliders) {
    if (!one) continue;
    if (!wanted.empty() && std::find(wanted.begin(), wanted.end(), one->Object().layer) == wanted.end()) continue;
    world.Place(*one);
    if (world.grid.Covers(one->id, point)) found.push_back(one);
  }
  // Of two at the same depth the younger was drawn later.
  std::sort(found.begin(), found.end(), [](const Collider* a, const Collider* b) {
    float depth = a->Position().z, other = b->Position().z;
    return depth != other ? depth < other : a->LifeId() > b->LifeId();
  });
  return found;
}

void Contacts::Join(Collider& collider) {
  World& world = World::Get();
  Name layer = collider.Object().layer;
  if (layer && layers.NumberOf(layer) < 0)
    Log::Once(Log::Level::Warning, "no table tells whom the layer " + layer.Text() + " meets");
  collider.id = world.grid.Add();
  if (std::size_t(collider.id) >= world.colliders.size()) world.colliders.resize(std::size_t(collider.id) + 1);
  world.colliders[std::size_t(collider.id)] = &collider;
  world.FindListeners(collider);
}

void Contacts::Step() { World::Get().Step(); }

void Contacts::Leave(Collider& collider) { World::Get().Part(collider); }

}  // namespace Engine
