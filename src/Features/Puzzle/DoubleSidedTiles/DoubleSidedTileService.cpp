/*
 * Answers from the config whether double-sided tiles are on, and keeps their state in one stored
 * record. Initialize loads that record, so it has to run before saved tiles or the tutorial flag
 * are read. Each later change is made in memory and then saved.
 */
#include "Features/Puzzle/DoubleSidedTiles/DoubleSidedTileService.h"

#include "Features/Common/Localization/LocalizationGlobal.h"

namespace Tilvane {

DoubleSidedTileService::DoubleSidedTileService(Velmora::IStorage& storage, const IConfigsProvider& configs)
    : _data(storage, Velmora::StoragePaths::FileDoubleSidedTileKey), _configs(configs) {}

Engine::Task<> DoubleSidedTileService::Initialize() {
  _data.Load();
  co_return;
}

bool DoubleSidedTileService::Enabled() const {
  return _configs.GetConfig().data.configs.doubleSidedTilesData.IsEnabledFor(
      LocalizationGlobal::CurrentLocaleUpper());
}

bool DoubleSidedTileService::ButtonLabelEnabled() const {
  return Enabled() && _configs.GetConfig().data.configs.doubleSidedTilesData.buttonLabelEnabled;
}

DoubleSidedTiles DoubleSidedTileService::GetSavedDoubleSidedData(const std::string& levelUuid) const {
  // A different uuid means that the record belongs to another level, whose tiles must not be put
  // on this board.
  return _data->level && _data->level->uuid == levelUuid ? _data->level->doubleSidedTiles
                                                         : DoubleSidedTiles();
}

void DoubleSidedTileService::SaveDoubleSidedData(const std::string& levelUuid,
                                                 const DoubleSidedTiles& tiles) {
  // There is room for one level only, so this replaces the previous one.
  _data->level = {levelUuid, tiles};
  _data.Save();
}

void DoubleSidedTileService::CompleteTutorial() {
  _data->requiredTutorialPopup = false;
  _data.Save();
}

}  // namespace Tilvane
