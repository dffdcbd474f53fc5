/*
 * Converts event parameters to the form that an SDK takes and sends them on. Firebase gets numbers
 * as numbers, while Appsflyer and Facebook get their parameters as texts. Facebook also gets one
 * parameter as a separate number to sum.
 */
#include "Modules/Analytics/SdkAnalyticsElements.h"

#include <charconv>

#include "Modules/Analytics/AnalyticsValueText.h"
#include "Platform/AppsFlyerSdk.h"
#include "Platform/FacebookSdk.h"
#include "Platform/FirebaseSdk.h"

namespace Velmora {

namespace {

struct ToFirebaseValue {
  using Value = decltype(FirebaseParameter::value);

  Value operator()(std::monostate) const { return "NULL"; }
  // This plain overload wins over the template for integral types, which would also accept bool,
  // so true is sent as "True" and not as 1.
  Value operator()(bool value) const { return AnalyticsValueText(value); }
  Value operator()(std::integral auto value) const { return std::int64_t{value}; }
  Value operator()(std::floating_point auto value) const { return double{value}; }
  Value operator()(const std::string& text) const { return text; }
};

AppsFlyerSdk::Params ToTexts(const AnalyticsParams& params) {
  AppsFlyerSdk::Params texts;
  for (const auto& [key, value] : params) texts.emplace_back(key, AnalyticsValueText(value));
  return texts;
}

}  // namespace

void FirebaseAnalyticsElement::InternalSendEvent(const std::string& eventName,
                                                 const AnalyticsParams& customParams) {
  std::vector<FirebaseParameter> parameters;
  for (const auto& [key, value] : customParams)
    parameters.push_back({key, std::visit(ToFirebaseValue(), value)});
  _sdk.LogEvent(eventName, parameters);
}

void AppsflyerAnalyticsElement::InternalSendEvent(const std::string& eventName,
                                                  const AnalyticsParams& customParams) {
  _sdk.SendEvent(eventName, ToTexts(customParams));
}

void FacebookAnalyticsElement::InternalSendEvent(const std::string& eventName,
                                                 const AnalyticsParams& customParams) {
  FacebookSdk::Params params = ToTexts(customParams);
  const AnalyticsValue* revenue = customParams.Find(RevenueKey);
  if (!revenue) return _sdk.LogAppEvent(eventName, {}, params);

  // Going through the text lets a string count as a number: "1 234,50" becomes "1234.50" and then
  // 1234.5. An absent value becomes an empty text, which from_chars rejects, so that event is
  // dropped.
  const std::string text = AnalyticsValueText(*revenue);
  float valueToSum = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), valueToSum);
  if (error != std::errc() || end != text.data() + text.size()) return;
  // A lone parameter here must be the revenue, which valueToSum already carries. Beside others it
  // stays in the list as well.
  if (params.size() == 1) params.clear();
  _sdk.LogAppEvent(eventName, valueToSum, params);
}

void FirebaseAnalyticsInstaller::InternalInstall(ContainerBuilder& builder) {
  builder.Single<FirebaseAnalyticsElement>().As<IAnalyticsElement>();
}

void AppsflyerAnalyticsInstaller::InternalInstall(ContainerBuilder& builder) {
  builder.Single<AppsflyerAnalyticsElement>().As<IAnalyticsElement>();
}

}  // namespace Velmora
