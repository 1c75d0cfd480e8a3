/*
 * Checks that components can be made by name and their fields reached through descriptions instead
 * of C++ types. Guard and Captain are registered with their fields; the tests then write a number
 * and bind references through untyped pointers.
 */
#include "engine/object/fields.h"

#include "tests/engine/world.h"

namespace Camp {

struct Shouts {
  virtual ~Shouts() = default;
};

class Guard : public Engine::Component, public Shouts {
 public:
  int strength = 3;
  Engine::Ref<Guard> friendOf;
};
COMPONENT(Guard, strength, friendOf)

struct Rides {
  virtual ~Rides() = default;
  int horses = 1;
};

// Rides comes first and holds data, so the Component part does not lie at the start of a Captain,
// and a pointer to one is not a pointer to the other.
class Captain : public Rides, public Guard {
 public:
  Engine::Ref<Engine::SceneObject> tent;
  std::vector<Engine::LifeRef<Shouts>> men;
};
COMPONENT_OF(Captain, Guard, tent, men)

using namespace Engine;

class FieldsTest : public WorldTest {};

TEST_F(FieldsTest, FilesFindAComponentAndItsFieldsByName) {
  const ComponentKind* kind = ComponentKind::Find("Captain");
  ASSERT_TRUE(kind);
  EXPECT_FALSE(ComponentKind::Find("Camp.Captain"));
  SceneObject& object = SceneObject::Make("post");
  Component& made = object.Attach(kind->make(), *kind);
  // Fields are reached from the whole object, so the component's address must be converted first.
  // "strength" belongs to Guard and is still found through Captain.
  void* whole = kind->whole(made);
  *static_cast<int*>(kind->fields->Find("strength")->In(whole)) = 8;
  EXPECT_EQ(object.Get<Captain>()->strength, 8);
}

TEST_F(FieldsTest, DescribedReferencesTakeOnlyWhatFits) {
  SceneObject& object = SceneObject::Make("post");
  auto& captain = object.Add<Captain>();
  const Record& fields = *ComponentKind::Of<Captain>().fields;
  auto type = [&](const char* name) { return ReferenceType::Of(*fields.Find(name)->type); };
  EXPECT_FALSE(type("strength"));
  EXPECT_FALSE(type("men"));
  EXPECT_EQ(type("friendOf")->kind(), &ComponentKind::Of<Guard>());
  EXPECT_FALSE(type("tent")->kind());

  SceneObject& tent = SceneObject::Make("tent");
  // Binding searches the object for a fitting component: "tent" has no Guard, while "post" has a
  // Captain, which is one.
  EXPECT_FALSE(type("friendOf")->bind(&captain.friendOf, tent));
  EXPECT_TRUE(type("friendOf")->bind(&captain.friendOf, object));
  EXPECT_EQ(captain.friendOf.Get(), &captain);
  EXPECT_TRUE(type("tent")->bind(&captain.tent, tent));
  // A component does not fit a reference to an object, and the refused call leaves the old target
  // in place.
  EXPECT_FALSE(type("tent")->set(&captain.tent, &captain));
  EXPECT_EQ(captain.tent.Get(), &tent);

  captain.men.resize(1);
  // The list itself is no reference, but its elements are. They refer to Shouts, which is not a
  // component type, and yet lead back to the captain.
  const ReferenceType* man = ReferenceType::Of(*fields.Find("men")->type->element);
  EXPECT_TRUE(man->bind(&captain.men[0], object));
  EXPECT_EQ(man->get(&captain.men[0]), &captain);
}

}  // namespace Camp
