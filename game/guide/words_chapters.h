#pragma once

#include "game/guide/guide_chapter.h"

// The chapters that say one sentence about each thing.
namespace Drevan {

class EncyStatusTabContainer : public GuideChapter {
 protected:
  std::vector<GuideItem> Entries(int kind) const override;
  void ShowInfo(const GuideItem& item) override;
};
COMPONENT_OF(EncyStatusTabContainer, GuideChapter)

class EncyTipsTabContainer : public GuideChapter {
 protected:
  std::vector<GuideItem> Entries(int kind) const override;
  void ShowInfo(const GuideItem& item) override;
};
COMPONENT_OF(EncyTipsTabContainer, GuideChapter)

}  // namespace Drevan
