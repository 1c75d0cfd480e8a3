#include "engine/motion/skeleton_view.h"

#include "engine/draw/drawing.h"
#include "engine/draw/graphics.h"
#include "engine/motion/skeletons.h"

namespace Engine {

Figure::Figure(std::shared_ptr<const SkeletonAsset> of, std::size_t picture, const std::string& address,
               Pictures& pictures)
    : skeleton(std::move(of)) {
  const Picture whole = pictures.Find(address);
  const Drawing* drawing = whole ? pictures.Taken(whole) : nullptr;
  if (!drawing || drawing->parts.empty()) return;
  const SkeletonPicture& settings = skeleton->pictures[picture];
  std::vector<Cutout::Part> drawn;
  for (const Drawing::Part& part : drawing->parts) {
    Cutout::Part& bone = drawn.emplace_back();
    bone.name = part.name, bone.pivot = part.pivot, bone.parent = part.parent;
    if (const auto points = settings.points.find(part.name); points != settings.points.end())
      bone.points = points->second;
    if (const auto loose = settings.loose.find(part.name); loose != settings.loose.end()) bone.loose = loose->second;
  }
  bones.emplace(std::move(drawn), settings.size, settings.middle);
  parts = pictures.Parts(whole);
  // What stands has its foot point above the lower edge, what flies its place in its middle.
  const Rect box = drawing->box;
  const float foot = skeleton->archetype == "effect" ? box.y + box.h / 2 : box.y + box.h - 24;
  toObject = {1, 0, 0, -1, -(box.x + box.w / 2), foot};
  front = drawing->standing;
  for (const Vec2 stand : drawing->stands) stands.push_back(toObject(stand));
}

const Cutout::Clip* Figure::ClipOf(const Animation& animation) const {
  const auto [found, isNew] = clips.try_emplace(&animation);
  if (isNew) {
    const Cutout::Motions& motions = Skeletons::MotionsOf(skeleton->archetype);
    if (const auto motion = motions.find(animation.motion); motion != motions.end())
      found->second = std::make_unique<Cutout::Clip>(motion->second, *bones, animation.length);
  }
  return found->second.get();
}

const Figure* SkeletonView::FigureOf(const SkeletonState& state) {
  struct Shelf {  // lasts as long as the pictures
    int graphics = 0;
    std::map<std::tuple<const SkeletonAsset*, std::size_t, Name>, std::unique_ptr<Figure>> figures;
  };
  static Shelf shelf;
  const std::shared_ptr<const SkeletonAsset>& skeleton = state.Asset();
  if (skeleton->pictures.empty()) return nullptr;
  Graphics& graphics = Graphics::Get();
  if (shelf.graphics != graphics.number) shelf = {graphics.number, {}};

  const TrackEntry* lowest = state.Lowest();
  const std::size_t picture = lowest ? std::size_t(lowest->GetAnimation().picture) : 0;
  std::unique_ptr<Figure>& figure = shelf.figures[{skeleton.get(), picture, state.SkinName()}];
  if (!figure) {
    const Skin* skin = skeleton->FindSkin(state.SkinName());
    const std::string& address = skin ? skin->pictures[picture] : skeleton->pictures[picture].address;
    figure = std::make_unique<Figure>(skeleton, picture, address, graphics.pictures);
  }
  return figure->bones ? figure.get() : nullptr;
}

bool SkeletonView::Pose(const SkeletonState& state) {
  const Figure* now = FigureOf(state);
  if (!now) return false;
  if (figure != now || pose.size() != now->bones->parts.size()) {
    figure = now;
    before.clear();
    pose.assign(now->bones->parts.size(), {});
    above = pose;
    placements.resize(pose.size());
  } else if (changes != state.Changes()) {
    before = pose;
  }
  changes = state.Changes();

  const TrackEntry* lowest = state.Lowest();
  if (!lowest) std::ranges::fill(pose, Cutout::Offset{});
  state.ForEach([&](const TrackEntry& entry) {
    std::vector<Cutout::Offset>& target = &entry == lowest ? pose : above;
    if (const Cutout::Clip* clip = figure->ClipOf(entry.GetAnimation()))
      clip->Sample(entry.Share(), target);
    else
      std::ranges::fill(target, Cutout::Offset{});
    if (&entry != lowest) Cutout::Overlay(pose, above);
  });
  const float share = state.Newest() ? state.Newest()->MixShare() : 1;
  if (share >= 1) before.clear();
  if (!before.empty()) Cutout::Blend(pose, before, 1 - share);
  Cutout::Place(*figure->bones, pose, placements);
  return true;
}

void SkeletonView::Draw(const SkeletonState& state, DrawList& list, const Affine& place, float size, const Look& look,
                        Parts which) {
  if (!Pose(state)) return;
  const Affine toPixels = place * Affine{size, 0, 0, size} * figure->toObject;
  const float zoom = std::sqrt(std::abs(toPixels.Determinant()));
  const std::size_t first = which == Parts::Front ? figure->front : 0;
  const std::size_t end = which == Parts::Behind ? figure->front : figure->parts.size();
  const float alpha = float(look.tint.a) / 255 * placements[0].alpha;
  if (alpha <= 0.004f) return;
  const bool fades = alpha < 0.996f;
  if (fades) list.BeginGroup(alpha);
  Look own = look;
  for (std::size_t i = first; i < end; i++) {
    const float ownAlpha = pose[i + 1].alpha;
    if (ownAlpha <= 0.004f) continue;
    own.tint.a = std::uint8_t(std::min(ownAlpha, 1.0f) * 255 + 0.5f);
    list.DrawTurned(figure->parts[i], toPixels * placements[i + 1].affine, zoom, own);
  }
  if (fades) list.EndGroup();
}

}  // namespace Engine
