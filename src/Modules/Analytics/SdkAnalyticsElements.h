#pragma once

#include "Modules/Analytics/AnalyticsService.h"

// The elements that hand events to outside SDKs. They only send: the start-up initializes the SDKs, and the
// bus catches their errors.
namespace Velmora {

class AppsFlyerSdk;
class FacebookSdk;
class FirebaseSdk;

class FirebaseAnalyticsElement : public IAnalyticsElement {
 public:
  explicit FirebaseAnalyticsElement(FirebaseSdk& sdk) : _sdk(sdk) {}

  Velmora::AnalyticsType AnalyticsType() const override { return AnalyticsType::Firebase; }
  void InternalSendEvent(const std::string& eventName, const AnalyticsParams& customParams) override;

 private:
  FirebaseSdk& _sdk;
};

class AppsflyerAnalyticsElement : public IAnalyticsElement {
 public:
  explicit AppsflyerAnalyticsElement(AppsFlyerSdk& sdk) : _sdk(sdk) {}

  Velmora::AnalyticsType AnalyticsType() const override { return AnalyticsType::Appsflyer; }
  void InternalSendEvent(const std::string& eventName, const AnalyticsParams& customParams) override;

 private:
  AppsFlyerSdk& _sdk;
};

// No installer registers it.
class FacebookAnalyticsElement : public IAnalyticsElement {
 public:
  // The parameter that Facebook sums up. An event in which it is no number is dropped.
  static constexpr const char* RevenueKey = "value";

  explicit FacebookAnalyticsElement(FacebookSdk& sdk) : _sdk(sdk) {}

  Velmora::AnalyticsType AnalyticsType() const override { return AnalyticsType::Facebook; }
  void InternalSendEvent(const std::string& eventName, const AnalyticsParams& customParams) override;

 private:
  FacebookSdk& _sdk;
};

class FirebaseAnalyticsInstaller : public Installer<FirebaseAnalyticsInstaller> {
  void InternalInstall(ContainerBuilder& builder) override;
};

class AppsflyerAnalyticsInstaller : public Installer<AppsflyerAnalyticsInstaller> {
  void InternalInstall(ContainerBuilder& builder) override;
};

}  // namespace Velmora
