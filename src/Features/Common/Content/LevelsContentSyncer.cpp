#include "Features/Common/Content/LevelsContentSyncer.h"

#include <algorithm>
#include <stdexcept>

#include "Engine/Core/EnumName.h"
#include "Features/Common/Localization/LocalizationGlobal.h"

namespace Tilvane {

namespace {

// The backend leaves out a text that the device has already.
void Complete(LevelsContent& sent, const LevelsContent& stored) {
  const bool hasLibrary = sent.libraryName == stored.libraryName && sent.libraryHash == stored.libraryHash;
  const bool hasMap = sent.mapName == stored.mapName && sent.mapHash == stored.mapHash;
  if (sent.library.empty() && hasLibrary) sent.library = stored.library;
  if (sent.map.empty() && hasMap) sent.map = stored.map;
}

}  // namespace

// Whether the levels are of use to the player now: in the language and of the sequence that is played.
bool LevelsContentSyncer::Validate(const ContentSaveElement& content) const {
  if (_contentType == ContentType::Default && _sources.remote.IsOfOtherSequence(content)) return false;
  const std::string& locale = LocalizationGlobal::CurrentLocaleUpper();
  if (content.localeId == locale) return true;
  _sources.logger.Warning("LevelsContentSyncer-{0} levels validation failed because of locales {1}-{2}",
                          Engine::NameOf(_contentType), content.localeId, locale);
  return false;
}

const LevelList& LevelsContentSyncer::Levels() {
  const std::string wanted = LocalizationGlobal::CurrentLocaleUpper() + " " +
                             _sources.builtin.GetCatalogueKey(_contentType) + _eventId;
  if (_loadedFor == wanted) return _levels;
  _loadedFor = wanted;
  auto stored = LoadStored();
  const bool isStored = stored.has_value();
  Apply(isStored ? std::move(*stored) : _sources.builtin.Get(_contentType, _eventId), isStored);
  if (isStored && _levels.Count() == 0) DropStored();
  if (_isStored && !_eventId.empty()) PreferSelectedEvent();
  // The game can't start without these, so "try again" must read them again.
  if (_contentType == ContentType::Default && _levels.Count() == 0) _loadedFor.clear();
  return _levels;
}

std::optional<LevelsContent> LevelsContentSyncer::LoadStored() {
  const ContentSaveElement meta = _sources.cache.GetCachedMeta(_contentType);
  return meta.IsValid() && Validate(meta) ? _sources.cache.Load(_contentType) : std::nullopt;
}

// The next event's levels may be sent before the last one has ended, and stay when it begins.
void LevelsContentSyncer::PreferSelectedEvent() {
  const auto first = _levels.Read(0);
  if (first && first->themeName == _eventId) return;
  LevelsContent shipped = _sources.builtin.Get(_contentType, _eventId);
  if (shipped.IsReady()) Apply(std::move(shipped), false);
}

int LevelsContentSyncer::Revision() {
  Levels();
  return _revision;
}

void LevelsContentSyncer::Apply(LevelsContent content, bool isStored) {
  ++_revision;
  _levels = {std::move(content.library), content.map};
  _locale = content.localeId;
  _isStored = isStored;
  // The maps of the other kinds repeat their levels.
  if (_contentType == ContentType::Default && _levels.LibraryCount() != _levels.MapCount()) {
    _sources.logger.Warning(
        "LevelsConverterHandler library.Length != map.Length, library.Length: {0}, map.Length: {1}",
        _levels.LibraryCount(), _levels.MapCount());
  }
  for (const std::string& id : _levels.MissingIds()) {
    _sources.logger.Warning("Level with id {0} not found in library", id);
  }
}

void LevelsContentSyncer::DropStored() {
  _sources.logger.Error("LevelsContentSyncer-{0} stored levels are damaged, using the shipped ones",
                        Engine::NameOf(_contentType));
  _sources.cache.Forget(_contentType);
  Apply(_sources.builtin.Get(_contentType, _eventId), false);
}

LevelInfo LevelsContentSyncer::GetLevelData(int levelNumber) {
  const LevelList& levels = Levels();
  const auto read = [&] { return levels.Read(std::clamp(levelNumber, 1, std::max(levels.Count(), 1)) - 1); };
  std::optional<LevelInfo> level = read();
  if (_isStored && !(level && level->IsSound())) {
    DropStored();
    level = read();
  }
  if (levels.Count() == 0) throw std::runtime_error("LevelsConverterHandler _sortedLevels is empty");
  if (!level) throw std::runtime_error("The shipped level " + std::to_string(levelNumber) + " is damaged.");
  level->locale = _locale;
  if (!_isStored && !_eventId.empty()) level->themeName = _eventId;  // the same levels return every year
  return std::move(*level);
}

Engine::Task<bool> LevelsContentSyncer::TryUpdate() {
  try {
    const LevelsContent stored = LoadStored().value_or(LevelsContent());
    auto sent = co_await _sources.remote.Get(_contentType, stored);
    if (!sent) co_return false;
    if (sent->library.empty() && sent->map.empty()) {
      co_return sent->libraryName == stored.libraryName && sent->mapName == stored.mapName;
    }
    Complete(*sent, stored);
    if (!sent->IsReady()) {
      _sources.logger.Error("Failed to update content");
      co_return false;
    }
    // An unplayable download must not replace the current levels.
    if (!co_await _sources.loop.OnWorker([=] { return LevelList(sent->library, sent->map).IsWhole(); })) {
      throw std::runtime_error(sent->libraryName + " is damaged.");
    }
    // The player may have changed the language or the sequence meanwhile.
    if (!Validate(*sent) || !co_await _sources.cache.Store(_contentType, *sent)) co_return false;
  } catch (...) {
    _sources.logger.Error(std::current_exception(), "New levels can't be used");
    co_return false;
  }
  _loadedFor.clear();
  ContentUpdated();
  co_return true;
}

}  // namespace Tilvane
