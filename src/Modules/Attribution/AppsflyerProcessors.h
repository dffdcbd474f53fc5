/*
 * Keeps the start sequence of the AppsFlyer SDK in one class and lets a subclass add deep links to
 * it. The common processor's Initialize calls two private virtuals, LogTag and BeforeStart, which
 * the deep link processor overrides. That subclass is also the IDeeplinkListener through which the
 * last link is read.
 */
#pragma once

#include "Modules/Attribution/AppsflyerModuleSettings.h"
#include "Modules/Attribution/Attribution.h"
#include "Modules/Logging/ModuleLogger.h"
#include "Platform/AppsFlyerSdk.h"

namespace Velmora {

// Brings the SDK up, with deep links or without.
class IAppsflyerProcessor {
 public:
  virtual ~IAppsflyerProcessor() = default;
  virtual void Initialize(IAppsFlyerConversionData& listener) = 0;
};

class AppsflyerCommonProcessor : public IAppsflyerProcessor {
 public:
  AppsflyerCommonProcessor(AppsFlyerSdk& sdk, const AppsflyerModuleSettings& settings,
                           const RuntimePlatform& platform)
      : _sdk(sdk),
        _logger(settings.isDebugging),
        _key(settings.GetKey(platform)),
        _id(settings.GetId(platform)) {}

  void Initialize(IAppsFlyerConversionData& listener) override;

 protected:
  AppsFlyerSdk& _sdk;
  ModuleLogger _logger;

 private:
  virtual const char* LogTag() const { return "[AppsflyerCommonProcessor]"; }
  virtual void BeforeStart() {}

  // Copied from the settings at construction, so a later change to them does not reach Initialize.
  std::string _key, _id;
};

class AppsflyerDeeplinkProcessor : public AppsflyerCommonProcessor, public IDeeplinkListener {
 public:
  using AppsflyerCommonProcessor::AppsflyerCommonProcessor;

  const DeeplinkInfo& GetActual() const override { return _info; }

 private:
  const char* LogTag() const override { return "[AppsflyerDeeplinkProcessor]"; }
  void BeforeStart() override;
  void OnDeepLink(const AppsFlyerDeepLink& link);

  DeeplinkInfo _info;
  // The subscription's callback captures this, so it must not outlive the processor.
  Engine::Connection _links;
};

}  // namespace Velmora
