#include "game/gacha/chest_opening.h"

#include <cmath>

#include "engine/draw/graphics.h"
#include "engine/sound/sound.h"
#include "engine/time/tween.h"
#include "game/core/base/text_format.h"
#include "game/core/utilities/ultilities.h"

namespace Drevan {

using namespace Engine;

namespace {

constexpr int knocks = 3;
constexpr float between = 0.16f;  // seconds
constexpr int splendid = 3;
constexpr const char* knock = "Sounds/Sfx/UI/sfx_ui_chest_knock_{0}";
constexpr const char* opens = "Sounds/Sfx/UI/sfx_ui_chest_open";
constexpr const char* opensOnTreasure = "Sounds/Sfx/UI/sfx_ui_chest_treasure";

Colour LightOf(int rarity) {
  static constexpr const char* colours[] = {"#e8eefc", "#7bd45a", "#4fa2f7", "#b56af0", "#ffb52e"};
  return Ultilities::GetColorFromHtmlString(colours[std::clamp(rarity, 0, 4)]);
}

}  // namespace

// The drawing comes in one piece; here its parts move on their own.
void ChestOpening::OnCreate() {
  Pictures& pictures = Graphics::Get().pictures;
  const Picture whole = chest->GetPicture();
  const std::map<std::string_view, Image*> places = {
      {"shadow", shadow.Get()}, {"body", chest.Get()}, {"lid", lid.Get()}, {"lock", lock.Get()}};
  for (std::size_t i = 0; const Picture part : pictures.Parts(whole))
    if (const auto place = places.find(pictures.Taken(whole)->parts[i++].name); place != places.end())
      place->second->SetPicture(part);
}

void ChestOpening::Rest() {
  running.Stop();
  burst->Object().SetActive(false);
  for (const Ref<Image>& one : {chest, lid, lock}) {
    Tweens::KillAll(one->Object());
    one->SetOffset({});
    one->Object().SetLocalRotation(0);
    one->Object().SetLocalScale(1);
  }
  lock->Object().SetActive(true);
  for (const Ref<Image>& light : {glow, rays}) light->Object().SetActive(false);
  for (const Ref<Image>& star : stars) star->Object().SetActive(false);
}

void ChestOpening::Play(std::vector<int> rarities) {
  Rest();
  running = Run(Open(std::move(rarities)), Scope::Exists);
}

Routine ChestOpening::Open(std::vector<int> rarities) {
  const int best = rarities.empty() ? 0 : std::ranges::max(rarities);
  for (int i = 0; i < knocks; i++) {
    Knock(i, best * i / (knocks - 1));
    co_await WaitReal(between);
  }
  FlyUp(rarities);
}

void ChestOpening::Knock(int number, int rarity) {
  const float force = 1 + float(number);
  glow->Object().SetActive(true);
  glow->SetTint(LightOf(rarity));
  glow->SetAlpha(0.4f + 0.2f * force);
  glow->Object().SetLocalScale(0.45f + 0.15f * force);
  Sound::Play(Format(knock, number + 1));
  Tweens::Run(*this, between,
              [this, force](float at) {
                const float away = (1 - at) * force;
                const Vec2 shake{std::sin(at * 25) * 5 * away, std::abs(std::sin(at * 9)) * 7 * away};
                chest->SetOffset(shake);
                // The lid jumps a little higher, so that the light can look out.
                const Vec2 gap{shake.x, shake.y + std::sin(at * 3.1f) * 9 * force};
                lid->SetOffset(gap);
                lock->SetOffset(gap);
              },
              {.realTime = true});
}

void ChestOpening::FlyUp(const std::vector<int>& rarities) {
  const int best = rarities.empty() ? 0 : std::ranges::max(rarities);
  const bool isMany = rarities.size() > 1;
  Sound::Play(best >= splendid ? opensOnTreasure : opens);
  burst->effect = Format("UI/summon_{0}_{1}", isMany ? "ten" : "one", isGolden ? "golden" : "wooden");
  burst->Object().SetActive(true);
  lock->Object().SetActive(false);
  rays->Object().SetActive(best >= splendid || isMany);
  rays->SetTint(LightOf(best));
  glow->Object().SetLocalScale(1);
  glow->SetAlpha(1);
  Tweens::Run(*this, 0.3f,
              [this](float at) {
                lid->SetOffset({at * 26, at * 130});
                lid->Object().SetLocalRotation(at * 14);
              },
              {.ease = Ease::OverOut, .realTime = true});

  // They fan out over the open chest; a single one rises from it.
  for (std::size_t i = 0; i < std::min(stars.size(), rarities.size()); i++) {
    Image& star = *stars[i];
    star.Object().SetActive(true);
    constexpr const char* materials[] = {"iron", "leaf", "blue", "violet", "gold"};
    star.SetPicture(Format("icons/star_full gold={0}", materials[std::clamp(rarities[i], 0, 4)]));
    const float share = isMany ? float(i) / float(rarities.size() - 1) - 0.5f : 0;
    const Vec2 goal{share * 620, isMany ? 300 + 130 * std::cos(share * 3.1f) : 40};
    const float size = (isMany ? 0.8f : 1.5f) + 0.2f * float(rarities[i]);
    Tweens::Run(star, 0.35f,
                [&star, goal, size](float at) {
                  star.SetOffset(goal * at);
                  star.Object().SetLocalScale(size * at);
                  star.Object().SetLocalRotation((1 - at) * 180);
                },
                {.realTime = true, .delay = 0.02f * float(i)});
  }
}

}  // namespace Drevan
