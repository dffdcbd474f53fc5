/*
 * Turns a kind of levels into a catalogue key, parses the container found there and narrows it to
 * one entry, first by theme and then by language. That entry's two references lead to the library
 * and map texts. A failure travels back as a content that is not ready, so callers check IsReady
 * before use. The class keeps no result between calls, so a changed language or sequence takes
 * effect at the next Get.
 */
#include "Features/Common/Content/LevelsBuiltinHandler.h"

#include <algorithm>

#include "Features/Common/Content/EventTheme.h"
#include "Features/Common/Content/LevelsContainer.h"
#include "Features/Common/Localization/LocalizationGlobal.h"

namespace Tilvane {

namespace {
constexpr const char* AlternativeKey = "LevelsContainerAlternative";
}

std::string LevelsBuiltinHandler::GetCatalogueKey(ContentType contentType) const {
  switch (contentType) {
    case ContentType::Daily: return DailyLevelsContainerKey;
    case ContentType::Event: return "EventsLevelsContainer";
    case ContentType::Picture: return "PictureLevelsContainer";
    case ContentType::Default: break;
  }
  // The alternative container counts only if the catalogue has it; otherwise a player of the
  // alternative sequence gets the ordinary one, and Get logs that.
  return _levelsChange.IsAlternative() && _catalog.Has(AlternativeKey) ? AlternativeKey : "LevelsContainer";
}

LevelsContent LevelsBuiltinHandler::Get(ContentType contentType, std::string_view eventId) const {
  const std::string key = GetCatalogueKey(contentType);
  if (contentType == ContentType::Default && _levelsChange.IsAlternative() && key != AlternativeKey) {
    _logger.Error("LevelsBuiltinHandler couldn't validate default builtin content with key: {0}",
                  AlternativeKey);
  }
  LevelsContent content = LoadFromCatalogue(key, ThemeOfEvent(eventId));
  if (!content.IsReady()) _logger.Error("LevelsBuiltinHandler failed fully, returning null, {0}", key);
  return content;
}

LevelsContent LevelsBuiltinHandler::LoadFromCatalogue(const std::string& key, std::string_view theme) const {
  LevelsContainer container;
  if (!Velmora::FromJson(_catalog.ReadText(key), container)) {
    _logger.Error("Failed to load from addressable: {0}", key);
    return {};
  }
  // The theme goes first and must match exactly, so the language fallback below can't pick levels
  // of another theme.
  std::erase_if(container.localLevels, [&](const LocalLevelData& data) { return data.theme != theme; });
  const std::string& locale = LocalizationGlobal::CurrentLocaleUpper();
  auto entry = std::ranges::find(container.localLevels, locale, &LocalLevelData::localeId);
  if (entry == container.localLevels.end()) {
    _logger.Warning("LevelsBuiltinHandler Failed to load levels for locale: {0}", locale);
    // In an empty container begin() is also end(), so the emptiness check has to come before entry
    // is dereferenced.
    entry = container.localLevels.begin();
  }
  if (container.localLevels.empty()) {
    _logger.Error("LevelsBuiltinHandler Failed to load any locale levels");
    return {};
  }
  if (entry->levelDataRef.empty()) {
    _logger.Error("LevelsBuiltinHandler Failed to load parts of locale levels {0}", locale);
    return {};
  }
  // localeId comes from the entry, not from the request: a player of "FR" who falls back to an
  // "EN" entry gets content marked "EN".
  LevelsContent content{{.localeId = entry->localeId},
                        _catalog.ReadText(entry->levelDataRef),
                        _catalog.ReadText(entry->levelMapRef)};
  if (!content.IsReady()) _logger.Error("LevelsBuiltinHandler Failed to refs of locale levels {0}", locale);
  return content;
}

}  // namespace Tilvane
