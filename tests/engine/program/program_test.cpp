#include "engine/program/program.h"

#include <gtest/gtest.h>

#include <cstdlib>

#include "engine/base/random.h"
#include "engine/files/folders.h"

namespace Engine {
namespace {

TEST(Program, BringsNewLuckWithEachStart) {
  const TemporaryFolder folder;
  setenv("TRIAL_FOLDER", folder.path.c_str(), 1);
  std::set<std::uint64_t> first;
  for (int start = 0; start < 2; start++) {
    Random::Game().Seed(1);  // as in a new process
    Random::Looks().Seed(2);
    Program program({.name = "trial", .headless = true});
    Frame::Quit();
    program.Run();
    first.insert({Random::Game().Next(), Random::Looks().Next()});
  }
  EXPECT_EQ(first.size(), 4u);
  Random::Game().Seed(1);
  Random::Looks().Seed(2);
}

}  // namespace
}  // namespace Engine
