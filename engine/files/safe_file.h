#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <string_view>

namespace Engine {

// What was found when a file of the player's was opened. `FromCopy`: the file was damaged or gone, and what it held one
// save earlier was taken. `Lost`: there was something, and none of it can be read.
enum class LoadResult { New, Loaded, FromCopy, Lost };

// A private file that is always replaced whole: a crash at any moment leaves the old text or the new one. The text
// before the last is kept as a copy. A thread does the writing, so that the game never waits for the disk.
class SafeFile {
 public:
  explicit SafeFile(std::filesystem::path path);
  ~SafeFile();  // writes what is still due
  SafeFile(const SafeFile&) = delete;
  SafeFile& operator=(const SafeFile&) = delete;

  // Hands the text to `take`, which says whether it is sound. What isn't is set aside under another name, and the copy
  // is tried.
  LoadResult Read(const std::function<bool(std::string_view)>& take);
  void Write(std::string text);  // on a slow disk only the newest text is written
  bool Flush();                  // waits for the disk; false when the last text could not be written
  void Delete();                 // the copy too; drops what is still due

 private:
  struct Writer;
  std::unique_ptr<Writer> writer;
};

}  // namespace Engine
