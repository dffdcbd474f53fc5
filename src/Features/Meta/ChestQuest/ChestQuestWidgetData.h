/*
 * Carries the quest's end and key counts to its button.
 */
#pragma once

#include "Modules/Clock/DateTime.h"

namespace Tilvane {

struct ChestQuestWidgetData {
  Velmora::DateTime endDate;
  int savedKeys = 0;
  int goalKeys = 0;
};

}  // namespace Tilvane
