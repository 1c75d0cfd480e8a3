#pragma once

#include "engine/record/record.h"

namespace Engine {

// `owner` reaches the copying of own types.
void CopyValue(const ValueType& type, void* to, const void* from, void* owner = nullptr);
bool SameValue(const ValueType& type, const void* a, const void* b);

// Copies all described fields, with what pointers lead to.
template <class T>
void CopyInto(T& to, const T& from) {
  if (&to != &from) CopyValue(typeOf<T>, &to, &from);
}

template <class T>
T DeepCopy(const T& from) {
  T copy;
  CopyInto(copy, from);
  return copy;
}

// Compares all described fields, and what pointers lead to.
template <class T>
bool Same(const T& a, const T& b) {
  return SameValue(typeOf<T>, &a, &b);
}

// One line a field, for people: "name: value".
std::string DumpRecord(const Record& record, const void* value);

template <class T>
std::string Dump(const T& value) {
  return DumpRecord(RecordOf<T>(), &value);
}

// A field by its name; none when there is no such field or it has another type.
template <class V, class T>
V* FieldOf(T& record, std::string_view name) {
  const Field* field = RecordOf<T>().Find(name);
  return field && field->type == &typeOf<V> ? static_cast<V*>(field->In(&record)) : nullptr;
}

}  // namespace Engine
