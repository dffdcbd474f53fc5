#pragma once

#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "Modules/Records/Codec.h"

namespace Velmora {

enum class RequestMethod { Post, Get, Put, Delete, Patch };

struct Header {
  std::string key, value;
  friend bool operator==(const Header&, const Header&) = default;
};

// Decides whether a request that found no connection is sent again.
class IRequestRetryService {
 public:
  virtual ~IRequestRetryService() = default;

  // The milliseconds to wait before the next try, or none to give up. retryNum counts the retries made so
  // far. A transport may ask for all delays in advance.
  virtual std::optional<int> RetryAvailable(int retryNum) const = 0;

  // Called as a retry is sent, by a transport that waits for it itself.
  virtual void OnRetry() {}
};

// One retry after each of the delays, in milliseconds.
class RequestRetryService : public IRequestRetryService {
 public:
  explicit RequestRetryService(std::vector<int> delays) : _delays(std::move(delays)) {}

  std::optional<int> RetryAvailable(int retryNum) const override {
    if (retryNum >= std::ssize(_delays)) return std::nullopt;
    return _delays[retryNum];
  }

 private:
  const std::vector<int> _delays;
};

// RetryAfter({3000, 10000}); RetryAfter({}) never retries.
inline std::shared_ptr<IRequestRetryService> RetryAfter(std::vector<int> delays) {
  return std::make_shared<RequestRetryService>(std::move(delays));
}

struct RequestParams {
  std::string path;  // the complete URL
  std::string content = {};
  int timeout = 0;  // seconds for one attempt; 0 waits for ever
  RequestMethod requestMethod = RequestMethod::Post;
  std::vector<Header> header = {};  // sent in this order
};

struct HttpRequest {
  RequestParams requestParams;
  std::shared_ptr<IRequestRetryService> retryService;
};

// What the descriptions of plain requests and of backend calls have in common. The setters can be chained.
template <class TContent>
struct RequestDescription {
  auto& AddRoute(this auto&& self, std::string route) { return self.Set(self.route, std::move(route)); }
  auto& AddContent(this auto&& self, TContent content) { return self.Set(self.content, std::move(content)); }
  auto& AddRequestMethod(this auto&& self, RequestMethod method) {
    return self.Set(self.requestMethod, method);
  }
  auto& AddTimeoutSeconds(this auto&& self, int seconds) { return self.Set(self.timeoutSeconds, seconds); }
  auto& AddRetryService(this auto&& self, std::shared_ptr<IRequestRetryService> retryService) {
    return self.Set(self.retryService, std::move(retryService));
  }
  // Replaces all headers.
  auto& AddHeader(this auto&& self, std::vector<Header> headers) {
    return self.Set(self.header, std::move(headers));
  }

  std::string route;
  std::optional<TContent> content;
  RequestMethod requestMethod = RequestMethod::Post;
  std::vector<Header> header;
  int timeoutSeconds;
  std::shared_ptr<IRequestRetryService> retryService;

 protected:
  RequestDescription(int timeout, std::vector<int> retryDelays)
      : timeoutSeconds(timeout), retryService(RetryAfter(std::move(retryDelays))) {}

 private:
  auto& Set(this auto& self, auto& member, auto value) {
    member = std::move(value);
    return self;
  }
};

// A request to any server; its route is the complete URL.
template <class TContent = std::string>
struct HttpRequestData : RequestDescription<TContent> {
  static constexpr int InternalTimeoutSeconds = 60;
  HttpRequestData() : RequestDescription<TContent>(InternalTimeoutSeconds, {3000, 10000, 20000}) {}
};

class DefaultRequestBuilder {
 public:
  template <class TContent>
  HttpRequest Build(const HttpRequestData<TContent>& data) const {
    return {{data.route, data.content ? ToJson(*data.content) : "", data.timeoutSeconds, data.requestMethod,
             data.header},
            data.retryService};
  }
};

}  // namespace Velmora
