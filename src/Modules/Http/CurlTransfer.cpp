/*
 * Carries one HTTP request through a libcurl easy handle. The constructor sets the options that
 * stay the same, and Start adds those that depend on the address, method, body and headers, then
 * puts the handle on the multi handle. Once libcurl is done, Finish either builds the reply or
 * lets TryRedirect change _request and call Start again. libcurl keeps pointers to _body and to
 * the request's content, so both must stay in place while the transfer runs.
 */
#include "Modules/Http/CurlTransfer.h"

#include <algorithm>
#include <array>
#include <strings.h>

namespace Velmora {

namespace {

constexpr int MostRedirects = 10;
constexpr std::array Verbs{"POST", "GET", "PUT", "DELETE", "PATCH"};  // in the order of RequestMethod

std::size_t Append(char* data, std::size_t, std::size_t size, void* body) {
  static_cast<std::string*>(body)->append(data, size);
  // Any other number would make libcurl fail the transfer with a write error.
  return size;
}

// Scheme, host and port; none for a malformed address.
std::optional<std::string> OriginOf(const char* address) {
  const Curl& curl = Curl::Get();
  const std::unique_ptr<CURLU, decltype(curl.url_cleanup)> url(curl.url(), curl.url_cleanup);
  if (curl.url_set(url.get(), CURLUPART_URL, address, 0) != CURLUE_OK) return std::nullopt;
  std::string origin;
  for (const CURLUPart part : {CURLUPART_SCHEME, CURLUPART_HOST, CURLUPART_PORT}) {
    char* text = nullptr;
    if (curl.url_get(url.get(), part, &text, CURLU_DEFAULT_PORT) != CURLUE_OK) return std::nullopt;
    (origin += text) += ' ';
    curl.free(text);
  }
  return origin;
}

}  // namespace

CurlTransfer::CurlTransfer(CURLM* multi, RequestParams request)
    : _multi(multi), _easy(_curl.easy_init()), _request(std::move(request)) {
  _curl.easy_setopt(_easy, CURLOPT_PROTOCOLS_STR, "http,https");
  // Without this libcurl may use signals for time-outs, which does not go with several threads.
  _curl.easy_setopt(_easy, CURLOPT_NOSIGNAL, 1L);
  _curl.easy_setopt(_easy, CURLOPT_QUICK_EXIT, 1L);  // an abort does not wait for a slow name server
  _curl.easy_setopt(_easy, CURLOPT_ACCEPT_ENCODING, "gzip");
  // Certificates are checked against the system's bundle. Without the folder, libcurl reads that only once.
  _curl.easy_setopt(_easy, CURLOPT_CAPATH, static_cast<const char*>(nullptr));
  _curl.easy_setopt(_easy, CURLOPT_WRITEFUNCTION, &Append);
  _curl.easy_setopt(_easy, CURLOPT_WRITEDATA, &_body);
  Start();
}

CurlTransfer::~CurlTransfer() {
  // The handle has to leave the multi handle before it is destroyed, and the header list must last
  // as long as the handle uses it.
  _curl.multi_remove_handle(_multi, _easy);
  _curl.easy_cleanup(_easy);
  _curl.slist_free_all(_headers);
}

void CurlTransfer::Start() {
  // Otherwise the text of a redirect would stand before the final body.
  _body.clear();
  _curl.easy_setopt(_easy, CURLOPT_URL, _request.path.c_str());
  SetMethodAndBody();
  SetHeaders();
  _curl.multi_add_handle(_multi, _easy);
}

void CurlTransfer::SetMethodAndBody() {
  // Sets the verb alone. Whether a body is sent is decided below, so a GET with content does send
  // it.
  _curl.easy_setopt(_easy, CURLOPT_CUSTOMREQUEST, Verbs[std::to_underlying(_request.requestMethod)]);
  if (_request.requestMethod == RequestMethod::Get && _request.content.empty()) {
    // Also takes the handle out of the POST mode that it is left in when a redirect has turned a
    // POST into a GET.
    _curl.easy_setopt(_easy, CURLOPT_HTTPGET, 1L);
    return;
  }
  // With the size given, the content may hold zero bytes. libcurl does not copy it.
  _curl.easy_setopt(_easy, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(_request.content.size()));
  _curl.easy_setopt(_easy, CURLOPT_POSTFIELDS, _request.content.data());
}

// To libcurl, "Name:" means no such header and "Name;" an empty one.
void CurlTransfer::SetHeaders() {
  _curl.slist_free_all(std::exchange(_headers, nullptr));
  const auto add = [this](const std::string& line) { _headers = _curl.slist_append(_headers, line.c_str()); };
  for (const auto& [key, value] : _request.header) add(value.empty() ? key + ";" : key + ": " + value);
  const bool hasType = std::ranges::any_of(_request.header, [](const Header& header) {
    return strcasecmp(header.key.c_str(), "Content-Type") == 0;
  });
  // With a body and no type, libcurl would call it a web form.
  if (!hasType) add(_request.content.empty() ? "Content-Type:" : "Content-Type: application/json");
  // Otherwise libcurl may hold back a large body until the server agrees to take it.
  add("Expect:");
  _curl.easy_setopt(_easy, CURLOPT_HTTPHEADER, _headers);
}

std::optional<WebReply> CurlTransfer::Finish(CURLcode code) {
  long status = 0;
  _curl.easy_getinfo(_easy, CURLINFO_RESPONSE_CODE, &status);
  WebReply reply{.status = static_cast<int>(status)};
  if (code != CURLE_OK) {
    // Content that can't be decoded counts as bad data rather than as a lost connection.
    // FeatureBundles reports it as DataCorruption.
    const bool isUndecodable = code == CURLE_BAD_CONTENT_ENCODING || code == CURLE_WRITE_ERROR;
    reply.result = isUndecodable ? WebResult::DataProcessingError : WebResult::ConnectionError;
    reply.error = _curl.easy_strerror(code);
    reply.partialSize = _body.size();
    return reply;
  }
  if (TryRedirect(status)) return std::nullopt;
  reply.body = std::move(_body);
  // A redirect that was not followed ends here too, as a failure with its body kept.
  if (status >= 300) {
    reply.result = WebResult::ProtocolError;
    reply.error = "HTTP status " + std::to_string(status);
  }
  return reply;
}

// Followed here rather than by libcurl, which would hand the token and the body to any host.
bool CurlTransfer::TryRedirect(long status) {
  const char* target = nullptr;
  _curl.easy_getinfo(_easy, CURLINFO_REDIRECT_URL, &target);
  // The target is null unless the reply is a redirect. Ten are followed; the eleventh is returned
  // as the reply.
  if (!target || ++_redirects > MostRedirects) return false;
  const auto origin = OriginOf(target);
  if (!origin || origin != OriginOf(_request.path.c_str())) return false;
  _request.path = target;
  // A 303 turns any method into GET, and 301 or 302 only a POST. A PUT after 302 or a POST after
  // 307 is sent again with its content.
  if (status == 303 || (status <= 302 && _request.requestMethod == RequestMethod::Post)) {
    _request.requestMethod = RequestMethod::Get;
    _request.content.clear();
  }
  // A handle can't be added twice. Removing and adding it makes libcurl start afresh with the new
  // options.
  _curl.multi_remove_handle(_multi, _easy);
  Start();
  return true;
}

}  // namespace Velmora
