// sound_render RECIPE.json OUT.wav: renders a recipe and says how long and how loud it is.

#include <cstdio>
#include <fstream>

#include "engine/sound/recipe.h"

namespace {

using Engine::Synth::Clip;
using Engine::Synth::sampleRate;

class WavFile {
 public:
  explicit WavFile(const char* path) : stream(path, std::ios::binary) { stream.exceptions(std::ios::failbit); }

  void Write(const Clip& clip) {
    auto frames = std::uint32_t(clip.samples.size() / 2), data = frames * 4;
    std::uint32_t loop = clip.loops ? 68 : 0;
    Text("RIFF"), Number(36 + data + loop), Text("WAVE");
    Text("fmt "), Number(16), Short(1), Short(2), Number(sampleRate), Number(sampleRate * 4), Short(4), Short(16);
    if (clip.loops) {
      Text("smpl"), Number(60);
      for (std::uint32_t value : {0u, 0u, 22676u, 60u, 0u, 0u, 0u, 1u, 0u, 0u, 0u}) Number(value);
      Number(std::uint32_t(clip.loopStart)), Number(frames - 1), Number(0), Number(0);
    }
    Text("data"), Number(data);
    stream.write(reinterpret_cast<const char*>(clip.samples.data()), data);
  }

 private:
  void Text(std::string_view text) { stream << text; }
  void Number(std::uint32_t value) { stream.write(reinterpret_cast<const char*>(&value), 4); }
  void Short(std::uint16_t value) { stream.write(reinterpret_cast<const char*>(&value), 2); }

  std::ofstream stream;
};

}  // namespace

int main(int count, char** words) {
  if (count != 3) {
    std::fprintf(stderr, "usage: sound_render RECIPE.json OUT.wav\n");
    return 2;
  }
  try {
    Clip clip = Engine::Synth::Render(Engine::Synth::ReadRecipe(words[1]));
    WavFile(words[2]).Write(clip);
    std::printf("%.2f s, %.1f LUFS, peak %.1f dB\n", double(clip.samples.size()) / 2 / sampleRate, clip.loudness,
                20 * std::log10(clip.peak));
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
