#pragma once

#include <atomic>
#include <mutex>

#include "engine/sound/synth.h"

namespace Engine::Sound {

// A clip that another thread may still be rendering. One that can't be rendered becomes ready without samples.
struct LateClip {
  Synth::Clip clip;
  std::atomic<bool> ready = false;
};

using ClipRef = std::shared_ptr<const LateClip>;

// Adds up everything that sounds. The game's thread says what plays, and what it said is done when the sound device's
// thread next calls Mix, so neither waits for the other. A clip that isn't ready yet starts when it is. Somebody else
// keeps the clips: the device's thread is no place to free them.
class Mixer {
 public:
  void Play(int id, ClipRef clip, float volume, bool loops, float speed = 1, float side = 0);
  // A loop that falls silent while time stands still, and comes back with it.
  void PlayInTime(int id, ClipRef clip, float volume);
  void StopTime(bool stands);
  void Stop(int id);

  // Of several pieces the newest that is ready is heard, the others fade away. A piece that still sounds goes on where
  // it is; one that was heard before begins with the part after the one it was left in.
  void PlayMusic(ClipRef clip, float volume, bool kept);

  void StopLoopsOfScene();
  void SetVolumes(float sound, float music);

  void Mix(std::span<float> out);  // left, right, left, right ...

 private:
  struct Voice {
    int id = 0;
    ClipRef clip;
    float volume = 1;
    bool loops = false, inTime = false, music = false, kept = false;
    bool begun = false;
    bool stopped = false;  // fades out, then is done
    bool done = false;
    std::size_t position = 0;
    float side = 0;                // -1 to 1: from the left to the right
    float speed = 1, between = 0;  // two frames, where it doesn't play at the speed it was made for
    float fade = 1;                // 0 to 1
    float gain = -1;               // that it ended the last block with; none yet when below 0
    float waited = 0;              // seconds for its clip
  };

  void Post(std::function<void()> order);
  void StopIf(std::function<bool(const Voice&)> meant);
  void StartMusic(Voice voice);
  void Run(Voice& voice, float gain, std::span<float> out);
  void RunShifted(Voice& voice, float now, float step, std::span<float> out);
  float Lowered(float seconds);
  std::size_t NextBegin(const ClipRef& clip, std::size_t position) const;

  std::mutex mutex;  // of the posted orders only
  std::vector<std::function<void()>> posted, taken;
  std::vector<Voice> voices;
  std::vector<std::int16_t> unpacked;  // of a recording, for one block
  float soundVolume = 1, musicVolume = 1;
  bool timeStands = false;
  float lowered = 0;  // dB that the music is turned down by, for what must be heard over it
  bool isFanfare = false, fanfareEnds = false;
  std::map<const LateClip*, std::size_t> left;  // where each piece was left
};

}  // namespace Engine::Sound
