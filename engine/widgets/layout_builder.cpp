#include "engine/widgets/layout_builder.h"

#include "engine/base/log.h"
#include "engine/draw/graphics.h"
#include "engine/object/fields.h"
#include "engine/record/record_json.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/layouts.h"
#include "engine/widgets/list_view.h"
#include "engine/widgets/text_field.h"

namespace Engine {

namespace {

// The kinds that need no file of their own.
const ComponentKind* BasicKind(std::string_view word) {
  static const std::map<std::string_view, const ComponentKind*> kinds = {
      {"box", &ComponentKind::Of<Widget>()},      {"image", &ComponentKind::Of<Image>()},
      {"label", &ComponentKind::Of<Label>()},     {"button", &ComponentKind::Of<Button>()},
      {"toggle", &ComponentKind::Of<Toggle>()},   {"slider", &ComponentKind::Of<Slider>()},
      {"input", &ComponentKind::Of<TextField>()}, {"scroll", &ComponentKind::Of<ScrollView>()},
      {"blocker", &ComponentKind::Of<Blocker>()},
  };
  auto found = kinds.find(word);
  return found == kinds.end() ? nullptr : found->second;
}

Vec2 Pair(const Json& json) {
  return json.IsList() ? Vec2{json[0].Float(), json[1].Float()} : Vec2{json.Float(), json.Float()};
}

Edges Four(const Json& json) {
  if (json.IsList()) return {json[0].Float(), json[1].Float(), json[2].Float(), json[3].Float()};
  return {json.Float(), json.Float(), json.Float(), json.Float()};
}

template <class Value>
Value Word(const Json& json, std::initializer_list<std::pair<std::string_view, Value>> words) {
  std::string known;
  for (const auto& [word, value] : words) {
    if (json.View() == word) return value;
    (known += known.empty() ? "" : ", ") += word;
  }
  json.Fail("expected one of " + known);
}

Vec2 Alignment(const Json& json) {
  std::string_view text = json.View();
  auto says = [&](std::string_view word) { return text.find(word) != text.npos; };
  return {says("left") ? 0 : says("right") ? 1 : 0.5f, says("top") ? 0 : says("bottom") ? 1 : 0.5f};
}

std::string MotionIn(const Json& json) {
  if (!Graphics::Get().theme["motions"][json.View()]) json.Fail("there is no such motion in the theme");
  return json.Text();
}

const ReferenceType* ReferenceIn(const Field& field) {
  if (!field.type) return nullptr;
  return ReferenceType::Of(field.type->kind == ValueType::Kind::List ? *field.type->element : *field.type);
}

template <class T>
T* As(Widget& widget) {
  return dynamic_cast<T*>(&widget);
}

bool IsWidget(const ComponentKind& kind) {
  static std::map<const ComponentKind*, bool> known;
  auto [found, isNew] = known.try_emplace(&kind);
  if (isNew) found->second = dynamic_cast<Widget*>(std::unique_ptr<Component>(kind.make()).get()) != nullptr;
  return found->second;
}

bool HoldsWidgets(const ComponentKind& kind) {
  static std::map<const ComponentKind*, bool> known;
  auto [found, isNew] = known.try_emplace(&kind);
  if (isNew && kind.fields)
    for (const Field& field : kind.fields->Fields()) found->second |= ReferenceIn(field) != nullptr;
  return found->second;
}

}  // namespace

// Everything that a widget in a file may say, but for what says which widget it is.
struct LayoutBuilder::Property {
  void (*set)(Widget& widget, const Json& value);  // none: somebody else reads it
  bool isFlag = false;

  static const Property* Find(std::string_view name);
};

const LayoutBuilder::Property* LayoutBuilder::Property::Find(std::string_view name) {
  using W = Widget;
  using J = const Json;
  static const std::unordered_map<std::string_view, Property> properties = {
      // where it stands
      {"left", {[](W& w, J& v) { w.box.left = v.Float(); }}},
      {"top", {[](W& w, J& v) { w.box.top = v.Float(); }}},
      {"right", {[](W& w, J& v) { w.box.right = v.Float(); }}},
      {"bottom", {[](W& w, J& v) { w.box.bottom = v.Float(); }}},
      {"size", {[](W& w, J& v) { w.box.size = Pair(v); }}},
      {"move", {[](W& w, J& v) { w.box.move = Pair(v); }}},
      {"step", {[](W& w, J& v) { w.box.step = Pair(v); }}},
      {"scale", {[](W& w, J& v) { w.box.scale = v.Float(); }}},
      {"fit", {[](W& w, J& v) {
         w.box.fit = Word<Fit>(v, {{"cover", Fit::Cover}, {"height", Fit::Height}});
       }}},
      {"bleed", {[](W& w, J& v) { w.box.bleed = v.Bool(); }, true}},
      {"grow", {[](W& w, J& v) { w.box.grow = v.Float(); }}},
      {"loose", {[](W& w, J& v) { w.box.loose = v.Bool(); }, true}},
      // what is in it
      {"lay", {[](W& w, J& v) {
         w.box.flow = Word<Flow>(v, {{"row", Flow::Row}, {"column", Flow::Column}, {"grid", Flow::Grid}});
       }}},
      {"gap", {[](W& w, J& v) { w.box.gap = Pair(v); }}},
      {"pad", {[](W& w, J& v) { w.box.pad = Four(v); }}},
      {"align", {[](W& w, J& v) { w.box.align = Alignment(v); }}},
      {"columns", {[](W& w, J& v) { w.box.columns = v.Int(); }}},
      {"scrolled", {[](W& w, J& v) { w.box.scrolled = Pair(v); }}},
      {"cell", {[](W& w, J& v) { w.cell = v.Text(); }}},
      // how it looks
      {"style", {[](W& w, J& v) {
         auto* l = As<Label>(w);
         if (!l) return;
         Graphics::Get().theme.Label(v.View(), v);
         l->style = v.Text();
       }}},
      {"frame", {[](W& w, J& v) {
         Graphics::Get().theme.FrameOf(v.View(), v);
         w.frame = v.Text();
       }}},
      {"tint", {[](W& w, J& v) { w.tint = Graphics::Get().theme.ColourOf(v.View(), v); }}},
      {"alpha", {[](W& w, J& v) { w.alpha = v.Float(); }}},
      {"turn", {[](W& w, J& v) { w.Object().SetLocalRotation(-v.Float()); }}},
      {"flip",
       {[](W& w, J& v) {
          if (auto* i = As<Image>(w)) i->flip = v.Bool();
        },
        true}},
      {"fill", {[](W& w, J& v) {
         if (auto* i = As<Image>(w))
           i->fill = Word<Look::Fill>(v, {{"right", Look::Fill::Right}, {"round", Look::Fill::Round}});
       }}},
      {"amount", {[](W& w, J& v) {
         if (auto* i = As<Image>(w)) i->amount = v.Float();
       }}},
      {"grey", {[](W& w, J& v) { w.grey = v.Bool(); }, true}},
      {"shade", {[](W& w, J& v) {
         if (auto* b = As<Blocker>(w)) b->shade = v.Text();
       }}},
      // what it says
      {"picture", {[](W& w, J& v) {
         if (auto* i = As<Image>(w)) i->address = v.Text();
       }}},
      {"text", {[](W& w, J& v) {
         if (auto* l = As<Label>(w)) l->SetKey(v.View());
       }}},
      {"fits", {[](W& w, J& v) {
         if (auto* l = As<Label>(w)) l->fits = v.Text();
       }}},
      {"lines", {[](W& w, J& v) {
         if (auto* l = As<Label>(w)) l->lines = v.Int();
       }}},
      // how it behaves
      {"hidden", {[](W& w, J& v) { w.Object().SetActive(!v.Bool()); }, true}},
      {"appear", {[](W& w, J& v) { w.appear = MotionIn(v); }}},
      {"idle", {[](W& w, J& v) { w.idle = MotionIn(v); }}},
      {"sound", {[](W& w, J& v) {
         if (auto* b = As<Button>(w)) b->sound = v.Text();
       }}},
      {"closes",
       {[](W& w, J& v) {
          if (auto* b = As<Button>(w)) b->closes = v.Bool();
        },
        true}},
      // read elsewhere
      {"children", {}},
      {"count", {}},
      {"component", {}},
      {"set", {}},
      {"asset", {}},
      {"window", {}},
      {"open", {}},
      {"close", {}},
      {"icon", {}},
      {"without", {}},
  };
  auto found = properties.find(name);
  return found == properties.end() ? nullptr : &found->second;
}

// The one member that is no property names the widget's kind; its value is the controller's field.
LayoutBuilder::KindAndName LayoutBuilder::KindOf(const Json& json) {
  KindAndName found;
  for (auto [key, value] : json) {
    if (Property::Find(key)) continue;
    if (!found.where) {
      found = {key, value.View(), value};
    } else {
      value.Fail("\"" + std::string(key) + "\" is no property, and the widget is a " + std::string(found.kind) +
                 " already");
    }
  }
  return found;
}

Json LayoutBuilder::Sources::operator[](std::string_view key) const {
  for (const Json& source : list)
    if (Json found = source[key]) return found;
  return {};
}

Json LayoutBuilder::Sources::Say(Json said) const {
  if (!said.IsText() || !said.View().starts_with('$')) return said;
  return user ? user->Say((*user)[said.View().substr(1)]) : Json();
}

void LayoutBuilder::Build(const Json& values) {
  Values all{values, {}};
  static const Json nothing = Json::Parse("{}");
  AddOne(nothing, file, "", root, &all, values, nullptr, nullptr);
}

void LayoutBuilder::Add(const Json& json, SceneObject& parent, Values* fills, const Sources* user, Scope* scope) {
  auto [kind, name, where] = KindOf(json);
  Json value = fills && !name.empty() ? fills->json[name] : Json();
  bool isPart = name.starts_with('$');
  if (isPart && !(value = user ? (*user)[name.substr(1)] : Json())) return;
  bool one = !value.IsList() || json["cell"];  // else each widget of this name takes the next value
  for (int i = json["count"].Int(1); i > 0; i--) {
    Json own = one ? value : value[fills->taken[std::string(name)]++];
    bool gone = !one && !own;
    std::string objectName(isPart || name.empty() ? kind : name);
    SceneObject& object = SceneObject::Make(std::move(objectName), &parent);
    AddOne(json, kind, isPart ? "" : name, object, fills, isPart ? user->Say(value) : own, user, scope);
    if (gone) object.SetActive(false);
  }
}

void LayoutBuilder::AddOne(const Json& json, std::string_view kind, std::string_view name, SceneObject& object,
                           Values* fills, const Json& value, const Sources* user, Scope* scope) {
  Json base;  // the template
  if (!BasicKind(kind)) {
    base = layouts.File(kind);
    if (!base) json.Fail("there is no widget or layout called " + std::string(kind));
    const KindAndName root = KindOf(base);
    if (!BasicKind(kind = root.kind)) root.where.Fail("a layout can't begin with another one");
  }
  Sources from{{value, json, base, {}}, user};
  if (kind == "button" || kind == "toggle")
    if (Json style = from["style"]) {
      from.list[3] = Graphics::Get().theme["buttons"][style.View()];
      if (!from.list[3]) style.Fail("there is no button style " + style.Text());
    }

  Component* component = MakeComponent(object, from["component"]);
  Widget& widget = MakeWidget(object, kind, name, component, scope);
  Scope own{nullptr, nullptr, nullptr, scope, {}};
  // A widget with described parts, like a toggle with its tick, holds them as a controller does.
  Component* holder = component ? component : &widget;
  if (HoldsWidgets(holder->Kind())) {
    own.component = holder;
    own.fields = holder->Kind().fields;
    own.whole = holder->Kind().whole(*holder);
    scope = &own;
  }
  // What a file says of itself may be meant for the component that its user brings.
  if (Json set = from["set"]; set && (component || &object != &root)) Set(component ? *component : widget, set);

  for (int i = 3; i >= 0; i--)
    for (auto [key, said] : from.list[i]) {
      const Property* property = key.empty() ? nullptr : Property::Find(key);
      if (!property || !property->set || (&object == &root && key == "hidden")) continue;
      bool isField = i == 0 && !property->isFlag && said.GetKind() == Json::Kind::Bool;  // of the same name
      if (Json what = isField ? Json() : from.Say(said)) property->set(widget, what);
    }
  if (kind == "box" && !widget.frame.empty()) widget.solid = true;
  Fill(widget, value);

  Values deeper{value, {}};
  Values* inside = from["component"] || (base && value.IsObject()) ? &deeper : fills;
  for (const Json& source : {from.list[3], base})
    for (auto [key, child] : source["children"]) Add(child, object, inside, &from, scope);
  for (auto [key, child] : json["children"]) Add(child, object, inside, user, scope);
  if (value.IsList() && !widget.cell.empty())
    for (auto [key, entry] : value) {
      Json other = entry["cell"];
      SceneObject& cell = SceneObject::Make(widget.cell, &object);
      AddOne(Json(), other ? other.View() : widget.cell, "", cell, nullptr, entry, nullptr, nullptr);
    }
  if (scope == &own) Close(own, from["without"]);
}

// A plain value: a text for a label, a picture for an image, a number for a bar, whether anything is shown.
void LayoutBuilder::Fill(Widget& widget, const Json& value) {
  if (value.GetKind() == Json::Kind::Bool) widget.Object().SetActive(value.Bool());
  if (value.IsNumber()) Property::Find("amount")->set(widget, value);
  if (value.IsText()) Property::Find(dynamic_cast<Label*>(&widget) ? "text" : "picture")->set(widget, value);
}

// --- what ties widgets and components together

Component* LayoutBuilder::MakeComponent(SceneObject& object, const Json& name) {
  if (!name) return nullptr;
  const ComponentKind* kind = ComponentKind::Find(name.View());
  if (kind && kind->make) return &object.Attach(kind->make(), *kind);
  layouts.gaps.push_back({Layouts::Gap::Kind::NoClass, file, name.Text(), ""});
  return nullptr;
}

// The word in the file says which widget it is, unless the field asks for another.
Widget& LayoutBuilder::MakeWidget(SceneObject& object, std::string_view word, std::string_view name,
                                  Component* component, Scope* scope) {
  const ComponentKind* kind = BasicKind(word);
  const Field* field = nullptr;
  Scope* holder = name.empty() ? nullptr : scope;
  for (; holder; holder = holder->outer)
    if ((field = holder->fields->Find(name)) && ReferenceIn(*field)) break;
  if (!holder) {
    if (scope && !name.empty())
      layouts.gaps.push_back(
          {Layouts::Gap::Kind::Unknown, file, std::string(scope->fields->Name()), std::string(name)});
    return static_cast<Widget&>(object.Attach(kind->make(), *kind));
  }
  holder->placed[field].push_back(&object);
  const ReferenceType& type = *ReferenceIn(*field);
  std::unique_ptr<Component> made(kind->make());
  const ComponentKind* wanted = type.kind();
  bool fits = type.fits(&object) || type.fits(made.get()) || (component && type.fits(component));
  if (!fits && wanted && IsWidget(*wanted)) {
    kind = wanted;
    made.reset(kind->make());
    fits = true;
  }
  auto& widget = static_cast<Widget&>(object.Attach(made.release(), *kind));
  if (!fits && wanted) object.Attach(wanted->make(), *wanted);
  return widget;
}

void LayoutBuilder::Set(Component& component, const Json& wanted) {
  const ComponentKind& kind = component.Kind();
  RecordReader reader(ReadMode::Strict, &component);
  for (auto [key, value] : wanted) {
    const Field* field = kind.fields->Find(key);
    if (!field || !field->type) value.Fail(std::string(kind.fields->Name()) + " has no " + std::string(key));
    reader.Read(*field->type, field->In(kind.whole(component)), value);
  }
}

void LayoutBuilder::Close(Scope& scope, const Json& without) {
  for (const Field& field : scope.fields->Fields()) {
    const ReferenceType* type = ReferenceIn(field);
    if (!type) continue;
    auto& objects = scope.placed[&field];
    void* place = field.In(scope.whole);
    if (field.type->kind == ValueType::Kind::List) {
      if (objects.empty()) continue;
      field.type->list->renew(place, objects.size());
      std::size_t room = field.type->list->size(place);
      for (std::size_t i = 0; i < std::min(room, objects.size()); i++)
        type->bind(field.type->list->at(place, i), *objects[i]);
    } else if (!objects.empty()) {
      type->bind(place, *objects.front());
    } else if (!type->get(place)) {
      bool left = false;
      for (auto [key, name] : without) left |= name.View() == field.name;
      if (!left) FindPlace(scope, field, *type, place);
    }
  }
}

// A field without a place points to the component further up that fits it, or gets a plain widget of its own.
void LayoutBuilder::FindPlace(Scope& scope, const Field& field, const ReferenceType& type, void* place) {
  const ComponentKind* kind = type.kind();
  SceneObject& own = scope.component->Object();
  bool isObject = type.fits(&own), isWidget = kind && IsWidget(*kind);
  if (!isObject && !isWidget)
    for (SceneObject* above = own.Parent(); above; above = above->Parent())
      if (type.bind(place, *above)) return;
  if (dynamic_cast<Widget*>(scope.component)) return;  // the parts of a plain widget may be missing
  layouts.gaps.push_back(
      {Layouts::Gap::Kind::Unplaced, file, std::string(scope.fields->Name()), std::string(field.name)});
  if (!isObject && !kind) return;

  if (!leftOver) {
    leftOver = &SceneObject::Make("leftOver", &root);
    auto& column = leftOver->Add<Widget>();
    column.box.flow = Flow::Column;
    column.box.gap = {8, 8};
    column.box.left = column.box.top = 24;
    column.box.loose = true;
    column.box.scale = 0.5f;
    // A screen has to work without them; in a cell they would only be in the way.
    leftOver->SetActive(layouts.File(file)["open"] || layouts.File(file)["window"]);
  }
  SceneObject& object = SceneObject::Make(std::string(field.name), leftOver);
  const ComponentKind& made = isWidget ? *kind : ComponentKind::Of<Widget>();
  auto& widget = static_cast<Widget&>(object.Attach(made.make(), made));
  if (kind && !isWidget) object.Attach(kind->make(), *kind);
  if (dynamic_cast<Button*>(&widget)) {
    widget.frame = "button_slate";
    widget.box.size = {420, 100};
    auto& text = SceneObject::Make("text", &object).Add<Label>();
    text.SetText(field.name);
  }
  type.bind(place, object);
}

}  // namespace Engine
