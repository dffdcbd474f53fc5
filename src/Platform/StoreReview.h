#pragma once

#include "Engine/Async/Task.h"
#include "Engine/Core/Console.h"

namespace Velmora {

enum class ReviewErrorCode { NoError, ErrorRequestingFlow, ErrorLaunchingFlow, PlayStoreNotFound };

// The store's own rating dialog. This one only logs; each platform derives from it.
class StoreReview {
 public:
  virtual ~StoreReview() = default;

  // Asks the store for permission to show its dialog once.
  virtual Engine::Task<ReviewErrorCode> RequestReviewFlow() { co_return ReviewErrorCode::NoError; }

  // Shows the dialog, after a request that has succeeded.
  virtual Engine::Task<ReviewErrorCode> LaunchReviewFlow() {
    Engine::Console::Write(Engine::ConsoleLevel::Message, "The store's review dialog would open now.");
    co_return ReviewErrorCode::NoError;
  }
};

}  // namespace Velmora
