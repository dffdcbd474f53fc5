/*
 * Builds the login, notification, tutorial, forced-update and failed-ad events and hands them to
 * the AnalyticsWrapper. Each method pairs its arguments with the keys from AnalyticsConstants and
 * makes one SendEvent call. The destinations and the ignoreConfig flag are left at the wrapper's
 * defaults. The senders keep nothing but a reference to the wrapper, which must outlive them.
 */
#include "Features/Common/Analytics/AnalyticsSenders.h"

namespace Tilvane {

using namespace AnalyticsConstants;

void LoginAnalyticsSender::SendAppLoginEvent(int userId, const std::string& localeName,
                                             const std::string& environment, int abTest,
                                             const std::string& segmentTitle) const {
  analytics.SendEvent("app_login", {{UserIdKey, userId},
                                    {LocaleNameKey, localeName},
                                    {EnvironmentKey, environment},
                                    {AbTestIdKey, abTest},
                                    {SegmentTitleKey, segmentTitle}});
}

void LoginAnalyticsSender::SendLocalNotificationOpenEvent(int userId) const {
  analytics.SendEvent("g_localnotification_open", {{UserIdKey, userId}});
}

void TutorialAnalyticsSender::SendTutorialEvent(int levelOrder, const std::string& placement, int randomLevel,
                                                int stepOrder, const std::string& tutorialType,
                                                int secCount) const {
  // The random level's number is cut down to a flag: 0 or less is sent as false, 3 as true. The
  // arguments are sent unchecked, so the caller answers for the placement and the tutorial type.
  analytics.SendEvent("g_tutorial_step", {{LevelNumKey, levelOrder},
                                          {RandomLevelKey, randomLevel > 0},
                                          {PlacementKey, placement},
                                          {StepOrderKey, stepOrder},
                                          {TutorialTypeKey, tutorialType},
                                          {SecCountKey, secCount}});
}

void ForceUpdateAnalyticsSender::SendForceUpdateShown(int levelOrder, int randomLevelNumber) const {
  // Treats the random level's number as the tutorial event does, so "random_level" is a bool in
  // both.
  analytics.SendEvent("t_force_update_shown",
                      {{LevelNumKey, levelOrder}, {RandomLevelKey, randomLevelNumber > 0}});
}

void AdsAnalyticsSender::SendShowAdsFailed(const AdAnalyticsData& data) const {
  // The event's name comes from the data, so one method serves different kinds of ads. The level
  // number goes out as a text here.
  analytics.SendEvent(data.adsFailedEventName, {{AnalyticPlacementKey, data.placementName},
                                                {AnalyticLevelNumKey, data.levelOrder},
                                                {AnalyticLevelIdKey, data.levelId},
                                                {AnalyticLevelTypeKey, data.levelType},
                                                {AnalyticFailReasonKey, data.failReason}});
}

}  // namespace Tilvane
