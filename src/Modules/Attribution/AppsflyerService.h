/*
 * Ties together the SDK's start, its callbacks and its installation id. Init passes the listener
 * to the processor, which hands it to the SDK; each conversion callback then goes through Report,
 * which logs the text and raises the matching event. The id is read from the SDK on each call and
 * is not cached here.
 */
#pragma once

#include "Modules/Attribution/AppsflyerProcessors.h"
#include "Modules/Login/AppsFlyerIdProvider.h"

namespace Velmora {

// Receives the SDK's callbacks, logs them and raises the matching event.
class AppsflyerListener : public IAppsFlyerConversionData, public IAppsFlyerConversionNotifier {
 public:
  explicit AppsflyerListener(const AppsflyerModuleSettings& settings) : _logger(settings.isDebugging) {}

  void onConversionDataSuccess(const std::string& data) override {
    Report("{0} didReceiveConversionData {1}", ConversionDataReceivedSuccess, data);
  }
  void onConversionDataFail(const std::string& error) override {
    Report("{0} didReceiveConversionDataWithError {1}", ConversionDataFailed, error);
  }
  void onAppOpenAttribution(const std::string& data) override {
    Report("{0} onAppOpenAttribution {1}", AppOpenedAttribution, data);
  }
  void onAppOpenAttributionFailure(const std::string& error) override {
    Report("{0} onAppOpenAttributionFailure {1}", AppOpenedAttributionFailure, error);
  }

 private:
  // The entry is a format string with the tag as {0} and the text as {1}. An error "timeout" gives
  // "[AppsflyerListener] didReceiveConversionDataWithError timeout" and is then raised through
  // ConversionDataFailed.
  void Report(std::string_view entry, const Engine::Signal<const std::string&>& event,
              const std::string& text) {
    _logger.Information(entry, "[AppsflyerListener]", text);
    event(text);
  }

  ModuleLogger _logger;
};

class AppsflyerService : public IAppsflyerService, public IAppsFlyerIdProvider {
 public:
  AppsflyerService(IAppsflyerProcessor& processor, AppsflyerListener& listener, const AppsFlyerSdk& sdk)
      : _processor(processor), _listener(listener), _sdk(sdk) {}

  void Init() override { _processor.Initialize(_listener); }
  std::string AppsFlyerId() const override { return _sdk.AppsFlyerId(); }

 private:
  // None of the three is owned, so they must outlive the service.
  IAppsflyerProcessor& _processor;
  AppsflyerListener& _listener;
  const AppsFlyerSdk& _sdk;
};

}  // namespace Velmora
