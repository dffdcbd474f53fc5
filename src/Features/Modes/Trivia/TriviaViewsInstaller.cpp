/*
 * Registers the view types of the trivia mode with the container, one BindView call for each type,
 * so that the mode's screen, cards, tiles and popups are bound in one place.
 */
#include "Features/Modes/Trivia/TriviaViewsInstaller.h"

#include "Features/Common/Screens/View.h"
#include "Features/Modes/Trivia/Views/TickSystemManager.h"
#include "Features/Modes/Trivia/Views/TriviaModeCategoryView.h"
#include "Features/Modes/Trivia/Views/TriviaModeGameplayScreen.h"
#include "Features/Modes/Trivia/Views/TriviaModeTileView.h"
#include "Features/Modes/Trivia/Views/TriviaPopups.h"

namespace Tilvane {

void TriviaViewsInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  using namespace Trivia;
  // The list is alphabetical, which makes a missing type easy to spot. The names resolve through
  // the using directive above, since the views live in the nested Trivia namespace.
  BindView<TickSystemManager>(builder);
  BindView<TriviaAdBreakView>(builder);
  BindView<TriviaCheatView>(builder);
  BindView<TriviaLostPopup>(builder);
  BindView<TriviaModeCategoryContainerView>(builder);
  BindView<TriviaModeCategoryView>(builder);
  BindView<TriviaModeGameplayScreen>(builder);
  BindView<TriviaModeHealthBar>(builder);
  BindView<TriviaModeHealthView>(builder);
  BindView<TriviaModeLevelInfo>(builder);
  BindView<TriviaModeProgressBar>(builder);
  BindView<TriviaModeResourceButtonPanel>(builder);
  BindView<TriviaModeTileContainerView>(builder);
  BindView<TriviaModeTileView>(builder);
  BindView<TriviaTutorialPopup>(builder);
  BindView<TriviaWinPopup>(builder);
}

}  // namespace Tilvane
