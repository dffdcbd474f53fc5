/*
 * Binds the notification center, the Android sender and the manager as singles, the last two
 * behind interfaces so that their users need not name the concrete classes.
 */
#include "Features/Shell/Notifications/NotificationServiceInstaller.h"

#include "Features/Shell/Notifications/AndroidNotificationService.h"
#include "Features/Shell/Notifications/NotificationManager.h"

namespace Tilvane {

void NotificationServiceInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<Velmora::NotificationCenter>();
  builder.Single<AndroidNotificationService>().As<INotificationService>();
  builder.Single<NotificationManager>().As<INotificationManager>();
}

}  // namespace Tilvane
