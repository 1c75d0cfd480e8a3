#pragma once

#include <filesystem>
#include <optional>
#include <string>

namespace Drevan {

// The folder of all that the program loads by path and that isn't code.
struct AppPackage {
  inline static std::filesystem::path folder = "assets";

  // A file's text; none when there is no such file.
  static std::optional<std::string> Read(const std::filesystem::path& file);
};

}  // namespace Drevan
