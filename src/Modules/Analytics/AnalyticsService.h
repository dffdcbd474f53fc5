#pragma once

#include <string>

#include "Engine/Core/Signal.h"
#include "Modules/Analytics/AnalyticsEventFilter.h"
#include "Modules/Analytics/AnalyticsParams.h"
#include "Modules/Di/Installer.h"

namespace Velmora {

// The bus between everything that reports events and the analytics services.
class IAnalyticsService {
 public:
  virtual ~IAnalyticsService() = default;

  // Passes the event to every element whose kind is in the mask, unless it is filtered. Never throws.
  virtual void SendEvent(const std::string& eventName, const AnalyticsParams& customParams,
                         AnalyticsType analyticsType) = 0;
};

// The adapter to one analytics service. Register it under this interface and the bus finds it.
class IAnalyticsElement {
 public:
  virtual ~IAnalyticsElement() = default;

  virtual Velmora::AnalyticsType AnalyticsType() const = 0;
  virtual void InternalSendEvent(const std::string& eventName, const AnalyticsParams& customParams) = 0;
};

// Valid only during the call of the handler.
struct AnalyticEventInfo {
  const std::string& name;
  AnalyticsType analyticsType;  // as requested, whichever elements were reached
  const AnalyticsParams& parameters;
};

// Lets developer tools and tests observe the bus.
class IAnalyticsEventInfoInvoker {
 public:
  virtual ~IAnalyticsEventInfoInvoker() = default;

  // Raised after every dispatch.
  Engine::Signal<const AnalyticEventInfo&> EventInvoked;
};

class AnalyticsService : public IAnalyticsService, public IAnalyticsEventInfoInvoker {
 public:
  AnalyticsService(const Engine::All<IAnalyticsElement>& elements, const AnalyticsEventFilter& filter)
      : _elements(elements), _filter(filter) {}

  void SendEvent(const std::string& eventName, const AnalyticsParams& customParams,
                 AnalyticsType analyticsType) override;

 private:
  const Engine::All<IAnalyticsElement>& _elements;
  const AnalyticsEventFilter& _filter;
};

class AnalyticsCoreInstaller : public Installer<AnalyticsCoreInstaller> {
  void InternalInstall(ContainerBuilder& builder) override;
};

}  // namespace Velmora
