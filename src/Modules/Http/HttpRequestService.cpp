#include "Modules/Http/HttpRequestService.h"

#include "Engine/Loop/Loop.h"

namespace Velmora {

Engine::Task<std::string> ParseBody(Engine::Loop& loop, BodyParser parse, std::string body) {
  constexpr std::size_t MostBytesInAFrame = 32 * 1024;  // well under a millisecond
  if (!parse) co_return std::move(body);
  const bool isLarge = body.size() > MostBytesInAFrame;
  auto job = [parse = std::move(parse), body = std::move(body)]() mutable {
    parse(body);
    return std::move(body);
  };
  if (isLarge) co_return co_await loop.OnWorker(std::move(job));
  co_return job();
}

}  // namespace Velmora
