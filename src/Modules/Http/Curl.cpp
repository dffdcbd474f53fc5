/*
 * Loads libcurl on the first Curl::Get and looks up each function while the members are
 * initialised, so that global_init can be called in the constructor's body.
 */
#include "Modules/Http/Curl.h"

#include <dlfcn.h>
#include <stdexcept>
#include <string>

namespace Velmora {

const Curl& Curl::Get() {
  static const Curl curl;
  return curl;
}

Curl::Curl() {
  if (global_init(CURL_GLOBAL_DEFAULT) != CURLE_OK) throw std::runtime_error("libcurl cannot be started.");
}

void* Curl::Find(const char* name) {
  // Opened once and never closed, since the members point into it.
  static void* const library = dlopen("libcurl.so.4", RTLD_LAZY | RTLD_LOCAL);
  void* const function = library ? dlsym(library, name) : nullptr;
  if (!function) throw std::runtime_error(std::string("libcurl.so.4 is missing, or has no ") + name + ".");
  return function;
}

}  // namespace Velmora
