#pragma once

#include "Engine/Async/Task.h"
#include "Modules/Http/HttpRequest.h"

namespace Velmora {

enum class WebResult {
  Success,              // a status from 200 to 299
  ConnectionError,      // no complete reply, also because of a time-out or a bad certificate
  ProtocolError,        // any other status
  DataProcessingError,  // the body could not be decompressed
};

struct WebReply {
  WebResult result = WebResult::Success;
  int status = 0;
  std::string body = {};        // decompressed
  std::string error = {};       // the client's own description of a failure
  std::size_t partialSize = 0;  // the bytes that had arrived when the transfer broke off
};

// Makes one attempt. Features use IHttpRequestService; tests replace this with scripted answers.
class IHttpClient {
 public:
  virtual ~IHttpClient() = default;

  // Throws for a request that can't be sent at all. Destroying the task aborts the exchange.
  virtual Engine::Task<WebReply> Send(RequestParams request) = 0;
};

}  // namespace Velmora
