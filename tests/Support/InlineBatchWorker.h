#pragma once

#include "Modules/InHouseAnalytics/InHouseBatchesProvider.h"

namespace Velmora {

// Rewrites the event files within the frame. Frames run much faster than real time in tests, so with a
// thread chance would decide what a frame finds.
struct InlineBatchWorker : BatchWorker {
  using BatchWorker::BatchWorker;
  Engine::Task<> Run(std::function<void()> job) override { co_return job(); }
};

}  // namespace Velmora
