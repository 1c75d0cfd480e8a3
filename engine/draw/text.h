#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/base/vec.h"
#include "engine/draw/colour.h"

namespace Engine {

class Fonts;
class Stamps;
class Theme;
struct LabelStyle;

// A text that was laid out for its room, in pixels from the room's upper left corner.
struct TextBlock {
  struct Piece {
    int stamp;
    Vec2 at;
    Colour colour;
  };
  std::vector<Piece> pieces;
  Vec2 size;         // of what is written
  float height = 0;  // of its letters' em; tells how far it had to shrink
  int lines = 0;
  bool fits = true;
};

// How a text stands in its room.
struct TextRoom {
  Vec2 size;               // pixels
  Vec2 align{0.5f, 0.5f};  // 0 left or top, 1 right or bottom
  int lines = 1;           // at most
  float unit = 1;          // pixels in a unit of the style's sizes
};

// Lays out texts and keeps them: asking again for the same one each frame costs next to nothing. Texts may hold
// <color=...>, <size=...> and <b>; what is no such tag stands as it is.
class Texts {
 public:
  Texts(const Theme& theme, Stamps& stamps);
  ~Texts();

  // Some languages have faces of their own, see the theme.
  void SetLanguage(std::string_view culture);

  // Shrinks from the style's size to its smallest, and breaks into even lines, until it fits. Good until the next call.
  const TextBlock& Lay(std::string_view text, const LabelStyle& style, const TextRoom& room);
  // The room that it takes on one line at its wished size, outline included, in the style's units.
  Vec2 Measure(std::string_view text, const LabelStyle& style);

 private:
  int FaceOf(const LabelStyle& style);
  struct Word;
  struct Line;
  std::vector<Word> Split(std::string_view text, const LabelStyle& style);
  void Place(const std::vector<Word>& words, const std::vector<Line>& lines, const LabelStyle& style,
             const TextRoom& room, float size, TextBlock& block);
  int StampFor(const Word& word, const LabelStyle& style, int size, float unit, int layer);

  const Theme& theme;
  Stamps& stamps;
  std::unique_ptr<Fonts> fonts;
  struct Kept {
    TextBlock block;
    long asked;
  };
  std::unordered_map<std::string, Kept> blocks;
  std::unordered_map<std::string, int> drawn;  // the stamps of words
  std::string key, language;
  std::map<std::string, int, std::less<>> faces;  // of this language, by the style's font
  long asked = 0;
};

}  // namespace Engine
