/*
 * Registers the win counter and the tier draw as singles, because the report that Count fills must
 * be the one DoubleLastWin finds later.
 */
#include "Features/Modes/WinCount/WinStatsInstaller.h"

#include "Features/Common/User/UserDataProvider.h"
#include "Features/Economy/Currency/CurrencyService.h"
#include "Features/Meta/League/LeagueService.h"
#include "Features/Modes/WinCount/WinCounter.h"
#include "Features/Modes/WinCount/WinStatsService.h"
#include "Modules/Di/Factory.h"

namespace Tilvane {

void WinStatsInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<WinStatsService>();
  builder.Single<WinCounter>();
}

}  // namespace Tilvane
