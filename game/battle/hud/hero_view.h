#pragma once

namespace Drevan {

class HeroBase;

// A place of the battle's window that shows one hero: his button, or his skill's.
class HeroView {
 public:
  virtual ~HeroView() = default;
  virtual void InitData(HeroBase& hero) = 0;  // it is switched on right after
  virtual void Deselect() = 0;
};

}  // namespace Drevan
