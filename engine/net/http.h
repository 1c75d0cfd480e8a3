#pragma once

#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

namespace Engine {

class Mailbox;

struct HttpRequest {
  using Fields = std::vector<std::pair<std::string, std::string>>;

  std::string url;  // http or https
  bool isPost = false;
  Fields headers, form;  // sent in this order; the form in place of the body
  std::string body;      // also with GET
};

struct HttpReply {
  enum class End { Finished, Error, Aborted, ConnectTimedOut, TimedOut };

  End end = End::Error;
  std::string error;  // why there is no response
  int status = 0;
  std::string body;

  bool HasResponse() const { return end == End::Finished; }
};

// Sends requests without ever waiting for them. Each ends in exactly one call of its `done`, from the mailbox; those
// still under way when this is destroyed end silently. Redirections are not followed: a login travels in the headers.
class Http {
 public:
  using Done = std::function<void(const HttpReply&)>;
  struct Limits {
    double connectSeconds = 10, seconds = 60;
    std::size_t replySize = 16 << 20;
  };

  explicit Http(Mailbox& mailbox) : Http(mailbox, Limits()) {}
  Http(Mailbox& mailbox, Limits limits);
  ~Http();

  int Send(HttpRequest request, Done done);  // gives a number for Abort
  void Abort(int number);
  void Poll();  // once a frame

 private:
  struct Transfer;
  void Start(Transfer& transfer, const HttpRequest& request);
  void End(std::unique_ptr<Transfer> transfer);

  Mailbox& mailbox;
  const Limits limits;
  void* multi;
  std::vector<std::unique_ptr<Transfer>> transfers;
  int lastNumber = 0;
};

// Whether this machine has a way to the internet. Nothing is sent for it.
bool IsNetworkReachable();

}  // namespace Engine
