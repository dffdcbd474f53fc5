/*
 * Defines the level map's service behind an interface that can be switched off. LevelMapSwitch
 * reads the setting, LevelMapServiceNullObj serves when the map is off, and LevelMapService does
 * the work, with LevelMapAssetFactory loading the strip and the looks. The factory, the switch and
 * the service keep references, so what they are given must outlive them.
 */
#pragma once

#include "Features/Common/Config/ConfigProviders.h"
#include "Features/Common/Level/LevelsConverterHandler.h"
#include "Features/Meta/LevelMap/LevelViewData.h"
#include "Features/Puzzle/CipherWords/CipherWordsProvider.h"
#include "Modules/Assets/AssetsLoader.h"
#include "Modules/Di/Switchable.h"

namespace Tilvane {

class LevelMapView;

// The strip of level signs for the menu and the win screen.
class ILevelMapService {
 public:
  virtual ~ILevelMapService() = default;

  // The strip lives as long as its parent. Null when there is none.
  virtual Engine::Task<LevelMapView*> InitializeLevelMapView(int currentLevel,
                                                             Engine::SceneObject& parent) = 0;

  // The look of that level once it is the current one.
  virtual Engine::Task<std::optional<LevelContainerViewData>> GetLevelMapSetting(int level) = 0;
};

// Gives the same empty answers as the real service does when an asset or a look is missing, so
// callers need no case of their own for a map that is off.
class LevelMapServiceNullObj : public ILevelMapService {
 public:
  Engine::Task<LevelMapView*> InitializeLevelMapView(int, Engine::SceneObject&) override {
    co_return nullptr;
  }
  Engine::Task<std::optional<LevelContainerViewData>> GetLevelMapSetting(int) override {
    co_return std::nullopt;
  }
};

struct LevelMapSwitch {
  const ApplicationDataConfigProvider& application;
  bool IsEnabled() const { return application.Config().levelMapEnabled; }
};

struct LevelMapAssetFactory {
  Velmora::IAssetsLoaderService& assets;
  Velmora::IMemoryContextRoot& memory;

  Engine::Task<LevelMapView*> LoadLevelMapAsset(Engine::SceneObject& parent) const;
  Engine::Task<LevelContainerViewSettings> LoadLevelMapSettings() const;  // empty when they can't be loaded
};

class LevelMapService : public ILevelMapService {
 public:
  // More than one flag can be set, and GetLevelType picks one. With none set the level is a plain
  // one.
  struct LevelKind {
    bool isRandom = false, isHard = false, isAnagram = false, isBlank = false;
  };
  static LevelModificatorType GetLevelType(LevelKind kind, bool isLocked);

  LevelMapService(const LevelMapAssetFactory& factory, const ApplicationDataConfigProvider& application,
                  ILevelsConverterHandler& levels, const CipherWordsProvider& cipherWords)
      : _factory(factory), _application(application), _levels(levels), _cipherWords(cipherWords) {}

  Engine::Task<LevelMapView*> InitializeLevelMapView(int currentLevel, Engine::SceneObject& parent) override;
  Engine::Task<std::optional<LevelContainerViewData>> GetLevelMapSetting(int level) override;

  // Fills a strip that already exists. LevelMapView::ShowSample calls it too, so it has to stay
  // public.
  Engine::Task<> Fill(LevelMapView& view, int currentLevel);

 private:
  LevelKind KindOf(int level) const;
  // Gives an empty sign, without a look, for levels below 1 and when no look is listed.
  LevelViewData SignOf(int level, int currentLevel, const LevelContainerViewSettings& settings) const;

  const LevelMapAssetFactory& _factory;
  const ApplicationDataConfigProvider& _application;
  ILevelsConverterHandler& _levels;
  const CipherWordsProvider& _cipherWords;
};

}  // namespace Tilvane
