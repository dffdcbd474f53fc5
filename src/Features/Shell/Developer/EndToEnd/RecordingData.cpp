/*
 * Loads and saves a recorded test as a group of files that share a stem, and looks up events in
 * the ignoring lists. Load reads the main file as plain text and leaves its parsing to others,
 * while the setup and the lists are decoded at once. Save removes the file of an empty part, and
 * Load reads a missing file as an empty part, so the two agree.
 */
#include "Features/Shell/Developer/EndToEnd/RecordingData.h"

#include "Engine/Core/Files.h"

namespace Velmora::EndToEnd {

namespace fs = std::filesystem;

namespace {

constexpr const char* ConfigsPart = ".configs.json";
constexpr const char* PlayerPart = ".player.json";
constexpr const char* SetupPart = ".setup.json";
constexpr const char* IgnoringPart = ".ignoring.json";

// Only the last extension is replaced: shop.json gives shop.setup.json.
fs::path Beside(fs::path file, const char* part) { return file.replace_extension(part); }

template <class Record>
std::optional<Record> ReadRecord(const fs::path& file) {
  const auto text = Engine::ReadFile(file);
  if (!text) return std::nullopt;
  Record record;
  std::vector<std::string> refused;
  // Anything listed as refused makes the file invalid, even if the rest was read. Only a missing
  // file gives an empty result.
  if (FromJson(*text, record, &refused) && refused.empty()) return record;
  throw std::runtime_error(file.string() + " is not valid.");
}

// Or else the file of an earlier recording would be taken for this one's.
void WriteOrRemove(const fs::path& file, const std::string& text) {
  if (text.empty()) {
    fs::remove(file);
  } else {
    Engine::WriteFileSafely(file, text);
  }
}

}  // namespace

const IgnoringEventData* IgnoringEvents::Find(std::string_view eventName) const {
  const auto found = std::ranges::find(ignoringEventsList, eventName, &IgnoringEventData::eventName);
  return found == ignoringEventsList.end() ? nullptr : &*found;
}

double UnixSecondsOf(const DateTime& localTime) {
  std::chrono::sys_time<Ticks> time(localTime.time.time_since_epoch());
  // Twice, since the first guess may lie on the other side of a change to or from summer time.
  for (int pass = 0; pass < 2; ++pass) time += localTime - DateTime::FromUtc(time);
  return std::chrono::duration<double>(time.time_since_epoch()).count();
}

void RecordingData::Save(const fs::path& file) const {
  // Made absolute first, because a bare file name has an empty parent path.
  fs::create_directories(fs::absolute(file).parent_path());
  WriteOrRemove(file, record);
  WriteOrRemove(Beside(file, ConfigsPart), configs);
  WriteOrRemove(Beside(file, PlayerPart), playerData);
  // The added newline means this text is never empty, so the setup file is always written.
  WriteOrRemove(Beside(file, SetupPart), ToJson(setup) + '\n');
}

ETEStateData ETEStateData::Load(const fs::path& file, InEditorState state) {
  return {.currentState = state,
          .selectedRecording = {.name = file.stem(),
                                .record = Engine::ReadFile(file).value_or(""),
                                .configs = Engine::ReadFile(Beside(file, ConfigsPart)).value_or(""),
                                .playerData = Engine::ReadFile(Beside(file, PlayerPart)).value_or(""),
                                .setup = ReadRecord<RunSetup>(Beside(file, SetupPart)).value_or(RunSetup()),
                                .ignoringEvents = ReadRecord<IgnoringEvents>(Beside(file, IgnoringPart))},
          .globalIgnoringEvents = ReadRecord<IgnoringEvents>(file.parent_path() / "IgnoringEvents.json"),
          .eventsBlackList = ReadRecord<EventsBlackList>(file.parent_path() / "EventsBlackList.json")};
}

}  // namespace Velmora::EndToEnd
