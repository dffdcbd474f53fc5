#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

// Registers every service of the game: the modules in this order, then the features.
class CompositionRoot : public Velmora::CustomLifetimeScope {
 public:
  CompositionRoot();

 private:
  void Install(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
