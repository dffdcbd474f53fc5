/*
 * Declares the cheat group for the game at large, which the console lists under "Game". It reaches
 * the game through a bundle of service references, and remembers the level being played so that
 * the level cheats can reopen or win it. Two task scopes carry the work that spans several frames:
 * opening a level by way of the menu, and completing one by itself.
 */
#pragma once

#include "Features/Common/Navigation/ChangeRootStateNotifier.h"
#include "Features/Meta/Gallery/GalleryService.h"
#include "Features/Modes/Events/EventsService.h"
#include "Features/Shell/Developer/Cheats/CheatConsole.h"
#include "Modules/UserSession/UserService.h"

namespace Tilvane {

class DailyChallengeManager;
class SpecialOfferDataProvider;

// Levels, hints, the daily puzzles, the seasonal event and whatever has no group of its own.
class CommonCheats : public CheatGroup {
 public:
  static constexpr const char* CheatLevel = "cheat";  // the analytics status of the levels started here

  enum class EventCompletion { All, AllButLastLevel, AllButLastOfPart };

  // Holds references only, so the services must outlive whoever uses the bundle.
  struct Services {
    UserDataProvider& user;
    ChangeRootStateNotifier& notifier;
    DailyChallengeManager& daily;
    EventsService& events;
    SpecialOfferDataProvider& offers;
    GalleryServiceProxy& gallery;
    const GalleryConfigs& galleryConfigs;
    const Velmora::IUserService& session;
    Velmora::IUserUpdateService& sessionUpdates;
    Engine::Scene& scene;
  };

  CommonCheats(CheatConsole& console, Services& services)
      : CheatGroup(console, "Game"), _services(services) {}

 private:
  std::vector<CheatEntry> Entries() override;
  void FollowLevelRequests();

  void SelectLevel(int level);
  void StartLevel();
  void SelectPictureLevel(int level);
  void StartPictureLevel();
  void Open(Engine::Signal<const CoreStatePayload&>& request, CoreStatePayload level);
  Engine::Task<> OpenFromMenu(Engine::Signal<const CoreStatePayload&>& request, CoreStatePayload level);
  Engine::Task<> UntilScreenIsReplaced();
  void SkipNLevels(int count);
  void CompleteLevel();
  void OnLevelRequested(const CoreStatePayload& payload);
  void WinCurrentLevel();
  Engine::Task<> AutoComplete();
  void PressWinButton();

  void MakeDailyMonthAlmostComplete(const Velmora::DateTime& date);
  void MakeEventComplete(EventCompletion completionType);
  void AcquireAllRewards();
  void SetMinimalEcpm(double value);
  void ResetPlayerSegment();
  void ClearLoginTokenInformation();

  // The bundle itself is held by reference too, so it must not be a temporary at construction.
  Services& _services;
  std::optional<CoreStatePayload> _currentLevelPayload;  // while a level is played
  std::vector<Engine::Connection> _connections;
  // Members are destroyed in reverse order, so the scopes go first, while the payload and the
  // connections that their tasks may touch still exist.
  Engine::TaskScope _opening, _autoComplete;
};

}  // namespace Tilvane
