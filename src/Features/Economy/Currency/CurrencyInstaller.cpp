#include "Features/Economy/Currency/CurrencyInstaller.h"

#include "Features/Economy/Currency/CurrencyHints.h"

namespace Tilvane {

void CurrencyInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Fallback<ICurrencyHints, CurrencyHintsNull>();
}

}  // namespace Tilvane
