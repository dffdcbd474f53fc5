/*
 * Runs HTTP requests through both transports and checks which answers count as success, what is
 * retried and what is logged. HttpTest uses the engine's client, replaced by a scripted one.
 * AndroidHttpTest switches the installer to the native library, for which Library records the
 * tasks and AnswerFromLibrary calls back from another thread. Services are built at the first
 * Http() call, so settings of the installer must be made before it. The loop then carries replies
 * and retry delays in simulated time.
 */
#include <gmock/gmock.h>
#include <thread>

#include "Engine/Core/Console.h"
#include "Modules/Http/AndroidHttpService.h"
#include "Modules/Http/HttpServiceInstaller.h"
#include "Support/ScriptedBackend.h"
#include "Support/Started.h"

namespace Velmora {
namespace {

using namespace testing;
using Script = ScriptedHttpClient;

struct Record {
  std::string text;
  RECORD_FIELDS(text)
};

// Both transports, as the installer makes them.
class HttpTest : public Test {
 protected:
  // Holds what the tests look at, because the container makes the Sender itself and the tests have
  // no access to it.
  struct Library {
    std::vector<std::pair<int, AndroidHttpRequestParams>> tasks;
    IHttpCallback* callback = nullptr;
    bool isBroken = false;
  };
  struct Sender : IHttpSender {
    explicit Sender(Library& library) : library(library) {}
    void SendHttpRequest(int taskId, AndroidHttpRequestParams parameters, IHttpCallback& callback) override {
      if (library.isBroken) throw std::runtime_error("no such class");
      library.tasks.emplace_back(taskId, std::move(parameters));
      library.callback = &callback;
    }
    Library& library;
  };

  HttpTest() { description.AddRoute("https://server/path"); }

  IHttpRequestService& Http() {
    // Built on first use, so that a derived constructor or a test can still change the installer.
    // Later changes to it have no effect.
    if (!services) {
      ContainerBuilder builder;
      builder.Instance(loop);
      builder.Instance(library);
      builder.PerUse<Sender>().As<IHttpSender>();
      installer.Install(builder);
      // Must follow Install, which registers the client that is replaced here.
      builder.Replace<IHttpClient>(client);
      services = builder.Build();
    }
    return services->Get<IHttpRequestService>();
  }
  HttpRequest Request() const { return DefaultRequestBuilder().Build(description); }

  void AnswerFromLibrary(int taskId, std::string body, int errorType, int status) {
    // Capturing by reference is fine, since the thread is joined before the function returns.
    std::jthread([&] {
      library.callback->HandleNativeHttpResponseData(taskId, body, errorType, "why", status);
    }).join();
    loop.Advance(0.1);
  }

  Engine::Loop loop;
  Script client{loop};
  Library library;
  HttpServiceInstaller installer;
  HttpRequestData<Record> description;
  std::vector<std::string> log;
  // Declared after log, so the subscription ends before the list that it writes to is destroyed.
  Engine::Connection logging =
      Engine::Console::Written().Subscribe([this](const auto& line) { log.push_back(line.text); });
  std::unique_ptr<Engine::Container> services;
};

TEST_F(HttpTest, OnlyStatus200IsASuccessAndNoReplyIsRetried) {
  // Status 204 is an error for this transport, even with the result Success. An error text turns a
  // reply with status 200 into RequestParseError, and for status 500 the body is preferred to the
  // error text as the message. An empty body with status 200 is a success without a response.
  const struct {
    WebReply reply;
    ErrorType type;
    std::string message;
    std::optional<std::string> text = {};
  } cases[]{
      {Script::Text(R"({"text":"hi"})"), ErrorType::None, "", "hi"},
      {Script::Text(""), ErrorType::None, ""},
      {Script::Text("<html>"), ErrorType::Unknown, "The reply is not the JSON that was expected."},
      {{WebResult::Success, 204}, ErrorType::WebRequestError, "Success"},
      {{WebResult::Success, 200, "{}", "odd"}, ErrorType::RequestParseError, "odd"},
      {{WebResult::ProtocolError, 500, "document", "status"}, ErrorType::WebRequestError, "document"},
      {{WebResult::DataProcessingError, 200, "", "gzip"}, ErrorType::WebRequestError, ""},
  };
  for (const auto& [reply, type, message, text] : cases) {
    SCOPED_TRACE(std::to_string(reply.status) + reply.body);
    client.replies = {reply};
    const Started call(Http().Request<Record>(Request()));
    loop.Advance(0.2);
    EXPECT_EQ(call->errorType, type);
    EXPECT_EQ(call->errorMessage, message);
    EXPECT_EQ(call->errorCode, "");
    EXPECT_EQ(call->response.transform([](const Record& record) { return record.text; }), text);
  }
  EXPECT_THAT(log, IsEmpty());
}

TEST_F(HttpTest, ConnectionErrorsAreRetriedAfterThePolicysDelays) {
  // Every attempt fails at once, so the sending times are the sums of the delays 3, 10 and 20: 0,
  // 3, 13 and 33 seconds.
  client.answerTime = 0;
  const Started call(Http().Request(Request()));
  loop.Advance(60);
  EXPECT_EQ(call->errorType, ErrorType::WebRequestError);
  const auto at = [](double time) { return Field(&Script::Sent::time, DoubleNear(time, 0.1)); };
  EXPECT_THAT(client.sent, ElementsAre(at(0), at(3), at(13), at(33)));
  EXPECT_EQ(client.sent[0].timeout, 60);
}

TEST_F(HttpTest, OnlyAGetAsksForAnUpgrade) {
  description.AddHeader({{"a", "1"}});
  const Started post(Http().Request(Request()));
  // The post was already built from the description, so this changes only the next request.
  description.AddRequestMethod(RequestMethod::Get);
  const Started get(Http().Request(Request()));
  EXPECT_THAT(client.sent[0].header, ElementsAre(Header{"a", "1"}));
  EXPECT_THAT(client.sent[1].header, ElementsAre(Header{"a", "1"}, Header{"Upgrade", "h2c"}));
}

TEST_F(HttpTest, ALargeBodyIsParsedOffTheMainThread) {
  client.replies = {Script::Text(std::string(100'000, ' '))};
  // Starts as this thread's id, so the last check also fails if the parser never ran. The shared
  // pointer keeps the target alive for the worker.
  const auto parsedOn = std::make_shared<std::thread::id>(std::this_thread::get_id());
  // The worker needs real time, not simulated time, so the loop runs frame by frame until the call
  // is done.
  const Started call(Http().Send(Request(), [parsedOn](auto) { *parsedOn = std::this_thread::get_id(); }));
  while (!call.IsDone()) loop.RunFrame(0.01);
  EXPECT_EQ(call->errorType, ErrorType::None);
  EXPECT_NE(*parsedOn, std::this_thread::get_id());
}

TEST_F(HttpTest, VerboseLoggingNumbersTheRequestsAndShowsNoBodyOrHeader) {
  installer.verboseLoggingEnabled = true;
  // The same word is in the content, the header and the reply, so one check covers all three. Only
  // the length is logged: {"text":"private"} has 18 characters.
  description.AddContent({"private"}).AddHeader({{"X-API-KEY", "private"}});
  client.replies = {Script::Text(R"({"text":"private"})"), {WebResult::ProtocolError, 500, "down"}};
  const Started first(Http().Request<Record>(Request()));
  const Started second(Http().Request(Request()));
  loop.Advance(0.2);
  EXPECT_THAT(
      log,
      IsSupersetOf({"[0] Request Post : https://server/path", "[0] With data : 18", "[0] Response data 18",
                    "[1] Response error : code WebRequestError with message down path https://server/path"}));
  EXPECT_THAT(log, Each(Not(HasSubstr("private"))));
}

struct AndroidHttpTest : HttpTest {
  AndroidHttpTest() { installer.forceUsingEngineHttpService = false; }
};

TEST_F(AndroidHttpTest, HandsOverTheRequestAndMatchesAnswersByTaskId) {
  // Allows a retry for any attempt. The delays are handed to the library as a finished list, so
  // their number has to be capped at MostRetries.
  struct Always : IRequestRetryService {
    std::optional<int> RetryAvailable(int) const override { return 10; }
  };
  const Started first(Http().Request(Request()));
  description.AddRequestMethod(RequestMethod::Patch).AddContent({"x"}).AddTimeoutSeconds(7);
  // Headers travel as one text of names and values joined by commas. An entry without a name is
  // dropped, while an empty value is kept, which gives the comma at the end of "a,1,b,".
  description.AddHeader({{"a", "1"}, {"", "lost"}, {"b", ""}}).AddRetryService(std::make_shared<Always>());
  const Started second(Http().Request(Request()));
  EXPECT_THAT(
      library.tasks,
      ElementsAre(
          Pair(0, FieldsAre("https://server/path", "Post", "", 60, ElementsAre(3000, 10000, 20000), "")),
          Pair(1, FieldsAre(_, "Patch", R"({"text":"x"})", 7, SizeIs(MostRetries), "a,1,b,"))));

  // The second task is answered first, so answers must be matched by id and not by order. An
  // unknown id is only logged and leaves the first call waiting.
  AnswerFromLibrary(1, "second", 0, 200);
  AnswerFromLibrary(7, "stray", 0, 200);
  EXPECT_EQ(second->response, "second");
  EXPECT_FALSE(first.IsDone());
  EXPECT_THAT(log, ElementsAre("TaskCompletionSource not found for TaskId: 7"));
}

TEST_F(AndroidHttpTest, SuccessNeedsAGoodStatusAndNoError) {
  // Here 204 is a success, unlike with the engine's client. Both conditions are needed: kind 3
  // fails in spite of status 200, and status 300 fails in spite of kind 0.
  const struct {
    int kind, status;
    ErrorType type;
  } cases[]{{0, 204, ErrorType::None},
            {4, 404, ErrorType::WebRequestError},
            {3, 200, ErrorType::NoResponseError},
            {0, 300, ErrorType::WebRequestError}};
  for (const auto& [kind, status, type] : cases) {
    const Started call(Http().Request(Request()));
    AnswerFromLibrary(library.tasks.back().first, "body", kind, status);
    EXPECT_EQ(call->errorType, type) << status;
    // This transport gives the status as the code even on success.
    EXPECT_EQ(call->errorCode, std::to_string(status));
    EXPECT_EQ(call->response.has_value(), type == ErrorType::None);
    EXPECT_EQ(call->response.value_or(call->errorMessage), "body");
  }
}

TEST_F(AndroidHttpTest, BadJsonFailsTheTaskAndABrokenLibraryIsUnknown) {
  const Started unreadable(Http().Request<Record>(Request()));
  // The engine's client reports such a body as an Unknown error in the result. Here the task
  // itself fails, so the caller gets an exception.
  AnswerFromLibrary(0, "<html>", 0, 200);
  EXPECT_THAT(unreadable.Failure(), HasSubstr("JSON"));

  // An exception thrown while handing over the request becomes an ordinary error result, with its
  // text as the message, and no answer has to be awaited.
  library.isBroken = true;
  const Started call(Http().Request(Request()));
  EXPECT_EQ(call->errorType, ErrorType::Unknown);
  EXPECT_EQ(call->errorMessage, "no such class");
}

}  // namespace
}  // namespace Velmora
