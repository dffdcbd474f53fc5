#pragma once

#include <cstddef>
#include <optional>

#include "Features/Modes/Trivia/Content/TriviaLevelConfig.h"
#include "Features/Modes/Trivia/World/TriviaLevelSaveDelta.h"

namespace Tilvane::Trivia {

struct TriviaLogicWorld;

namespace TriviaLevelStateHandler {

TriviaLevelSaveDelta CreateSaveFromState(const TriviaLogicWorld& world);

// A save may have been made between two steps of a drop, or be damaged. This keeps its placed words, hearts,
// hints used, colours and usable places, and derives the rest from the level. The result is empty when the
// save is of another level or language, or of a round that is over.
std::optional<TriviaLevelSaveDelta> FitSaveToLevel(const TriviaLevelSaveDelta& save,
                                                   const TriviaLevelConfig& level,
                                                   std::uint16_t maxHealthAmount,
                                                   std::size_t styleSettingAmount);

}  // namespace TriviaLevelStateHandler

}  // namespace Tilvane::Trivia
