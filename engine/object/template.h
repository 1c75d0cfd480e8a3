#pragma once

#include <memory>
#include <string>

#include "engine/object/scene_object.h"

namespace Engine {

class Json;

// The pattern of a scene object with its children and components: an asset, or set up by code. Its objects are never
// active, so no callback of theirs ever runs.
class Template {
 public:
  explicit Template(std::string name);
  ~Template();
  Template(const Template&) = delete;
  Template& operator=(const Template&) = delete;

  SceneObject& Pattern() const { return *pattern; }

  // A copy keeps the asset's name. References between parts of one template lead to the copy's own parts.
  SceneObject& Instantiate(SceneObject* parent = nullptr) const { return Copy(*pattern, parent); }
  // Works on any object: described fields are copied, callbacks run anew.
  static SceneObject& Copy(const SceneObject& original, SceneObject* parent = nullptr);

 private:
  friend class Pool;
  static SceneObject* CopyDetached(const SceneObject& original);

  SceneObject* pattern;
};

}  // namespace Engine
