#include "Platform/AnalyticsStandIns.h"

#include "Engine/Assets/Preferences.h"
#include "Engine/Core/Console.h"
#include "Engine/Core/Format.h"
#include "Engine/Core/Guid.h"

namespace Velmora {

namespace {

// Takes the line by value to append to it. The parameters keep their order: "[AppsFlyer] win" with
// level 3 and coins 20 gives "[AppsFlyer] win level=3 coins=20".
void Log(const BuildKind& build, std::string line, const AppsFlyerSdk::Params& params = {}) {
  if (!build.isDeveloper) return;
  for (const auto& [key, value] : params) line += Engine::Fill(" {0}={1}", key, value);
  Engine::Console::Write(Engine::ConsoleLevel::Message, line);
}

}  // namespace

void FirebaseStandIn::LogEvent(const std::string& name, const std::vector<FirebaseParameter>& parameters) {
  // Generic, because std::visit needs one function that accepts each type the parameter's variant
  // can hold.
  const auto toText = [](const auto& value) { return Engine::FormatValue(value).ToString(); };
  AppsFlyerSdk::Params texts;
  for (const auto& [key, value] : parameters) texts.emplace_back(key, std::visit(toText, value));
  Log(_build, "[Firebase] " + name, texts);
}

void FacebookStandIn::ActivateApp() { Log(_build, "[Facebook] Activated"); }

void FacebookStandIn::LogAppEvent(const std::string& name, std::optional<float> valueToSum,
                                  const Params& params) {
  // Tests whether a value is present, not whether it is zero, so a sum of 0 is logged too.
  Log(_build, "[Facebook] " + name + (valueToSum ? Engine::Fill(" ({0})", *valueToSum) : ""), params);
}

void AppsFlyerStandIn::Initialize(const std::string&, const std::string&, IAppsFlyerConversionData&) {
  constexpr const char* Key = "appsflyer_id";
  // An empty stored text counts as no id. Later runs find the stored one and keep it for as long
  // as the preferences do. The receiver is not called, so no conversion data arrives.
  if (_preferences.Get<std::string>(Key).empty()) _preferences.Set(Key, Engine::NewGuid());
  _id = _preferences.Get<std::string>(Key);
}

void AppsFlyerStandIn::Start() { Log(_build, "[AppsFlyer] Started"); }

void AppsFlyerStandIn::SendEvent(const std::string& name, const Params& params) {
  Log(_build, "[AppsFlyer] " + name, params);
}

void AppsFlyerStandIn::LogAdRevenue(const AppsFlyerAdRevenue& revenue, const Params& params) {
  Log(_build,
      Engine::Fill("[AppsFlyer] Ad revenue {0} {1} from {2} through {3}", revenue.revenue, revenue.currency,
                   revenue.monetizationNetwork, revenue.mediationNetwork),
      params);
}

}  // namespace Velmora
