#include "game/battle/units/spine_check.h"

#include "engine/motion/skeletons.h"
#include "game/battle/units/unit_spine.h"
#include "game/core/assets/content_check.h"
#include "game/core/base/text_format.h"

namespace Drevan {

using namespace Engine;

void CheckSpine(ContentCheck& check, std::string_view skeleton, const SpineKind& kind) {
  const auto asset = Skeletons::Find(skeleton).asset;
  if (!asset) return check.Fault(Format("Skeletons/{0}.json: it is missing", skeleton));
  const auto fault = [&](Name animation, std::string_view what) {
    check.Fault(Format("Skeletons/{0}.json, {1}: {2}", skeleton, animation.Text(), what));
  };
  for (const SpineKind::Names& one : kind.names)
    for (const Name name : one.names)
      if (!asset->Find(name)) fault(name, "the unit plays it, and it isn't there");

  // What others of the same motion are for is up to the kind, so one of them with the moment is enough.
  const auto hasMoment = [&](Name event, Motion during) {
    const auto names = std::ranges::find(kind.names, during, &SpineKind::Names::motion);
    return std::ranges::any_of(asset->animations, [&](const Animation& one) {
      const bool isAsked = names == kind.names.end() || std::ranges::count(names->names, one.name);
      return isAsked && std::ranges::count(one.events, event, &AnimationEvent::name);
    });
  };
  for (const SpineKind::Event& one : kind.events)
    if (!hasMoment(one.event, one.during)) fault(one.event, "the unit waits for this moment, and it never comes");
}

}  // namespace Drevan
