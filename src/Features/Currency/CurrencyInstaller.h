/*
 * Registers CurrencyHintsNull as the ICurrencyHints, so code that asks for the interface gets this
 * implementation.
 */
#pragma once

#include "Features/Currency/CurrencyHints.h"
#include "Modules/Di/Installer.h"

namespace Tilvane {

class CurrencyInstaller : public Velmora::Installer<CurrencyInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override {
    builder.Single<CurrencyHintsNull>().As<ICurrencyHints>();
  }
};

}  // namespace Tilvane
