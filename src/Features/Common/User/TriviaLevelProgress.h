#pragma once

namespace Tilvane {

// How far the player is in the trivia mode: the number of the level to play next, or 0 without that mode.
class ITriviaLevelProgress {
 public:
  virtual ~ITriviaLevelProgress() = default;
  virtual int TotalLevelProgress() const = 0;
};

class NoTriviaLevelProgress : public ITriviaLevelProgress {
 public:
  int TotalLevelProgress() const override { return 0; }
};

}  // namespace Tilvane
