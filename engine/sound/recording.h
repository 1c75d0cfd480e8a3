#pragma once

#include "engine/sound/synth.h"

struct OggVorbis_File;

namespace Engine::Synth {

// A piece that the build has recorded with real instruments. It stays packed in memory and is unpacked as it plays.
class Recording {
 public:
  explicit Recording(const std::string& file);  // throws when there is none, or it is broken
  ~Recording();
  Recording(const Recording&) = delete;
  Recording& operator=(const Recording&) = delete;

  std::size_t Frames() const { return frames; }
  std::vector<float> Numbers(const char* label) const;
  // Fills all of it, with silence where the file is broken. Going on where the last one ended costs least.
  void Read(std::size_t position, std::span<std::int16_t> samples);

 private:
  std::string packed;
  std::size_t at = 0, frames = 0, position = 0;
  std::unique_ptr<OggVorbis_File> file;
};

// Music stays packed; short sounds don't.
Clip ReadRecording(const std::string& file);

}  // namespace Engine::Synth
