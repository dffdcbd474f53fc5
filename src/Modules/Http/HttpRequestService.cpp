#include "Modules/Http/HttpRequestService.h"

#include "Engine/Loop/Loop.h"

namespace Velmora {

Engine::Task<std::string> ParseBody(Engine::Loop& loop, BodyParser parse, std::string body) {
  constexpr std::size_t MostBytesInAFrame = 32 * 1024;  // well under a millisecond
  if (!parse) co_return std::move(body);
  if (body.size() <= MostBytesInAFrame) {
    parse(body);
  } else {
    // The worker frees the text too, which for megabytes takes a millisecond.
    co_await loop.OnWorker(
        [parse = std::move(parse), body = std::move(body)]() mutable { parse(std::exchange(body, {})); });
  }
  co_return {};
}

}  // namespace Velmora
