#pragma once

#include "Engine/Assets/Catalog.h"
#include "Features/Common/Content/LevelsContent.h"
#include "Features/Common/LevelsChange/LevelsChangeService.h"
#include "Modules/Logging/Logger.h"

namespace Tilvane {

// Reads the levels that the game ships.
class LevelsBuiltinHandler {
 public:
  LevelsBuiltinHandler(const Engine::Catalog& catalog, const ILevelsChangeService& levelsChange,
                       Velmora::ILogger& logger)
      : _catalog(catalog), _levelsChange(levelsChange), _logger(logger) {}

  // The address of the container that Get would read now.
  std::string GetCatalogueKey(ContentType contentType) const;

  // In the player's language, else in the container's first, which localeId then names. Logs why when the
  // answer is not ready. Event levels are those of the event's theme.
  LevelsContent Get(ContentType contentType, std::string_view eventId = {}) const;

 private:
  LevelsContent LoadFromCatalogue(const std::string& key, std::string_view theme) const;

  const Engine::Catalog& _catalog;
  const ILevelsChangeService& _levelsChange;
  Velmora::ILogger& _logger;
};

}  // namespace Tilvane
