#include "engine/gallery/gallery.h"
#include "engine/gallery/gallery_world.h"

#include "engine/draw/graphics.h"
#include "engine/object/scenes.h"
#include "engine/program/bench.h"
#include "engine/time/frame.h"
#include "engine/widgets/camera.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/drop_down.h"
#include "engine/widgets/layouts.h"
#include "engine/widgets/list_view.h"
#include "engine/widgets/text_field.h"

namespace Engine {

class GalleryRow : public Component {
 public:
  Ref<Image> icon;
  Ref<Label> text;
  Ref<Button> btn;
};
COMPONENT(GalleryRow, icon, text, btn)

class GalleryScreen : public Component, public ListSource {
 public:
  Ref<Button> btnPopup, btnToast, btnRound, btnSelected, btnDisabled, btnTooDear, btnPressed;
  Ref<Toggle> toggleOn, toggleOff;
  Ref<Slider> slider;
  Ref<Label> lbSlider;
  Ref<TextField> inputEmpty, inputFull;
  Ref<DropDown> dropdown;
  Ref<Image> imgRound, imgBar;
  Ref<ListView> list;

  void OnCreate() override {
    btnSelected->SetSelected(true);
    btnDisabled->SetInteractable(false);
    btnTooDear->SetTooDear(true);
    toggleOff->SetOn(false);
    inputFull->SetValue("Wren of Lanternlea");
    dropdown->SetOptions({"Morning", "Evening", "Midnight"});
    slider->onChanged.Add(this, [this](float value) {
      lbSlider->SetText(std::to_string(int(value)) + " of 10");
      imgBar->SetAmount(value / 10);
      imgRound->SetAmount(value / 10);
    });
    slider->SetWhole(true);
    slider->SetBounds(0, 10);
    slider->SetValue(7);
    btnPopup->onClick.Add(this, [this] { Open("popup_notice", 0); });
    btnToast->onClick.Add(this, [this] { Open("toast_short_noti_panel", 1.5f); });
    btnRound->onClick.Add(this, [] { Scenes::Load("gallery_world"); });
    list->SetSource(this);
  }

  int CellCount(ListView&) override { return 500; }
  float CellSize(ListView&, int) override { return 0; }
  SceneObject& GetCell(ListView& from, int index) override {
    auto& row = from.Take<GalleryRow>();
    row.text->SetText("Entry " + std::to_string(index + 1));
    row.icon->SetPicture("icons/money/" + std::to_string(index % 2));
    return row.Object();
  }

 private:
  // Over the rest; for so many seconds, or until one of its buttons is tapped.
  void Open(const char* layout, float seconds) {
    SceneObject& room = *Object().Parent();
    Json file = Layouts::Get().File(layout);
    std::string closes = file["close"].Text();
    SceneObject* dusk = nullptr;
    if (file["window"]["isPopup"].Bool()) {
      dusk = &SceneObject::Make("dusk", &room);
      auto& shade = dusk->Add<Blocker>();
      Box box;
      box.bleed = true;
      shade.SetBox(box);
      shade.SetShade("screen_dim");
      shade.Play("fade", true);
    }
    SceneObject& screen = Layouts::Get().Make(layout, &room);
    if (SceneObject* title = screen.Child("txtTile")) title->Get<Label>()->SetText("Careful");
    screen.Child("txtContent")->Get<Label>()->SetText("This is all there is to say.");
    for (auto [name, text] : {std::pair("btnYes", "Yes"), std::pair("btnNo", "No")})
      if (SceneObject* button = screen.Child(name)) button->Get<Button>()->GetLabel()->SetText(text);
    auto* root = screen.Get<Widget>();
    root->Play(file["open"].View(), true);
    auto close = [root = Ref<Widget>(root), dusk = Ref<SceneObject>(dusk), closes] {
      if (!root) return;
      if (dusk) dusk->Get<Widget>()->Play("fade", false, [dusk] { dusk->Destroy(); });
      root->Play(closes, false, [root] { root->Object().Destroy(); });
    };
    for (Button* button : screen.GetAllInChildren<Button>()) button->onClick.Set(this, close);
    if (seconds > 0) Tweens::Run(*root, seconds, [](float) {}, {.realTime = true, .done = close});
  }
};
COMPONENT(GalleryScreen, btnPopup, btnToast, btnRound, btnSelected, btnDisabled, btnTooDear, btnPressed, toggleOn,
          toggleOff, slider, lbSlider, inputEmpty, inputFull, dropdown, imgRound, imgBar, list)

namespace {

// A frame of 400 widgets of which one has changed, up to the finished list of what is drawn.
double MeasureWidgets() {
  auto& canvas = SceneObject::Make("canvas").Add<Canvas>();
  for (const char* screen : {"home", "campaign_info", "gallery"}) Layouts::Get().Make(screen, &canvas.Object());
  auto* label = canvas.Object().GetInChildren<Label>();
  DrawList list(Graphics::Get().pictures);
  int round = 0;
  auto draw = [&] {
    list.Clear();
    label->SetText(std::to_string(round++));
    canvas.Draw(list);
  };
  draw();
  double took = Bench::Milliseconds([&] {
    for (int i = 0; i < 50; i++) draw();
  });
  canvas.Object().Destroy();
  Frame::Run(0);
  return took / 50;
}

}  // namespace

void Gallery::Install() {
  InstallWorld();
  Bench::Add("widgets_400", "ms", 0.5, MeasureWidgets);
  Scenes::Define("gallery", [](SceneObject& root) {
    SceneObject::Make("camera", &root).Add<Camera>().isMain = true;
    SceneObject& canvas = SceneObject::Make("canvas", &root);
    canvas.Add<Canvas>();
    Layouts::Get().Make("gallery", &canvas);
  });
}

}  // namespace Engine
