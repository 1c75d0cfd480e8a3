#include "engine/gallery/gallery_world.h"

#include "engine/contacts/collider.h"
#include "engine/motion/skeleton.h"
#include "engine/motion/sprite.h"
#include "engine/object/scenes.h"
#include "engine/time/frame.h"
#include "engine/widgets/camera.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/layouts.h"

namespace Engine {

namespace {

// A circle collider as it is felt: red while it touches somebody.
class GalleryCircle : public StagePart {
 public:
  static inline int contacts = 0;  // of all, each pair twice

  void OnContactEnter(Collider&, Collider&) override { touching++, contacts++; }
  void OnContactLeave(Collider&, Collider&) override { touching--, contacts--; }
  void DrawInWorld(DrawList& list, const Affine& lens, int) override {
    Colour colour = touching > 0 ? Colour{224, 62, 68} : Colour{255, 255, 255};
    float radius = Get<CircleCollider>()->radius * lens.xx;
    Vec2 at = lens(Position().Flat());
    list.FillCircle(at, radius, colour.Faded(0.2f));
    list.DrawCircle(at, radius, 0.03f * lens.xx, colour);
  }
  void DrawOnCanvas(DrawList&, const Affine&, const Look&) override {}

 private:
  int touching = 0;
};

// Walks to and fro, as wide as the meadow.
class GalleryWalker : public Component {
 public:
  float speed = 1;
  void OnStart() override { Get<Skeleton>()->Set(0, "move", true); }
  void OnUpdate() override {
    Vec3 at = Position();
    if (std::abs(at.x) > 7 && at.x * speed > 0) speed = -speed;
    Object().SetPosition({at.x + speed * Time::Delta(), at.y, at.z});
    Object().SetLocalScale({speed < 0 ? -1.f : 1.f, 1});
  }
};

SceneObject& MakeCircle(const char* name, Vec2 at, const char* layer, float radius) {
  SceneObject& object = SceneObject::Make(name);
  object.layer = layer;
  object.SetPosition({at, at.y / 10});
  object.Add<CircleCollider>().radius = radius;
  object.Add<GalleryCircle>();
  return object;
}

void MakeWorld(SceneObject&) {
  SceneObject::Make("camera").Add<Camera>().isMain = true;
  SceneObject& meadow = SceneObject::Make("meadow");
  meadow.SetPosition({0, 0, 50});
  meadow.Add<Sprite>().address = "screens/stage_view_1";
  for (float x : {-5.f, 0.f, 5.f}) MakeCircle("range", {x, -2.6f}, "find_allies", 1.2f);
  float speed = 1.2f, height = -1.9f;
  for (const char* hero : {"1001", "1002", "1005"}) {
    SceneObject& walker = MakeCircle(hero, {speed * 2 - 6, height}, "ally_body_box", 0.4f);
    walker.Add<Skeleton>().skeleton = hero;
    walker.Add<GalleryWalker>().speed = speed;
    speed += 0.5f, height -= 0.7f;
  }
  SceneObject& canvas = SceneObject::Make("canvas");
  canvas.Add<Canvas>();
  Layouts::Get().Make("gallery_world", &canvas);
}

}  // namespace

class GalleryWorldScreen : public Component {
 public:
  Ref<Button> btnBack;
  Ref<Label> lbContacts;
  void OnCreate() override {
    btnBack->onClick.Add(this, [] { Scenes::Load("gallery"); });
  }
  void OnUpdate() override { lbContacts->SetText("Contacts: " + std::to_string(GalleryCircle::contacts / 2)); }
};
COMPONENT(GalleryWorldScreen, btnBack, lbContacts)

void Gallery::InstallWorld() { Scenes::Define("gallery_world", MakeWorld); }

}  // namespace Engine
