#include "Features/Common/Content/ContentService.h"

#include "Features/Common/Content/FontsContentSyncer.h"
#include "Features/Common/Content/IconsContentSyncer.h"

namespace Tilvane {

bool ContentUpdateAttemptArbiter::ShouldAttemptUpdate() {
  const int levelToUpdate = _config.Config().levelsToUpdateData;
  if (levelToUpdate == 0 || _updateContentTryCount > 0) return false;
  _updateContentTryCount = levelToUpdate;
  return true;
}

ContentService::ContentService(Engine::Loop& loop, const Sources& sources,
                               RemoteConnectionService& connection, Velmora::IBackendLogin& login,
                               ContentUpdateAttemptArbiter& arbiter, Velmora::ILogger& logger)
    : _loop(loop),
      _sources(sources),
      _connection(connection),
      _login(login),
      _arbiter(arbiter),
      _logger(logger),
      _authorized(login.Authorized.Subscribe([this] {
        if (std::exchange(_isLoginAwaited, false)) ForceContentUpdate();
      })) {}

Engine::Task<> ContentService::Initialize() {
  constexpr double LoadingTimeoutSeconds = 5;
  if (_initializations.IsAny()) co_return;
  const auto initialization = _initializations.Take();

  _sources.icons.Init();
  // Goes on when the start-up stops waiting.
  _work.Start(LoadContent());
  co_await _loop.Until([this, end = _loop.GameTime().Now() + LoadingTimeoutSeconds] {
    return _work.IsIdle() || _loop.GameTime().Now() >= end;
  });
  SetRequiresReInit(false);
}

Engine::Task<> ContentService::LoadContent() {
  co_await _sources.fonts.Init();
  // The start-up has a step of its own for the configuration, which needs the login to have succeeded.
  co_await DownloadRemoteContent(/*skipConfigs=*/_login.IsLoggedIn());
}

Engine::Task<> ContentService::RequestContentUpdateAsync(bool skipConfigs, bool isForce) {
  // The arbiter is asked first, so that a forced update also resets its counter.
  if (_arbiter.ShouldAttemptUpdate() || isForce) co_await DownloadRemoteContent(skipConfigs);
}

Engine::Task<> ContentService::DownloadRemoteContent(bool skipConfigs) {
  const auto slot = co_await _downloads.Acquire();
  try {
    if (co_await _connection.TryAuthorize()) co_await UpdateAll(skipConfigs);
  } catch (...) {
    _logger.Error(std::current_exception(), "Failed to download remote content");
  }
  _isLoginAwaited = !_login.IsLoggedIn();
}

Engine::Task<> ContentService::UpdateAll(bool skipConfigs) {
  if (!skipConfigs) co_await _sources.configs.TryUpdate();
  bool isAllLoaded = co_await _sources.fonts.TryUpdate();
  isAllLoaded &= co_await _sources.icons.TryUpdate();
  for (LevelsContentSyncer* levels : _sources.levels) {
    const bool isLoaded = co_await levels->TryUpdate();
    // Missing picture levels don't count: they must not cause a "no connection" message.
    isAllLoaded &= isLoaded || levels->Type() == ContentType::Picture;
  }
  _isAllRemoteLoaded = isAllLoaded;
}

}  // namespace Tilvane
