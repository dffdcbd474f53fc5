#pragma once

namespace Tilvane {

// How far the player is in the trivia mode.
class ITriviaLevelProgress {
 public:
  virtual ~ITriviaLevelProgress() = default;
  virtual int TotalLevelProgress() const = 0;  // the number of the furthest level reached
  virtual int CurrentLevelIndex() const = 0;   // of the level to play next, which may be a repeated one
};

}  // namespace Tilvane
