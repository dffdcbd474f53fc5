#pragma once

#include "Engine/Async/TaskScope.h"
#include "Engine/Container/Container.h"
#include "Engine/Core/Holds.h"
#include "Features/Common/Config/ConfigsContentSyncer.h"
#include "Features/Common/Content/LevelsContentSyncer.h"
#include "Modules/Tools/AsyncSemaphore.h"

namespace Tilvane {

// Allows one content update per configured number of won levels.
class ContentUpdateAttemptArbiter {
 public:
  explicit ContentUpdateAttemptArbiter(const ContentDataConfigProvider& config) : _config(config) {}

  bool ShouldAttemptUpdate();
  void ConsumeAttempt() { --_updateContentTryCount; }  // call when a level is won

 private:
  const ContentDataConfigProvider& _config;
  int _updateContentTryCount = -1;
};

// Keeps the configuration, the fonts, the icon packs and all kinds of levels up to date. The game is playable
// without it.
class IContentProvider {
 public:
  virtual ~IContentProvider() = default;

  // Waits for updates for at most five seconds; slower ones continue in the background.
  virtual Engine::Task<> Initialize() = 0;

  // Ends when the backend has answered, or at once when no update is due. A forced update is always due.
  // With skipConfigs only the packs and the levels are updated.
  virtual Engine::Task<> RequestContentUpdateAsync(bool skipConfigs, bool isForce) = 0;
  virtual void RequestContentUpdate(bool skipConfigs = false) = 0;
  virtual void ForceContentUpdate() = 0;

  // Whether the last update left all content up to date.
  virtual bool IsAllRemoteLoaded() const = 0;

  // Set after the player has changed the language or the sequence; the menu then calls Initialize.
  bool RequiresReInit() const { return _requiresReInit; }
  void SetRequiresReInit(bool value) { _requiresReInit = value; }

 private:
  bool _requiresReInit = false;
};

class FontsContentSyncer;
class IconsContentSyncer;

class ContentService : public IContentProvider {
 public:
  // Where the content comes from.
  struct Sources {
    ConfigsContentSyncer& configs;
    const Engine::All<LevelsContentSyncer>& levels;
    IconsContentSyncer& icons;
    FontsContentSyncer& fonts;
  };

  ContentService(Engine::Loop& loop, const Sources& sources, RemoteConnectionService& connection,
                 Velmora::IBackendLogin& login, ContentUpdateAttemptArbiter& arbiter,
                 Velmora::ILogger& logger);

  Engine::Task<> Initialize() override;
  Engine::Task<> RequestContentUpdateAsync(bool skipConfigs, bool isForce) override;
  void RequestContentUpdate(bool skipConfigs) override {
    _work.Start(RequestContentUpdateAsync(skipConfigs, false));
  }
  void ForceContentUpdate() override { _work.Start(DownloadRemoteContent(false)); }
  bool IsAllRemoteLoaded() const override { return _isAllRemoteLoaded; }

 private:
  Engine::Task<> LoadContent();
  Engine::Task<> DownloadRemoteContent(bool skipConfigs);
  Engine::Task<> UpdateAll(bool skipConfigs);

  Engine::Loop& _loop;
  const Sources _sources;
  RemoteConnectionService& _connection;
  Velmora::IBackendLogin& _login;
  ContentUpdateAttemptArbiter& _arbiter;
  Velmora::ILogger& _logger;
  Engine::Holds _initializations;
  bool _isAllRemoteLoaded = false;
  bool _isLoginAwaited = false;  // the last download found no session
  Engine::Connection _authorized;
  Velmora::AsyncSemaphore _downloads{1};
  Engine::TaskScope _work;
};

}  // namespace Tilvane
