#pragma once

#include <map>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/base/json.h"
#include "engine/draw/pictures.h"

namespace Engine {

// The names under which the game's code asks for pictures, and what it gets: names.json, whose head explains its lines.
class Names {
 public:
  // What a name leads to.
  struct Named {
    Picture picture;
    std::string drawing;                                     // its address; empty when it is made of several
    float width = 0;                                         // where the code asks for the picture's own size
    std::vector<std::pair<std::string, std::string>> skins;  // other looks of the same thing: name, address
  };

  Names(const std::string& file, Pictures& pictures);

  // Groups: "atlases/NAME", "sprites", "templates", "skins". None when there is no such name.
  const Named* Find(std::string_view group, std::string_view name);
  std::vector<std::string> Check();  // names that lead nowhere, and squares that don't fit their figures
  // A sprite of an atlas, or none with a line in the log.
  Picture Sprite(std::string_view atlas, std::string_view name);

 private:
  using Row = std::map<std::string, std::string, std::less<>>;  // a value for each word in braces
  struct Line {
    Json value;
    Row row;
  };
  void Read(const std::string& group, const Json& entries);
  void Each(std::string_view pattern, const Row& row, const Json& where,
            const std::function<void(const Row&)>& use) const;
  Named Make(const std::string& key, const Json& value, const Row& row);
  std::string FaultOfView(const Line& line);
  Picture ReadPicture(const std::string& key, const Json& value, const Row& row);

  Json file;
  Pictures& pictures;
  std::map<std::string, std::shared_ptr<std::vector<Row>>, std::less<>>
      lists;                                    // rows, by each word that they give a value
  std::unordered_map<std::string, Line> lines;  // by "group/name"
  std::map<std::string, Line> endings;          // for any name that begins so
  std::unordered_map<std::string, std::optional<Named>> found;
};

}  // namespace Engine
