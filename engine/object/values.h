#pragma once

#include "engine/base/name.h"
#include "engine/base/vec.h"
#include "engine/record/type.h"

// Names are texts in files, vectors lists of numbers.
namespace Engine {

namespace Detail {

bool ReadName(Name& name, const Json& json, RecordReader& reader);
void WriteName(const Name& name, RecordWriter& writer);
bool ReadNumbers(float* numbers, int count, const Json& json, RecordReader& reader);
void WriteNumbers(const float* numbers, int count, RecordWriter& writer);

template <class V>
bool ReadVector(V& vector, const Json& json, RecordReader& reader) {
  return ReadNumbers(&vector.x, sizeof(V) / sizeof(float), json, reader);
}
template <class V>
void WriteVector(const V& vector, RecordWriter& writer) {
  WriteNumbers(&vector.x, sizeof(V) / sizeof(float), writer);
}

}  // namespace Detail

template <>
inline constexpr ValueType typeOf<Name> = customType<Name, Detail::ReadName, Detail::WriteName>;
template <>
inline constexpr ValueType typeOf<Vec2> = customType<Vec2, Detail::ReadVector<Vec2>, Detail::WriteVector<Vec2>>;
template <>
inline constexpr ValueType typeOf<Vec3> = customType<Vec3, Detail::ReadVector<Vec3>, Detail::WriteVector<Vec3>>;
template <>
inline constexpr ValueType typeOf<Rect> = customType<Rect, Detail::ReadVector<Rect>, Detail::WriteVector<Rect>>;

}  // namespace Engine
