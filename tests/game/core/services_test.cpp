#include <fstream>

#include "engine/files/folders.h"
#include "game/core/services/asset_singleton.h"
#include "tests/game/core/game_world.h"

namespace Drevan {

struct Lamp : Singleton<Lamp> {
  int light = 1;
};

struct Bell : SingletonMonoDontDestroy<Bell> {
  int rings = 0;
};
COMPONENT(Bell, rings)

namespace Attic {
struct Lamp {};
}  // namespace Attic

namespace {

using Corvel::ContextSystem::DuplicateRegisterServiceException;
using Corvel::ContextSystem::ServiceContainer;

TEST_F(GameTest, ARegistryHandsOutServicesByTheirShortName) {
  ServiceContainer container;
  EXPECT_EQ(container.Resolve<Lamp>(), nullptr);
  Lamp& lamp = Engine::SceneObject::Make("lamp").Add<Lamp>();
  container.Register(lamp);
  EXPECT_EQ(container.Resolve<Lamp>(), &lamp);
  EXPECT_EQ(container.Resolve<Lamp>("Lamp"), &lamp);
  EXPECT_EQ(container.Resolve<Attic::Lamp>(), nullptr);  // shares the entry, but isn't of that type
  try {
    container.Register(std::make_unique<Attic::Lamp>());
    FAIL();
  } catch (const DuplicateRegisterServiceException& error) {
    EXPECT_STREQ(error.what(), "Duplicate key Lamp");
  }
  lamp.Object().Destroy();
  Frames(1);
  EXPECT_EQ(container.Resolve<Lamp>(), nullptr);

  int asked = 0;
  Attic::Lamp other;
  container.Register<Attic::Lamp>([&] { return asked++, &other; }, "other");
  container.Resolve<Attic::Lamp>("other");
  EXPECT_EQ(container.Resolve<Attic::Lamp>("other"), &other);
  EXPECT_EQ(asked, 2);
  container.Unregister("other");
  EXPECT_EQ(container.Resolve<Attic::Lamp>("other"), nullptr);
}

TEST_F(GameTest, ThereIsOneOfASingletonForAsLongAsItsObjectLives) {
  Lamp* lamp = Lamp::Instance();
  ASSERT_TRUE(lamp);
  EXPECT_EQ(lamp->Object().GetName(), "Drevan::Lamp (Singleton)");
  EXPECT_EQ(Lamp::Instance(), lamp);
  lamp->light = 2;
  lamp->Object().Destroy();
  ASSERT_TRUE(Lamp::Instance());
  EXPECT_EQ(Lamp::Instance()->light, 1);

  Engine::Frame::Quit();
  EXPECT_EQ(Lamp::Instance(), nullptr);
}

TEST_F(GameTest, AnAssetMayBringASingleton) {
  Engine::TemporaryFolder folder;
  std::filesystem::create_directories(folder.path / "Managers");
  std::ofstream(folder.path / "Managers/Bell.json") << R"({"components": {"Bell": {"rings": 3}}})";
  Engine::Assets::Open(folder.path);
  Bell* bell = Bell::Instance();
  ASSERT_TRUE(bell);
  EXPECT_EQ(bell->rings, 3);
  EXPECT_EQ(Bell::Instance(), bell);
  bell->Object().Destroy();
  EXPECT_EQ(Bell::Instance(), nullptr);
  Engine::Assets::Open({});
}

}  // namespace
}  // namespace Drevan
