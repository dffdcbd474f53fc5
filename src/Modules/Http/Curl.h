#pragma once

#include <curl/curl.h>

namespace Velmora {

// libcurl's functions. The library is loaded by the first request rather than linked: with its thirty
// dependencies it would slow down every start, with or without a server.
class Curl {
  static void* Find(const char* name);

 public:
  // Throws std::runtime_error when the library is missing. Thread-safe.
  static const Curl& Get();

// NOLINTBEGIN(bugprone-macro-parentheses): the argument is the name of the member
#define CURL_FUNCTION(name) \
  const decltype(&curl_##name) name = reinterpret_cast<decltype(name)>(Find("curl_" #name))
  // NOLINTEND(bugprone-macro-parentheses)
  CURL_FUNCTION(easy_cleanup);
  CURL_FUNCTION(easy_getinfo);
  CURL_FUNCTION(easy_init);
  CURL_FUNCTION(easy_setopt);
  CURL_FUNCTION(easy_strerror);
  CURL_FUNCTION(free);
  CURL_FUNCTION(global_init);
  CURL_FUNCTION(multi_add_handle);
  CURL_FUNCTION(multi_cleanup);
  CURL_FUNCTION(multi_info_read);
  CURL_FUNCTION(multi_init);
  CURL_FUNCTION(multi_perform);
  CURL_FUNCTION(multi_poll);
  CURL_FUNCTION(multi_remove_handle);
  CURL_FUNCTION(multi_wakeup);
  CURL_FUNCTION(slist_append);
  CURL_FUNCTION(slist_free_all);
  CURL_FUNCTION(url);
  CURL_FUNCTION(url_cleanup);
  CURL_FUNCTION(url_get);
  CURL_FUNCTION(url_set);
#undef CURL_FUNCTION

 private:
  Curl();
};

}  // namespace Velmora
