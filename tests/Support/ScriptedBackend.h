/*
 * Stands in for the network below the real request services. Each request is recorded, takes the
 * next queued reply or asks the fallback, and is answered after a delay on the loop's real-time
 * clock. Nothing arrives until the test advances that loop.
 */
#pragma once

#include <deque>

#include "Engine/Loop/Loop.h"
#include "Modules/Backend/AuthorizedHttpRequestService.h"
#include "Modules/Http/HttpService.h"

namespace Velmora {

// Gives scripted replies on the hand-stepped clock, and keeps what was sent.
class ScriptedHttpClient : public IHttpClient {
 public:
  explicit ScriptedHttpClient(Engine::Loop& loop) : _loop(loop) {}

  static WebReply Text(std::string body) { return {WebResult::Success, 200, std::move(body)}; }
  // The JSON is inserted as it is: Data("[1]") has the body {"data":[1]}.
  static WebReply Data(const std::string& json) { return Text(R"({"data":)" + json + "}"); }
  static WebReply Refusal(const std::string& code) {
    return {WebResult::ProtocolError, 401, R"({"error":{"message":"No.","code":")" + code + "\"}}"};
  }
  static WebReply NoConnection() { return {WebResult::ConnectionError, 0, "", "No connection"}; }

  Engine::Task<WebReply> Send(RequestParams request) override {
    sent.push_back({request, _loop.RealTime().Now()});
    // The reply is copied and removed from the queue before the delay, so requests that overlap
    // get different replies, in the order they were sent.
    const WebReply reply = replies.empty() ? otherwise(request) : replies.front();
    if (!replies.empty()) replies.pop_front();
    co_await _loop.RealTime().Delay(answerTime);
    co_return reply;
  }

  struct Sent : RequestParams {
    double time;  // real time
  };

  std::deque<WebReply> replies;  // for the next requests, in this order
  // Answers once the queue is empty. By default that is a lost connection, so an unplanned request
  // fails.
  std::function<WebReply(const RequestParams&)> otherwise = [](const RequestParams&) {
    return NoConnection();
  };
  double answerTime = 0.1;
  std::vector<Sent> sent;

 private:
  Engine::Loop& _loop;
};

// The real request services over scripted replies. The player is not logged in at first.
struct ScriptedBackend {
  // Without a server, the single entry is listed under Development in place of Production.
  explicit ScriptedBackend(Engine::Loop& loop, bool hasServer = true)
      : client(loop),
        http(client, loop, ModuleLogger(false)),
        requestBuilder(
            {{{hasServer ? Environment::Production : Environment::Development, "https://server", "secret"}},
             "game"},
            loop) {}

  void LogIn() { session.UpdateToken({"access", "refresh"}); }

  ScriptedHttpClient client;
  HttpService http;
  AuthorizedRequestBuilder requestBuilder;
  UserService session;
  // Holds references to the members above, so it must stay declared after them.
  AuthorizedHttpRequestService authorized{http, requestBuilder, session, session};
};

}  // namespace Velmora
