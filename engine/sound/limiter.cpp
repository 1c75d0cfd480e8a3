#include "engine/sound/limiter.h"

#include "engine/sound/synth.h"

namespace Engine::Sound {

// When a peak comes out, the average holds only levels that it allows.
void Limiter::Run(std::span<float> block) {
  static const float rise = 1 - std::exp(-1 / (0.15f * Synth::sampleRate));
  for (std::size_t i = 0; i + 1 < block.size(); i += 2, frame++) {
    const float left = gain * block[i], right = gain * block[i + 1];
    const float peak = std::max(std::abs(left), std::abs(right));
    allowed[frame % allowed.size()] = peak > ceiling ? ceiling / peak : 1;
    if (peak > ceiling) lastPeak = frame + allowed.size();
    level += (1 - level) * rise;
    if (frame < lastPeak) level = std::min(level, *std::ranges::min_element(allowed));

    const std::size_t at = frame % delay;
    sum += double(level) - double(std::exchange(levels[at], level));
    const float now = float(sum / delay);
    block[i] = now * std::exchange(ahead[2 * at], left);
    block[i + 1] = now * std::exchange(ahead[2 * at + 1], right);
  }
}

}  // namespace Engine::Sound
