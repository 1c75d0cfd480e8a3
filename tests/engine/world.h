#pragma once

#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/object/pool.h"
#include "engine/object/scene_object.h"
#include "engine/object/scenes.h"
#include "engine/object/template.h"
#include "engine/time/frame.h"

namespace Engine {

inline void PrintTo(Name name, std::ostream* out) { *out << name.Text(); }

// A world for a test, and what was said in it, one word after the other.
class WorldTest : public testing::Test {
 protected:
  WorldTest() {  // whose luck depends on no other test
    Random::Game() = Random();
    Random::Looks() = Random(2);
  }
  static void Frames(int count, float delta = 0.02f) {
    while (count-- > 0) Frame::Run(delta);
  }
  static void Say(const std::string& word) { said += (said.empty() ? "" : " ") + word; }
  static std::string Said() { return std::exchange(said, {}); }
  void SetUp() override { said.clear(); }

  Frame::World world;
  inline static std::string said;
};

}  // namespace Engine
