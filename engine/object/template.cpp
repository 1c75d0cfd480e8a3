#include "engine/object/template.h"

namespace Engine {

Template::Template(std::string name) : pattern(new SceneObject(std::move(name))) {}
Template::~Template() { delete pattern; }

SceneObject* Template::CopyDetached(const SceneObject& original) {
  auto* copy = new SceneObject(original.name);
  copy->tag = original.tag;
  copy->layer = original.layer;
  copy->position = original.position;
  copy->scale = original.scale;
  copy->rotation = original.rotation;
  copy->switchedOn = original.switchedOn;
  for (const Component* component : original.components) {
    if (!component->kind->make) throw std::logic_error(original.name + ": a component of it can't be copied");
    Component& made = copy->Attach(component->kind->make(), *component->kind);
    made.enabled = component->enabled;
  }
  for (const SceneObject* child : original.children) CopyDetached(*child)->Enter(*copy);
  return copy;
}

SceneObject& Template::Copy(const SceneObject& original, SceneObject* parent) {
  SceneObject* copy = CopyDetached(original);
  copy->SetParent(parent);
  return *copy;
}

}  // namespace Engine
