#include "Features/Shell/Developer/DeveloperInstaller.h"

#include "Platform/BuildInfo.h"

namespace Tilvane {

void DeveloperInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  static Velmora::BuildKind forDevelopers{.isDeveloper = true};
  builder.Replace<Velmora::BuildKind>(forDevelopers);
}

}  // namespace Tilvane
