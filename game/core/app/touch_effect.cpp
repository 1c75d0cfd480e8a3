#include "game/core/app/touch_effect.h"

#include "engine/widgets/canvas.h"
#include "engine/widgets/input.h"
#include "game/core/assets/resource_utils.h"
#include "game/core/ui/ui_frame.h"

namespace Drevan {

void TouchEffect::OnUpdate(float) {
  UIFrame* frame = Engine::Input::WentDown() ? UIFrame::Instance() : nullptr;
  if (!frame || !frame->UICamera()->IsOn()) return;
  Engine::Vec2 at = frame->UICamera()->ToWorld(Engine::Input::Pointer()).Flat();
  if (auto* effect = ResourceUtils::GetVfx("Effects", "fx_common_touch", {}, 0, &frame->MainCanvas().Object()))
    effect->SetPosition(at);
}

}  // namespace Drevan
