#include "engine/draw/graphics.h"

namespace Engine {

namespace {
std::vector<Graphics*>& Living() {
  static std::vector<Graphics*> living;
  return living;
}
int made = 0;
}  // namespace

Graphics::Graphics(const std::string& assets)
    : number(++made),
      folder(assets),
      pictures(assets, stamps),
      theme(assets + "/theme.json", pictures),
      texts(theme, stamps),
      names(assets + "/Art/names.json", pictures) {
  Living().push_back(this);
}

Graphics::~Graphics() { std::erase(Living(), this); }

std::vector<std::string> Graphics::Check() {
  std::vector<std::string> faults = names.Check();
  for (std::string& fault : faults) fault = "names.json: " + fault;
  std::filesystem::path art = folder + "/Art";
  for (auto& entry : std::filesystem::recursive_directory_iterator(art)) {
    if (entry.path().extension() != ".svg") continue;
    std::string address = std::filesystem::relative(entry.path(), art).replace_extension();
    if (!pictures.Find(address)) faults.push_back(address + ": can't be drawn");
  }
  return faults;
}

Graphics& Graphics::Get() {
  if (Living().empty()) throw std::logic_error("nothing to draw with yet");
  return *Living().back();
}

}  // namespace Engine
