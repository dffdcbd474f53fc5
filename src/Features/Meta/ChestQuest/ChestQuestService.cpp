/*
 * Answers what the menu, the board and the popups ask about the quest, and applies what play
 * changes. A level asks for its share of keys, stores them as they change and reports the win; the
 * keys are credited, later banked, and a reached goal marks the chest as due until OpenChest pays
 * it. The state is in the provider's record, apart from the last level's key count, and the
 * methods that change the record save it.
 */
#include "Features/Meta/ChestQuest/ChestQuestService.h"

#include <algorithm>
#include <utility>

#include "Engine/Assets/Catalog.h"
#include "Engine/Loop/Loop.h"
#include "Features/Common/Analytics/AnalyticsConstants.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Economy/Currency/CurrencyService.h"
#include "Features/Meta/ChestQuest/ChestQuestAnalytics.h"
#include "Features/Meta/ChestQuest/ChestQuestDataProvider.h"
#include "Features/Meta/ChestQuest/ChestQuestSettings.h"
#include "Features/Puzzle/Keys/ChestQuestKeyView.h"
#include "Modules/Clock/DateTimeWrapper.h"

namespace Tilvane {

using Velmora::DateTime;
using Velmora::DateTimeWrapper;

// The start doesn't wait for the first check, or else coins that fail would hold it up.
Engine::Task<> ChestQuestService::Initialize() {
  // Loaded first, because the check started next works on the record.
  _provider.Initialize();
  _work.Start(CheckWhenCoinsAreReady());
  co_return;
}

Engine::Task<> ChestQuestService::CheckWhenCoinsAreReady() {
  co_await _loop.Until([this] { return _coins.IsInit(); });
  CheckActiveQuestInSchedule();
}

void ChestQuestService::ClearData() {
  _provider.ClearData();
  // The quest of the day starts afresh at once, instead of at the next check.
  CheckActiveQuestInSchedule();
}

// --- The quest ---

const Record::ChestQuestData& ChestQuestService::Data() const { return _provider.ChestQuestData(); }

bool ChestQuestService::IsEnabled() const { return _settings.IsEnabled(); }
bool ChestQuestService::IsQuestAvailable() const { return IsEnabled() && _provider.IsQuestAvailable(); }

// Available means that the dates fit; active also means that something is left to do. After 10 of
// 10 keys and an opened chest, a quest is available but not active.
bool ChestQuestService::IsQuestActive() const {
  return IsQuestAvailable() &&
         (!Data().IsQuestCompleted() || Data().requiredQuestPopup || Data().requiredQuestStartPopup);
}

std::string ChestQuestService::CurrentQuestId() const {
  const auto& quest = Data().currentQuestSchedule;
  return quest ? quest->idTitle : "";
}

std::optional<ChestQuestWidgetData> ChestQuestService::WidgetData() const {
  // A full quest keeps its widget while the chest waits. The count shown leaves out collected keys
  // until SaveKeys banks them.
  if (!IsQuestAvailable() || (Data().IsQuestCompleted() && !Data().requiredQuestPopup)) return std::nullopt;
  return ChestQuestWidgetData{Data().EndDate(), Data().savedKeysCount, Data().averageKeysCount};
}

void ChestQuestService::CheckActiveQuestInSchedule() {
  if (IsEnabled()) _provider.CheckActiveQuestInSchedule(_settings);
}

// When the schedule should be checked again: at the end of a running quest, or else at the next
// start. With no known date, the answer is a day from now.
DateTime ChestQuestService::NextChangeDate() const {
  const DateTime date = IsQuestAvailable() ? Data().EndDate() : Data().nextQuestStartDate;
  return date == DateTime() ? DateTimeWrapper::Now() + std::chrono::days(1) : date;
}

// --- Levels ---

bool ChestQuestService::AreKeysAvailable() const {
  // The chest's mark is set as soon as the goal is reached, while IsQuestCompleted turns true only
  // after banking. Without the mark's test, a level in between would still get keys.
  return IsQuestAvailable() && !Data().IsQuestCompleted() && !Data().requiredQuestPopup &&
         !Data().requiredQuestStartPopup && _catalog.Has(ChestQuestKeyView::Address);
}

int ChestQuestService::KeysAmountForLevel() const { return _provider.KeysAmountForLevel(); }

std::vector<ChestQuestKey> ChestQuestService::GetSavedKeysData(const std::string& levelUuid) const {
  const auto& saved = Data().levelKeysData;
  // The record holds the keys of one level only, so any other level gets an empty list.
  return saved && saved->uuid == levelUuid ? saved->levelKeys : std::vector<ChestQuestKey>();
}

void ChestQuestService::SaveLevelData(const std::string& levelUuid, const std::vector<ChestQuestKey>& keys) {
  // The board calls this after every move.
  if (GetSavedKeysData(levelUuid) == keys) return;
  _provider.ChestQuestData().levelKeysData = {levelUuid, keys};
  _provider.SaveData();
}

void ChestQuestService::LevelCompleted(int keys) {
  Record::ChestQuestData& data = _provider.ChestQuestData();
  _lastCollectedKeysCount = keys;
  Engine::Increase(data.collectedKeysCount, keys);
  // Also after a level without keys, so that the next level takes the next share.
  Engine::Increase(data.completeLevelsCount, 1);
  data.levelKeysData.reset();
  // Counts keys not yet banked: with a goal of 10, 7 saved and 3 collected make the chest due.
  if (data.currentQuestSchedule && data.FoundKeysCount() >= data.averageKeysCount) {
    data.requiredQuestPopup = true;
    _analytics.SendLiveopsFinish(*data.currentQuestSchedule, true, data.factStartDate, data.FoundKeysCount(),
                                 data.hintsAmount);
  }
  _provider.SaveData();
}

// --- Popups ---

void ChestQuestService::SaveKeys() { _provider.SaveKeys(); }

void ChestQuestService::MarkStartPopupShown() {
  Record::ChestQuestData& data = _provider.ChestQuestData();
  data.requiredQuestStartPopup = false;
  // The finish event counts its seconds from here.
  data.factStartDate = DateTimeWrapper::Now();
  _provider.SaveData();
}

void ChestQuestService::MarkLosePopupShown() {
  Record::ChestQuestData& data = _provider.ChestQuestData();
  // Cleared and saved even if there is no schedule to report, or else the popup would come back.
  data.requiredQuestLosePopup = false;
  _provider.SaveData();
  if (!data.previousQuestSchedule) return;
  _analytics.SendLiveopsFinish(*data.previousQuestSchedule, false, data.factStartDate, data.FoundKeysCount(),
                               0);
}

ChestQuestService::Chest ChestQuestService::ChestOf(bool isPreviousResult) const {
  // Negative amounts count as 0, so that a chest can't take anything away. The previous quest's
  // hints have their own field because StartQuest overwrites `hintsAmount`.
  return {.hints = std::max(isPreviousResult ? Data().previousQuestHintsAmount : Data().hintsAmount, 0),
          .coins = _coins.IsEnabled() ? std::max(Data().currencyAmount, 0) : 0};
}

// Both records are saved in this frame, so the mark and the payment reach the disk together.
std::optional<ChestQuestService::Chest> ChestQuestService::OpenChest(bool isPreviousResult) {
  Record::ChestQuestData& data = _provider.ChestQuestData();
  bool& isDue = isPreviousResult ? data.requiredQuestWinPopup : data.requiredQuestPopup;
  // Takes the mark and tells whether it was set, so a second call pays nothing.
  if (!std::exchange(isDue, false)) return std::nullopt;
  _provider.SaveData();

  const Chest chest = ChestOf(isPreviousResult);
  Record::BoosterData& boosters = *_user.UserData().boosterData;
  boosters.ChangeColorHint(chest.hints);
  _user.Save();
  // Without coins there is no coin event, while the hint event below is sent for every opened
  // chest.
  if (chest.coins > 0) {
    const int balanceBefore = _coins.Core().Balance();  // which this event reports, unlike the others
    _coins.Core().AddFromChest(chest.coins);
    _analytics.SendChestItem(AnalyticsConstants::Coins, balanceBefore, chest.coins);
  }
  // The count is read after the change, so it is the amount the player now has.
  _analytics.SendChestItem(AnalyticsConstants::DefaultBoosterName, boosters.colorHintsCount, chest.hints);
  return chest;
}

}  // namespace Tilvane
