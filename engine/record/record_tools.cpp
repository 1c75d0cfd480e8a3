#include "engine/record/record_tools.h"

namespace Engine {

namespace {

using Kind = ValueType::Kind;

template <class T>
void Assign(void* to, const void* from) {
  *static_cast<T*>(to) = *static_cast<const T*>(from);
}

void CopyRecord(const Record& record, void* to, const void* from, void* owner) {
  for (const Field& field : record.Fields())
    if (field.type) CopyValue(*field.type, field.In(to), field.In(from), owner);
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

}  // namespace Engine
