/*
 * Reads the shipped levels of one kind from the catalog when they are first needed and keeps them
 * for one locale. Both public calls go through Levels, which compares the locale each time, so a
 * change of language takes effect at the next call without any notification.
 */
#include "Features/Content/LevelsContentSyncer.h"

#include <algorithm>
#include <array>
#include <stdexcept>

#include "Engine/Core/EnumName.h"
#include "Features/Localization/LocalizationGlobal.h"

namespace Tilvane {

namespace {

// Where the shipped levels of a kind lie, language by language.
struct LocalLevelData {
  std::string localeId;  // "EN"
  std::string levelDataRef;
  std::string levelMapRef;

  void Fields(auto& field) {
    field("LocaleId", localeId);
    field("LevelDataRef", levelDataRef);
    field("LevelMapRef", levelMapRef);
  }
};
struct LevelsContainer {
  std::vector<LocalLevelData> localLevels;

  void Fields(auto& field) { field("LocalLevels", localLevels); }
};

// In the order of ContentType.
constexpr std::array ContainerKeys{"LevelsContainer", "DailyLevelsContainer", "EventsLevelsContainer",
                                   "PictureLevelsContainer"};

// The container's first language stands in for one that it lacks.
LevelList ReadShipped(const Engine::Catalog& catalog, const std::string& containerKey,
                      const std::string& locale) {
  LevelsContainer container;
  Velmora::FromJson(catalog.ReadText(containerKey), container);
  if (container.localLevels.empty()) return {};
  auto texts = std::ranges::find(container.localLevels, locale, &LocalLevelData::localeId);
  if (texts == container.localLevels.end()) texts = container.localLevels.begin();
  return {catalog.ReadText(texts->levelDataRef), catalog.ReadText(texts->levelMapRef)};
}

}  // namespace

// The reference is to the cached list, whose content is replaced when a later call finds another
// locale.
const LevelList& LevelsContentSyncer::Levels() {
  if (_locale != LocalizationGlobal::CurrentLocaleUpper()) {
    _locale = LocalizationGlobal::CurrentLocaleUpper();
    _levels = ReadShipped(_catalog, ContainerKeys[static_cast<std::size_t>(_contentType)], _locale);
  }
  return _levels;
}

LevelInfo LevelsContentSyncer::GetLevelData(int levelNumber) {
  const LevelList& levels = Levels();
  // Of 50 levels, number 0 reads index 0, 48 reads 47 and 60 reads 49. With no levels the upper
  // bound is still 1, since clamp needs bounds in order, and the check below handles the missing
  // level.
  auto level = levels.Read(std::clamp(levelNumber, 1, std::max(levels.Count(), 1)) - 1);
  if (!level) throw std::runtime_error("There is no level of the kind " + Engine::NameOf(_contentType) + ".");
  return std::move(*level);
}

}  // namespace Tilvane
