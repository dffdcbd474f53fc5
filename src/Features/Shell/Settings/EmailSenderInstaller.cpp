/*
 * Registers the mail sender as a single behind IEmailSender. The other headers complete the types
 * that EmailSender.h only declares.
 */
#include "Features/Shell/Settings/EmailSenderInstaller.h"

#include "Features/Common/Localization/LocalizationService.h"
#include "Features/Shell/Settings/EmailSender.h"
#include "Modules/UserSession/UserService.h"
#include "Platform/AddressOpener.h"
#include "Platform/BuildLinks.h"
#include "Platform/Device.h"

namespace Tilvane {

void EmailSenderInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<ContactUsEmailSender>().As<IEmailSender>();
}

}  // namespace Tilvane
