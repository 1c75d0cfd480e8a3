#include "engine/sound/recording.h"

#include <vorbis/vorbisfile.h>

#include <fstream>
#include <sstream>

namespace Engine::Synth {

Recording::Recording(const std::string& name) : file(std::make_unique<OggVorbis_File>()) {
  std::ifstream stream(name, std::ios::binary);
  packed.assign(std::istreambuf_iterator<char>(stream), {});
  static constexpr ov_callbacks memory = {[](void* to, std::size_t size, std::size_t count, void* self) {
                                            auto& own = *static_cast<Recording*>(self);
                                            const std::size_t some = std::min(size * count, own.packed.size() - own.at);
                                            std::memcpy(to, own.packed.data() + own.at, some);
                                            own.at += some;
                                            return some / size;
                                          },
                                          [](void* self, ogg_int64_t offset, int from) {
                                            auto& own = *static_cast<Recording*>(self);
                                            const ogg_int64_t place =
                                                offset + ogg_int64_t(from == SEEK_SET   ? 0
                                                                     : from == SEEK_CUR ? own.at
                                                                                        : own.packed.size());
                                            if (place < 0 || place > ogg_int64_t(own.packed.size())) return -1;
                                            own.at = std::size_t(place);
                                            return 0;
                                          },
                                          nullptr, [](void* self) { return long(static_cast<Recording*>(self)->at); }};
  if (ov_open_callbacks(this, file.get(), nullptr, 0, memory) != 0) throw std::runtime_error(name + " can't be played");
  const vorbis_info* info = ov_info(file.get(), -1);
  frames = std::size_t(std::max<ogg_int64_t>(ov_pcm_total(file.get(), -1), 0));
  if (info && info->channels == 2 && info->rate == sampleRate && frames > 0) return;
  ov_clear(file.get());
  throw std::runtime_error(name + " isn't what the game plays");
}

Recording::~Recording() { ov_clear(file.get()); }

std::vector<float> Recording::Numbers(const char* label) const {
  const char* text = vorbis_comment_query(ov_comment(file.get(), -1), label, 0);
  std::istringstream stream(text ? text : "");
  std::vector<float> numbers;
  for (float number; stream >> number;) numbers.push_back(number);
  return numbers;
}

void Recording::Read(std::size_t from, std::span<std::int16_t> samples) {
  if (from != position) ov_pcm_seek(file.get(), ogg_int64_t(from));
  position = from + samples.size() / 2;
  while (!samples.empty()) {
    int part = 0;
    const long bytes =
        ov_read(file.get(), reinterpret_cast<char*>(samples.data()), int(samples.size_bytes()), 0, 2, 1, &part);
    if (bytes == OV_HOLE) continue;
    if (bytes <= 0) {
      std::ranges::fill(samples, std::int16_t(0));
      return;
    }
    samples = samples.subspan(std::size_t(bytes) / 2);
  }
}

Clip ReadRecording(const std::string& file) {
  auto recording = std::make_shared<Recording>(file);
  Clip clip;
  for (const float begin : recording->Numbers("BEGINS")) clip.begins.push_back(std::size_t(begin * sampleRate));
  for (const float lower : recording->Numbers("LOWERS")) clip.lowersMusic = lower;
  const std::vector<float> loop = recording->Numbers("LOOP");
  clip.loops = !loop.empty();
  if (clip.loops) {
    clip.loopStart = std::size_t(loop[0]);
    if (clip.loopStart >= recording->Frames()) throw std::runtime_error(file + " is cut off");
    clip.recordedFrames = recording->Frames();
    clip.recording = std::move(recording);
  } else {
    clip.samples.resize(2 * recording->Frames());
    recording->Read(0, clip.samples);
  }
  return clip;
}

}  // namespace Engine::Synth
