#pragma once

#include <string>

namespace Velmora {

class IAppsFlyerIdProvider {
 public:
  virtual ~IAppsFlyerIdProvider() = default;

  // What the attribution service knows this installation by.
  virtual std::string AppsFlyerId() const = 0;
};

}  // namespace Velmora
