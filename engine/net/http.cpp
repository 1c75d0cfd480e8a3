#include "engine/net/http.h"

#include <arpa/inet.h>
#include <curl/curl.h>
#include <sys/socket.h>
#include <unistd.h>

#include "engine/services/mailbox.h"

namespace Engine {

struct Http::Transfer {
  ~Transfer() {
    curl_multi_remove_handle(multi, easy);
    curl_easy_cleanup(easy);
    curl_slist_free_all(headers);
  }
  // Gives curl a part of the reply's body back as taken, or less to end the transfer.
  static std::size_t Take(const char* bytes, std::size_t, std::size_t size, void* self) {
    auto& transfer = *static_cast<Transfer*>(self);
    if (transfer.reply.body.size() + size > transfer.mostBytes) return transfer.isTooLarge = true, 0;
    transfer.reply.body.append(bytes, size);
    return size;
  }

  int number;
  Done done;
  std::size_t mostBytes;
  CURLM* multi;
  CURL* easy = curl_easy_init();
  curl_slist* headers = nullptr;
  std::string body;  // curl reads it while it sends
  HttpReply reply;
  bool isTooLarge = false;
};

namespace {

// A line end in a header would let whoever chose the value write headers, or requests, of his own.
bool IsSafe(const std::pair<std::string, std::string>& header) {
  auto isControl = [](unsigned char c) { return (c < 0x20 && c != '\t') || c == 0x7f; };
  auto& [name, value] = header;
  return !name.empty() && name.find_first_of(" \t:;") == name.npos &&
         std::none_of(name.begin(), name.end(), isControl) && std::none_of(value.begin(), value.end(), isControl);
}

std::string Encode(CURL* easy, const std::string& text) {
  std::unique_ptr<char, decltype(&curl_free)> encoded(curl_easy_escape(easy, text.data(), int(text.size())), curl_free);
  return text.empty() ? "" : encoded.get();
}

}  // namespace

Http::Http(Mailbox& mailbox, Limits limits) : mailbox(mailbox), limits(limits) {
  static const CURLcode started = curl_global_init(CURL_GLOBAL_DEFAULT);
  if (started != CURLE_OK) throw std::runtime_error(curl_easy_strerror(started));
  multi = curl_multi_init();
}

Http::~Http() {
  transfers.clear();
  curl_multi_cleanup(multi);
}

int Http::Send(HttpRequest request, Done done) {
  std::unique_ptr<Transfer> transfer(new Transfer{++lastNumber, std::move(done), limits.replySize, multi});
  if (std::all_of(request.headers.begin(), request.headers.end(), IsSafe)) {
    Start(*transfer, request);
    transfers.push_back(std::move(transfer));
  } else {
    transfer->reply.error = "a header holds what no header may";
    End(std::move(transfer));
  }
  return lastNumber;
}

void Http::Start(Transfer& transfer, const HttpRequest& request) {
  CURL* easy = transfer.easy;
  auto add = [&](const std::string& line) { transfer.headers = curl_slist_append(transfer.headers, line.c_str()); };
  // curl leaves out "Name:" and sends "Name;" as a header without a value.
  for (auto& [name, value] : request.headers) add(value.empty() ? name + ';' : name + ": " + value);
  add("Connection: close");
  add("Expect:");
  if (request.form.empty()) {
    transfer.body = request.body;
    add("Content-Type:");
  }
  for (auto& [name, value] : request.form)
    transfer.body += (transfer.body.empty() ? "" : "&") + Encode(easy, name) + '=' + Encode(easy, value);

  curl_easy_setopt(easy, CURLOPT_URL, request.url.c_str());
  curl_easy_setopt(easy, CURLOPT_PROTOCOLS_STR, "http,https");
  curl_easy_setopt(easy, CURLOPT_HTTPHEADER, transfer.headers);
  if (request.isPost || !transfer.body.empty()) {
    curl_easy_setopt(easy, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(transfer.body.size()));
    curl_easy_setopt(easy, CURLOPT_POSTFIELDS, transfer.body.c_str());
    curl_easy_setopt(easy, CURLOPT_CUSTOMREQUEST, request.isPost ? "POST" : "GET");
  }
  curl_easy_setopt(easy, CURLOPT_CONNECTTIMEOUT_MS, long(1000 * limits.connectSeconds));
  curl_easy_setopt(easy, CURLOPT_TIMEOUT_MS, long(1000 * limits.seconds));
  curl_easy_setopt(easy, CURLOPT_FORBID_REUSE, 1L);
  curl_easy_setopt(easy, CURLOPT_WRITEFUNCTION, &Transfer::Take);
  curl_easy_setopt(easy, CURLOPT_WRITEDATA, &transfer);
  curl_multi_add_handle(multi, easy);
}

void Http::End(std::unique_ptr<Transfer> transfer) {
  if (!transfer->reply.HasResponse()) transfer->reply.body.clear();
  if (transfer->done)
    mailbox.Post([done = std::move(transfer->done), reply = std::move(transfer->reply)] { done(reply); });
}

void Http::Abort(int number) {
  auto found = std::find_if(transfers.begin(), transfers.end(), [&](auto& each) { return each->number == number; });
  if (found == transfers.end()) return;
  std::unique_ptr<Transfer> transfer = std::move(*found);
  transfers.erase(found);
  transfer->reply.end = HttpReply::End::Aborted;
  transfer->reply.error = "aborted";
  End(std::move(transfer));
}

void Http::Poll() {
  if (transfers.empty()) return;
  int count;
  curl_multi_perform(multi, &count);
  while (const CURLMsg* message = curl_multi_info_read(multi, &count)) {
    auto found = std::find_if(transfers.begin(), transfers.end(),
                              [&](auto& each) { return each->easy == message->easy_handle; });
    std::unique_ptr<Transfer> transfer = std::move(*found);
    transfers.erase(found);
    HttpReply& reply = transfer->reply;
    CURLcode result = message->data.result;
    if (result == CURLE_OK) {
      long status = 0;
      curl_easy_getinfo(transfer->easy, CURLINFO_RESPONSE_CODE, &status);
      reply.end = HttpReply::End::Finished;
      reply.status = int(status);
    } else {
      curl_off_t connected = 0;
      curl_easy_getinfo(transfer->easy, CURLINFO_CONNECT_TIME_T, &connected);
      if (result == CURLE_OPERATION_TIMEDOUT)
        reply.end = connected ? HttpReply::End::TimedOut : HttpReply::End::ConnectTimedOut;
      reply.error = transfer->isTooLarge ? "the reply is too large" : curl_easy_strerror(result);
    }
    End(std::move(transfer));
  }
}

bool IsNetworkReachable() {
  // A datagram socket only looks for the way when it connects. These addresses belong to nobody.
  auto leadsOut = [](const auto& address, int family) {
    int socket = ::socket(family, SOCK_DGRAM | SOCK_CLOEXEC, 0);
    if (socket < 0) return false;
    bool isConnected = connect(socket, reinterpret_cast<const sockaddr*>(&address), sizeof address) == 0;
    close(socket);
    return isConnected;
  };
  sockaddr_in four{.sin_family = AF_INET, .sin_port = htons(80)};
  sockaddr_in6 six{.sin6_family = AF_INET6, .sin6_port = htons(80)};
  inet_pton(AF_INET, "192.0.2.1", &four.sin_addr);
  inet_pton(AF_INET6, "2001:db8::1", &six.sin6_addr);
  return leadsOut(four, AF_INET) || leadsOut(six, AF_INET6);
}

}  // namespace Engine
