#include "engine/sound/recorder.h"

#include "engine/sound/synth.h"

namespace Engine::Sound {

void Recorder::Start(std::string_view recipe) {
  const double now = double(frames) / Synth::sampleRate;
  while (!lately.empty() && now - lately.front().at >= 1) lately.pop_front();
  repeats +=
      std::ranges::any_of(lately, [&](const Started& other) { return other.recipe == recipe && now - other.at < 0.1; });
  lately.push_back({std::string(recipe), now});
  most = std::max(most, lately.size());
}

void Recorder::Hear(std::span<const float> block) {
  std::vector<std::int16_t> samples;
  for (const float sample : block) samples.push_back(std::int16_t(std::clamp(sample, -1.0f, 1.0f) * 32767));
  file.Write(samples);
  for (std::size_t i = 0; i + 1 < block.size(); i += 2) loudness.Add(block[i], block[i + 1]);
  frames += block.size() / 2;
}

std::string Recorder::Figures() const {
  char text[120];
  std::snprintf(text, sizeof text, R"({"seconds": %.1f, "loudness": %.1f, "starts": %zu, "repeats": %zu})",
                double(frames) / Synth::sampleRate, double(loudness.OfAll()), most, repeats);
  return text;
}

}  // namespace Engine::Sound
