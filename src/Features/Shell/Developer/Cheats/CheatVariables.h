/*
 * Describes, as compile-time constants, the values that a tester can set: a label, a kind, a
 * starting value and a lower limit. Cheat groups build their console entries from these
 * descriptions. The label is also the key by which a group finds an entry again to read its
 * present value, as the haptics and streak cheats do.
 */
#pragma once

#include <limits>
#include <string_view>

namespace Tilvane {

// Readout and Integer values are printed cut to a whole number, while Number keeps its fraction.
enum class CheatKind { Action, Readout, Flag, Choice, Integer, Number };

// A value that the tester sets. The console holds its present value; that of a flag is 0 or 1.
struct CheatVariable {
  std::string_view label;
  CheatKind kind = CheatKind::Action;
  double defaultValue = 0;
  // A variable that names no minimum gets the lowest int. HapticsFeedbackType relies on this,
  // since it starts at -1.
  double minimum = std::numeric_limits<int>::min();
};

struct CheatVariables {
  using enum CheatKind;
  static constexpr CheatVariable SelectLevel{"Select Level", Integer, 1, 1};
  static constexpr CheatVariable SelectPictureLevel{"Select Picture Level", Integer, 1, 1};
  static constexpr CheatVariable InterstitialAds{"Off Interstitial Ads", Flag};
  static constexpr CheatVariable RewardedAds{"Off Rewarded Ads", Flag};
  static constexpr CheatVariable BannerAds{"Off Banner Ads", Flag};
  static constexpr CheatVariable LeagueCompleteLevels{"League Complete Levels", Integer, 0, 0};
  static constexpr CheatVariable MinimalECPM{"Minimal ECPM", Number};
  static constexpr CheatVariable HapticsFeedbackType{"Haptics Feedback Type", Integer, -1};
  static constexpr CheatVariable SelectTriviaLevel{"Select Trivia Level", Integer, 1, 1};
  static constexpr CheatVariable StreakCurrentDay{"Streak - Current Day", Integer, 1};
  static constexpr CheatVariable FreeCoins{"Free Coins", Integer, 0, 0};
  static constexpr CheatVariable PaidCoins{"Paid Coins", Integer, 0, 0};
  static constexpr CheatVariable VideoRevenue{"Video: Revenue", Number, 0, 0};
  static constexpr CheatVariable InterstitialRevenue{"Interstitial: Revenue", Number, 0, 0};
  static constexpr CheatVariable BannerRevenue{"Banner: Revenue", Number, 0, 0};
  static constexpr CheatVariable TimeScale{"Time Scale", Number, 1, 0};
  static constexpr CheatVariable AutoComplete{"Auto Complete From Next Level", Flag};
};

}  // namespace Tilvane
