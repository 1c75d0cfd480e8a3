#pragma once

#include <cstdint>
#include <fstream>
#include <optional>
#include <span>
#include <string>

namespace Engine::Synth {

// Sound in 16 bits, left and right in turn, as every player and editor reads it.
class WavFile {
 public:
  explicit WavFile(const std::string& path);  // throws when it can't be written

  void Write(std::span<const std::int16_t> samples);
  void End(std::optional<std::size_t> loopStart = {});  // in frames; throws when the disk was full

 private:
  void Number(std::uint32_t value, int bytes = 4);

  std::ofstream stream;
  std::uint32_t size = 0;
};

}  // namespace Engine::Synth
