/*
 * Lets code that requires a login or a level changer run without either. Initialize has nothing to
 * wait for and ends with false, matching IsLoggedIn, and ChangeLevels returns false whatever it is
 * asked.
 */
#pragma once

#include "Features/Common/LevelsChange/LevelsChangeService.h"
#include "Modules/Login/BackendLogin.h"

// Services that do nothing. A test overrides what it needs.
namespace Tilvane {

struct NoBackendLogin : Velmora::IBackendLogin {
  Engine::Task<bool> Initialize() override { co_return false; }
  void KeepTrying() override {}
  bool IsLoggedIn() const override { return false; }
};

struct LevelsChangeServiceNull : ILevelsChangeService {
  bool IsAvailable() const override { return false; }
  bool IsButtonAvailable(int) const override { return false; }
  bool IsAlternative() const override { return false; }
  bool ChangeLevels(bool) override { return false; }
};

}  // namespace Tilvane
