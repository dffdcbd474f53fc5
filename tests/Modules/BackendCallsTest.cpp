/*
 * Sends signed backend calls through a scripted HTTP client and checks what each caller gets when
 * its token is refused. The fixture logs in and installs a default answer that accepts only the
 * refreshed token. Call() then starts a request, and loop.Advance() moves simulated time so that
 * replies arrive. A refusal with ApiJwtException leads to one refresh shared by the calls that
 * wait, then to one resend. Results are read from the Started call, from the order of client.sent
 * and from the session's token.
 */
#include <gmock/gmock.h>
#include <list>

#include "Support/ScriptedBackend.h"
#include "Support/Started.h"

namespace Velmora {
namespace {

using namespace testing;
using Script = ScriptedHttpClient;

struct Question : AuthorizedRequest {
  std::string word;
  RECORD_FIELDS(word)
};
struct Answer {
  int number = 0;
  RECORD_FIELDS(number)
};

// The loop starts at 1700000000.25 seconds, which the requests carry as the millisecond text
// 1700000000250.
TEST(AuthorizedRequestBuilderTest, SignsTheVeryTextThatItSends) {
  Engine::Loop loop(1'700'000'000.25);
  // The paths below show that the second entry is used: the first one for Production, neither the
  // Development entry nor the later spare.
  const AuthorizedRequestBuilder builder({{{Environment::Development, "https://dev", "other"},
                                           {Environment::Production, "https://live", "secret"},
                                           {Environment::Production, "https://spare", "other"}},
                                          "game"},
                                         loop);
  AuthorizedHttpRequestData<Question> data;
  data.AddRoute("api/ask");
  const auto build = [&](RequestMethod method) {
    return builder.Build(data.AddRequestMethod(method)).requestParams;
  };
  // Without content there is neither a timestamp nor a body, whatever the method. The key header
  // is sent even though the token is empty.
  EXPECT_THAT(build(RequestMethod::Get),
              FieldsAre("https://live/game/api/ask", "", 5, RequestMethod::Get,
                        ElementsAre(Header{"X-API-KEY", ""}, Header{"accept-encoding", "gzip"})));
  EXPECT_EQ(build(RequestMethod::Post).content, "");

  // Content changes what is sent by method: a Get carries only the timestamp, in its query, and
  // the word is left out, while Delete and Post carry a signed body.
  data.AddContent({{}, "Käse"});
  EXPECT_EQ(build(RequestMethod::Get).path, "https://live/game/api/ask?ts=1700000000250");
  EXPECT_EQ(build(RequestMethod::Get).content, "");
  // The signature is md5sum's.
  EXPECT_EQ(
      build(RequestMethod::Delete).content,
      R"({"request_data":{"ts":"1700000000250","word":"Käse"},"sig":"809fbb14890418ac690f7ac914e08c70"})");
  // A frame of 0.05 seconds takes the timestamp from ...250 to ...300, so the time is read at each
  // Build and not when the builder is made.
  loop.RunFrame(0.05);
  EXPECT_THAT(build(RequestMethod::Post).content, HasSubstr(R"("ts":"1700000000300")"));
}

class BackendCallsTest : public Test {
 protected:
  BackendCallsTest() {
    backend.LogIn();
    // Account 7 is there so that a test can see that a refresh leaves the accounts alone.
    backend.session.UpdateAccounts({{7}});
    // Accepts only the token that its refresh gives.
    client.otherwise = [this](const RequestParams& request) {
      // The comma counts the refresh and then returns refreshReply as it is at that moment, so a
      // test may replace the member after the constructor has run.
      if (request.path.ends_with("/api/secure/refresh-token")) return ++refreshes, refreshReply;
      // The first header is X-API-KEY, so this compares the token. Any token but "new" is refused,
      // including the one from LogIn.
      return request.header[0].value == "new" ? Script::Data(R"({"number":42})") : Expired;
    };
  }

  // With the token of this moment fixed in the description.
  Engine::Task<HttpResponse<Answer>> Call() {
    AuthorizedHttpRequestData<Question> data(backend.session.Token().accessToken);
    data.AddRoute("api/ask").AddContent({});
    // The lambda takes a copy of data because the local is gone once Call returns, while the task
    // may build the request again for a resend.
    return backend.authorized.Request<Answer>([this, data] { return backend.requestBuilder.Build(data); });
  }

  const WebReply Expired = Script::Refusal("ApiJwtException");
  // Declared before backend, which keeps using it and so must be destroyed first.
  Engine::Loop loop;
  ScriptedBackend backend{loop};
  Script& client = backend.client;
  WebReply refreshReply = Script::Data(R"({"accessToken":"new","refreshToken":"newer"})");
  int refreshes = 0;
};

// The access token is empty although a refresh token exists. The call ends before any frame is
// run, with the code of a refused token but the type Unknown.
TEST_F(BackendCallsTest, WithoutASessionNothingIsSent) {
  backend.session.UpdateToken({"", "refresh"});
  const Started call(Call());
  EXPECT_THAT(*call,
              FieldsAre(Eq(std::nullopt), ErrorType::Unknown, "Not authorized user", "ApiJwtException"));
  EXPECT_THAT(client.sent, IsEmpty());
}

TEST_F(BackendCallsTest, OtherRepliesReachTheCallerWithoutARefresh) {
  const WebReply limited = Script::Refusal("ApiRateLimitException");
  // An empty successful reply is no error but gives no response either. The refusal code inside a
  // successful reply is not taken as a refusal, so it causes no refresh. Replies that are not JSON
  // differ in type: WebRequestError with status 502, Unknown when the transport succeeded.
  const struct {
    WebReply reply;
    ErrorType type;
    std::string code;
    Matcher<std::string> message;
  } cases[]{
      {Script::Text(""), ErrorType::None, "", ""},
      {Script::Text(R"({"success":false,"error":{"code":"ApiJwtException"}})"), ErrorType::None, "", ""},
      {limited, ErrorType::WebRequestError, "ApiRateLimitException", limited.body},
      {{WebResult::ProtocolError, 502, "<html>"}, ErrorType::WebRequestError, "Undefined", HasSubstr("JSON")},
      {{WebResult::ProtocolError, 502, ""}, ErrorType::WebRequestError, "", ""},
      {Script::Text("<html>"), ErrorType::Unknown, "", HasSubstr("JSON")},
  };
  for (const auto& [reply, type, code, message] : cases) {
    client.replies = {reply};
    const Started call(Call());
    loop.Advance(0.2);
    EXPECT_THAT(*call, FieldsAre(Eq(std::nullopt), type, message, code)) << reply.body;
  }
  EXPECT_EQ(refreshes, 0);
}

TEST_F(BackendCallsTest, TenCallsRefusedAtOnceCauseOneRefreshAndGetTenAnswers) {
  // A refresh must not be announced as a new login, so any Authorized event fails the test.
  const Engine::Connection login = backend.session.Authorized.Subscribe([] { ADD_FAILURE(); });
  // A list builds each element in place and never moves it while growing.
  std::list<Started<HttpResponse<Answer>>> calls;
  for (int i = 0; i < 10; ++i) calls.emplace_back(Call());
  loop.Advance(1);
  for (const auto& call : calls) EXPECT_EQ(call->response.value().number, 42);
  EXPECT_EQ(refreshes, 1);
  // Requests 0 to 9 are the ten first attempts, so index 10 is the refresh, sent before any call
  // is repeated.
  EXPECT_THAT(client.sent.at(10).content, HasSubstr(R"(,"refresh_token":"refresh"},"sig")"));
  EXPECT_EQ(backend.session.Token(), (TokenPair{"new", "newer"}));
  EXPECT_EQ(backend.session.DefaultAccount().value().userId, 7);
}

// The quick call is refused after 0.1 seconds and has the token refreshed. The slow one is refused
// at 2 seconds, when the session already holds "new", so it is repeated without a second refresh.
TEST_F(BackendCallsTest, ACallRefusedWithAnOutdatedTokenIsJustSentAgain) {
  client.answerTime = 2;
  const Started slow(Call());
  client.answerTime = 0.1;
  const Started quick(Call());
  loop.Advance(3);
  EXPECT_EQ(slow->response.value().number, 42);
  EXPECT_EQ(refreshes, 1);
}

// The refused refresh ends the session long before the slow call's refusal arrives at 2 seconds.
// That call then returns its own refusal. The three requests are the two calls and the refresh.
TEST_F(BackendCallsTest, ACallRefusedAfterTheSessionHasEndedIsNotSentAgain) {
  refreshReply = Script::Refusal("ApiSecurityException");
  client.answerTime = 2;
  const Started slow(Call());
  client.answerTime = 0.1;
  const Started quick(Call());
  loop.Advance(3);
  EXPECT_EQ(slow->errorCode, "ApiJwtException");
  EXPECT_EQ(client.sent.size(), 3);
}

TEST_F(BackendCallsTest, ANewCallWaitsForTheRefreshEvenIfItsStarterHasGone) {
  std::optional<Started<HttpResponse<Answer>>> starter(Call());
  // After 0.15 seconds the first call has been refused and its refresh is still on the way, as the
  // two sent requests show.
  loop.Advance(0.15);
  const Started waiting(Call());
  // The refresh must outlive the call that began it, or the waiting call would never be sent. The
  // third request is that call's only one, already with the new token.
  starter.reset();
  EXPECT_EQ(client.sent.size(), 2);
  loop.Advance(1);
  EXPECT_EQ(waiting->response.value().number, 42);
  EXPECT_EQ(client.sent.size(), 3);
}

TEST_F(BackendCallsTest, AFailedRefreshEndsAllWhoWaitAndARefusedOneTheSessionToo) {
  // Of these replies only ApiSecurityException ends the session. The others leave the old tokens
  // in place, so a later call can try again. A reply without an access token counts as a failure.
  const struct {
    WebReply reply;
    std::string code;
    bool endsSession = false;
  } cases[]{{Script::Refusal("ApiSecurityException"), "", true},
            {Script::Refusal("ApiRateLimitException"), ""},
            {Script::Refusal("Undefined"), ""},
            {{WebResult::ProtocolError, 502, "<html>"}, "Undefined"},
            {Script::Data(R"({"refreshToken":"x"})"), "Undefined"},
            {Script::Text(""), "Undefined"}};
  int refusals = 0;
  const Engine::Connection refused = backend.session.Refused.Subscribe([&] { ++refusals; });
  for (const auto& [reply, code, endsSession] : cases) {
    // Logs in again for each case, since an earlier one may have ended the session.
    backend.LogIn();
    refusals = 0;
    refreshReply = reply;
    client.sent.clear();
    const Started call(Call());
    loop.Advance(0.15);
    const Started waiting(Call());
    loop.Advance(1);
    EXPECT_THAT(*call, FieldsAre(Eq(std::nullopt), ErrorType::WebRequestError, Not(""), code));
    // The waiting call gets the message of the same failed refresh, without having been sent: the
    // two requests are the first call and the refresh.
    EXPECT_THAT(*waiting, FieldsAre(Eq(std::nullopt), ErrorType::WebRequestError, call->errorMessage, code));
    EXPECT_EQ(client.sent.size(), 2);
    EXPECT_EQ(backend.session.Token(), endsSession ? TokenPair() : (TokenPair{"access", "refresh"}));
    EXPECT_EQ(refusals, endsSession ? 1 : 0);
  }
}

TEST_F(BackendCallsTest, ASecondRefusalIsFinal) {
  // A reply with only an access token is enough for a refresh, but the client refuses this one
  // too. The call is sent, refreshed and sent once more, and then returns the refusal instead of
  // starting another round.
  refreshReply = Script::Data(R"({"accessToken":"refused too"})");
  const Started call(Call());
  loop.Advance(1);
  EXPECT_EQ(call->errorMessage, Expired.body);
  EXPECT_EQ(client.sent.size(), 3);
}

}  // namespace
}  // namespace Velmora
