#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Engine/Container/Container.h"
#include "Modules/Storage/DataFolder.h"

namespace Tilvane {

// Every place on the device that holds something of the player. A feature with a file of its own adds a row
// to the table in the constructor.
class PlayerDataStores {
 public:
  struct Store {
    std::vector<std::string>
        files;  // in the data folder; backups and other copies have the same name up to the dot
    std::function<void()> clear;
  };

  PlayerDataStores(Engine::Container& services, const Velmora::DataFolder& folder);

  // Clears each store by itself. False, with an error in the log, when one has failed or left a file.
  bool ClearAll() const;

  std::vector<Store> stores;

 private:
  void RequireGone(const std::string& file) const;

  const Velmora::DataFolder& _folder;
};

}  // namespace Tilvane
