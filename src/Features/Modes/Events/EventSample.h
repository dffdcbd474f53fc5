#pragma once

#include <string>
#include <vector>

#include "Features/Modes/Events/EventsSettings.h"

namespace Tilvane {

// The first configured event, for the samples of the screens.
struct EventSample {
  const EventsDataConfigProvider& config;
  const EventsSettings& settings;

  const std::string& Id() const { return config.Config().events.at(0).idTitle; }
  std::string Title() const { return EventsSettings::GetEventNameLocalized(Id()); }
  std::string Picture(int part) const { return settings.GetEventStagePicture(Id(), part); }
};

}  // namespace Tilvane
