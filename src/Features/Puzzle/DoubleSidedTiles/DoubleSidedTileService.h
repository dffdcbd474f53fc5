#pragma once

#include <optional>
#include <string>

#include "Features/Common/Config/ConfigsProvider.h"
#include "Features/Puzzle/DoubleSidedTiles/DoubleSidedTileData.h"
#include "Modules/StartUp/BootstrapInitialize.h"
#include "Modules/Storage/SavedRecord.h"

namespace Tilvane {

// The switch for double-sided tiles, and their saved state in the last level played.
class DoubleSidedTileService : public Velmora::IBootstrapInitialize {
 public:
  DoubleSidedTileService(Velmora::IStorage& storage, const IConfigsProvider& configs);

  Engine::Task<> Initialize() override;

  bool Enabled() const;             // for players of this language
  bool ButtonLabelEnabled() const;  // the play button may say that they come

  // Empty when another level has been played since.
  DoubleSidedTiles GetSavedDoubleSidedData(const std::string& levelUuid) const;
  void SaveDoubleSidedData(const std::string& levelUuid, const DoubleSidedTiles& tiles);

  bool RequiredTutorialPopup() const { return _data->requiredTutorialPopup; }
  void CompleteTutorial();

  void ClearAllData() { _data.Clear(); }

 private:
  struct LevelDoubleSidedTileData {
    std::string uuid;
    DoubleSidedTiles doubleSidedTiles;

    void Fields(auto& field) {
      field("level_uuid", uuid);
      field("double_sided_tiles", doubleSidedTiles);
    }
  };
  struct FeatureData {
    bool requiredTutorialPopup = true;
    std::optional<LevelDoubleSidedTileData> level;

    void Fields(auto& field) {
      field("required_tutorial_popup", requiredTutorialPopup);
      field("level_double_sided_tile_data", level);
    }
  };

  Velmora::SavedRecord<FeatureData> _data;
  const IConfigsProvider& _configs;
};

}  // namespace Tilvane
