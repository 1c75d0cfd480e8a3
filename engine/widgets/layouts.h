#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/json.h"
#include "engine/object/template.h"

namespace Engine {

// Screens and cells as files. A file names the fields of its controller, which is a component with described fields;
// what a field is says which widget it gets. assets/Layouts/README.md tells how they are written.
class Layouts {
 public:
  explicit Layouts(std::string folder);
  ~Layouts();
  Layouts(const Layouts&) = delete;
  Layouts& operator=(const Layouts&) = delete;
  static Layouts& Get();

  // By the path that the code asks for (`asset` in the file), or by file: "home", "cells/hero_cell", "hero_cell".
  bool Has(std::string_view name);
  Json File(std::string_view name);                   // missing when there is none
  std::string PathTo(const std::string& file) const;  // the name of one that stands elsewhere
  // Its widgets with their components, all fields set before the first of them is created. `values` stands for what
  // code would set, by field: a text, a picture, a number, whether it shows, or any property. Throws a FileError.
  SceneObject& Make(std::string_view name, SceneObject* parent = nullptr, const Json& values = {});
  // The same as a pattern, for the pool; none when there is no such layout.
  std::unique_ptr<Template> MakeTemplate(std::string_view name);

  // What the content check wants to know of the last ones made: fields without a place, names without a field, classes
  // that nothing describes.
  struct Gap {
    enum class Kind : std::uint8_t { Unplaced, Unknown, NoClass } kind;
    std::string file, component, name;
    friend auto operator<=>(const Gap&, const Gap&) = default;
  };
  std::vector<Gap> TakeGaps();
  // Makes every layout once: what is wrong, and which fields have no place.
  std::vector<std::string> Check();

 private:
  friend class LayoutBuilder;
  std::string FileOf(std::string_view name);
  void ReadAssets();

  std::string folder;
  std::map<std::string, Json, std::less<>> files;
  std::map<std::string, std::string, std::less<>> assets;  // file by path
  bool haveAssets = false;
  std::vector<Gap> gaps;
};

}  // namespace Engine
