/*
 * Turns the callbacks of the native sender into tasks that can be awaited. RequestAsync files a
 * completion in _pending under a new id and hands the request over; the callback queues the answer
 * and wakes the loop; DeliverAnswers, run in the EarlyUpdate phase, finds the completion by the id
 * and sets it, upon which Send turns the answer into a response. The mutex guards the queue alone,
 * so _pending and the id counter must stay on the loop's thread.
 */
#include "Modules/Http/AndroidHttpService.h"

#include "Engine/Core/EnumName.h"
#include "Engine/Loop/Loop.h"

namespace Velmora {

namespace {
// The upper bound is excluded: 299 is a success, 300 is not.
constexpr int ErrorCodeFrom = 200, ErrorCodeTo = 300;
}

std::vector<int> GetRetries(const HttpRequest& request) {
  std::vector<int> delays;
  // The policy is asked in advance for retry 0, 1 and so on up to its first refusal, as the sender
  // needs the whole list at once.
  for (int retry = 0; retry < MostRetries; ++retry) {
    const auto delay = request.retryService->RetryAvailable(retry);
    if (!delay) break;
    delays.push_back(*delay);
  }
  return delays;
}

std::string CombineHeaders(const std::vector<Header>& headers) {
  std::string text;
  for (const auto& [key, value] : headers) {
    if (!key.empty()) text += key + "," + value + ",";
  }
  // Drops the comma after the last pair: "a,1,b,2," becomes "a,1,b,2". A last header without a
  // value keeps one comma, as in "a,".
  if (!text.empty()) text.pop_back();
  return text;
}

AndroidHttpService::AndroidHttpService(std::unique_ptr<IHttpSender> sender, Engine::Loop& loop,
                                       ILogger& logger)
    : _loop(loop),
      _logger(logger),
      _everyFrame(loop.During(Engine::Phase::EarlyUpdate).Subscribe([this] { DeliverAnswers(); })),
      _sender(std::move(sender)) {}

Engine::Task<HttpResponse<std::string>> AndroidHttpService::Send(HttpRequest request, BodyParser parse) {
  const RequestParams& sent = request.requestParams;
  if (sent.path.empty()) co_return {{}, ErrorType::Unknown, "The request has no address."};
  AndroidHttpRequestParams parameters{sent.path,           Engine::NameOf(sent.requestMethod),
                                      sent.content,        sent.timeout,
                                      GetRetries(request), CombineHeaders(sent.header)};
  Answer answer;
  try {
    answer = co_await RequestAsync(std::move(parameters));
  } catch (const std::exception& error) {
    co_return {{}, ErrorType::Unknown, error.what()};
  }
  const std::string status = std::to_string(answer.status);
  const bool isGoodStatus = answer.status >= ErrorCodeFrom && answer.status < ErrorCodeTo;
  // Callers go by the error type alone, so a bad status must have one.
  if (answer.errorType == ErrorType::None && !isGoodStatus) answer.errorType = ErrorType::WebRequestError;
  // The caller gets the body as the message, while the answer's own errorMessage goes to the log
  // in Deliver.
  if (answer.errorType != ErrorType::None) co_return {{}, answer.errorType, std::move(answer.body), status};
  // Parsing lies outside the try block above, so its exception leaves through the task and does
  // not become ErrorType::Unknown.
  co_return {
      co_await ParseBody(_loop, std::move(parse), std::move(answer.body)), ErrorType::None, {}, status};
}

Engine::Task<AndroidHttpService::Answer> AndroidHttpService::RequestAsync(
    AndroidHttpRequestParams parameters) {
  const int taskId = _nextTaskId++;
  // Deliver removes the map's completion and sets it, while this task waits on its own copy, so
  // both must share one state.
  const Engine::Completion<Answer> answer = _pending[taskId];
  try {
    _sender->SendHttpRequest(taskId, std::move(parameters), *this);
  } catch (const std::exception& error) {
    _logger.Error("Exception occurred during the HTTP request for TaskId: {0}. Exception: {1}", taskId,
                  error.what());
    // No answer is expected after a failed send, so the entry would stay in the map for good.
    _pending.erase(taskId);
    throw;
  }
  _logger.Debug("HTTP request sent for taskId: {0}", taskId);
  co_return co_await answer.Wait();
}

void AndroidHttpService::HandleNativeHttpResponseData(int taskId, std::string responseString, int errorType,
                                                      std::string errorMessage, int errorCode) {
  // Runs on the library's threads, so it only queues the answer and wakes the loop. The error
  // number must follow the order of ErrorType: 3 becomes NoResponseError.
  const std::scoped_lock lock(_mutex);
  _answers.push_back({taskId, std::move(responseString), static_cast<ErrorType>(errorType),
                      std::move(errorMessage), errorCode});
  _loop.Wake();
}

void AndroidHttpService::DeliverAnswers() {
  std::unique_lock lock(_mutex);
  // The queue is emptied in one go and delivered after the unlock, so the library's threads need
  // not wait for that. An answer that comes meanwhile is left for the next call.
  std::vector<Answer> answers = std::exchange(_answers, {});
  lock.unlock();
  for (Answer& answer : answers) Deliver(std::move(answer));
}

void AndroidHttpService::Deliver(Answer answer) {
  const int taskId = answer.taskId;
  // Taking the entry out first means that a second answer for the same id is logged and not set
  // again.
  if (auto pending = _pending.extract(taskId)) {
    _logger.Debug("Response: {0} \nErrorType: {1} \nErrorMessage: {2} \nErrorCode: {3}", answer.body.size(),
                  Engine::NameOf(answer.errorType), answer.errorMessage, answer.status);
    pending.mapped().Set(std::move(answer));
  } else {
    _logger.Error("TaskCompletionSource not found for TaskId: {0}", taskId);
  }
}

}  // namespace Velmora
