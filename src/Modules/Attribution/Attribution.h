#pragma once

#include <map>
#include <string>

#include "Engine/Core/Signal.h"

namespace Velmora {

class IAppsflyerService {
 public:
  virtual ~IAppsflyerService() = default;

  // Initializes and starts the SDK, which has an installation id from then on. Call it once.
  virtual void Init() = 0;
};

// Each event carries the SDK's JSON text or error message.
class IAppsFlyerConversionNotifier {
 public:
  virtual ~IAppsFlyerConversionNotifier() = default;

  Engine::Signal<const std::string&> ConversionDataReceivedSuccess;
  Engine::Signal<const std::string&> ConversionDataFailed;
  Engine::Signal<const std::string&> AppOpenedAttribution;
  Engine::Signal<const std::string&> AppOpenedAttributionFailure;
};

enum class DeeplinkType { Deferred, Direct };

struct DeeplinkInfo {
  std::map<std::string, std::string> deepLinkParams;
};

// Registered only while deep links are switched on.
class IDeeplinkListener {
 public:
  virtual ~IDeeplinkListener() = default;

  // The last link that was found; always the same object.
  virtual const DeeplinkInfo& GetActual() const = 0;

  Engine::Signal<DeeplinkType> DeeplinkUpdated;
};

}  // namespace Velmora
