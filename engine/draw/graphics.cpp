#include "engine/draw/graphics.h"

namespace Engine {

namespace {
std::vector<Graphics*>& Living() {
  static std::vector<Graphics*> living;
  return living;
}
}  // namespace

Graphics::Graphics(const std::string& assets)
    : pictures(assets, stamps),
      theme(assets + "/theme.json", pictures),
      texts(theme, stamps),
      names(assets + "/Art/names.json", pictures) {
  Living().push_back(this);
}

Graphics::~Graphics() { std::erase(Living(), this); }

Graphics& Graphics::Get() {
  if (Living().empty()) throw std::logic_error("nothing to draw with yet");
  return *Living().back();
}

}  // namespace Engine
