#include "Features/Common/User/UserDataProvider.h"
#include "Features/Meta/League/LeaguePersistent.h"
#include "Features/Meta/League/LeagueService.h"
#include "Opening.h"

// The game code from a request for the league to the end of its fade-in, with all
// fifty rows; the limit is 50 ms.

namespace Tilvane {
namespace {

void FirstOpeningOfTheLeague(benchmark::State& state) {
  for (auto _ : state) {
    Opening opening;
    // Without the tutorial, and without the loading phase of a week that has just been set up.
    Record::LeagueData& league = opening.Get<UserDataProvider>().UserData().leagueData;
    league.hasShownTutorial = true;
    Engine::TaskScope setUp;
    setUp.Start(opening.Get<LeaguePersistent>().InitializeNextLeagueIfNeeded());
    opening.TheGame().Loop().Advance(0.1);
    league.requiredLoadingScreen = false;

    opening.Measure(state, opening.Get<LeagueService>().ShowLeagueScreen("main"), [&] {
      const Engine::SceneObject* screen = opening.TheGame().Scene().Root().FindBelow("LeagueScreen");
      return screen && screen->GetGroup().alpha == 1;
    });
  }
}
BENCHMARK(FirstOpeningOfTheLeague)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(5);

}  // namespace
}  // namespace Tilvane
