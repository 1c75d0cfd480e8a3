#pragma once

namespace Engine::Sound {

// Battle sounds that begin while it lives are heard from a side: -1 is the left, 1 the right.
class From {
 public:
  explicit From(float side);
  ~From();
  From(const From&) = delete;
  From& operator=(const From&) = delete;

 private:
  float before;
};

}  // namespace Engine::Sound
