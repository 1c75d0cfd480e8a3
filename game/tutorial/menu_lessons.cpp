#include "engine/events/events.h"
#include "game/core/assets/resource_utils.h"
#include "game/core/events/game_play_event.h"
#include "game/core/ui/ui_frame.h"
#include "game/gacha/chest_page.h"
#include "game/gacha/gacha_properties.h"
#include "game/localization_catalogue/button.h"
#include "game/localization_catalogue/common.h"
#include "game/localization_catalogue/gameplay.h"
#include "game/localization_catalogue/popup.h"
#include "game/localization_catalogue/tutorial.h"
#include "game/localization_catalogue/worldmap.h"
#include "game/menu/heroes/hero_room.h"
#include "game/menu/heroes/hero_skills.h"
#include "game/menu/map/world_map.h"
#include "game/profile/user_data.h"
#include "game/profile/user_hero_data.h"
#include "game/profile/user_tower_data.h"
#include "game/runes/rune_tab.h"
#include "game/runes/rune_windows.h"
#include "game/screens/notices.h"
#include "game/spells/spell_page.h"
#include "game/spells/spell_sheet.h"
#include "game/tutorial/lesson_driver.h"
#include "game/tutorial/lessons.h"
#include "game/tutorial/tutorial_manager.h"

// Where to go between the battles, and what to do there.
namespace Drevan {

using namespace Engine;
using Then = TutorialBase::Then;

static TutorialManager& Manager() { return *TutorialManager::Instance(); }
static UIFrame& Screens() { return *UIFrame::Instance(); }

template <class T>
static T* In(std::string_view screenId) {
  const auto* window = Screens().IsWindowOpen(screenId) ? Screens().FindWindow(screenId) : nullptr;
  return window ? window->Object().GetInChildren<T>() : nullptr;
}

// --- to a stage

// The stage on the map, then Play. Neither start costs energy.
static void AddWayTo(TutorialFactory& steps, int id, int stage) {
  auto& tap = steps.Add<FocusType>(id);
  tap.begins = [stage] { LessonDriver::ShowStage(stage); };
  tap.target = [stage]() -> Widget* {
    auto* map = In<CampaignWindowController>(ScreenIds::home);
    ButtonStageController* button = map ? map->GetButtonStageController(stage) : nullptr;
    return button ? &button->Button() : nullptr;
  };
  tap.isDone = [] { return Screens().IsWindowOpen(ScreenIds::campaign_info); };
  tap.delay = 0.4f;

  auto& play = steps.Add<FocusType>(id + 1);
  play.target = []() -> Widget* { return LessonDriver::Named(ScreenIds::campaign_info, "btnStart"); };
  play.isDone = [] { return Screens().IsLoading; };
  play.back = id;
  play.then = Then::Later;
}

void AddWaysToStages(TutorialFactory& steps) {
  steps.Add<DialogType>(100).words = {L::worldmap::region_name_w1_0};
  AddWayTo(steps, 101, 1);
  AddWayTo(steps, 401, 2);
  steps.Add<BasicTutorial>(403).then = Then::Later;
}

// --- towers go to school

void AddTowerSchool(TutorialFactory& steps) {
  steps.Add<DialogType>(300);
  auto& go = steps.Add<FocusType>(304);
  go.target = []() -> Widget* { return LessonDriver::Named(ScreenIds::home, "btnUpgrade"); };
  go.isDone = [] { return Screens().IsWindowOpen(ScreenIds::tower_upgrade_system); };

  auto& learn = steps.Add<FocusType>(301);
  learn.target = LessonDriver::AffordableLesson;
  learn.isDone = [] { return !UserData::Instance().userTowerData->IsFirstUpdate(); };
  steps.Add<DialogType>(302).words = {L::gameplay::name_tab_skill};
  auto& back = steps.Add<FocusType>(303);
  back.target = []() -> Widget* { return LessonDriver::Named(ScreenIds::tower_upgrade_system, "btnClose"); };
  back.isDone = [] { return !Screens().IsWindowOpen(ScreenIds::tower_upgrade_system); };
  back.then = Then::End;
}

// --- heroes spend their points

static HeroSkillContentController* Skills() { return In<HeroSkillContentController>(ScreenIds::hero_room_scene); }
static HeroItem* ShownHero() {
  auto* room = In<HeroRoomWindowController>(ScreenIds::hero_room_scene);
  return room ? UserData::Instance().userHeroData->GetHeroById(room->GetCurrentSelectedHeroId()) : nullptr;
}
static Widget* SkillToImprove() {
  HeroSkillContentController* page = Skills();
  if (!page) return nullptr;
  for (const auto& skill : page->buttonSkillUpgrade)
    if (skill->iconCanUpgrade->IsSwitchedOn()) return skill->Object().GetInChildren<Button>();
  return page->GetActiver1SkillUpgradeBtn()->Object().GetInChildren<Button>();
}

void AddHeroRoom(TutorialFactory& steps) {
  auto& news = steps.Add<DialogType>(500);
  news.isOverPopups = true;
  news.goTo = L::button::go_to_btn;
  news.ends = LessonDriver::LeaveForHeroRoom;
  news.then = Then::Later;

  auto& level = steps.Add<FocusType>(506);
  level.isPassed = level.isDone = [] { return ShownHero() && ShownHero()->skillPoint > 0; };
  level.target = []() -> Widget* { return Skills() ? Skills()->BtnLevelUp() : nullptr; };
  auto& points = steps.Add<FocusType>(501);
  points.target = []() -> Widget* { return Skills() ? Skills()->btnSkillPoint.Get() : nullptr; };
  points.begins = [] {
    Manager().After(2, [] {
      if (Manager().IsCurrentTutorial(501)) Manager().CompleteTutorial(501);
    });
  };
  steps.Add<DialogType>(502).words = {L::gameplay::level, L::gameplay::nameskillpoint};
  steps.Add<DialogType>(503).words = {L::gameplay::nameskillpoint, L::gameplay::name_tab_skill};
  steps.Add<FocusType>(504).target = SkillToImprove;
  auto& improve = steps.Add<FocusType>(507);
  improve.target = SkillToImprove;
  improve.back = 504;
  auto& come = steps.Add<DialogType>(505);
  come.words = {L::gameplay::name_tab_skill};
  come.ends = [] { Events::Emit(GamePlayEvent::CheckTriggerTutorial67); };
  come.then = Then::End;
}

// --- runes and spells, alike: out of a chest, and to a hero

namespace {

struct Kind {
  int firstStep;
  GachaTabId chests;
  HeroRoomWindowController::Tab tab;
  TextKey name, news, newsMore;
  const char* icon;
  Widget* (*firstItem)();
  Widget* (*equip)();
  std::string_view info;  // its window
};

template <class TPage>
Widget* WoodenChest() {
  auto* page = In<TPage>(ScreenIds::gacha_scene);
  return page && page->IsOn() ? page->btnSummonOneNormal->btn.Get() : nullptr;
}
template <class TItem, Ref<Button> TItem::*button>
Widget* FirstItem() {
  auto* item = In<TItem>(ScreenIds::hero_room_scene);
  return item ? (item->*button).Get() : nullptr;
}

void AddKind(TutorialFactory& steps, const Kind& kind, Widget* (*chest)()) {
  const int first = kind.firstStep;
  auto& news = steps.Add<FocusType>(first);
  news.begins = [kind] {
    Open(ScreenIds::popup_notice_unlock_system, {.title = L::popup::notice_txt(),
                                                 .content1 = kind.news(),
                                                 .content2 = kind.newsMore(),
                                                 .icon = ResourceUtils::GetSpriteTab(kind.icon),
                                                 .lbButtonYes = L::button::go_to_btn(),
                                                 .okOnClick =
                                                     [kind] {
                                                       Screens().CloseAllPopup(true);
                                                       Open(ScreenIds::gacha_scene, {.tabId = kind.chests});
                                                     },
                                                 .canNotClose = true});
  };
  news.target = []() -> Widget* { return LessonDriver::Named(ScreenIds::popup_notice_unlock_system, "btnYes"); };
  news.isDone = [] { return Screens().IsWindowOpen(ScreenIds::gacha_scene); };
  steps.Add<DialogType>(first + 1).words = {kind.name};
  auto& open = steps.Add<FocusType>(first + 2);
  open.target = chest;
  open.then = Then::Later;  // until what was in it is put away
  auto& go = steps.Add<DialogType>(first + 3);
  go.words = {kind.name};
  go.goTo = L::tutorial::script_6_gotohero;
  go.goToWord = L::common::heroroom_title;

  auto& room = steps.Add<BasicTutorial>(first + 4);
  room.begins = [] {
    Close(ScreenIds::gacha_scene);
    Open(ScreenIds::home);
    Open(ScreenIds::hero_room_scene, {.heroIdSelect = 1001, .subTab = 0});
  };
  room.isDone = [] { return LessonDriver::IsAtRest(ScreenIds::hero_room_scene); };
  auto& tab = steps.Add<FocusType>(first + 5);
  tab.target = [kind]() -> Widget* {
    auto* tabs = In<TabsManager>(ScreenIds::hero_room_scene);
    return tabs ? tabs->Tabs().at(std::size_t(kind.tab))->Object().GetInChildren<Button>() : nullptr;
  };
  auto& item = steps.Add<FocusType>(first + 6);
  item.target = kind.firstItem;
  item.isDone = [kind] { return Screens().IsWindowOpen(kind.info); };
  item.delay = 0.3f;
  auto& equip = steps.Add<FocusType>(first + 7);
  equip.target = kind.equip;
  equip.back = first + 6;
  equip.ends = [first] { Manager().FinishGroup(first + 7); };
  auto& suits = steps.Add<DialogType>(first + 8);
  suits.words = {kind.name, L::gameplay::shard_réource};
  suits.ends = [] { Events::Emit(GamePlayEvent::CheckTriggerTutorial67); };
  suits.then = Then::End;
}

}  // namespace

void AddSummons(TutorialFactory& steps) {
  AddKind(
      steps,
      {700, GachaTabId::Rune, HeroRoomWindowController::Runes, L::gameplay::name_tab_rune, L::popup::unlock_rune_txt,
       L::popup::unlock_rune_txt_1, "icon_rune", FirstItem<RuneItemUI, &RuneItemUI::runeButton>,
       []() -> Widget* { return LessonDriver::Named(ScreenIds::rune_inventory_info, "equipButton"); },
       ScreenIds::rune_inventory_info},
      WoodenChest<RuneContainer>);
  AddKind(steps,
          {800, GachaTabId::Spell, HeroRoomWindowController::Spells, L::gameplay::name_tab_spell,
           L::popup::unlock_spell_txt, L::popup::unlock_spell_txt_1, "icon_spell",
           FirstItem<ItemSpellUi, &ItemSpellUi::btn>,
           []() -> Widget* { return LessonDriver::Named(ScreenIds::popup_spell_info, "btnEquip"); },
           ScreenIds::popup_spell_info},
          WoodenChest<SpellContainer>);
}

}  // namespace Drevan
