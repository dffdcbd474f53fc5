#pragma once

#include <string>

namespace Velmora {

// Given once, at start-up.
struct BaseParams {
  std::string appsflyerId;
  int sessionId = 0;
};

// May change during a run.
struct RuntimeParams {
  std::string configHash;
};

// Receives what the in-house destination attaches to every event. The calls may come in any order.
class IInHouseAnalyticsInitializer {
 public:
  virtual ~IInHouseAnalyticsInitializer() = default;

  virtual void Initialize(const BaseParams& params) = 0;
  virtual void ConfigureParams(const RuntimeParams& params) = 0;
};

class InHouseAnalyticsInitializerNull : public IInHouseAnalyticsInitializer {
 public:
  void Initialize(const BaseParams&) override {}
  void ConfigureParams(const RuntimeParams&) override {}
};

}  // namespace Velmora
