#pragma once

#include <chrono>

#include "engine/record/type.h"

// Points in time as fields of records. In JSON they are texts like "2024-03-05T10:20:30.125Z".
namespace Engine {

using Date = std::chrono::sys_time<std::chrono::milliseconds>;

std::string ToIso(Date date);
// A text without a time zone is taken as UTC. None for what is no date.
std::optional<Date> FromIso(std::string_view text);

bool ReadDate(Date& date, const Json& json, RecordReader& reader);
void WriteDate(const Date& date, RecordWriter& writer);

template <>
inline constexpr ValueType typeOf<Date> = customType<Date, &ReadDate, &WriteDate>;

}  // namespace Engine
