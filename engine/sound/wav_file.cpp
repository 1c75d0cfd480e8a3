#include "engine/sound/wav_file.h"

#include "engine/sound/synth.h"

namespace Engine::Synth {

WavFile::WavFile(const std::string& path) : stream(path, std::ios::binary) {
  if (!stream) throw std::runtime_error(path + " can't be written");
  stream << "RIFF", Number(0), stream << "WAVEfmt ", Number(16), Number(1, 2), Number(2, 2);
  Number(sampleRate), Number(sampleRate * 4), Number(4, 2), Number(16, 2);
  stream << "data", Number(0);
}

void WavFile::Write(std::span<const std::int16_t> samples) {
  stream.write(reinterpret_cast<const char*>(samples.data()), std::streamsize(samples.size_bytes()));
  size += std::uint32_t(samples.size_bytes());
}

void WavFile::End(std::optional<std::size_t> loopStart) {
  if (loopStart) {
    stream << "smpl", Number(60);
    for (std::uint32_t value : {0u, 0u, 22676u, 60u, 0u, 0u, 0u, 1u, 0u, 0u, 0u}) Number(value);
    Number(std::uint32_t(*loopStart)), Number(size / 4 - 1), Number(0), Number(0);
  }
  stream.seekp(4), Number(36 + size + (loopStart ? 68 : 0));
  stream.seekp(40), Number(size);
  stream.close();
  if (!stream) throw std::runtime_error("the sound can't be written");
}

void WavFile::Number(std::uint32_t value, int bytes) { stream.write(reinterpret_cast<const char*>(&value), bytes); }

}  // namespace Engine::Synth
