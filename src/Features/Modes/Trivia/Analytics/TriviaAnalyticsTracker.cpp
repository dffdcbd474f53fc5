/*
 * Gathers what the analytics senders need for the mode's pause and lose popups, its tutorial steps
 * and a round that ends without a win. The show and action events of one popup share a builder, so
 * both describe it with the same fields. Progress is read at the moment of the call and nothing is
 * kept here. The finish event joins the saved round with the timer, the league, the user's
 * boosters and the settings.
 */
#include "Features/Modes/Trivia/Analytics/TriviaAnalyticsTracker.h"

#include <algorithm>

#include "Features/Common/Analytics/AnalyticsConstants.h"
#include "Features/Common/Localization/LocalizationGlobal.h"

namespace Tilvane::Trivia {

namespace Words = AnalyticsConstants;

namespace {

// The level number keeps counting through the random levels: with a totalLevelProgressIndex of 10
// and three random levels completed in a row it is 11 + 3 = 14.
PopupEvent Popup(const char* name, const char* type, const TriviaProgressDataProvider& progress) {
  return {.name = name,
          .placement = Words::TriviaKey,
          .type = type,
          .levelType = AnalyticsLevelType::trivia,
          .levelNum = progress.GetTotalLevelCompleted()};
}

PopupEvent PausePopup(const TriviaProgressDataProvider& progress) {
  return Popup("pause", Words::ActionClickKey, progress);
}

PopupEvent LosePopup(const TriviaProgressDataProvider& progress) {
  return Popup(Words::OutOfLivesKey, Words::AutoKey, progress);
}

// Zero marks a level played in the normal order. Level numbers are an index plus one, so a random
// level with index 0 is sent as 1.
int RandomLevelNum(const TriviaProgressDataProvider& progress) {
  return progress.IsRandomLevel() ? progress.CurrentLevelNumber() : 0;
}

}  // namespace

void TriviaAnalyticsTracker::SendPausePopupShow() const { popups.SendPopupShowEvent(PausePopup(progress)); }

void TriviaAnalyticsTracker::SendPausePopupAction(const std::string& action) const {
  popups.SendPopupActionEvent(PausePopup(progress), action);
}

void TriviaAnalyticsTracker::SendLosePopupShow() const { popups.SendPopupShowEvent(LosePopup(progress)); }

void TriviaAnalyticsTracker::SendLosePopupAction(const std::string& action) const {
  popups.SendPopupActionEvent(LosePopup(progress), action);
}

void TriviaAnalyticsTracker::SendLevelFinishEvent(const std::string& result, const std::string& reason,
                                                  const ITriviaTimerController& timer) const {
  const TriviaLevelSaveDelta& round = progress.LevelSaveDelta();
  // Only open cards count. Of six cards with one completed, three active and two hidden, this
  // gives 3, while the categories field gets 6.
  const auto openCards = std::ranges::count(round.categories, TriviaCategoryState::Active,
                                            &TriviaCategorySaveDelta::categoryState);
  // The round must still be in the progress record here, as dropping it first would empty the card
  // counts and the hints used. Without a saved round the lives come from the settings.
  levels.SendFinishLevelEvent(
      {.level = {.levelType = AnalyticsLevelType::trivia,
                 .placement = Words::TriviaKey,
                 .levelStatus =
                     progress.IsLevelContinue() ? AnalyticLevelStatus::Continue : AnalyticLevelStatus::New,
                 .levelId = std::to_string(progress.CurrentLevelNumber()),
                 .levelNum = progress.GetTotalLevelCompleted(),
                 .randomLevelNum = RandomLevelNum(progress),
                 .hintsAmount = user.UserData().boosterData->colorHintsCount,
                 .levelAttempt = progress.LevelAttemptAmount(),
                 .categories = static_cast<int>(round.categories.size()),
                 .categoriesAvailable = static_cast<int>(openCards),
                 .isLeagueActive = league.IsActive(),
                 .leagueName = league.CurrentLeagueName(),
                 .leagueStars = league.StarsAmount()},
       .timeLeft = 0,
       .hintsUse = round.gameState.hintsUsed,
       .secCount = timer.WholeSeconds(),
       .result = result,
       .reason = reason,
       .adsRemoved = noAds.IsActive(),
       .localeName = LocalizationGlobal::CurrentLocaleUpper(),
       .lives = progress.HasSavedProgress() ? round.gameState.healthAmount : settings.TriviaHealthAmount()});
}

// Sends the number of the level being played, not the growing total that the popups send.
void TriviaAnalyticsTracker::SendTutorialStepEvent(int tutorialStep, int secCount) const {
  tutorials.SendTutorialEvent(progress.CurrentLevelNumber(), Words::TriviaKey, RandomLevelNum(progress),
                              tutorialStep, TutorialType::Trivia, secCount);
}

}  // namespace Tilvane::Trivia
