#pragma once

namespace Engine {

// While a world ends, who would answer may be gone already: as long as one of these lives, nobody is told anything.
class Silence {
 public:
  Silence() { count++; }
  ~Silence() { count--; }
  Silence(const Silence&) = delete;
  Silence& operator=(const Silence&) = delete;
  static bool Reigns() { return count > 0; }

 private:
  inline static int count = 0;
};

}  // namespace Engine
