/*
 * Names the boosters, the states of their buttons and the analytics names.
 */
#pragma once

namespace Tilvane {

// The panel finds its buttons by these names, so a renamed type needs a renamed button.
enum class BoosterType {
  ShowCategoryHint,  // obsolete
  ShowColorHint,
  Anagram = 3,
  Blanks,
  CategoryHint,
  PictureTimerHint
};

enum class BoosterState {
  Available,
  Rewardable,               // for a video
  PurchasableWithCurrency,  // for coins, and used at once
  Unavailable
};

// ShowCategoryHint falls to the default and gets an empty name.
constexpr const char* ToAnalytics(BoosterType type) {
  switch (type) {
    case BoosterType::ShowColorHint: return "booster_hint";
    case BoosterType::Anagram: return "booster_anagram";
    case BoosterType::Blanks: return "booster_blank";
    case BoosterType::CategoryHint: return "booster_category";
    case BoosterType::PictureTimerHint: return "booster_timer";
    default: return "";
  }
}

}  // namespace Tilvane
