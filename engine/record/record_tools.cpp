#include "engine/record/record_tools.h"

#include "engine/record/record_json.h"

namespace Engine {

namespace {

using Kind = ValueType::Kind;

template <class T>
void Assign(void* to, const void* from) {
  *static_cast<T*>(to) = *static_cast<const T*>(from);
}

template <class T>
bool Equal(const void* a, const void* b) {
  return *static_cast<const T*>(a) == *static_cast<const T*>(b);
}

void CopyRecord(const Record& record, void* to, const void* from, void* owner) {
  for (const Field& field : record.Fields())
    if (field.type) CopyValue(*field.type, field.In(to), field.In(from), owner);
}

bool SameRecord(const Record& record, const void* a, const void* b) {
  for (const Field& field : record.Fields())
    if (field.type && !SameValue(*field.type, field.In(a), field.In(b))) return false;
  return true;
}

void CopyHeld(const ValueType& type, void* to, const void* from, void* owner) {
  const void* held = type.holder->get(from);
  if (!held) return type.holder->clear(to);
  if (!type.holder->whole) {
    void* made = type.holder->renew(to);
    if (!made) throw std::logic_error("Can't copy what can't be made");
    return CopyValue(*type.element, made, held, owner);
  }
  const std::type_info* current = nullptr;
  held = type.holder->whole(held, current);
  const Record& record = RecordKind::Of(*current, type.element->record());
  void* made = record.MakeIn(to, type);
  if (!made) throw std::logic_error("Can't copy what can't be made");
  CopyRecord(record, made, held, owner);
}

bool SameHeld(const ValueType& type, const void* a, const void* b) {
  const void *x = type.holder->get(a), *y = type.holder->get(b);
  if (!x || !y) return x == y;
  if (!type.holder->whole) return SameValue(*type.element, x, y);
  const std::type_info *classOfX = nullptr, *classOfY = nullptr;
  x = type.holder->whole(x, classOfX);
  y = type.holder->whole(y, classOfY);
  return *classOfX == *classOfY && SameRecord(RecordKind::Of(*classOfX, type.element->record()), x, y);
}

}  // namespace

void CopyValue(const ValueType& type, void* to, const void* from, void* owner) {
  switch (type.kind) {
    case Kind::Bool:
      return Assign<bool>(to, from);
    case Kind::Whole:
    case Kind::Real:
    case Kind::Enum:
      std::memcpy(to, from, type.size);
      return;
    case Kind::Text:
      return Assign<std::string>(to, from);
    case Kind::Flags:
      return Assign<std::vector<bool>>(to, from);
    case Kind::List: {
      std::size_t size = type.list->size(from);
      type.list->renew(to, size);
      for (std::size_t i = 0; i < size; i++)
        CopyValue(*type.element, type.list->at(to, i), type.list->at(from, i), owner);
      return;
    }
    case Kind::Dict: {
      type.dict->clear(to);
      const void *place = nullptr, *key = nullptr;
      while (const void* value = type.dict->next(from, place, key))
        CopyValue(*type.element, type.dict->renew(to, key), value, owner);
      return;
    }
    case Kind::Holder:
      return CopyHeld(type, to, from, owner);
    case Kind::Record:
      return CopyRecord(type.record(), to, from, owner);
    case Kind::Custom:
      return type.custom->copy(to, from, owner);
  }
}

bool SameValue(const ValueType& type, const void* a, const void* b) {
  switch (type.kind) {
    case Kind::Bool:
      return Equal<bool>(a, b);
    case Kind::Whole:
    case Kind::Enum:
      return type.GetWhole(a) == type.GetWhole(b);
    case Kind::Real:
      return type.GetReal(a) == type.GetReal(b);
    case Kind::Text:
      return Equal<std::string>(a, b);
    case Kind::Flags:
      return Equal<std::vector<bool>>(a, b);
    case Kind::List: {
      std::size_t size = type.list->size(a);
      if (size != type.list->size(b)) return false;
      for (std::size_t i = 0; i < size; i++)
        if (!SameValue(*type.element, type.list->at(a, i), type.list->at(b, i))) return false;
      return true;
    }
    case Kind::Dict: {
      if (type.dict->size(a) != type.dict->size(b)) return false;
      const void *placeOfX = nullptr, *placeOfY = nullptr, *keyOfX = nullptr, *keyOfY = nullptr;
      while (const void* x = type.dict->next(a, placeOfX, keyOfX)) {
        const void* y = type.dict->next(b, placeOfY, keyOfY);
        if (!SameValue(*type.key, keyOfX, keyOfY) || !SameValue(*type.element, x, y)) return false;
      }
      return true;
    }
    case Kind::Holder:
      return SameHeld(type, a, b);
    case Kind::Record:
      return SameRecord(type.record(), a, b);
    case Kind::Custom:
      return type.custom->equal(a, b);
  }
  return false;
}

std::string DumpRecord(const Record& record, const void* value) {
  std::string text;
  for (const Field& field : record.Fields()) {
    text += field.name;
    text += ": ";
    const EnumNames::Value* name = nullptr;
    if (field.type && field.type->kind == Kind::Enum)
      name = field.type->names().Find(field.type->GetWhole(field.In(value)));
    if (name) {
      text += name->name;
    } else if (field.type && field.type->kind == Kind::Text) {
      text += *static_cast<const std::string*>(field.In(value));
    } else {
      JsonWriter json;
      RecordWriter writer(json);
      field.type ? writer.Write(*field.type, field.In(value)) : field.compute(value, writer);
      if (json.Text() != "null") text += json.Text();
    }
    text += '\n';
  }
  return text;
}

}  // namespace Engine
