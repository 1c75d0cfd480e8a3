#include "server/clock.h"

#include <fcntl.h>
#include <poll.h>
#include <unistd.h>

#include <chrono>
#include <cstdlib>
#include <mutex>
#include <string>

namespace Server {

namespace {

std::mutex lock;
std::string heard;
std::int64_t ahead = 0;  // of the machine's clock
bool isFollowing = false;

std::int64_t MachineTime() {
  using namespace std::chrono;
  return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}

// False once the input has ended.
bool Listen() {
  char bytes[256];
  ssize_t size;
  while ((size = read(STDIN_FILENO, bytes, sizeof bytes)) > 0) heard.append(bytes, std::size_t(size));
  if (std::size_t end = heard.rfind('\n'); end != heard.npos) {
    std::size_t begin = end == 0 ? heard.npos : heard.rfind('\n', end - 1);
    ahead = std::atoll(heard.c_str() + (begin == heard.npos ? 0 : begin + 1)) - MachineTime();
    heard.erase(0, end + 1);
  }
  return size < 0 && (errno == EAGAIN || errno == EINTR);
}

}  // namespace

std::int64_t Clock::Now() {
  std::lock_guard guard(lock);
  if (isFollowing) Listen();
  return MachineTime() + ahead;
}

void Clock::FollowInput() {
  fcntl(STDIN_FILENO, F_SETFL, fcntl(STDIN_FILENO, F_GETFL) | O_NONBLOCK);
  std::lock_guard guard(lock);
  isFollowing = true;
}

void Clock::WaitForInputEnd() {
  for (bool isOpen = true; isOpen;) {
    pollfd wait{STDIN_FILENO, POLLIN, 0};
    poll(&wait, 1, -1);
    std::lock_guard guard(lock);
    isOpen = Listen();
  }
}

}  // namespace Server
