/*
 * Fetches an address with GET, trying again after a failure, and returns the outcome of the last
 * attempt. The timeout holds for each attempt, while the reported milliseconds span all of them.
 */
#include "Modules/Http/Downloader.h"

#include <stdexcept>

#include "Engine/Loop/Loop.h"
#include "Engine/Text/Letters.h"

namespace Velmora {

namespace {

bool IsWebAddress(std::string_view url) {
  const auto mark = url.find("://");
  if (mark == std::string_view::npos) return false;
  const std::string scheme = Engine::ToLower(url.substr(0, mark));
  const std::string_view rest = url.substr(mark + 3);
  return (scheme == "http" || scheme == "https") && !rest.empty() && !rest.starts_with('/');
}

Download Read(WebReply reply) {
  // The size is taken before the body is moved or dropped, so it also counts what a failed attempt
  // brought.
  Download download{
      .result = reply.result, .size = reply.body.size() + reply.partialSize, .error = reply.error};
  if (download.IsSuccess() && reply.status != 200) {  // no content, or only a part of it
    download.result = WebResult::ProtocolError;
    download.error = "HTTP status " + std::to_string(reply.status);
  }
  if (download.IsSuccess()) download.bytes = std::move(reply.body);
  return download;
}

}  // namespace

Engine::Task<Download> Downloader::Get(std::string url, int timeoutSeconds, int retryCount) {
  if (!IsWebAddress(url))
    throw std::invalid_argument("\"" + url + "\" is not a whole http or https address.");
  const RequestParams request{.path = url, .timeout = timeoutSeconds, .requestMethod = RequestMethod::Get};
  const double start = _loop.RealTime().Now();
  Download download;
  // With a retryCount of 3 there are at most four attempts, without a pause between them; with 0
  // there is one.
  do {
    download = Read(co_await _client.Send(request));
  } while (!download.IsSuccess() && retryCount-- > 0);
  download.milliseconds = static_cast<std::int64_t>((_loop.RealTime().Now() - start) * 1000);
  co_return std::move(download);
}

}  // namespace Velmora
