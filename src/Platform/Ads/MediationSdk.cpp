/*
 * Turns waterfall details and ad error codes into text.
 */
#include "Platform/Ads/MediationSdk.h"

#include "Engine/Core/EnumName.h"

namespace Velmora {

namespace {

template <AdErrorCode... Codes>
std::string NameAmong(AdErrorCode code) {
  // The number is the fallback; the fold below replaces it when one of Codes matches.
  std::string name = std::to_string(std::to_underlying(code));
  ((name = code == Codes ? Engine::NameOf<Codes>() : name), ...);
  return name;
}

}  // namespace

std::string WaterfallInfo::ToString() const {
  return "[Waterfall: name = " + name + ", testName = " + testName + "]";
}

std::string ToString(AdErrorCode code) {
  using enum AdErrorCode;
  // A code absent from this list is shown as its number, so a new one must be added here to appear
  // by name.
  return NameAmong<Unspecified, NoFill, AdLoadFailed, AdDisplayFailed, NetworkError, NetworkTimeout,
                   NoNetwork, FullscreenAdAlreadyShowing, FullscreenAdNotReady, FullscreenAdAlreadyLoading,
                   FullscreenAdLoadWhileShowing, DontKeepActivitiesEnabled, InvalidAdUnitId>(code);
}

}  // namespace Velmora
