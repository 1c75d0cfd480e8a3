#include "engine/files/safe_file.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <condition_variable>
#include <mutex>
#include <system_error>
#include <thread>

#include "engine/base/log.h"

namespace Engine {

namespace {

using Path = std::filesystem::path;

// An open file that closes itself. A call that fails throws with the file's name.
class Handle {
 public:
  Handle(const Path& path, int flags) : path(path), file(open(path.c_str(), flags | O_CLOEXEC, 0600)) { Check(file); }
  ~Handle() { close(file); }
  Handle(const Handle&) = delete;
  Handle& operator=(const Handle&) = delete;

  std::string Read() {
    struct stat facts;
    Check(fstat(file, &facts));
    std::string text(std::size_t(facts.st_size), '\0');
    std::size_t size = 0;
    while (size < text.size()) {
      ssize_t count = Check(read(file, text.data() + size, text.size() - size));
      if (count == 0) break;
      size += std::size_t(count);
    }
    text.resize(size);
    return text;
  }
  void Write(std::string_view text) {
    while (!text.empty()) text.remove_prefix(std::size_t(Check(write(file, text.data(), text.size()))));
  }
  void Sync() { Check(fsync(file)); }

 private:
  ssize_t Check(ssize_t result) {
    if (result < 0) throw std::system_error(errno, std::generic_category(), path.string());
    return result;
  }
  Path path;
  int file;
};

Path Beside(const Path& path, std::string_view ending) { return Path(path) += ending; }
Path CopyOf(const Path& path) { return Beside(path, ".copy"); }

void SetAside(const Path& path) {
  int number = 1;
  auto name = [&] { return Beside(path, ".damaged-" + std::to_string(number)); };
  std::error_code error;
  while (std::filesystem::exists(name(), error)) number++;
  std::filesystem::rename(path, name(), error);
  Log::Error(path.string() + " is damaged; " + (error ? error.message() : "kept as " + name().filename().string()));
}

}  // namespace

void ReplaceFile(const Path& path, std::string_view text) {
  Path folder = path.parent_path(), fresh = Beside(path, ".new"), link = Beside(path, ".link");
  std::filesystem::create_directories(folder);
  {
    Handle file(fresh, O_WRONLY | O_CREAT | O_TRUNC);
    file.Write(text);
    file.Sync();
  }
  // The old text gets a second name and takes the copy's place under that one: it is never without a name.
  std::error_code none;
  std::filesystem::remove(link, none);
  std::filesystem::create_hard_link(path, link, none);
  std::filesystem::rename(none ? path : link, CopyOf(path), none);  // not every disk knows second names
  std::filesystem::rename(fresh, path);
  Handle(folder, O_RDONLY | O_DIRECTORY).Sync();
}

struct SafeFile::Writer {
  Writer(Path path, std::function<void()> before) : path(std::move(path)), before(std::move(before)) {}

  void Run() {
    std::unique_lock lock(mutex);
    while (true) {
      changed.wait(lock, [&] { return ends || (due && !rests); });
      if (ends) return;
      std::string text = std::move(*due), error;
      due.reset();
      busy = true;
      lock.unlock();
      try {
        if (before) before();
        ReplaceFile(path, text);
      } catch (const std::exception& caught) {
        error = caught.what();
      }
      lock.lock();
      busy = false;
      fault = std::move(error);
      if (!fault.empty() && !due) due = std::move(text), rests = true;
      changed.notify_all();
    }
  }

  // The thread has no log of its own.
  void TellFault() {
    if (!fault.empty()) Log::Once(Log::Level::Error, "not saved: " + fault);
  }

  void Retry() {
    rests = false;
    changed.notify_all();
  }

  const Path path;
  const std::function<void()> before;
  std::mutex mutex;
  std::condition_variable changed;
  std::optional<std::string> due;
  std::string fault;   // why the last try failed
  bool rests = false;  // what is due was refused, and waits until somebody asks again
  bool busy = false, ends = false;
  std::thread thread;
};

SafeFile::SafeFile(Path path, std::function<void()> before)
    : writer(std::make_unique<Writer>(std::move(path), std::move(before))) {}

SafeFile::~SafeFile() {
  if (!writer->thread.joinable()) return;
  Flush();
  {
    std::lock_guard lock(writer->mutex);
    writer->ends = true;
  }
  writer->changed.notify_all();
  writer->thread.join();
}

LoadResult SafeFile::Read(const std::function<bool(std::string_view)>& take) {
  Flush();
  LoadResult found = LoadResult::New;
  std::vector<Path> damaged;
  for (const Path& path : {writer->path, CopyOf(writer->path)}) {
    if (!std::filesystem::exists(path)) continue;
    if (take(Handle(path, O_RDONLY).Read())) {
      found = path == writer->path ? LoadResult::Loaded : LoadResult::FromCopy;
      break;
    }
    damaged.push_back(path);
    found = LoadResult::Lost;
  }
  for (const Path& path : damaged) SetAside(path);
  return found;
}

void SafeFile::Write(std::string text) {
  if (!writer->thread.joinable()) writer->thread = std::thread([writer = writer.get()] { writer->Run(); });
  std::lock_guard lock(writer->mutex);
  writer->TellFault();
  writer->due = std::move(text);
  writer->Retry();
}

bool SafeFile::Flush() {
  std::unique_lock lock(writer->mutex);
  writer->Retry();
  writer->changed.wait(lock, [&] { return !writer->busy && (!writer->due || writer->rests); });
  writer->TellFault();
  return writer->fault.empty();
}

std::string SafeFile::Fault() const {
  std::lock_guard lock(writer->mutex);
  return writer->fault;
}

void SafeFile::Retry() {
  std::lock_guard lock(writer->mutex);
  writer->Retry();
}

void SafeFile::Delete() {
  std::unique_lock lock(writer->mutex);
  writer->due.reset();
  writer->changed.wait(lock, [&] { return !writer->busy; });
  writer->due.reset();  // a try under way may have failed
  writer->fault.clear();
  // The copy goes first: it must not come back for a file that is gone.
  for (const Path& path :
       {CopyOf(writer->path), writer->path, Beside(writer->path, ".new"), Beside(writer->path, ".link")})
    std::filesystem::remove(path);
}

}  // namespace Engine
