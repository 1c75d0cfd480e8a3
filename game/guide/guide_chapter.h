#pragma once

#include <functional>

#include "engine/widgets/controls.h"
#include "game/core/ui/tabs.h"

namespace Drevan {

// One thing to look up: which, and at what level or rarity.
struct GuideItem {
  int id = 0, step = 0;
  Engine::Picture icon{}, sign{};
  std::string name{};
  bool isKnown = true;  // else it stays dark
  int rarity = -1;      // that its frame shows

  bool Is(const GuideItem& other) const { return id == other.id && step == other.step; }
};

class GuideEntry : public Engine::Component {
 public:
  Engine::Ref<Engine::Image> rarityFrame, icon, sign;
  Engine::Ref<Engine::SceneObject> darkBg, goGlow;
  Engine::Ref<Engine::Label> txtName;
  Engine::Ref<Engine::Button> btn;

  void SetData(const GuideItem& item, bool isChosen, std::function<void()> onClick);
};
COMPONENT(GuideEntry, rarityFrame, icon, sign, darkBg, goGlow, txtName, btn)

// A chapter of the Field Guide. The left page first offers kinds and then what there is of one, or that at once; the
// right one says what the chapter is about, and then tells about the chosen thing.
class GuideChapter : public TabPage {
 public:
  Engine::Ref<Engine::SceneObject> kindPage, entryPage;
  Engine::Ref<Engine::Widget> kindList, entryList;
  std::vector<Engine::Ref<Engine::Button>> kindButtons;  // for kinds that the layout draws
  Engine::Ref<Engine::SceneObject> note, info;
  Engine::Ref<Engine::Image> sprDescription;
  Engine::Ref<Engine::Label> txtDescription;

  bool GoBack();  // a page; false: there is none before this one
  void Choose(const GuideItem& item);

  void OnCreate() override;
  void ShowContainer() override;

 protected:
  virtual std::vector<GuideItem> Kinds() const { return {}; }
  virtual std::vector<GuideItem> Entries(int kind) const = 0;
  virtual void ShowInfo(const GuideItem& item) = 0;
  // On the page's note, for things that are told in a sentence.
  void Tell(const std::string& text, Engine::Picture picture);
  const std::vector<GuideItem>& Listed() const { return entries; }

 private:
  void ShowKinds();
  void ShowEntries(int kind);
  void ShowList();
  void Introduce();

  std::vector<GuideItem> entries;
  std::optional<GuideItem> chosen;
  Engine::Picture aboutPicture;
  std::string about;
};
COMPONENT(GuideChapter, kindPage, entryPage, kindList, entryList, kindButtons, note, info, sprDescription,
          txtDescription)

}  // namespace Drevan
