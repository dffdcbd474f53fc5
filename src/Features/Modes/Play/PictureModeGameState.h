/*
 * Declares the overrides through which GameStateBase gets picture levels, with the next level and
 * the id for a restart taken from one proxy.
 */
#pragma once

#include "Features/Modes/PictureLevels/PictureLevelService.h"
#include "Features/Modes/Play/GameStateBase.h"

namespace Tilvane {

// Plays the player's next level of the picture sequence.
class PictureModeGameState : public GameStateBase {
 public:
  PictureModeGameState(Services& services, PictureLevelServiceProxy& pictureLevels)
      : GameStateBase(services), _pictureLevels(pictureLevels) {}

 private:
  std::optional<LevelInfo> GetNextLevelData() override;
  std::unique_ptr<BoardModel> LoadLevel(const LevelInfo& level) override;
  Engine::Task<> RequestLevelRestart() override;

  // Held by reference, so the proxy must outlive this state.
  PictureLevelServiceProxy& _pictureLevels;
};

}  // namespace Tilvane
