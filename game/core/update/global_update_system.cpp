#include "game/core/update/global_update_system.h"

#include "engine/base/guard.h"
#include "game/core/services/context.h"

namespace Corvel::Update {

using Engine::Tracked;

static const char* NameOf(const IUpdateSystem& client) {
  auto* tracked = dynamic_cast<const Tracked*>(&client);
  return tracked ? tracked->NameForLog() : typeid(client).name();
}

IUpdateSystem::~IUpdateSystem() {
  if (hub) hub->Forget(*this);
}

void GlobalUpdateSystem::Join(IUpdateSystem& client) {
  if (auto* hub = ContextSystem::Context::Current().GetService<GlobalUpdateSystem>()) hub->Add(client);
}

void GlobalUpdateSystem::Leave(IUpdateSystem& client) {
  if (auto* hub = ContextSystem::Context::Current().GetService<GlobalUpdateSystem>()) hub->Remove(client);
}

void GlobalUpdateSystem::Add(IUpdateSystem& client) {
  client.hub = this;
  if (client.leaving) {
    client.leaving = false;
    std::erase(removes, &client);
    return;
  }
  if (client.ticking) throw std::logic_error(std::string("Object is exist in updates: ") + NameOf(client));
  client.joining++;
  adds.push_back(&client);
}

void GlobalUpdateSystem::Remove(IUpdateSystem& client) {
  client.hub = this;
  if (client.leaving) throw std::logic_error("Object is not exist in updates: update");
  if (client.joining) {
    client.joining--;
    adds.erase(std::find(adds.begin(), adds.end(), &client));
    if (!client.ticking) client.hub = nullptr;
    return;
  }
  client.leaving = true;
  removes.push_back(&client);
}

int GlobalUpdateSystem::Count() const {
  return int(updates.size() - std::count(updates.begin(), updates.end(), nullptr));
}

void GlobalUpdateSystem::OnUpdate() {
  std::erase_if(updates, [](IUpdateSystem* client) {
    if (!client || !client->leaving) return !client;
    client->leaving = false;
    client->ticking--;
    return true;
  });
  for (IUpdateSystem* client : removes) {
    client->leaving = false;                                          // also who never joined
    if (!client->ticking && !client->joining) client->hub = nullptr;  // who rests in the pool may outlive the hub
  }
  removes.clear();
  for (IUpdateSystem* client : adds) client->joining--, client->ticking++;
  updates.insert(updates.end(), adds.begin(), adds.end());
  adds.clear();

  const float delta = Engine::Time::Delta();
  for (std::size_t i = 0; i < updates.size(); i++) {
    if (!updates[i]) continue;
    try {
      updates[i]->OnUpdate(delta);
    } catch (...) {
      Engine::Guarded(updates[i] ? dynamic_cast<Tracked*>(updates[i]) : nullptr, [] { throw; });
    }
  }
}

void GlobalUpdateSystem::OnDestroy() {
  for (auto* list : {&updates, &removes, &adds}) {
    for (IUpdateSystem* client : *list)
      if (client) client->hub = nullptr, client->ticking = client->joining = 0, client->leaving = false;
    list->clear();
  }
}

void GlobalUpdateSystem::Forget(IUpdateSystem& client) {
  if (client.ticking) std::replace(updates.begin(), updates.end(), &client, static_cast<IUpdateSystem*>(nullptr));
  if (client.leaving) std::erase(removes, &client);
  if (client.joining) std::erase(adds, &client);
}

}  // namespace Corvel::Update
