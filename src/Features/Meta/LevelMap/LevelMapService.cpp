/*
 * Loads the strip of level signs and works out what each sign shows. InitializeLevelMapView loads
 * the strip under the given parent, and Fill then loads the looks and has SignOf build one sign
 * for each place, with the current level in the middle. KindOf tells what is special about a
 * level, and GetLevelType turns that and the locked state into the type under which a look is
 * listed. GetLevelMapSetting uses the same two for one unlocked level.
 */
#include "Features/Meta/LevelMap/LevelMapService.h"

#include <algorithm>

#include "Engine/Core/EnumName.h"
#include "Features/Common/Logging/Logger.h"
#include "Features/Meta/LevelMap/LevelMapView.h"
#include "Modules/Records/Codec.h"

namespace Tilvane {

using Engine::Task;

namespace {

constexpr const char* LevelMapAssetKey = "LevelMapView";
constexpr const char* LevelMapSettingsKey = "LevelContainerViewSettings";

}  // namespace

Task<LevelMapView*> LevelMapAssetFactory::LoadLevelMapAsset(Engine::SceneObject& parent) const {
  const auto loaded = co_await assets.LoadAssetAsync<Engine::Template>(
      Velmora::AddressAssetReference(LevelMapAssetKey), memory.MemoryContext());
  co_return loaded ? loaded.Asset().Instantiate(parent).Find<LevelMapView>() : nullptr;
}

Task<LevelContainerViewSettings> LevelMapAssetFactory::LoadLevelMapSettings() const {
  const auto loaded = co_await assets.LoadAssetAsync<Engine::TextAsset>(
      Velmora::AddressAssetReference(LevelMapSettingsKey), memory.MemoryContext());
  LevelContainerViewSettings settings;
  // Without the asset the list of looks stays empty, so SignOf leaves signs blank and
  // GetLevelMapSetting returns nothing.
  if (loaded) Velmora::FromJson(loaded.Asset().text, settings);
  co_return settings;
}

LevelModificatorType LevelMapService::GetLevelType(LevelKind kind, bool isLocked) {
  using enum LevelModificatorType;
  // The order is the priority: a level that is both hard and an anagram counts as hard.
  if (kind.isRandom) return isLocked ? RandomLocked : Random;
  if (kind.isHard) return isLocked ? HardLocked : Hard;
  if (kind.isAnagram) return isLocked ? AnagramLocked : Anagram;
  if (kind.isBlank) return isLocked ? BlankLocked : Blank;
  return isLocked ? DefaultLocked : Default;
}

LevelMapService::LevelKind LevelMapService::KindOf(int level) const {
  // Levels past the last configured one are random, and GetLevelData isn't asked for them: with
  // 500 levels, 501 is the first.
  if (level > _levels.LevelsCount()) return {.isRandom = true};
  const LevelInfo info = _levels.GetLevelData(level);
  return {.isHard = info.hardLevel && _application.Config().hardLevelsEnabled,
          .isAnagram = info.anagram && _cipherWords.GetSettingsFor(CipherWordsType::Anagram).isEnabled,
          .isBlank = info.blanks && _cipherWords.GetSettingsFor(CipherWordsType::Blanks).isEnabled};
}

Task<LevelMapView*> LevelMapService::InitializeLevelMapView(int currentLevel, Engine::SceneObject& parent) {
  LevelMapView* view = co_await _factory.LoadLevelMapAsset(parent);
  if (view) co_await Fill(*view, currentLevel);
  co_return view;
}

Task<> LevelMapService::Fill(LevelMapView& view, int currentLevel) {
  const LevelContainerViewSettings settings = co_await _factory.LoadLevelMapSettings();
  std::vector<LevelViewData> signs(view.LevelContainerViewAmount());
  // Half the strip lies before the current level: with 5 signs and level 48, the signs run from 46
  // to 50. Near the start this goes below 1, which SignOf turns into empty signs.
  int level = currentLevel - view.LevelContainerViewAmount() / 2;
  for (LevelViewData& sign : signs) sign = SignOf(level++, currentLevel, settings);
  view.SetupLevelMapView(signs);
}

LevelViewData LevelMapService::SignOf(int level, int currentLevel,
                                      const LevelContainerViewSettings& settings) const {
  if (level < 1) return {};
  const LevelKind kind = KindOf(level);
  // A passed level drops its modifier's look. With level 48 current, a hard 47 is Default, a hard
  // 48 is Hard and a hard 49 is HardLocked.
  const auto badge =
      level < currentLevel ? LevelModificatorType::Default : GetLevelType(kind, level > currentLevel);
  const auto& looks = settings.levelContainerViews;
  const auto look =
      std::ranges::find(looks.rbegin(), looks.rend(), badge, &LevelContainerViewData::levelType);
  if (look == looks.rend()) {
    Logger().Error("LevelContainerViewData not found for level type {0}, level number {1}",
                   Engine::NameOf(badge), level);
    return {};
  }
  return {.isCurrentLevel = level == currentLevel,
          .hasModificator = kind.isHard || kind.isAnagram || kind.isBlank,
          .isLevelComplete = level < currentLevel,
          .levelNumber = level,
          .look = *look};
}

Task<std::optional<LevelContainerViewData>> LevelMapService::GetLevelMapSetting(int level) {
  const LevelContainerViewSettings settings = co_await _factory.LoadLevelMapSettings();
  const auto& looks = settings.levelContainerViews;
  const auto look =
      std::ranges::find(looks, GetLevelType(KindOf(level), false), &LevelContainerViewData::levelType);
  if (look == looks.end()) co_return std::nullopt;
  co_return *look;
}

}  // namespace Tilvane
