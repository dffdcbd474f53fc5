/*
 * Declares the listener that passes segment assignments on to analytics. It holds both services by
 * reference, so they must outlive it, and owns the connection to the signal.
 */
#pragma once

#include "Engine/Container/Container.h"
#include "Engine/Core/Signal.h"

namespace Tilvane {

class AnalyticsWrapper;
class SegmentationSetup;

// Reports every assignment to a segment.
class SegmentationAnalytics : public Engine::IInitializable {
 public:
  SegmentationAnalytics(SegmentationSetup& segmentation, AnalyticsWrapper& analytics)
      : _segmentation(segmentation), _analytics(analytics) {}

  void Initialize() override;

 private:
  SegmentationSetup& _segmentation;
  AnalyticsWrapper& _analytics;
  Engine::Connection _assigned;
};

}  // namespace Tilvane
