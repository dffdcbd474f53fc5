#pragma once

#include "Engine/Assets/Catalog.h"
#include "Engine/Container/Container.h"

namespace Tilvane {

// Tells the clock the last day for which the game ships daily levels.
class DailyRangeInitializer : public Engine::IInitializable {
 public:
  explicit DailyRangeInitializer(const Engine::Catalog& catalog) : _catalog(catalog) {}

  void Initialize() override;

 private:
  const Engine::Catalog& _catalog;
};

}  // namespace Tilvane
