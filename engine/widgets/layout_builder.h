#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/json.h"
#include "engine/object/component.h"

namespace Engine {

class Layouts;
class Record;
class SceneObject;
class Widget;
struct Field;
struct ReferenceType;

// Makes the objects of one layout and ties them to the fields of the components around them.
class LayoutBuilder {
 public:
  // `root` is switched off, or has no parent: nothing in it may be created before all is there.
  LayoutBuilder(Layouts& layouts, std::string file, SceneObject& root)
      : layouts(layouts), file(std::move(file)), root(root) {}
  void Build(const Json& values);

 private:
  struct Property;
  struct KindAndName {
    std::string_view kind = "box", name;
    Json where;
  };
  // A component with described fields, and what is to stand in them.
  struct Scope {
    Component* component;
    const Record* fields;
    void* whole;
    Scope* outer;
    std::map<const Field*, std::vector<SceneObject*>> placed;
  };
  // Values by field for the widgets of one component, and how many of each name have had theirs.
  struct Values {
    Json json;
    std::map<std::string, int, std::less<>> taken;
  };
  // Where a property of a widget is looked up: the values first, then the widget itself, its template, its style.
  struct Sources {
    Json list[4];
    const Sources* user;  // the widget whose template or style this one is part of

    Json operator[](std::string_view key) const;
    Json Say(Json said) const;  // "$word" stands for what the user of the template says
  };

  static KindAndName KindOf(const Json& json);
  void Add(const Json& json, SceneObject& parent, Values* fills, const Sources* user, Scope* scope);
  void AddOne(const Json& json, std::string_view kind, std::string_view name, SceneObject& object, Values* fills,
              const Json& value, const Sources* user, Scope* scope);
  static void Fill(Widget& widget, const Json& value);

  Component* MakeComponent(SceneObject& object, const Json& name);
  Widget& MakeWidget(SceneObject& object, std::string_view word, std::string_view name, Component* component,
                     Scope* scope);
  static void Set(Component& component, const Json& wanted);
  void Close(Scope& scope, const Json& without);
  void FindPlace(Scope& scope, const Field& field, const ReferenceType& type, void* place);

  Layouts& layouts;
  std::string file;
  SceneObject& root;
  SceneObject* leftOver = nullptr;  // the column of those that the file doesn't place
};

}  // namespace Engine
