#include "engine/object/pool.h"

#include "engine/base/guard.h"
#include "engine/object/scenes.h"
#include "engine/object/template.h"
#include "engine/time/frame.h"
#include "engine/time/routine.h"

namespace Engine {

struct PoolEntry {
  struct Resting {
    SceneObject* object;
    std::uint32_t since;  // the frame
  };
  std::vector<Resting> resting;
  bool persistent = false;
};

namespace {

struct Late {
  double due;
  LifeRef<SceneObject> object;
};

struct Pools {
  std::map<const Template*, std::unique_ptr<PoolEntry>> entries;
  std::vector<Late> late;
};

Pools pools;

PoolEntry& EntryOf(const Template& of) {
  auto& entry = pools.entries[&of];
  if (!entry) entry = std::make_unique<PoolEntry>();
  return *entry;
}

}  // namespace

void Pool::BeginLife(SceneObject& object) {
  static_cast<Tracked&>(object).BeginLife();
  for (Component* component : object.components) static_cast<Tracked*>(component)->BeginLife();
  for (SceneObject* child : object.children) BeginLife(*child);
}

SceneObject& Pool::Spawn(const Template& of, SceneObject* parent) {
  const SceneObject& pattern = of.Pattern();
  return Spawn(of, pattern.position, pattern.rotation, parent);
}

SceneObject& Pool::Spawn(const Template& of, Vec3 place, float turn, SceneObject* parent) {
  PoolEntry& entry = EntryOf(of);
  SceneObject* object = nullptr;
  // The first has rested longest. What was despawned in this frame may still be looked at.
  if (!entry.resting.empty() && entry.resting.front().since != Time::Frame()) {
    object = entry.resting.front().object;
    entry.resting.erase(entry.resting.begin());
    BeginLife(*object);
  } else {
    object = Template::CopyDetached(of.Pattern());
    object->home = &entry;
  }
  object->resting = false;
  object->switchedOn = true;
  object->position = place;
  object->rotation = turn;
  object->scale = of.Pattern().scale;
  object->stale = false;
  object->Enter(parent ? *parent : Scenes::Root());
  object->Refresh();
  return *object;
}

void Pool::Despawn(SceneObject& object, float after) {
  if (object.gone || object.resting) return;
  if (after > 0) {
    pools.late.push_back({Time::Now() + after, object});
    return;
  }
  if (!object.home) return object.Destroy();
  object.resting = true;
  object.ReturnPooledChildren();
  object.switchedOn = false;
  object.Refresh();
  if (object.gone) return;  // its own callbacks may have destroyed it
  if (object.parent) object.Leave();
  object.Walk(Search::All, [](const SceneObject& one) {
    Routines::OwnerDespawned(one);
    for (std::size_t i = 0; i < one.components.size(); i++)
      Guarded(one.components[i], [&] { one.components[i]->OnDespawn(); });
    return false;
  });
  object.home->resting.push_back({&object, Time::Frame()});
}

void Pool::DespawnChildren(SceneObject& parent) {
  while (!parent.children.empty()) Despawn(*parent.children.back());
}

void Pool::Preload(const Template& of, int count) {
  PoolEntry& entry = EntryOf(of);
  while (int(entry.resting.size()) < count) {
    SceneObject* object = Template::CopyDetached(of.Pattern());
    object->home = &entry;
    object->resting = true;
    object->switchedOn = false;
    entry.resting.push_back({object, Time::Frame()});
  }
}

void Pool::Persist(const Template& of) { EntryOf(of).persistent = true; }

void Pool::DespawnWhatIsDue() {
  for (std::size_t i = 0; i < pools.late.size();) {
    if (pools.late[i].due > Time::Now()) {
      i++;
      continue;
    }
    Late due = pools.late[i];
    pools.late.erase(pools.late.begin() + std::ptrdiff_t(i));
    if (SceneObject* object = due.object.Get()) Despawn(*object);
  }
}

void Pool::Forget(SceneObject& object) {
  std::erase_if(object.home->resting, [&](const auto& one) { return one.object == &object; });
  object.home = nullptr;
}

void Pool::DropScene() {
  std::erase_if(pools.late, [](const Late& one) { return !one.object; });
  for (auto& [of, entry] : pools.entries)
    while (!entry->persistent && !entry->resting.empty()) entry->resting.back().object->Destroy();
  Frame::FreeGone();
}

void Pool::DropAll() {
  for (auto& [of, entry] : pools.entries) entry->persistent = false;
  DropScene();
  pools = {};
}

}  // namespace Engine
