#include "Features/Common/Content/LevelsContentSyncer.h"

#include <algorithm>
#include <stdexcept>

#include "Engine/Core/EnumName.h"
#include "Features/Common/Localization/LocalizationGlobal.h"
#include "Modules/Di/Disposable.h"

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

// The first language of a container stands in for one that it lacks.
LevelList ReadShipped(const Engine::Catalog& catalog, const std::string& containerKey) {
  LevelsContainer container;
  Velmora::FromJson(catalog.ReadText(containerKey), container);
  if (container.localLevels.empty()) return {};
  auto texts = std::ranges::find(container.localLevels, LocalizationGlobal::CurrentLocaleUpper(),
                                 &LocalLevelData::localeId);
  if (texts == container.localLevels.end()) texts = container.localLevels.begin();
  return {catalog.ReadText(texts->levelDataRef), catalog.ReadText(texts->levelMapRef)};
}

}  // namespace

std::string LevelsContentSyncer::ContainerKey() const {
  switch (_contentType) {
    case ContentType::Daily: return "DailyLevelsContainer";
    case ContentType::Event: return "EventsLevelsContainer";
    case ContentType::Picture: return "PictureLevelsContainer";
    case ContentType::Default: break;
  }
  const char* const alternative = "LevelsContainerAlternative";
  const bool isAlternative = _sources.levelsChange.IsAlternative() && _sources.catalog.Has(alternative);
  return isAlternative ? alternative : "LevelsContainer";
}

const LevelList& LevelsContentSyncer::Levels() {
  const std::string wanted = LocalizationGlobal::CurrentLocaleUpper() + " " + ContainerKey();
  if (_loadedFor == wanted) return _levels;
  _loadedFor = wanted;
  if (auto stored = _sources.cache.Load(_contentType)) {
    _levels = {std::move(stored->library), stored->map};
    if (_levels.Count() > 0) return _levels;
    _sources.cache.Forget(_contentType);
  }
  return _levels = ReadShipped(_sources.catalog, ContainerKey());
}

LevelInfo LevelsContentSyncer::GetLevelData(int levelNumber) {
  const auto read = [&] {
    const LevelList& levels = Levels();
    return levels.Read(std::clamp(levelNumber, 1, std::max(levels.Count(), 1)) - 1);
  };
  std::optional<LevelInfo> level = read();
  if (!level) {
    _sources.cache.Forget(_contentType);
    _loadedFor.clear();
    level = read();
  }
  if (!level) throw std::runtime_error("There are no levels of the kind " + Engine::NameOf(_contentType));
  return std::move(*level);
}

Engine::Task<bool> LevelsContentSyncer::TryUpdate() {
  if (_isUpdating) co_return false;
  _isUpdating = true;
  const Velmora::Disposable done([this] { _isUpdating = false; });
  try {
    const ContentSaveElement stored = _sources.cache.Load(_contentType).value_or(LevelsContent());
    const auto sent = co_await _sources.remote.Get(_contentType, stored);
    if (!sent) co_return false;
    if (!sent->IsReady()) {
      co_return sent->libraryName == stored.libraryName && sent->mapName == stored.mapName;
    }
    // A text that can't be played must take nobody's place.
    if (!co_await _sources.loop.OnWorker([=] { return LevelList(sent->library, sent->map).IsWhole(); })) {
      throw std::runtime_error(sent->libraryName + " is damaged.");
    }
    // The player may have changed the language meanwhile.
    if (sent->localeId != LocalizationGlobal::CurrentLocaleUpper()) co_return false;
    co_await _sources.cache.Store(_contentType, *sent);
  } catch (...) {
    _sources.logger.Error(std::current_exception(), "New levels can't be used");
    co_return false;
  }
  _loadedFor.clear();
  ContentUpdated();
  co_return true;
}

}  // namespace Tilvane
