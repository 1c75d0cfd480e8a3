#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <string_view>

namespace Engine {

class Template;

// The app package: everything that is looked up by path and isn't code. Paths have no ending, and upper or lower case
// makes no difference. What is missing is named once in the log and then stays missing.
class Assets {
 public:
  // The package's folder: "assets" beside the program or above it, unless Open named another.
  static const std::filesystem::path& Folder();
  static void Open(std::filesystem::path folder);

  // A file below the folder, found without regard to case; empty when there is none.
  static std::filesystem::path Find(std::string_view path, std::string_view ending = ".json");

  // What a path leads to as a scene object: a template file, or what one of the sources makes of it.
  static const Template* FindTemplate(std::string_view path);
  static const Template& GetTemplate(std::string_view path);  // throws when it is missing
  static bool HasTemplate(std::string_view path);             // without a word in the log

  // Asked, in the order of adding, for paths without a template file: effects, layouts, pictures.
  using Source = std::function<std::unique_ptr<Template>(const std::string& path)>;
  static void AddSource(Source source);

  // Forgets all templates and sources. The next question reads the files again.
  static void Close();

 private:
  friend class TemplateLink;
  static std::uint32_t changes;  // of what paths may lead to
};

// The way to a template that is asked for again and again: its path is only looked up once.
class TemplateLink {
 public:
  TemplateLink() = default;  // to none
  explicit TemplateLink(std::string path) : path(std::move(path)) {}
  const Template* Find() const;

 private:
  std::string path;
  mutable const Template* found = nullptr;
  mutable std::uint32_t since = 0;
};

}  // namespace Engine
