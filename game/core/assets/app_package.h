#pragma once

#include <filesystem>

namespace Drevan {

// The folder of all that the program loads by path and that isn't code.
struct AppPackage {
  inline static std::filesystem::path folder = "assets";
};

}  // namespace Drevan
