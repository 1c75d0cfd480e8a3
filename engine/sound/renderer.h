#pragma once

#include <condition_variable>
#include <deque>
#include <thread>

#include "engine/sound/mixer.h"

namespace Engine::Sound {

// Renders clips on a thread of its own and keeps them: what was asked for last comes first, what was only prepared when
// nothing else is wanted. All calls come from the game's thread.
class Renderer {
 public:
  // Of a recipe that was recorded, the recording is taken, unless it is damaged.
  explicit Renderer(std::string folder, std::string recordings = "");

  ClipRef Get(std::string_view recipe);
  void Prepare(std::string_view recipe);
  std::vector<std::string> TakeFaults();

 private:
  struct Job {
    std::string file, recording;
    std::shared_ptr<LateClip> clip;
  };

  const Job& Find(std::string_view recipe);
  static Synth::Clip Make(const Job& job, const std::stop_token& stop, std::string& fault);
  void Work(std::stop_token stop);

  std::string folder, recordings;
  std::map<std::string, Job, std::less<>> clips;
  std::mutex mutex;
  std::condition_variable_any changed;
  std::deque<Job> queue;
  std::vector<std::string> faults;
  std::jthread thread;  // last, so that it ends before what it uses
};

}  // namespace Engine::Sound
