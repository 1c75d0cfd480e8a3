#pragma once

#include <functional>
#include <map>
#include <memory>
#include <utility>

namespace Engine {

// Answers from outside the game wait here until the frame loop delivers them: on the main thread, and always later than
// the call that asked. It must outlive all who post.
class Mailbox {
 public:
  Mailbox() = default;
  ~Mailbox();
  Mailbox(const Mailbox&) = delete;
  Mailbox& operator=(const Mailbox&) = delete;

  void Post(std::function<void()> message, double delay = 0);  // in real seconds
  // Posts a call of `done`, which may be empty.
  template <class Done, class... Answer>
  void Reply(Done done, Answer... answer) {
    if (done) Post([done = std::move(done), answer...] { done(answer...); });
  }
  // Once a frame, with the real seconds since the last call. What is posted meanwhile waits for the next one.
  void Deliver(double seconds);

 private:
  std::multimap<double, std::function<void()>> messages;  // by the time at which they are due
  double now = 0;
  bool isClosed = false;
};

// For a request that must end in exactly one answer, whatever becomes of those who should give it. `done` gets the
// first answer, or `none` once all copies of the returned callback are gone; from the mailbox, in either case.
template <class T>
std::function<void(T)> OneAnswer(Mailbox& mailbox, std::function<void(T)> done, T none) {
  struct Request {
    Mailbox& mailbox;
    std::function<void(T)> done;
    T none;

    ~Request() { Answer(std::move(none)); }
    void Answer(T answer) {
      if (!done) return;
      mailbox.Post([done = std::exchange(done, nullptr), answer = std::move(answer)] { done(answer); });
    }
  };
  auto request = std::shared_ptr<Request>(new Request{mailbox, std::move(done), std::move(none)});
  return [request](T answer) { request->Answer(std::move(answer)); };
}

}  // namespace Engine
