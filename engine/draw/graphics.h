#pragma once

#include "engine/draw/draw_list.h"
#include "engine/draw/names.h"
#include "engine/draw/pictures.h"
#include "engine/draw/stamps.h"
#include "engine/draw/text.h"
#include "engine/draw/theme.h"

namespace Engine {

// All that drawing works with, read from the app package. The program makes one; who draws gets at it by Get().
class Graphics {
 public:
  explicit Graphics(const std::string& assets);
  ~Graphics();
  Graphics(const Graphics&) = delete;
  Graphics& operator=(const Graphics&) = delete;

  static Graphics& Get();  // the latest one that lives
  const int number;        // never used twice: tells whether pictures that were found still hold

  // For the content check: drawings that can't be read, names that lead nowhere.
  std::vector<std::string> Check();

  const std::string folder;
  Stamps stamps;
  Pictures pictures;
  Theme theme;
  Texts texts;
  Names names;
};

}  // namespace Engine
