/*
 * Joins the context of the rules with what only the presentation needs, so that one object carries
 * both halves of a round.
 */
#pragma once

#include "Features/Modes/Trivia/Content/TriviaCategoryStyleSettings.h"
#include "Features/Modes/Trivia/World/TriviaLogicContext.h"

namespace Engine {
class Templates;
}

namespace Tilvane {
class IHapticsService;
class ISfxPlayer;
}  // namespace Tilvane

namespace Tilvane::Trivia {

class TriviaModeGameplayScreen;

// Apart from the style settings, which are held by value, these are references: the objects behind
// them must outlive the context.
struct TriviaViewContext {
  TriviaModeGameplayScreen& Screen;
  Engine::Templates& Templates;
  TriviaCategoryStyleSettings CategoryStyleSettings;
  IHapticsService& HapticProvider;
  ISfxPlayer& SfxPlayer;
};

struct TriviaGameplayContext {
  TriviaLogicContext LogicContext;
  TriviaViewContext ViewContext;
};

}  // namespace Tilvane::Trivia
