#pragma once

#include <cstdint>
#include <string>

#include "Modules/Http/HttpClient.h"

namespace Engine {
class Loop;
}

namespace Velmora {

struct Download {
  WebResult result = WebResult::Success;
  std::string bytes;     // empty after a failure
  std::size_t size = 0;  // of what arrived, also after a failure
  std::int64_t milliseconds = 0;
  std::string error;

  bool IsSuccess() const { return result == WebResult::Success; }
};

// Fetches files. Destroying the task aborts the download.
class Downloader {
 public:
  Downloader(IHttpClient& client, Engine::Loop& loop) : _client(client), _loop(loop) {}

  // Throws std::invalid_argument for anything but a whole http or https address.
  Engine::Task<Download> Get(std::string url, int timeoutSeconds, int retryCount = 0);

 private:
  IHttpClient& _client;
  Engine::Loop& _loop;
};

}  // namespace Velmora
