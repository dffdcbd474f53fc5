#pragma once

#include "Modules/Http/Curl.h"
#include "Modules/Http/HttpClient.h"

namespace Velmora {

// One request on a multi handle, with the redirects that it follows. Destroying it aborts the exchange.
class CurlTransfer {
 public:
  CurlTransfer(CURLM* multi, RequestParams request);
  ~CurlTransfer();
  CurlTransfer(const CurlTransfer&) = delete;
  CurlTransfer& operator=(const CurlTransfer&) = delete;

  CURL* Handle() const { return _easy; }
  std::size_t ReceivedSize() const { return _body.size(); }

  // Call when libcurl has finished with the handle. None if the transfer goes on at another address.
  std::optional<WebReply> Finish(CURLcode code);

 private:
  void Start();
  void SetMethodAndBody();
  void SetHeaders();
  bool TryRedirect(long status);

  const Curl& _curl = Curl::Get();
  CURLM* const _multi;
  CURL* const _easy;
  curl_slist* _headers = nullptr;
  RequestParams _request;
  std::string _body;
  int _redirects = 0;
};

}  // namespace Velmora
