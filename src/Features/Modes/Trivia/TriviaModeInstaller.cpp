#include "Features/Modes/Trivia/TriviaModeInstaller.h"

#include "Features/Modes/Trivia/Content/TriviaLevelContainer.h"
#include "Features/Modes/Trivia/Progress/TriviaProgressDataProvider.h"

namespace Tilvane {

// The state and its helpers are created for each entry and need no registration.
void TriviaModeInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<Trivia::TriviaProgressDataProvider>()
      .As<Trivia::TriviaProgressDataProvider, ITriviaLevelProgress>();
  builder.Single<Trivia::TriviaLevelContainer>();
}

}  // namespace Tilvane
