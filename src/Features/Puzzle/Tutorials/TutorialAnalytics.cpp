/*
 * Turns a step of a tutorial into one analytics event. Each public method picks a type name and a
 * level number, and Send adds the screen key and the random level number. The first two read the
 * time from the player's record, while the others get the seconds from the caller.
 */
#include "Features/Puzzle/Tutorials/TutorialAnalytics.h"

namespace Tilvane {

void TutorialAnalytics::SendFirstTutorialStep(int step, bool isTextLevel) const {
  Send(isTextLevel ? TutorialType::TextLevel : TutorialType::Standard, user.LevelNum(), step,
       user.TutorialTime());
}

void TutorialAnalytics::SendSecondTutorialStep(int step, bool isTextLevel) const {
  Send(isTextLevel ? TutorialType::ExtraTextLevel : TutorialType::Extra, user.LevelNum(), step,
       user.TutorialTime());
}

void TutorialAnalytics::SendCipherWordsStep(int step, int secCount, CipherWordsType cipherType) const {
  // Whatever is not an anagram counts as "blanks", including a cipher type added later.
  Send(cipherType == CipherWordsType::Anagram ? "anagram" : "blanks", user.CompletedLevelCount(), step,
       secCount);
}

void TutorialAnalytics::SendDoubleSidedStep(int step, int secCount) const {
  Send("double_sided", user.CompletedLevelCount(), step, secCount);
}

void TutorialAnalytics::SendPictureStep(int step, int secCount, LevelType levelType) const {
  Send("picture", user.GetLevelNumberByType(levelType), step, secCount);
}

void TutorialAnalytics::Send(const char* tutorialType, int levelNumber, int step, int secCount) const {
  sender.SendTutorialEvent(levelNumber, AnalyticsConstants::GameScreenKey, user.RandomLevelNum(), step,
                           tutorialType, secCount);
}

}  // namespace Tilvane
