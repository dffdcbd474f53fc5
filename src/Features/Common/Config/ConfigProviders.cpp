/*
 * Answers questions that need more than reading a configuration member: which amount belongs to a
 * preset, position or tier, and which streak milestone comes next. Values are read from the
 * current configuration at each call, so an update shows in the next answer. Out-of-range list
 * positions are logged and still get a usable number.
 */
#include "Features/Common/Config/ConfigProviders.h"

#include <algorithm>
#include <limits>

#include "Engine/Core/Console.h"
#include "Engine/Core/Format.h"

namespace Tilvane {

namespace {

// With the entries 50, 30, 10, index 1 gives 30, while 3 and -1 both log an error and give 10. An
// empty list gives 0. The complaint may use {0} for the index and {1} for the length.
int EntryOrLast(const std::vector<int>& entries, int index, std::string_view complaint) {
  if (index >= 0 && std::cmp_less(index, entries.size())) return entries[index];
  Engine::Console::Write(Engine::ConsoleLevel::Error, Engine::Fill(complaint, index, entries.size()));
  return entries.empty() ? 0 : entries.back();
}

}  // namespace

int CurrencyDataConfigProvider::GetSourceNumber(CurrencySourcePreset source) const {
  switch (source) {
    case CurrencySourcePreset::Initial: return Config().sourceInitial;
    case CurrencySourcePreset::Daily: return Config().sourceDailyReward;
    case CurrencySourcePreset::RV: return Config().sourceRV;
    case CurrencySourcePreset::Chest: return Config().sourceChest;
    case CurrencySourcePreset::Library: return Config().sourceLibraryReward;
  }
  // Reached only by a value outside the enumeration. Without a default case, the compiler can warn
  // when a new preset isn't handled above.
  return -1;
}

int CurrencyDataConfigProvider::GetSinkNumber(CurrencySinkPreset sink) const {
  switch (sink) {
    case CurrencySinkPreset::HintDefault: return Config().priceHintDefault;
    case CurrencySinkPreset::HintCategory: return Config().priceHintCategory;
    case CurrencySinkPreset::HintAnagram: return Config().priceHintAnagram;
    case CurrencySinkPreset::HintPictureTimer: return Config().priceHintFreezePictureTimer;
    case CurrencySinkPreset::UnlimitedPictureTimer: return Config().priceUnlimitedPictureTimer;
  }
  return -1;
}

int CurrencyDataConfigProvider::GetSourceRace(int position) const {
  return EntryOrLast(Config().sourceRace, position, "GetSourceRace invalid tier {0}");
}

int CurrencyDataConfigProvider::GetSourceLeagueNumber(int leagueTier) const {
  return EntryOrLast(Config().sourceLeagues, leagueTier,
                     "GetSourceLeagueNumber invalid tier {0}, length = {1}");
}

std::optional<Config::StreakMilestoneData> StreakConfigProvider::GetNextMilestone(int lastClaimedDay) const {
  constexpr std::int64_t GeneratedMilestoneStep = 200;
  const auto& milestones = Config().milestones;
  if (milestones.empty()) return std::nullopt;
  // Takes the first later milestone in list order, which is the nearest one only if the list
  // ascends by day.
  const auto next =
      std::ranges::find_if(milestones, [&](const auto& milestone) { return milestone.day > lastClaimedDay; });
  if (next != milestones.end()) return *next;
  const auto& last = milestones.back();
  // No listed day is later than the claimed one here, so the difference isn't negative. With a
  // last day of 100, claiming day 100 or 299 gives one step and day 300; claiming day 300 gives
  // two steps and day 500.
  const std::int64_t steps = (std::int64_t{lastClaimedDay} - last.day) / GeneratedMilestoneStep + 1;
  const std::int64_t day = last.day + steps * GeneratedMilestoneStep;
  // The sum is made in 64 bits and capped, because a day near the limit of int would overflow.
  return Config::StreakMilestoneData{
      static_cast<int>(std::min<std::int64_t>(day, std::numeric_limits<int>::max())), last.reward};
}

}  // namespace Tilvane
