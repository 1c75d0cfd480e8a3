#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <string_view>

namespace Engine {

// Replaces the file whole, and keeps the text that it had as its copy. Throws when the disk refuses.
void ReplaceFile(const std::filesystem::path& path, std::string_view text);

// What was found when a file of the player's was opened. `FromCopy`: the file was damaged or gone, and what it held one
// save earlier was taken. `Lost`: there was something, and none of it can be read.
enum class LoadResult { New, Loaded, FromCopy, Lost };

// A private file that is always replaced whole: a crash at any moment leaves the old text or the new one. The text
// before the last is kept as a copy. A thread does the writing, so that the game never waits for the disk.
class SafeFile {
 public:
  // `before` runs on the thread ahead of each writing. What it throws counts as a refusal of the disk.
  explicit SafeFile(std::filesystem::path path, std::function<void()> before = {});
  ~SafeFile();  // writes what is still due
  SafeFile(const SafeFile&) = delete;
  SafeFile& operator=(const SafeFile&) = delete;

  // Hands the text to `take`, which says whether it is sound. What isn't is set aside under another name, and the copy
  // is tried. Only a damaged text is damage: what the system refuses is thrown, as is what `take` throws, and nothing
  // on the disk has changed then.
  LoadResult Read(const std::function<bool(std::string_view)>& take);
  void Write(std::string text);  // on a slow disk only the newest text is written
  bool Flush();                  // waits for the disk; false when the last text could not be written
  std::string Fault() const;     // why nothing can be saved; empty again once something was
  void Retry();                  // tries again what the disk refused
  void Delete();                 // the copy too; drops what is still due

 private:
  struct Writer;
  std::unique_ptr<Writer> writer;
};

}  // namespace Engine
