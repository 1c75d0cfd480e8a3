/*
 * Spreads numbered calls over a few threads held by one static pool. Each publishes a round under
 * the mutex, then the caller and the threads draw indices from one atomic counter until it passes
 * the count. Later queues copies of its work, which a thread takes when no new round is waiting.
 */
#include "engine/draw/workers.h"

#include <atomic>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

namespace Engine::Workers {

namespace {

class Pool {
 public:
  Pool() {
    unsigned cores = std::thread::hardware_concurrency();
    // The caller of Each works too, so eight cores or more give seven threads. With one core, or
    // an unknown number reported as 0, there are none and the work runs in the caller.
    for (unsigned i = 1; i < std::min(cores, 8u); i++) threads.emplace_back([this] { Serve(); });
  }

  ~Pool() {
    {
      std::lock_guard lock(mutex);
      over = true;
    }
    wake.notify_all();
    for (std::thread& thread : threads) thread.join();
  }

  void Each(int count, const std::function<void(int)>& task) {
    if (threads.empty() || count < 2) {
      for (int i = 0; i < count; i++) task(i);
      return;
    }
    {
      std::lock_guard lock(mutex);
      work = &task, total = count, next = 0, ++round;
    }
    wake.notify_all();
    Take(task, count);
    std::unique_lock lock(mutex);
    work = nullptr;  // who comes only now, from what could wait, isn't needed
    // The threads hold a pointer to the caller's task, so this must not return before the last of
    // them has left it.
    done.wait(lock, [this] { return busy == 0; });
  }

  void Later(int count, const std::function<void(int)>& task) {
    if (threads.empty()) {
      for (int i = 0; i < count; i++) task(i);
      return;
    }
    {
      std::lock_guard lock(mutex);
      for (int i = 0; i < count; i++) waiting.push_back([task, i] { task(i); });
    }
    wake.notify_all();
  }

  int Count() const { return int(threads.size()) + 1; }

 private:
  void Take(const std::function<void(int)>& task, int count) {
    for (int i; (i = next.fetch_add(1)) < count;) task(i);
  }

  void Serve() {
    std::unique_lock lock(mutex);
    for (int seen = 0;;) {
      // `seen` keeps a thread from joining the same round twice while `work` is still set.
      wake.wait(lock, [&] { return over || (work && round != seen) || !waiting.empty(); });
      if (over && waiting.empty()) return;  // what was asked for later is still waited for
      if (work && round != seen) {
        seen = round;
        auto* task = work;
        int count = total;
        ++busy;
        lock.unlock();
        Take(*task, count);
        lock.lock();
        if (--busy == 0) done.notify_one();
      } else {
        std::function<void()> task = std::move(waiting.front());
        waiting.pop_front();
        lock.unlock();
        task();
        // Frees what the task captured before the mutex is taken again.
        task = nullptr;
        lock.lock();
      }
    }
  }

  std::vector<std::thread> threads;
  std::mutex mutex;
  std::condition_variable wake, done;
  const std::function<void(int)>* work = nullptr;
  std::deque<std::function<void()>> waiting;
  std::atomic<int> next = 0;
  int total = 0, busy = 0, round = 0;
  bool over = false;
};

Pool& Get() {
  static Pool pool;
  return pool;
}

}  // namespace

void Each(int count, const std::function<void(int)>& work) { Get().Each(count, work); }

void Later(int count, const std::function<void(int)>& work) { Get().Later(count, work); }

int Count() { return Get().Count(); }

}  // namespace Engine::Workers
