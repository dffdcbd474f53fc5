#pragma once

#include "Features/Common/Level/LevelInfo.h"
#include "Modules/FeatureAssets/FeatureAsset.h"

namespace Tilvane {

struct CellConfig : TileInfo {
  std::string sprite;  // a picture beside the levels in their bundle; once loaded, its address

  void Fields(auto& field) {
    TileInfo::Fields(field);
    field("sprite", sprite);
  }
};

// The fields of a LevelInfo, with a content text and with cells that have pictures.
struct LevelConfig : LevelInfo {
  std::string content;
  std::vector<CellConfig> cells;  // in place of the base's

  void Fields(auto& field) {
    auto withOwnCells = [&]<class Member>(std::string_view name, Member& member) {
      if constexpr (std::is_same_v<Member, std::vector<TileInfo>>) {
        field(name, cells);
      } else {
        field(name, member);
      }
    };
    LevelInfo::Fields(withOwnCells);
    field("content", content);
  }
};

struct LevelsConfig : Engine::Asset {
  static std::unique_ptr<LevelsConfig> Load(const Engine::AssetSource& source, const std::string& address);

  std::vector<LevelConfig> levels;
  RECORD_FIELDS(levels)
};

// Levels delivered as a feature asset.
struct LevelsDynamicAsset : Velmora::IFeatureAsset {
  std::unique_ptr<LevelsConfig> levelsConfig;
};

}  // namespace Tilvane
