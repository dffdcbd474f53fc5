#pragma once

#include <map>
#include <mutex>

#include "Engine/Async/Completion.h"
#include "Engine/Core/Signal.h"
#include "Modules/Http/HttpRequestService.h"
#include "Modules/Logging/Logger.h"
#include "Platform/HttpSender.h"

namespace Velmora {

// The delays of the request's retry policy; of a policy that never gives up, the first MostRetries.
inline constexpr int MostRetries = 32;
std::vector<int> GetRetries(const HttpRequest& request);

// "key,value,key,value", without the headers that have no key. Nothing is escaped.
std::string CombineHeaders(const std::vector<Header>& headers);

// The transport over the Android library, which times out and retries by itself. A status from 200 to 299 is
// a success. A body that can't be parsed fails the task.
class AndroidHttpService : public IHttpRequestService, private IHttpCallback {
 public:
  AndroidHttpService(std::unique_ptr<IHttpSender> sender, Engine::Loop& loop, ILogger& logger);

  Engine::Task<HttpResponse<std::string>> Send(HttpRequest request, BodyParser parse) override;

 private:
  struct Answer {
    int taskId;
    std::string body;
    ErrorType errorType;
    std::string errorMessage;
    int status;
  };

  Engine::Task<Answer> RequestAsync(AndroidHttpRequestParams parameters);
  void HandleNativeHttpResponseData(int taskId, std::string responseString, int errorType,
                                    std::string errorMessage, int errorCode) override;
  void DeliverAnswers();
  void Deliver(Answer answer);

  Engine::Loop& _loop;
  ILogger& _logger;
  int _nextTaskId = 0;
  std::map<int, Engine::Completion<Answer>> _pending;  // until the answer comes, even if the caller has gone
  std::mutex _mutex;
  std::vector<Answer> _answers;  // from the library's threads, guarded by the mutex
  Engine::Connection _everyFrame;
  std::unique_ptr<IHttpSender> _sender;  // last, so that its callbacks end first
};

}  // namespace Velmora
