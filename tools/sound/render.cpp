// sound_render RECIPE.json OUT.wav: renders a recipe and says how long and how loud it is.

#include <cstdio>

#include "engine/sound/recipe.h"
#include "engine/sound/wav_file.h"

using namespace Engine::Synth;

int main(int count, char** words) {
  if (count != 3) {
    std::fprintf(stderr, "usage: sound_render RECIPE.json OUT.wav\n");
    return 2;
  }
  try {
    const Clip clip = Render(ReadRecipe(words[1]));
    WavFile file(words[2]);
    file.Write(clip.samples);
    file.End(clip.loops ? std::optional(clip.loopStart) : std::nullopt);
    std::printf("%.2f s, %.1f LUFS, peak %.1f dB\n", double(clip.samples.size()) / 2 / sampleRate, clip.loudness,
                20 * std::log10(clip.peak));
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
