#include "engine/record/date.h"

#include "engine/record/record_json.h"

namespace Engine {

using namespace std::chrono;

std::string ToIso(Date date) {
  auto day = floor<days>(date);
  year_month_day parts(day);
  hh_mm_ss time(date - day);
  char text[48];
  int size = std::snprintf(text, sizeof text, "%04d-%02u-%02uT%02d:%02d:%02d", int(parts.year()),
                           unsigned(parts.month()), unsigned(parts.day()), int(time.hours().count()),
                           int(time.minutes().count()), int(time.seconds().count()));
  if (int rest = int(time.subseconds().count())) size += std::snprintf(text + size, 8, ".%03d", rest);
  return std::string(text, std::size_t(size)) + "Z";
}

namespace {

// Takes a text apart from the front; after the first piece that doesn't fit, all is in vain.
struct Pieces {
  std::string_view text;
  bool fits = true;

  bool Skip(char c) {
    bool isNext = text.starts_with(c);
    if (isNext) text.remove_prefix(1);
    return isNext;
  }
  void Need(char c) { fits = Skip(c) && fits; }
  int Number(int digits) {
    int number = 0;
    for (; digits > 0; digits--) {
      fits = fits && !text.empty() && std::isdigit(static_cast<unsigned char>(text.front()));
      if (!fits) return 0;
      number = 10 * number + text.front() - '0';
      text.remove_prefix(1);
    }
    return number;
  }
};

}  // namespace

std::optional<Date> FromIso(std::string_view text) {
  Pieces pieces{text};
  year y(pieces.Number(4));
  pieces.Need('-');
  month m(unsigned(pieces.Number(2)));
  pieces.Need('-');
  day d(unsigned(pieces.Number(2)));
  if (!pieces.fits || !(y / m / d).ok()) return {};
  Date date = sys_days(y / m / d);
  if (pieces.text.empty()) return date;

  pieces.Need('T');
  int hour = pieces.Number(2);
  pieces.Need(':');
  int minute = pieces.Number(2), second = pieces.Skip(':') ? pieces.Number(2) : 0;
  if (hour > 23 || minute > 59 || second > 59) return {};
  date += hours(hour) + minutes(minute) + seconds(second);
  if (pieces.Skip('.')) {
    for (int unit = 100;
         pieces.fits && !pieces.text.empty() && std::isdigit(static_cast<unsigned char>(pieces.text.front()));
         unit /= 10)
      date += milliseconds(unit * pieces.Number(1));
  }
  bool isAhead = pieces.Skip('+');
  if (isAhead || pieces.Skip('-')) {
    minutes offset(60 * pieces.Number(2));
    pieces.Skip(':');
    offset += minutes(pieces.Number(2));
    date -= isAhead ? offset : -offset;
  } else {
    pieces.Skip('Z');
  }
  return pieces.fits && pieces.text.empty() ? std::optional(date) : std::nullopt;
}

bool ReadDate(Date& date, const Json& json, RecordReader& reader) {
  std::optional<Date> found = json.IsText() ? FromIso(json.View()) : std::nullopt;
  if (!found) return reader.Refuse(json, "expected a date");
  date = *found;
  return true;
}

void WriteDate(const Date& date, RecordWriter& writer) { writer.json.Value(ToIso(date)); }

}  // namespace Engine
