#pragma once

#include "engine/assets/assets.h"
#include "engine/object/pool.h"

namespace Drevan {

// An effect of the app package that is shown again and again: its path is looked up once.
class EffectLink {
 public:
  EffectLink() = default;                      // shows nothing
  explicit EffectLink(std::string_view path);  // group and name: "Tower/2001_archer_impact"
  // With a parent at a place in its space, and it stays with it. None when the package lacks it.
  Engine::SceneObject* Show(Engine::Vec2 place, Engine::SceneObject* parent = nullptr) const;

 private:
  Engine::TemplateLink link;
};

}  // namespace Drevan
