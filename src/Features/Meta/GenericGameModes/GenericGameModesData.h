#pragma once

#include <string>

namespace Tilvane {

enum class GenericGameModesType { None, Trivia, Picture };

// The extra mode that the main menu offers. Default-constructed when there is none.
struct GenericGameModesData {
  GenericGameModesType genericGameModesType = GenericGameModesType::None;
  std::string genericButtonLabel;        // localized
  bool isGenericFeatureEnabled = false;  // the button is shown
  bool isGenericFeatureActive = false;   // and not locked
};

}  // namespace Tilvane
