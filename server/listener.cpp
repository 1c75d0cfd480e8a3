#include "server/listener.h"

#include <arpa/inet.h>
#include <microhttpd.h>
#include <sys/socket.h>

#include <cstring>

#include "engine/base/log.h"
#include "server/clock.h"

namespace Server {

namespace {

struct Address {
  sockaddr_storage bytes{};

  Address(const std::string& text, int port) {
    auto* four = reinterpret_cast<sockaddr_in*>(&bytes);
    auto* six = reinterpret_cast<sockaddr_in6*>(&bytes);
    if (inet_pton(AF_INET, text.c_str(), &four->sin_addr) == 1) {
      four->sin_family = AF_INET;
      four->sin_port = htons(std::uint16_t(port));
    } else if (inet_pton(AF_INET6, text.c_str(), &six->sin6_addr) == 1) {
      six->sin6_family = AF_INET6;
      six->sin6_port = htons(std::uint16_t(port));
    } else {
      throw std::runtime_error("no address: " + text);
    }
  }
};

std::string TextOf(const sockaddr* address) {
  char text[INET6_ADDRSTRLEN] = "";
  if (address->sa_family == AF_INET)
    inet_ntop(AF_INET, &reinterpret_cast<const sockaddr_in*>(address)->sin_addr, text, sizeof text);
  if (address->sa_family == AF_INET6)
    inet_ntop(AF_INET6, &reinterpret_cast<const sockaddr_in6*>(address)->sin6_addr, text, sizeof text);
  return text;
}

int SocketOf(MHD_Connection* connection) {
  return MHD_get_connection_info(connection, MHD_CONNECTION_INFO_CONNECTION_FD)->connect_fd;
}

}  // namespace

struct Listener::Incoming {
  explicit Incoming(Listener& listener) : listener(listener) {}
  ~Incoming() { Hold(-std::int64_t(request.body.size())); }

  // False when this address has sent enough that isn't answered yet.
  bool Hold(std::int64_t bytes) {
    std::lock_guard guard(listener.lock);
    std::size_t& held = listener.held[request.sender];
    if (bytes > 0 && held + std::size_t(bytes) > listener.options.heldOfOneAddress) return false;
    if ((held += std::size_t(bytes)) == 0) listener.held.erase(request.sender);
    return true;
  }

  Listener& listener;
  Request request;
  std::size_t longest = 0;
  bool isTooLong = false;
};

struct Listener::Calls {
  static MHD_Result TakeHeader(void* into, MHD_ValueKind, const char* name, const char* value) {
    std::string key = name;
    for (char& c : key) c = char(std::tolower(static_cast<unsigned char>(c)));
    static_cast<Wire::Fields*>(into)->insert({std::move(key), value ? value : ""});
    return MHD_YES;
  }

  static MHD_Result Take(void* self, MHD_Connection* connection, const char* url, const char* method, const char*,
                         const char* bytes, std::size_t* size, void** kept) {
    auto*& incoming = reinterpret_cast<Incoming*&>(*kept);
    if (!incoming) {
      incoming = new Incoming(*static_cast<Listener*>(self));
      incoming->request.sender =
          TextOf(MHD_get_connection_info(connection, MHD_CONNECTION_INFO_CLIENT_ADDRESS)->client_addr);
      incoming->request.isPost = std::strcmp(method, "POST") == 0;
      const bool isKnown = incoming->request.isPost || std::strcmp(method, "GET") == 0;
      incoming->request.path = isKnown && *url == '/' ? url + 1 : "";
      incoming->longest = Gate::LongestBody(incoming->request.isPost, incoming->request.path);
      return MHD_YES;
    }
    std::string& body = incoming->request.body;
    if (*size) {
      if (body.size() + *size > incoming->longest || !incoming->Hold(std::int64_t(*size))) incoming->isTooLong = true;
      if (!incoming->isTooLong) body.append(bytes, *size);
      *size = 0;
      return MHD_YES;
    }
    if (incoming->isTooLong) return Answer(connection, {413, ""});
    Note(self, connection, nullptr, MHD_CONNECTION_NOTIFY_STARTED);  // from here on it waits for this side
    MHD_get_connection_values(connection, MHD_HEADER_KIND, TakeHeader, &incoming->request.headers);
    return Answer(connection, static_cast<Listener*>(self)->gate.Handle(incoming->request, Clock::Now()));
  }

  static MHD_Result Answer(MHD_Connection* connection, const Reply& reply) {
    MHD_Response* response =
        MHD_create_response_from_buffer(reply.body.size(), const_cast<char*>(reply.body.data()), MHD_RESPMEM_MUST_COPY);
    MHD_Result result = MHD_queue_response(connection, unsigned(reply.status), response);
    MHD_destroy_response(response);
    return result;
  }

  static void End(void* self, MHD_Connection* connection, void** kept, MHD_RequestTerminationCode) {
    delete static_cast<Incoming*>(std::exchange(*kept, nullptr));
    Note(self, connection, nullptr, MHD_CONNECTION_NOTIFY_STARTED);  // the next one on this connection
  }

  static void Note(void* self, MHD_Connection* connection, void**, MHD_ConnectionNotificationCode what) {
    auto& listener = *static_cast<Listener*>(self);
    std::lock_guard guard(listener.lock);
    if (what == MHD_CONNECTION_NOTIFY_STARTED) {
      listener.waitingSince[SocketOf(connection)] = std::chrono::steady_clock::now();
    } else {
      listener.waitingSince.erase(SocketOf(connection));
    }
  }
};

Listener::Listener(Gate& gate, const Options& newOptions) : gate(gate), options(newOptions) {
  const bool isSafe = !options.certificate.empty() && !options.key.empty();
  for (int port : options.ports) {
    const Address address(options.address, port);
    unsigned flags = MHD_USE_INTERNAL_POLLING_THREAD | MHD_USE_POLL;
    if (address.bytes.ss_family == AF_INET6) flags |= MHD_USE_IPv6;
    if (isSafe) flags |= MHD_USE_TLS;
    std::vector<MHD_OptionItem> more;
    if (isSafe) {
      more.push_back({MHD_OPTION_HTTPS_MEM_CERT, 0, const_cast<char*>(options.certificate.c_str())});
      more.push_back({MHD_OPTION_HTTPS_MEM_KEY, 0, const_cast<char*>(options.key.c_str())});
    }
    more.push_back({MHD_OPTION_END, 0, nullptr});
    MHD_Daemon* daemon = MHD_start_daemon(
        flags, std::uint16_t(port), nullptr, nullptr, &Calls::Take, this, MHD_OPTION_SOCK_ADDR, &address.bytes,
        MHD_OPTION_CONNECTION_LIMIT, unsigned(options.connections), MHD_OPTION_PER_IP_CONNECTION_LIMIT,
        unsigned(options.ofOneAddress), MHD_OPTION_CONNECTION_TIMEOUT, unsigned(options.slowest.count()),
        MHD_OPTION_CONNECTION_MEMORY_LIMIT, std::size_t(64 << 10), MHD_OPTION_THREAD_POOL_SIZE,
        unsigned(options.threads), MHD_OPTION_THREAD_STACK_SIZE, std::size_t(1 << 20), MHD_OPTION_NOTIFY_COMPLETED,
        &Calls::End, this, MHD_OPTION_NOTIFY_CONNECTION, &Calls::Note, this, MHD_OPTION_ARRAY, more.data(),
        MHD_OPTION_END);
    if (!daemon) {
      Stop();
      throw std::runtime_error("can't listen on " + options.address + ", port " + std::to_string(port));
    }
    daemons.push_back(daemon);
    ports.push_back(MHD_get_daemon_info(daemon, MHD_DAEMON_INFO_BIND_PORT)->port);
  }
  watch = std::thread([this] { CutSlowOnes(); });
}

Listener::~Listener() {
  {
    std::lock_guard guard(lock);
    isOver = true;
  }
  ending.notify_all();
  watch.join();
  Stop();
}

void Listener::Stop() {
  for (MHD_Daemon* daemon : daemons) MHD_stop_daemon(daemon);
}

void Listener::CutSlowOnes() {
  std::unique_lock guard(lock);
  while (!ending.wait_for(guard, std::chrono::milliseconds(200), [this] { return isOver; })) {
    // While most places are taken, those who are silent make room.
    const bool isFull = waitingSince.size() > std::size_t(options.connections) * 3 / 4;
    const Time limit = std::chrono::steady_clock::now() - (isFull ? options.slowestWhenFull : options.slowest);
    for (auto& [socket, since] : waitingSince)
      if (since < limit) shutdown(socket, SHUT_RDWR);
  }
}

bool Listener::IsThisMachine(const std::string& address) { return address.starts_with("127.") || address == "::1"; }

}  // namespace Server
