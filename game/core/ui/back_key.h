#pragma once

namespace Corvel::UIFramework {

// A window that goes its own way at the back key, where others close or ask whether to quit.
class AnswersBackKey {
 public:
  virtual ~AnswersBackKey() = default;
  virtual void OnBackKey() = 0;
};

}  // namespace Corvel::UIFramework
