#pragma once

#include <string>
#include <vector>

namespace Drevan {

// Looks through the app package for what the code needs and wouldn't find. Each room adds a check of its own content,
// beside the code that needs it; all of them run with the tests and on request.
class ContentCheck {
 public:
  using Check = void (*)(ContentCheck&);
  static void Add(Check check);           // once, however often its room is installed
  static std::vector<std::string> Run();  // what is wrong, one line a fault

  // With the file and the place in it, where there are such.
  void Fault(const std::string& what) { faults.push_back(what); }
  const std::vector<std::string>& Faults() const { return faults; }
  // A text that is there in English, whose places so many arguments fill.
  void NeedText(std::string_view sheet, std::string_view key, int arguments = 0);

 private:
  std::vector<std::string> faults;
};

}  // namespace Drevan
