/*
 * Names the ad formats and keeps one value for each, which the index operator selects.
 */
#pragma once

namespace Velmora {

enum class AdElementType { Banner, Interstitial, Rewarded };

// One value for each ad format.
template <class T>
struct PerFormat {
  // Deducing self lets this one operator serve const and mutable objects alike.
  auto& operator[](this auto& self, AdElementType type) {
    return type == AdElementType::Banner     ? self.banner
           : type == AdElementType::Rewarded ? self.rewarded
                                             : self.interstitial;
  }

  T banner{}, interstitial{}, rewarded{};
};

}  // namespace Velmora
