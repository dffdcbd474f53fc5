/*
 * Sends requests through the libcurl client over loopback sockets and checks the result, status,
 * body and error that come back. Replies come from a scripted local backend, from a one-shot raw
 * socket where the exact bytes matter, or from a local server that stalls or shows a certificate
 * of its own making. The fixture starts a request as a task and runs frames of the loop until the
 * task is done. Loop time is moved by hand, so timeouts of seconds pass without real waiting.
 */
#include <arpa/inet.h>
#include <future>
#include <gmock/gmock.h>
#include <unistd.h>

#include "Engine/Loop/Loop.h"
#include "Features/Shell/Developer/LocalBackend.h"
#include "Modules/Backend/AuthorizedRequestBuilder.h"
#include "Modules/Http/CurlHttpClient.h"
#include "Modules/Http/Downloader.h"
#include "Modules/Http/HttpService.h"
#include "Support/Started.h"

// The libcurl client over real sockets.
namespace Tilvane {
namespace {

using namespace testing;
using namespace Velmora;
using Access = LocalBackend::Access;
using Fault = LocalBackend::Fault;

// Takes one connection and sends these very bytes.
class RawServer {
 public:
  // The port is left at zero, which lets the system pick a free one; getsockname then writes it
  // into address, where url gets it from.
  explicit RawServer(std::string reply) {
    sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    socklen_t size = sizeof address;
    auto* const general = reinterpret_cast<sockaddr*>(&address);
    EXPECT_EQ(bind(_socket, general, size) | listen(_socket, 1) | getsockname(_socket, general, &size), 0);
    url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port)) + "/";
    // accept blocks until a client comes, so it runs on a thread of its own while the test drives
    // the loop.
    received = std::async(std::launch::async, [this, reply = std::move(reply)] {
      const int connection = accept(_socket, nullptr, nullptr);
      std::string head;
      // Reading byte by byte stops exactly after the blank line that ends the headers. It also
      // stops when the client hangs up early.
      for (char c; !head.ends_with("\r\n\r\n") && read(connection, &c, 1) == 1;) head += c;
      // Without MSG_NOSIGNAL, a client that has already gone would end the whole test program with
      // SIGPIPE.
      send(connection, reply.data(), reply.size(), MSG_NOSIGNAL);
      close(connection);
      return head;
    });
  }
  ~RawServer() {
    // Wakes the thread if it is still in accept because no client ever came.
    shutdown(_socket, SHUT_RDWR);
    // Letting go of a future from std::async waits for its thread, so the socket is closed after
    // its last use.
    received = {};
    close(_socket);
  }

  std::string url;
  std::future<std::string> received;  // the request up to its body

 private:
  const int _socket = socket(AF_INET, SOCK_STREAM, 0);
};

class HttpClientTest : public Test {
 protected:
  // The loop's clock stands still meanwhile, so nothing times out.
  void WaitUntil(const std::function<bool()>& isDone) {
    // Gives up after 30,000 rounds of at least a millisecond, that is, half a minute or more of
    // real time.
    for (int waited = 0; !isDone(); ++waited) {
      if (waited == 30'000) throw std::runtime_error("Waited in vain.");
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
      loop.RunFrame(0);
    }
  }
  template <class T>
  T Await(Engine::Task<T> task) {
    const Started started(std::move(task));
    WaitUntil([&] { return started.IsDone(); });
    return *started;
  }
  // The 5 is the timeout in seconds, counted on the loop's clock.
  WebReply Post(const std::string& url) {
    return Await(client.Send({url, "{}", 5, RequestMethod::Post, {{"X-API-KEY", "token"}}}));
  }

  // The handler copies status and target, since it runs long after this call has returned.
  void Redirect(const std::string& route, int status, const std::string& target) {
    backend.SetRoute(route, Access::Open, [=](const auto&) {
      return LocalBackend::Reply{.status = status, .body = "moved", .headers = {{"Location", target}}};
    });
  }

  // The order matters: client and http are built on the loop and so must be destroyed before it.
  LocalBackend backend;
  Engine::Loop loop;
  CurlHttpClient client{loop};
  HttpService http{client, loop, ModuleLogger(false)};
};

TEST_F(HttpClientTest, SendsEveryMethodAndDecompressesTheReply) {
  const std::string body = ToJson(std::string(5000, 'x'));
  backend.SetRoute("echo", Access::Open,
                   [](const auto& call) { return LocalBackend::Reply{.body = call.body}; });
  for (const auto& [method, verb] : {std::pair{RequestMethod::Post, "POST"},
                                     {RequestMethod::Put, "PUT"},
                                     {RequestMethod::Delete, "DELETE"},
                                     {RequestMethod::Patch, "PATCH"}}) {
    // The reply must equal the plain body although gzip was asked for, so a body left compressed
    // would fail here.
    const WebReply reply =
        Await(client.Send({backend.UrlOf("echo"), body, 5, method, {{"accept-encoding", "gzip"}}}));
    EXPECT_THAT(reply, FieldsAre(WebResult::Success, 200, body, "", 0));
    EXPECT_EQ(backend.Calls().back().method, verb);
    EXPECT_THAT(backend.Calls().back().headers, Contains(Pair("content-type", "application/json")));
  }
}

TEST_F(HttpClientTest, SendsEmptyHeadersAndKeepsTheirOrder) {
  // A raw server is used because the test is about the exact header bytes and their order.
  RawServer server("HTTP/1.1 204 No Content\r\n\r\n");
  const WebReply reply =
      Await(client.Send({server.url + "ping?ts=1",
                         "",
                         5,
                         RequestMethod::Get,
                         {{"X-API-KEY", ""}, {"accept-encoding", "gzip"}, {"Upgrade", "h2c"}}}));
  EXPECT_EQ(reply.result, WebResult::Success);
  // EndsWith also proves that the client adds no header after the given ones. The empty header
  // needs care: libcurl drops a header passed as a name and a colon with nothing behind it.
  EXPECT_THAT(server.received.get(),
              AllOf(StartsWith("GET /ping?ts=1 "),
                    EndsWith("\r\nX-API-KEY:\r\naccept-encoding: gzip\r\nUpgrade: h2c\r\n\r\n")));
}

TEST_F(HttpClientTest, TellsTheKindsOfFailureApart) {
  // The second reply promises 9 bytes and sends 3, so the transfer is cut. In the third the 9
  // bytes are all there, and just the decompression can fail.
  const std::pair<std::string, WebResult> cases[]{
      {"", WebResult::ConnectionError},
      {"HTTP/1.1 200 OK\r\nContent-Length: 9\r\n\r\ncut", WebResult::ConnectionError},
      {"HTTP/1.1 200 OK\r\nContent-Encoding: gzip\r\nContent-Length: 9\r\n\r\nnot gzip!",
       WebResult::DataProcessingError},
      {"HTTP/1.1 500 Oops\r\nContent-Length: 0\r\n\r\n", WebResult::ProtocolError}};
  for (const auto& [bytes, result] : cases) {
    // A raw server answers one connection, so each case needs a new one.
    const RawServer server(bytes);
    EXPECT_EQ(Await(client.Send({server.url, "", 5, RequestMethod::Get})).result, result) << bytes;
  }
  backend.Misbehave(Fault::Refusing);
  EXPECT_EQ(Post(backend.UrlOf("any")).result, WebResult::ConnectionError);
  // A file address must fail like an unreachable host, not return the file.
  EXPECT_EQ(Post("file:///etc/hostname").result, WebResult::ConnectionError);
}

TEST_F(HttpClientTest, ASilentRequestTimesOutAndHoldsUpNoOther) {
  backend.Misbehave(Fault::Silent, "slow");
  const Started slow(client.Send({backend.UrlOf("slow"), "", 5}));
  // Makes sure that the silent request has reached the backend before the next one is sent.
  WaitUntil([&] { return !backend.Calls("slow").empty(); });
  EXPECT_EQ(Post(backend.UrlOf("api/health/ping")).status, 200);
  // The frames so far took no loop time, so the whole timeout of 5 seconds is still ahead: 4.9
  // falls short of it and 5.1 is past it.
  loop.Advance(4.9);
  EXPECT_FALSE(slow.IsDone());
  loop.Advance(0.2);
  EXPECT_EQ(slow->result, WebResult::ConnectionError);
}

TEST_F(HttpClientTest, ADownloadThatTimesOutTellsHowMuchHadArrived) {
  const LocalHttpServer host([](const auto&) {
    return LocalHttpServer::Reply{.body = "12345678", .transfer = LocalHttpServer::Transfer::Stalls};
  });
  Downloader downloader(client, loop);
  // Nothing tells when the bytes are there, so each attempt gives them more real time.
  std::size_t size = 0;
  // Nine attempts at most, from 20 to 5120 milliseconds. The first one that sees any bytes ends
  // the loop.
  for (int milliseconds = 20; size == 0 && milliseconds < 10'000; milliseconds *= 2) {
    const Started download(downloader.Get(host.Url(), 2));
    std::this_thread::sleep_for(std::chrono::milliseconds(milliseconds));
    loop.Advance(2.1);
    EXPECT_EQ(download->error, "Request timeout");
    // This is loop time: the real sleep before it isn't counted, however long it was.
    EXPECT_NEAR(download->milliseconds, 2000, 100);
    // The partial body is not handed out; just its size is, here 4 of the 8 bytes.
    EXPECT_EQ(download->bytes, "");
    size = download->size;
  }
  EXPECT_EQ(size, 4);
}

TEST_F(HttpClientTest, AReplyWakesTheSleepingLoop) {
  std::promise<void> woken;
  loop.SetWakeHandler([&] { woken.set_value(); });
  const Started call(client.Send({backend.UrlOf("api/health/ping"), "", 5}));
  // No frame runs during this wait, so the wake has to come without the loop's help.
  EXPECT_EQ(woken.get_future().wait_for(std::chrono::seconds(30)), std::future_status::ready);
  // The handler refers to a local promise, and the loop outlives this test body, so it must be
  // taken off here.
  loop.SetWakeHandler({});
  loop.RunFrame(0);
  EXPECT_TRUE(call.IsDone());
}

TEST_F(HttpClientTest, RedirectsStayOnTheSameSchemeHostAndPort) {
  const std::string ping = "api/health/ping";
  // A 307 repeats the method and the body, while a 302 turns the POST into a GET without one. The
  // token goes along in both cases.
  for (const auto& [status, method, body] : {std::tuple{307, "POST", "{}"}, {302, "GET", ""}}) {
    Redirect("moved", status, "/tilvane/" + ping);
    const WebReply reply = Post(backend.UrlOf("moved"));
    EXPECT_EQ(reply.status, 200);
    EXPECT_THAT(reply.body, StartsWith(R"({"data":)"));
    const auto call = backend.Calls(ping).back();
    EXPECT_THAT((std::tuple{call.method, call.body, call.accessToken}), FieldsAre(method, body, "token"));
  }

  const LocalBackend other;
  // The size of the literal includes its final zero, hence the minus one. What remains is the
  // colon, the port and the path.
  const std::string port = backend.UrlOf(ping).substr(std::size("http://127.0.0.1") - 1);
  // Another port, another host name, another scheme, and a route that leads back to itself. In
  // each case the caller gets the 307 itself, as a protocol error.
  for (const std::string& target :
       {other.UrlOf(ping), "http://localhost" + port, "https://127.0.0.1" + port, backend.UrlOf("moved")}) {
    Redirect("moved", 307, target);
    EXPECT_THAT(Post(backend.UrlOf("moved")), FieldsAre(WebResult::ProtocolError, 307, _, _, 0)) << target;
  }
  EXPECT_THAT(other.Calls(), IsEmpty());
  // Both calls are from the loop above; none of the refused redirects got through.
  EXPECT_EQ(backend.Calls(ping).size(), 2);
}

TEST_F(HttpClientTest, ACertificateThatNobodyVouchesForIsRefused) {
  const LocalHttpServer server([](const auto&) { return LocalHttpServer::Reply(); },
                               LocalHttpServer::Security::SelfSignedCertificate);
  // The handshake fails before any HTTP is spoken, hence status 0 and no body.
  EXPECT_THAT(Post(server.Url()), FieldsAre(WebResult::ConnectionError, 0, "", HasSubstr("certificate"), 0));
}

TEST_F(HttpClientTest, ARequestWithoutAnAddressOrWithALineBreakInAHeaderEndsAtOnce) {
  for (const RequestParams& request :
       {RequestParams{}, {.path = backend.UrlOf("any"), .header = {{"X-API-KEY", "a\r\nHost: evil"}}}}) {
    // The result is read without running a frame, so the retry policy must not delay such a
    // request. The line break would otherwise smuggle in a second header.
    const Started call(http.Request({request, RetryAfter({1000})}));
    EXPECT_EQ(call->errorType, ErrorType::Unknown);
  }
}

TEST_F(HttpClientTest, TheBackendChecksSignaturesAndTokens) {
  const auto call = [&](const AuthorizedRequestBuilderConfiguration& configuration) {
    AuthorizedHttpRequestData data("stolen");
    const AuthorizedRequestBuilder builder(configuration, loop);
    return Await(http.Request(builder.Build(data.AddRoute("api/configuration").AddContent({})))).errorMessage;
  };
  // With the backend's own configuration the signature is right and the token is what fails. With
  // a wrong secret the signature error comes first, though the token is still bad.
  auto configuration = backend.Configuration();
  EXPECT_THAT(call(configuration), HasSubstr("ApiJwtException"));
  configuration.environments[0].secret = "guessed";
  EXPECT_THAT(call(configuration), HasSubstr("ApiSigException"));
}

}  // namespace
}  // namespace Tilvane
