#pragma once

#include <string>

#include "Engine/Assets/Catalog.h"
#include "Engine/Scene/SceneObject.h"
#include "Modules/Clock/DateTime.h"

namespace Tilvane {

// A banner of the main menu, on a template's <Button>. It ignores clicks until it is set up.
class BannerBase : public Engine::Component {
 public:
  Engine::Signal<> Clicked;

 protected:
  void InitBanner();
  void IgnoreClicks() { _click.Disconnect(); }

 private:
  Engine::Connection _click;
};

struct DailyBannerData {
  Velmora::DateTime today;  // on the app clock
  bool isCompleted = false;
};

// Shows today's date, and a mark while its challenge is open.
class DailyBanner : public BannerBase {
 public:
  void Init(const DailyBannerData& data);
};

struct EventsBannerData {
  std::string eventId;
  std::string icon;  // a picture's address
  std::string titleKey = "Menu_Event";
  Velmora::DateTime start, end;
};

// Counts down to an event's end or, before it has started, to its start. It changes over by itself.
class EventsBanner : public BannerBase {
 public:
  explicit EventsBanner(const Engine::Catalog& catalog) : _catalog(catalog) {}

  void Init(const EventsBannerData& data);

 private:
  enum class BannerState { Active, ComingSoon };

  void Update() override;
  void ShowIcon(const EventsBannerData& data);
  Engine::Task<> AnimateTransitionToActive();

  const Engine::Catalog& _catalog;
  Velmora::DateTime _startDateTime;
  BannerState _state = BannerState::Active;
};

}  // namespace Tilvane
