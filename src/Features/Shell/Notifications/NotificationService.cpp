/*
 * Renders a notification as a multi-line text of title, body and fire time; the icon is left out.
 */
#include "Features/Shell/Notifications/NotificationService.h"

namespace Tilvane {

std::string NotificationData::ToString() const {
  return "{\n\t\"Title\":\"" + title + "\", \n\t\"Body':\"" + body + "\", \n\t\"Time\":\"" +
         Velmora::ToText(fireTime, "yyyy-MM-dd HH:mm:ss") + "\"\n}";
}

}  // namespace Tilvane
