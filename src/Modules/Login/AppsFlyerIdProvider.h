#pragma once

#include <string>

namespace Velmora {

class IAppsFlyerIdProvider {
 public:
  virtual ~IAppsFlyerIdProvider() = default;

  // What the attribution service knows this installation by.
  virtual std::string AppsFlyerId() const = 0;
};

// For a game without attribution.
class NoAppsFlyerId : public IAppsFlyerIdProvider {
 public:
  std::string AppsFlyerId() const override { return {}; }
};

}  // namespace Velmora
