#pragma once

#include <deque>

#include "engine/sound/loudness.h"
#include "engine/sound/wav_file.h"

namespace Engine::Sound {

// Writes down what is heard, and counts what tires the ear.
class Recorder {
 public:
  explicit Recorder(const std::string& file) : file(file) {}

  void Start(std::string_view recipe);  // one more sound begins
  void Hear(std::span<const float> block);
  void End() { file.End(); }

  // As JSON: its `seconds` and `loudness` (LUFS), the most `starts` of sounds in one second, and the `repeats`: how
  // often a recipe started again within a tenth of a second.
  std::string Figures() const;

 private:
  struct Started {
    std::string recipe;
    double at;
  };

  Synth::WavFile file;
  Synth::Loudness loudness;
  std::size_t frames = 0, most = 0, repeats = 0;
  std::deque<Started> lately;  // within a second
};

}  // namespace Engine::Sound
