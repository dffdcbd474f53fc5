#pragma once

#include "Engine/Async/Task.h"

namespace Velmora {

// Pending while the consent information is updated, Updated while the form may be open.
enum class ConsentStatus { NotInitialized, Pending, Updated, Canceled, Success, Error };

enum class ConsentFormStatus { Unknown, NotRequired, Required, Obtained };

// Asks the player for data-protection consent, and tells what was decided.
class IConsentService {
 public:
  virtual ~IConsentService() = default;

  virtual Velmora::ConsentStatus ConsentStatus() const = 0;
  virtual Velmora::ConsentFormStatus ConsentFormStatus() = 0;
  virtual bool IsAdsAllowed() const = 0;

  // Updates the consent information, then shows the form if it is required. While a flow is running, returns
  // its status at once. Destroying the task makes the status Canceled.
  virtual Engine::Task<Velmora::ConsentStatus> TryShow(bool isUserUnderAgeOfConsent) = 0;

  // Forgets the stored consent.
  virtual void Reset() = 0;
};

}  // namespace Velmora
