#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace Velmora {

enum class DebugGeography { Disabled, EEA, NotEEA, RegulatedUSState, Other };

struct ConsentRequestParameters {
  struct DebugSettings {
    DebugGeography debugGeography;
    std::vector<std::string> testDeviceHashedIds;
  };

  bool tagForUnderAgeOfConsent = false;
  std::optional<DebugSettings> debugSettings = {};
};

// Asks for data-protection consent and remembers it. This base class serves desktops, where no consent is
// required; a phone build overrides it.
class ConsentPlatform {
 public:
  // Called once, on any thread, with the message of the error if there was one.
  using Callback = std::function<void(std::optional<std::string> error)>;

  virtual ~ConsentPlatform() = default;

  virtual void UpdateConsentInformation(const ConsentRequestParameters& parameters, Callback done) {
    done({});
  }
  virtual void LoadAndShowConsentFormIfRequired(Callback dismissed) { dismissed({}); }

  // 0 unknown, 1 not required, 2 required, 3 obtained.
  virtual int ConsentStatus() const { return 1; }
  virtual bool CanRequestAds() const { return true; }
  virtual void Reset() {}
};

}  // namespace Velmora
