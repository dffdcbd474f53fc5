#pragma once

#include <string>
#include <vector>

namespace Velmora {

struct AndroidHttpRequestParams {
  std::string path;
  std::string requestType;  // "Post", "Get", "Put", "Delete" or "Patch"
  std::string jsonBody;
  int connectionTimeout = 0;     // seconds
  std::vector<int> retryDelays;  // milliseconds
  std::string headers;           // "key,value,key,value"
};

// The Java interface com.velmora.service.httplibrary.HttpCallback.
class IHttpCallback {
 public:
  virtual ~IHttpCallback() = default;

  // Called once for each task, after all retries, on any thread. errorType is the number of an ErrorType,
  // errorCode the HTTP status.
  virtual void HandleNativeHttpResponseData(int taskId, std::string responseString, int errorType,
                                            std::string errorMessage, int errorCode) = 0;
};

// The Java class com.velmora.service.httplibrary.HttpSender. It calls no callback once it is destroyed.
class IHttpSender {
 public:
  virtual ~IHttpSender() = default;

  // Returns at once.
  virtual void SendHttpRequest(int taskId, AndroidHttpRequestParams parameters, IHttpCallback& callback) = 0;
};

}  // namespace Velmora
