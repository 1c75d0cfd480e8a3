#pragma once

#include <unistd.h>

#include <fstream>

// A folder for sounds that a test writes itself.
struct SoundFolder : testing::Test {
  SoundFolder() : folder(std::filesystem::temp_directory_path() / ("sounds" + std::to_string(getpid()))) {
    std::filesystem::create_directories(folder);
  }
  ~SoundFolder() override { std::filesystem::remove_all(folder); }

  std::string Write(const char* name, std::string_view text) {
    std::ofstream(folder / name) << text;
    return (folder / name).string();
  }

  std::filesystem::path folder;
};
