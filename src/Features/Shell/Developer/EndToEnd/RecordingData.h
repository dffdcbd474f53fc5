#pragma once

#include <filesystem>

#include "Modules/Records/Codec.h"

namespace Velmora::EndToEnd {

// An event that a replay may miss, or may hear with other parameters.
struct IgnoringEventData {
  std::string eventName;
  bool isIgnoreAnalyticsType = true;         // it matches whichever services it was sent to
  std::vector<std::string> parameters = {};  // not compared; if there are none, no parameter is
  RECORD_FIELDS(eventName, isIgnoreAnalyticsType, parameters)
};

struct IgnoringEvents {
  std::vector<IgnoringEventData> ignoringEventsList;
  RECORD_FIELDS(ignoringEventsList)

  const IgnoringEventData* Find(std::string_view eventName) const;  // the first
};

// The names of events that are not recorded.
struct EventsBlackList {
  std::vector<std::string> ignoringEventsList;
  RECORD_FIELDS(ignoringEventsList)
};

// What a run is given in place of the machine's own.
struct RunSetup {
  DateTime date;  // local time of the start
  int seed = 1;
  std::string language = "en";  // of the device
  RECORD_FIELDS(date, seed, language)
};

// Seconds since 1970 in UTC.
double UnixSecondsOf(const DateTime& localTime);

// One recorded test. It is kept in NAME.json and the files beside it.
struct RecordingData {
  std::string name;
  std::string record;                            // NAME.json
  std::string configs;                           // NAME.configs.json; empty for the built-in configuration
  std::string playerData;                        // NAME.player.json; empty for a new player
  RunSetup setup;                                // NAME.setup.json
  std::optional<IgnoringEvents> ignoringEvents;  // NAME.ignoring.json

  // All but the ignoring list, which is written by hand.
  void Save(const std::filesystem::path& file) const;
};

enum class InEditorState { Recording, Playing, None };

// What the harness is to do in this run.
struct ETEStateData {
  InEditorState currentState = InEditorState::None;
  RecordingData selectedRecording;
  // For all recordings of a folder.
  std::optional<IgnoringEvents> globalIgnoringEvents = {};  // IgnoringEvents.json
  std::optional<EventsBlackList> eventsBlackList = {};      // EventsBlackList.json

  // A missing file leaves its part empty. Throws when a list or the setup is not valid.
  static ETEStateData Load(const std::filesystem::path& file, InEditorState state);
};

}  // namespace Velmora::EndToEnd
