/*
 * Reads the daily levels' container from the catalogue and passes its last date to the clock
 * wrapper. A date that can't be parsed as yyyy-MM-dd is reported on the console, and the clock is
 * not told anything.
 */
#include "Features/Common/Content/DailyRangeInitializer.h"

#include "Engine/Core/Console.h"
#include "Features/Common/Content/LevelsContainer.h"
#include "Modules/Clock/DateTimeWrapper.h"

namespace Tilvane {

void DailyRangeInitializer::Initialize() {
  LevelsContainer container;
  Velmora::FromJson(_catalog.ReadText(DailyLevelsContainerKey), container);
  if (const auto lastDate = Velmora::ParseDateTime(container.lastDate, "yyyy-MM-dd")) {
    Velmora::DateTimeWrapper::SetLatestAvailableDailyDate(*lastDate);
  } else {
    Engine::Console::Write(Engine::ConsoleLevel::Error, "The daily levels don't name their last date.");
  }
}

}  // namespace Tilvane
