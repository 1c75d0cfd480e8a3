/*
 * Drives the HTTP client against a loopback server and checks what goes over the wire and how each
 * request ends. Server, clients and mailbox share the test's thread and move only when RunUntil
 * turns them, so a reply travels from the server through a client's Poll and the mailbox's Deliver
 * to the callback, which stores it in replies. Waiting in any other way would hang, since nothing
 * runs in the background.
 */
#include "engine/net/http.h"

#include <set>

#include "engine/services/mailbox.h"
#include "tests/engine/net/loopback_server.h"

namespace Engine {

namespace {

using End = HttpReply::End;

struct HttpTest : testing::Test {
  // Keeps a proxy named in the environment from catching the requests meant for the loopback
  // address.
  static void SetUpTestSuite() { setenv("no_proxy", "127.0.0.1", 1); }

  Http::Done Keep() {
    return [this](const HttpReply& reply) { replies.push_back(reply); };
  }
  // A round waits up to a millisecond in Pump, so a missing reply fails the test after some
  // seconds instead of hanging it. The count must match exactly: a surplus reply fails too.
  void RunUntil(std::size_t count) {
    for (int i = 0; i < 5000 && replies.size() < count; i++)
      server.Pump(), http.Poll(), hasty.Poll(), mailbox.Deliver(0.001);
    ASSERT_EQ(replies.size(), count);
  }
  HttpReply Run(HttpRequest request) { return Run(http, std::move(request)); }
  // A callback must not run inside Send, hence the check before the first round. The assertion in
  // RunUntil leaves only that function, so an empty list still has to be handled here.
  HttpReply Run(Http& http, HttpRequest request) {
    replies.clear();
    http.Send(std::move(request), Keep());
    EXPECT_TRUE(replies.empty());
    RunUntil(1);
    return replies.empty() ? HttpReply() : replies[0];
  }

  LoopbackServer server;
  Mailbox mailbox;
  // This size is the limit that the "/full" and "/large" cases below stand on either side of.
  Http http{mailbox, {.replySize = 100'000}};
  Http hasty{mailbox, {.seconds = 0.5}};
  std::vector<HttpReply> replies;
};

}  // namespace

TEST_F(HttpTest, SendsExactlyWhatWasAsked) {
  // Headers keep the order they were given in, and one with an empty value is still sent. A body
  // does not turn a GET into a POST. In a form, a space becomes %20 and a plus %2B, and "\xc3\xa9"
  // is escaped byte by byte as %C3%A9.
  struct Case {
    HttpRequest request;
    std::string start, headers, body;
  } cases[] = {
      {{.headers = {{"b_two", "2"}, {"a_one", "x y"}, {"empty", ""}}},
       "GET /path?event=-1 HTTP/1.1\r\n",
       "b_two: 2\r\na_one: x y\r\nempty:\r\n",
       ""},
      {{.body = "[\"table\"]"}, "GET /path", "Content-Length: 9\r\n", "[\"table\"]"},
      {{.isPost = true, .body = "H4s="}, "POST /path", "Content-Length: 4\r\n", "H4s="},
      {{.isPost = true}, "POST /path", "Content-Length: 0\r\n", ""},
      {{.isPost = true, .form = {{"z", "a&b=c d"}, {"code", "\xc3\xa9+"}, {"none", ""}}},
       "POST /path",
       "Content-Type: application/x-www-form-urlencoded\r\n",
       "z=a%26b%3Dc%20d&code=%C3%A9%2B&none="},
  };
  for (Case& each : cases) {
    each.request.url = server.Url("/path?event=-1");
    EXPECT_EQ(Run(each.request).status, 200);
    std::string got = server.requests.back();
    EXPECT_TRUE(got.starts_with(each.start)) << got;
    EXPECT_NE(got.find(each.headers), got.npos) << got;
    // The body begins four bytes after the start of the first blank line's "\r\n\r\n".
    EXPECT_EQ(got.substr(got.find("\r\n\r\n") + 4), each.body);
    EXPECT_NE(got.find("Connection: close\r\n"), got.npos) << got;
    // A content type is sent for a form and for nothing else, not even for a plain body.
    EXPECT_EQ(got.find("Content-Type") != got.npos, !each.request.form.empty()) << got;
  }
}

TEST_F(HttpTest, EveryRequestEndsOnceAndSaysHow) {
  server.answer = [](const std::string& request) -> std::string {
    if (request.starts_with("GET /missing")) return LoopbackServer::Reply("404 Not Found", "no such thing");
    // The redirect must be handed over as it is. Following it would ask for "/", which gets no
    // answer here.
    if (request.starts_with("GET /away")) return "HTTP/1.1 302 Found\r\nLocation: /\r\nContent-Length: 0\r\n\r\n";
    if (request.starts_with("GET /large")) return LoopbackServer::Reply("200 OK", std::string(100'001, 'a'));
    if (request.starts_with("GET /full")) return LoopbackServer::Reply("200 OK", std::string(100'000, 'a'));
    // Nine bytes are promised and five sent before the connection closes, so the reply counts as
    // an error and the part that did arrive is dropped.
    if (request.starts_with("GET /cut")) return "HTTP/1.1 200 OK\r\nContent-Length: 9\r\n\r\nshort";
    if (request.starts_with("GET /noise")) return "noise\r\n\r\n";
    return {};
  };
  // An error status such as 404 is still a finished request with its body. A reply of exactly
  // 100'000 bytes passes and one byte more is an error. Where no usable response comes, status and
  // size are 0; that covers a closed port, a file URL, an empty URL and one with a line break in
  // it.
  struct Case {
    std::string url;
    End end;
    int status;
    std::size_t size;
  } cases[] = {
      {server.Url("/missing"), End::Finished, 404, 13},
      {server.Url("/away"), End::Finished, 302, 0},
      {server.Url("/full"), End::Finished, 200, 100'000},
      {server.Url("/large"), End::Error, 0, 0},
      {server.Url("/cut"), End::Error, 0, 0},
      {server.Url("/noise"), End::Error, 0, 0},
      {"http://127.0.0.1:1/", End::Error, 0, 0},
      {"file:///etc/hostname", End::Error, 0, 0},
      {server.Url("/a HTTP/1.1\r\nx: y"), End::Error, 0, 0},
      {"", End::Error, 0, 0},
  };
  for (Case& each : cases) {
    HttpReply reply = Run({.url = each.url});
    EXPECT_EQ(reply.end, each.end) << each.url;
    EXPECT_EQ(reply.status, each.status) << each.url;
    EXPECT_EQ(reply.body.size(), each.size) << each.url;
    // The error text is filled exactly when there is no response.
    EXPECT_EQ(reply.error.empty(), reply.HasResponse()) << each.url;
  }
}

TEST_F(HttpTest, RefusesHeadersThatWouldBecomeTwo) {
  // Line breaks are refused in names as well as in values, and so are a zero byte and an empty
  // name. The explicit length 3 is needed because a plain literal would end at the zero.
  for (HttpRequest::Fields headers : {HttpRequest::Fields{{"token", "a\r\nadmin: 1"}},
                                      {{"token", "a\nb"}},
                                      {{"token", std::string("a\0b", 3)}},
                                      {{"a: b\r\nc", "d"}},
                                      {{"", "a"}}})
    EXPECT_EQ(Run({.url = server.Url(), .headers = headers}).end, End::Error);
  // The refusal comes before anything is sent, so the server has not heard a single request.
  EXPECT_TRUE(server.requests.empty());
}

TEST_F(HttpTest, SaysWhoKeptItWaiting) {
  // An empty answer leaves the connection open and silent, so the wait here is for the reply, not
  // for the connection.
  server.answer = [](const std::string&) { return std::string(); };
  EXPECT_EQ(Run(hasty, {.url = server.Url()}).end, End::TimedOut);
  // A listener that accepts nobody and whose queue is full lets callers wait.
  LoopbackServer busy(0);
  std::vector<int> queue;
  // Nobody pumps this server, so these connections stay in its queue. Their sockets must remain
  // open until the check is done, or room might appear.
  for (int i = 0; i < 4; i++) {
    queue.push_back(socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK, 0));
    sockaddr_in address{AF_INET, htons(std::uint16_t(busy.Port())), {htonl(INADDR_LOOPBACK)}, {}};
    connect(queue.back(), reinterpret_cast<sockaddr*>(&address), sizeof address);
  }
  EXPECT_EQ(Run(hasty, {.url = busy.Url()}).end, End::ConnectTimedOut);
  for (int socket : queue) close(socket);
}

TEST_F(HttpTest, ManyAtOnceAndAborted) {
  // Three characters after "GET " give bodies from "/10" to "/19", so ten different bodies prove
  // that no reply was mixed up or delivered twice.
  server.answer = [](const std::string& request) {
    return request.starts_with("GET /silent") ? "" : LoopbackServer::Reply("200 OK", request.substr(4, 3));
  };
  // Neither the listener that throws nor the request without a listener adds to replies, and
  // neither may hold up the others.
  http.Send({.url = server.Url("/throws")}, [](const HttpReply&) { throw std::runtime_error("a listener's fault"); });
  for (int i = 10; i < 20; i++) http.Send({.url = server.Url("/" + std::to_string(i))}, Keep());
  http.Send({.url = server.Url("/unheard")}, nullptr);
  int silent = http.Send({.url = server.Url("/silent")}, Keep());
  RunUntil(10);
  std::set<std::string> bodies;
  for (const HttpReply& reply : replies) bodies.insert(reply.body);
  EXPECT_EQ(bodies.size(), 10u);
  // Aborting does not call back at once: the count is still 10 afterwards. The second call changes
  // nothing, and the one reply comes through the mailbox in the next rounds.
  http.Abort(silent);
  http.Abort(silent);
  EXPECT_EQ(replies.size(), 10u);
  RunUntil(11);
  EXPECT_EQ(replies.back().end, End::Aborted);
}

}  // namespace Engine
