#pragma once

#include <map>
#include <string>
#include <vector>

#include "Engine/Assets/Catalog.h"
#include "Features/Meta/Gallery/GalleryConfigs.h"
#include "Modules/Clock/DateTime.h"

namespace Tilvane {

// Finds the pictures of rewards. A picture is its address, for Image::SetAddress, and empty when there is
// none. Nothing is unpacked here: the engine unpacks a picture when it is first drawn.
class GalleryIconLoader {
 public:
  GalleryIconLoader(const GalleryConfigs& configs, const Engine::Catalog& catalog)
      : _configs(configs), _catalog(catalog) {}

  // Looks up the picture of every reward. Only the first call does anything.
  void Preload();

  // In place of a missing or damaged picture, these give the first sound one that was found in this run.
  std::string LoadIconForDaily(const Velmora::DateTime& dailyDate);
  std::string LoadIconForEvent(std::string_view eventId, int stage);
  std::string LoadIcon(const GalleryRewardDataItem& data, bool isPreload = false);

  // Whether the picture of the event's first stage has been found already.
  bool HasIconForEvent(std::string_view eventId) const;

  std::string LoadSpriteFromPath(const std::string& path) const;

  // A key of an earlier version, whose absence is not worth an error.
  static bool IsOldIconPath(std::string_view path);

 private:
  bool IsCached(const std::string& path) const;
  bool IsIntact(const std::string& path);

  const GalleryConfigs& _configs;
  const Engine::Catalog& _catalog;
  std::vector<std::string> _cachedIcons;  // asset keys, which outlast a fetched configuration
  std::map<std::string, bool> _isIntact;  // by asset key; each file is checked once
  bool _isPreloadRequired = true;
};

}  // namespace Tilvane
