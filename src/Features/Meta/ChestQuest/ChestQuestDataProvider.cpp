/*
 * Carries one saved record through the schedule. While the current quest runs, the check changes
 * nothing; afterwards it files the old result, clears the quest, starts the one whose dates fit,
 * and notes when the next begins. Keys pass through two counters, collected and then saved, and a
 * quest's result is judged by their sum.
 */
#include "Features/Meta/ChestQuest/ChestQuestDataProvider.h"

#include <algorithm>
#include <utility>

#include "Features/Common/Logging/Logger.h"
#include "Features/Meta/ChestQuest/ChestQuestAnalytics.h"
#include "Features/Meta/ChestQuest/ChestQuestSettings.h"
#include "Features/Meta/ChestQuest/KeysDistribution.h"
#include "Modules/Clock/DateTimeWrapper.h"

namespace Tilvane {

using Velmora::DateTime;
using Velmora::DateTimeWrapper;

namespace {

// The schedule needs no order: at day 5, starts on days 1, 20 and 10 give day 10. With no later
// start the answer is an empty date, for which ChestQuestService::NextChangeDate has a fallback.
DateTime FindNextStartDate(const std::vector<ChestQuestScheduleItem>& schedule, const DateTime& now) {
  std::optional<DateTime> next;
  for (const ChestQuestScheduleItem& item : schedule) {
    if (item.startDate > now && (!next || item.startDate < *next)) next = item.startDate;
  }
  if (!next) Logger().Error("ChestQuest Schedule do not contains next quest date");
  return next.value_or(DateTime());
}

}  // namespace

ChestQuestDataProvider::ChestQuestDataProvider(Velmora::IStorage& storage, ChestQuestAnalytics& analytics,
                                               Engine::Random& random)
    : _data(storage, Velmora::StoragePaths::FileChestQuestKey), _analytics(analytics), _random(random) {}

bool ChestQuestDataProvider::IsQuestAvailable() {
  const auto& quest = _data->currentQuestSchedule;
  return quest && quest->IsAvailable(DateTimeWrapper::Now());
}

int ChestQuestDataProvider::KeysAmountForLevel() {
  const int level = _data->completeLevelsCount;
  // The index grows with each won level, so it can pass the end: with 3 shares, the fourth level
  // gets 0 keys. A loaded record may also hold a negative one.
  if (level >= 0 && level < std::ssize(_data->distributedKeys)) return _data->distributedKeys[level];
  Logger().Error("DistributedKeys count less than CompleteLevelsCount");
  return 0;
}

void ChestQuestDataProvider::SaveKeys() {
  if (_data->collectedKeysCount == 0) return;
  // The sum has to be taken before the collected keys are zeroed: 7 saved and 3 collected become
  // 10 and 0.
  _data->savedKeysCount = _data->FoundKeysCount();
  _data->collectedKeysCount = 0;
  SaveData();
}

void ChestQuestDataProvider::CheckActiveQuestInSchedule(const ChestQuestSettings& settings) {
  if (IsQuestAvailable()) return;
  const DateTime now = DateTimeWrapper::Now();
  const std::vector<ChestQuestScheduleItem> schedule = settings.ReadChestQuestSchedule();
  const auto quest = std::ranges::find_if(schedule, [&](const auto& item) { return item.IsAvailable(now); });
  // The clock may be behind until the server's time arrives, which must not cost the keys.
  const auto& current = _data->currentQuestSchedule;
  if (quest == schedule.end() && current && now <= current->startDate) return;

  // Before the reset, because the result is read from the current quest's schedule and counters.
  // The reset then keeps a later check from filing the same quest again.
  CheckPreviousQuestResult();
  _data->currentQuestSchedule.reset();
  if (quest != schedule.end()) StartQuest(*quest, settings.Terms());
  _data->nextQuestStartDate = FindNextStartDate(schedule, now);
}

void ChestQuestDataProvider::CheckPreviousQuestResult() {
  Record::ChestQuestData& data = *_data;
  const bool hasPaid = data.IsQuestCompleted() && !data.requiredQuestPopup;
  const bool wasAnnounced = !data.requiredQuestStartPopup;
  // A quest that was not announced gave no keys, so it has no result. One whose chest was opened
  // has nothing left to show.
  if (!data.currentQuestSchedule || !wasAnnounced || hasPaid) return;

  data.previousQuestSchedule = data.currentQuestSchedule;
  // Keys not yet banked count too: with a goal of 10, 8 saved and 3 collected are a win.
  if (data.FoundKeysCount() < data.averageKeysCount) {
    data.requiredQuestLosePopup = true;
    return;
  }
  // The chest's mark moves with it, so that it can't pay under both.
  data.previousQuestHintsAmount = data.hintsAmount;
  data.requiredQuestWinPopup = true;
  data.requiredQuestPopup = false;
}

// The previous quest's result stays.
void ChestQuestDataProvider::StartQuest(const ChestQuestScheduleItem& quest, const ChestQuestTerms& terms) {
  std::vector<int> shares = GetKeysDistributionForLevels(terms.levelsCount, terms.averageKeysCount,
                                                         KeysDistributionDeviation, _random);
  // Nothing of the new quest has been written yet, so the record stays without a current quest.
  if (shares.empty()) return;

  Record::ChestQuestData& data = *_data;
  data.currentQuestSchedule = quest;
  data.distributedKeys = std::move(shares);
  // These keys were laid out for the old quest's level.
  data.levelKeysData.reset();
  data.collectedKeysCount = data.savedKeysCount = data.completeLevelsCount = 0;
  data.averageKeysCount = terms.averageKeysCount;
  data.hintsAmount = terms.hintsRewardCount;
  data.currencyAmount = terms.coins;
  data.requiredQuestPopup = false;
  // Until this popup has been shown, the levels have no keys.
  data.requiredQuestStartPopup = true;
  SaveData();
  _analytics.SendLiveopsStart(quest);
}

}  // namespace Tilvane
