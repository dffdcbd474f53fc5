#include "Fuzz/ExtremeNumbers.h"

#include <iostream>
#include <nlohmann/json.hpp>
#include <regex>
#include <set>
#include <unistd.h>

#include "Support/LifePlayer.h"
#include "Support/SavedFiles.h"

namespace Tilvane {
namespace {

using Json = nlohmann::ordered_json;

constexpr int FirstLevel = 60;
constexpr unsigned HangSeconds = 60;

struct Save {
  std::string date;
  SavedFiles files;
};

struct Case {
  const Save* save;
  std::filesystem::path file;
  std::string path{};  // of a value, or of a record whose whole numbers all change
  Json value{};

  std::string Place() const { return file.filename().string() + path; }

  SavedFiles Files() const {
    SavedFiles files = save->files;
    Json json = Json::parse(files[file]);
    Json& place = json[Json::json_pointer(path)];
    // A value iterates over itself.
    for (Json& item : place) {
      if (&item == &place || item.is_number_integer()) item = value;
    }
    files[file] = json.dump();
    return files;
  }
};

// Empty for what is not a number, a date or a record with several numbers.
Json ExtremesFor(const Json& value) {
  static const std::regex date(R"(\d{4}-\d\d-\d\dT.*)"), day(R"(\d{8})"), number(R"(-?\d+)");
  using Wide = std::numeric_limits<std::int64_t>;
  if (value.is_object() && std::ranges::count_if(value, &Json::is_number_integer) > 1)
    return {INT_MAX, INT_MIN};
  if (value.is_number_float()) return {3e38, -3e38, -1.0};
  if (value.is_number()) {
    const bool isWide = !std::in_range<int>(value.get<std::int64_t>());
    return isWide ? Json{Wide::max(), Wide::min(), -1} : Json{INT_MAX, INT_MIN, -1};
  }
  const std::string text = value.is_string() ? value.get<std::string>() : "";
  if (std::regex_match(text, date)) return {"9999-12-31T23:59:59.9999999Z", "0001-01-01T00:00:01+14:00"};
  if (std::regex_match(text, day)) return {"31129999", "01010001"};
  if (std::regex_match(text, number))
    return {std::to_string(Wide::max()), std::to_string(Wide::min()), std::to_string(INT_MAX), "-1"};
  return Json::array();
}

class Sweep {
 public:
  // A quest and a race never run together, and results wait only after their week, so there are three saves.
  Sweep() {
    _player.User().UpdateLevelId(FirstLevel);
    _quest = PlayAndSave("2026-11-12");
    _race = PlayAndSave("2026-11-13");
    _results = LaunchAndSave("2026-11-17");
    AddCases(_quest, "chest");
    AddCases(_race);
    AddCases(_results);
  }

  const std::vector<Case>& Cases() const { return _cases; }

  // Throws when the player is stuck.
  void Try(const Case& it) {
    _player.Quit();
    RestoreFiles(_player.DataFolder(), it.Files());
    _player.SetDate(it.save->date + " 13:00");
    _player.Launch();
    _player.GoToMenu();
    _player.LookAround();
    _player.Buy("coins_200");
    TryModeOf(it.Place());
    _player.PlayLevels(1);
    // The league's week, the race, the quest and the streak end.
    _player.SkipTime(std::chrono::days(8));
    _player.Launch();
    _player.GoToMenu();
  }

 private:
  Save PlayAndSave(const std::string& date) {
    _player.SetDate(date + " 10:00");
    _player.Launch();
    _player.GoToMenu();
    _player.PlayLevels(2);
    _player.PlayPictureLevel();
    _player.PlayTrivia();
    _player.PlayEvent(1);
    _player.WatchShopVideo();
    _player.AbandonEveryKindOfLevel();
    _player.Quit();
    return {date, ReadFiles(_player.DataFolder())};
  }

  Save LaunchAndSave(const std::string& date) {
    _player.SetDate(date + " 10:00");
    _player.Launch();
    _player.Pilot().Pass(3);
    _player.Quit();
    return {date, ReadFiles(_player.DataFolder())};
  }

  void AddCases(const Save& save, std::string_view filePrefix = "") {
    for (const auto& [file, text] : save.files) {
      if (!file.filename().string().starts_with(filePrefix) || file.extension() == ".bak") continue;
      AddCases({&save, file}, Json::parse(text, nullptr, false));
    }
  }

  // The first and the last item of a list stand for all, and the first entry of a table by number or day.
  void AddCases(const Case& at, const Json& json) {
    static const std::regex entry(R"(\d+)");
    if (const Json extremes = ExtremesFor(json); !extremes.empty() && _seen.insert(at.Place()).second) {
      for (const Json& extreme : extremes) _cases.push_back({at.save, at.file, at.path, extreme});
    }
    if (!json.is_structured()) return;
    for (std::size_t index = 0; const auto& [key, item] : json.items()) {
      const bool standsForAll = index == 0 || (json.is_array() && index == json.size() - 1);
      ++index;
      if (standsForAll || !std::regex_match(key, entry))
        AddCases({at.save, at.file, at.path + "/" + key}, item);
    }
  }

  // A mode may refuse a level whose record makes no sense, as long as the rest of the game goes on.
  void TryModeOf(const std::string& place) {
    try {
      if (place.contains("daily_data")) _player.PlayDailyPuzzle();
      if (place.contains("picture_levels_data")) _player.PlayPictureLevel();
      if (place.contains("event_data")) _player.PlayEvent(1);
      if (place.contains("trivia")) _player.PlayTrivia();
      if (place.contains("currency") || place.contains("ads_data")) _player.WatchShopVideo();
    } catch (const std::exception& refusal) {
      std::cerr << "  not played: " << refusal.what() << std::endl;
      _player.GoToMenu();
    }
  }

  LifePlayer _player{{.date = "2026-11-12 09:00"}};
  Save _quest, _race, _results;
  std::set<std::string> _seen;
  std::vector<Case> _cases;
};

}  // namespace
}  // namespace Tilvane

bool TryExtremeNumbers(int first, int runs, const char* wanted) {
  Tilvane::Sweep sweep;
  const auto& cases = sweep.Cases();
  bool isSound = true;
  for (int seed = first; seed <= std::ssize(cases) && seed - first < runs; ++seed) {
    const auto& it = cases[seed - 1];
    if (!it.Place().contains(wanted)) continue;
    std::cerr << "FUZZ_SEED=" << seed << " of " << cases.size() << ' ' << it.Place() << '=' << it.value
              << std::endl;
    alarm(Tilvane::HangSeconds);
    try {
      sweep.Try(it);
    } catch (const std::exception& stuck) {
      std::cerr << "  stuck: " << stuck.what() << std::endl;
      isSound = false;
    }
  }
  alarm(0);
  return isSound;
}
