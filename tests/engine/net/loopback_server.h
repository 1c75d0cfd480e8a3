/*
 * Answers HTTP requests on a free loopback port without a thread of its own. Pump accepts new
 * connections and then lets Move take each one a step further: read, answer once the request is
 * whole, send, close. The test sets answer to choose the replies and reads requests to see what
 * arrived.
 */
#pragma once

#include <netinet/in.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

namespace Engine {

// A server inside the test's own process and thread: it moves on when it is pumped.
class LoopbackServer {
 public:
  explicit LoopbackServer(int queue = 64) : listener(socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0)) {
    // Port 0 lets the system pick a free one; getsockname then writes it back into the address,
    // where it is read below in network byte order.
    sockaddr_in address{.sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
    socklen_t size = sizeof address;
    auto* plain = reinterpret_cast<sockaddr*>(&address);
    if (bind(listener, plain, size) || listen(listener, queue) || getsockname(listener, plain, &size))
      throw std::runtime_error("no loopback server");
    port = ntohs(address.sin_port);
  }
  ~LoopbackServer() {
    for (Line& line : lines) close(line.socket);
    close(listener);
  }
  // The destructor closes the sockets, so a copy would close them a second time.
  LoopbackServer(const LoopbackServer&) = delete;
  LoopbackServer& operator=(const LoopbackServer&) = delete;

  std::string Url(std::string_view path = "/") const {
    return "http://127.0.0.1:" + std::to_string(port) + std::string(path);
  }

  int Port() const { return port; }

  // Waits a moment for something to do, then does it.
  void Pump() {
    pollfd wait{listener, POLLIN, 0};
    // Only the listener is watched here. Data on open connections does not end the wait, which
    // lasts a millisecond at most.
    poll(&wait, 1, 1);
    for (int socket; (socket = accept4(listener, nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC)) >= 0;)
      lines.push_back({socket, {}, {}, false});
    // Move has already closed the socket when it returns true, so the entry can simply be dropped.
    std::erase_if(lines, [&](Line& line) { return Move(line); });
  }

  std::vector<std::string> requests;                              // as they came, whole
  std::function<std::string(const std::string& request)> answer;  // the whole reply; empty for none at all
  static std::string Reply(std::string_view status, std::string_view body) {
    return "HTTP/1.1 " + std::string(status) + "\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" +
           std::string(body);
  }

 private:
  struct Line {
    int socket;
    std::string heard, toSay;
    bool isAnswered;
  };

  static bool IsWhole(const std::string& request) {
    // Without the header, length is npos, which is not below head, so the body counts as empty.
    // The same words inside a body lie behind head and are ignored too. The 16 is the length of
    // "Content-Length: ": with "Content-Length: 9" the request is whole nine bytes after the blank
    // line.
    std::size_t head = request.find("\r\n\r\n"), length = request.find("Content-Length: ");
    if (head == request.npos) return false;
    return request.size() == head + 4 + (length < head ? std::stoul(request.substr(length + 16)) : 0);
  }

  bool Move(Line& line) {
    char bytes[4096];
    for (ssize_t size; (size = recv(line.socket, bytes, sizeof bytes, 0)) > 0;)
      line.heard.append(bytes, std::size_t(size));
    if (!line.isAnswered && IsWhole(line.heard)) {
      line.isAnswered = true;
      requests.push_back(line.heard);
      line.toSay = answer ? answer(line.heard) : Reply("200 OK", "");
      // With no answer the line stays open and forgets what it heard, so it neither closes nor
      // asks again about the same request.
      if (line.toSay.empty()) line.isAnswered = false, line.heard.clear();
    }
    ssize_t size = send(line.socket, line.toSay.data(), line.toSay.size(), MSG_NOSIGNAL);
    // A long reply may go out in pieces; the rest waits for the next pump.
    if (size > 0) line.toSay.erase(0, std::size_t(size));
    // EAGAIN merely means that the socket is full for now. Other errors end the line, as does a
    // reply that has been sent completely.
    bool isDone = (line.isAnswered && line.toSay.empty()) || (size < 0 && errno != EAGAIN);
    if (isDone) close(line.socket);
    return isDone;
  }

  int listener, port = 0;
  std::vector<Line> lines;
};

}  // namespace Engine
