/*
 * Reads the trivia content from the catalog as JSON. Levels take two steps: an index lists the
 * locales, and the matching entry gives the address of the level list to read next. Nothing is
 * cached here, so each call reads and parses again. Missing levels are logged and give an empty
 * list, while missing or malformed card colours throw.
 */
#include "Features/Modes/Trivia/Content/TriviaLevelContainer.h"

#include <algorithm>
#include <charconv>
#include <stdexcept>

#include "Features/Common/Logging/Logger.h"
#include "Features/Modes/Trivia/TriviaModeConstants.h"
#include "Modules/Records/Codec.h"

namespace Tilvane::Trivia {

namespace {

struct ContainerFile {
  std::vector<TriviaLevelContainerData> _levelData;
  RECORD_FIELDS(_levelData)
};

struct StyleFile {
  struct Style {
    std::string _mainColor, _containerColor, _borderColor;
    RECORD_FIELDS(_mainColor, _containerColor, _borderColor)
  };
  std::vector<Style> _categoryStyleSettings;
  RECORD_FIELDS(_categoryStyleSettings)
};

// "#12787A"
Engine::Color ParseColor(const std::string& text) {
  std::uint32_t rgb = 0;
  const char* const end = text.data() + text.size();
  // The length is checked first, so front() is not reached with an empty text. The parser must
  // also stop exactly at the end: "#12787G" has the right length but stops at the G and is
  // refused.
  if (text.size() != 7 || text.front() != '#' || std::from_chars(text.data() + 1, end, rgb, 16).ptr != end) {
    throw std::runtime_error("The trivia card colour \"" + text + "\" is not valid.");
  }
  return Engine::Color::Hex(rgb);
}

}  // namespace

std::vector<TriviaLevelContainerData> TriviaLevelContainer::LevelData() const {
  ContainerFile file;
  Velmora::FromJson(_catalog.ReadText(TriviaModeConstants::TriviaLevelDataKey), file);
  // A member of a local is not moved on return by itself, so without the move the whole list would
  // be copied.
  return std::move(file._levelData);
}

// The match is exact, case included. It shows that the index has an entry, not that its list holds
// levels.
bool TriviaLevelContainer::HasLocale(const std::string& localeId) const {
  return std::ranges::count(LevelData(), localeId, &TriviaLevelContainerData::LocaleId) > 0;
}

TriviaLevelConfigList TriviaLevelContainer::GetTriviaLevelContainerData(const std::string& localeId) const {
  Velmora::ILogger& logger = Logger();
  const std::vector<TriviaLevelContainerData> locales = LevelData();
  const auto locale = std::ranges::find(locales, localeId, &TriviaLevelContainerData::LocaleId);
  TriviaLevelConfigList list;
  if (locale == locales.end()) {
    logger.Error("Local level data for locale {0} not found, {1}", localeId,
                 TriviaModeConstants::TriviaLevelDataKey);
  } else {
    Velmora::FromJson(_catalog.ReadText(locale->LevelDataList), list);
  }
  // An unknown locale gets here with an empty list too, so it logs both errors.
  if (list.Levels.empty()) logger.Error("Failed to load level data from {0} locale!", localeId);
  return list;
}

TriviaCategoryStyleSettings TriviaLevelContainer::LoadStyleSettings() const {
  StyleFile file;
  Velmora::FromJson(_catalog.ReadText(TriviaModeConstants::TriviaModeCategoryStyleSettings), file);
  if (file._categoryStyleSettings.empty()) throw std::runtime_error("The trivia card colours are missing.");
  TriviaCategoryStyleSettings settings;
  // The names bind by position, so they must follow the order in which Style declares its members.
  for (const auto& [main, container, border] : file._categoryStyleSettings) {
    settings.CategoryStyleSettings.push_back({ParseColor(main), ParseColor(container), ParseColor(border)});
  }
  return settings;
}

}  // namespace Tilvane::Trivia
