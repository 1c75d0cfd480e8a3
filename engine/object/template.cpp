#include "engine/object/template.h"

#include "engine/assets/assets.h"
#include "engine/base/log.h"
#include "engine/object/fields.h"
#include "engine/record/record_json.h"
#include "engine/record/record_tools.h"

namespace Engine {

namespace {

// Each original beside its copy, as long as fields are copied.
using Copies = std::unordered_map<Tracked*, Tracked*>;

void Pair(Copies& copies, const SceneObject& original, const SceneObject& copy) {
  auto pair = [&](const Tracked& from, const Tracked& to) {
    copies[const_cast<Tracked*>(&from)] = const_cast<Tracked*>(&to);
  };
  pair(original, copy);
  for (std::size_t i = 0; i < original.Components().size(); i++) pair(*original.Components()[i], *copy.Components()[i]);
  for (std::size_t i = 0; i < original.Children().size(); i++)
    Pair(copies, *original.Children()[i], *copy.Children()[i]);
}

}  // namespace

Tracked* Detail::FindCopied(Tracked* original, void* copying) {
  auto& copies = *static_cast<Copies*>(copying);
  auto found = copies.find(original);
  return found == copies.end() ? original : found->second;
}

// Builds all objects and components first, then fills the fields, so that references find what they name.
class TemplateReader {
 public:
  explicit TemplateReader(SceneObject& root) : root(root) {}

  void Build(SceneObject& object, const Json& json) {
    for (auto [key, value] : json) {
      if (key == "name")
        object.SetName(value.Text());
      else if (key == "tag")
        object.tag = value.View();
      else if (key == "layer")
        object.layer = value.View();
      else if (key == "active")
        object.switchedOn = value.Bool();
      else if (key == "position")
        object.SetLocalPosition({value[0].Float(), value[1].Float(), value[2].Float()});
      else if (key == "rotation")
        object.SetLocalRotation(value.Float());
      else if (key == "scale")
        object.SetLocalScale(value.IsList() ? Vec2{value[0].Float(), value[1].Float()}
                                            : Vec2{value.Float(), value.Float()});
      else if (key == "components")
        AddComponents(object, value);
      else if (key == "children")
        AddChildren(object, value);
      else if (key != "like")
        value.Fail("no such property of an object");
    }
  }

  void Fill() {
    for (auto& [component, fields] : due) {
      object = &component->Object();
      RecordReader reader(ReadMode::Strict, this);
      for (auto [key, value] : fields) {
        if (key == "enabled") {
          component->SetEnabled(value.Bool());
          continue;
        }
        const Field* field = component->kind->fields->Find(key);
        if (!field || !field->type) value.Fail("no such field");
        reader.Read(*field->type, field->In(component->kind->whole(*component)), value);
      }
    }
  }

  SceneObject* Named(const Json& json) const {
    std::string_view name = json.View();
    if (name == ".") return object;
    if (name == root.GetName()) return &root;
    SceneObject* found = object->Child(name);
    if (!found) found = root.Child(name);
    if (!found) json.Fail("the template has no object of this name");
    return found;
  }

 private:
  // Several of one class in one object are told apart by their order.
  void AddComponents(SceneObject& object, const Json& json) {
    std::size_t old = object.Components().size();
    std::vector<Component*> taken;
    for (auto [name, fields] : json) {
      const ComponentKind* kind = ComponentKind::Find(name);
      if (!kind) fields.Fail("no such component");
      Component* component = nullptr;
      for (std::size_t i = 0; i < old && !component; i++) {
        Component* one = object.Components()[i];
        if (one->kind == kind && std::find(taken.begin(), taken.end(), one) == taken.end()) component = one;
      }
      if (!component) component = &object.Attach(kind->make(), *kind);
      taken.push_back(component);
      due.emplace_back(component, fields);
    }
  }

  void AddChildren(SceneObject& object, const Json& json) {
    for (auto [none, child] : json) {
      std::string name = child["name"].Text("object");
      SceneObject* found = nullptr;
      for (SceneObject* one : object.Children())
        if (one->GetName() == name) found = one;
      if (!found) {
        if (Json like = child["like"]) {
          found = Template::CopyDetached(Assets::GetTemplate(like.View()).Pattern());
          found->SetName(name);
        } else {
          found = new SceneObject(name);
        }
        found->Enter(object);
      }
      Build(*found, child);
    }
  }

  SceneObject& root;
  SceneObject* object = nullptr;  // whose fields are being filled
  std::vector<std::pair<Component*, Json>> due;
};

SceneObject* Detail::FindNamed(const Json& json, RecordReader& reader) {
  if (!reader.owner) json.Fail("what this points to follows from the names in the file");
  return json.View().empty() ? nullptr : static_cast<const TemplateReader*>(reader.owner)->Named(json);
}

Template::Template(std::string name) : pattern(new SceneObject(std::move(name))) {}
Template::~Template() { delete pattern; }

std::unique_ptr<Template> Template::Read(const Json& json) {
  auto made = std::make_unique<Template>("object");
  if (Json like = json["like"]) {
    delete std::exchange(made->pattern, CopyDetached(Assets::GetTemplate(like.View()).Pattern()));
  }
  TemplateReader reader(*made->pattern);
  reader.Build(*made->pattern, json);
  reader.Fill();
  return made;
}

SceneObject* Template::CopyTree(const SceneObject& original) {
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
  for (const SceneObject* child : original.children) CopyTree(*child)->Enter(*copy);
  return copy;
}

SceneObject* Template::CopyDetached(const SceneObject& original) {
  SceneObject* copy = CopyTree(original);
  Copies copies;
  Pair(copies, original, *copy);
  for (auto [from, to] : copies) {
    auto* component = dynamic_cast<Component*>(from);
    const ComponentKind* kind = component ? component->kind : nullptr;
    if (!kind || !kind->fields) continue;
    for (const Field& field : kind->fields->Fields())
      if (field.type)
        CopyValue(*field.type, field.In(kind->whole(static_cast<Component&>(*to))), field.In(kind->whole(*component)),
                  &copies);
  }
  return copy;
}

SceneObject& Template::Copy(const SceneObject& original, SceneObject* parent) {
  SceneObject* copy = CopyDetached(original);
  copy->SetParent(parent);
  return *copy;
}

}  // namespace Engine
