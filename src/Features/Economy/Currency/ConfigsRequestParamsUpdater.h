/*
 * Subscribes in two stages: Initialize waits for the signal that the player record is loaded, and
 * only then does FillRequests begin to answer configuration requests. Before that, requests go out
 * without being touched here.
 */
#pragma once

#include "Features/Common/Config/ConfigsContentSyncer.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Economy/Currency/CurrencyService.h"
#include "Modules/StartUp/StartUpPhases.h"

namespace Tilvane {

// Adds the player's progress and balance to configuration requests, once the player record is loaded.
class ConfigsRequestParamsUpdater : public Velmora::IPreparationStep {
 public:
  ConfigsRequestParamsUpdater(ConfigsContentSyncer& configs, const CurrencyService& coins,
                              UserDataProvider& user)
      : _configs(configs), _coins(coins), _user(user) {}

  // Finishes at once and does not hold up the start-up until the record arrives.
  Engine::Task<> Initialize() override {
    _userLoaded = _user.UserDataInitalized.Subscribe([this] { FillRequests(); });
    co_return;
  }

 private:
  void FillRequests() {
    _requested = _configs.RequestedDataUpdate.Subscribe([this](ConfigRequestData& data) {
      // Balance and level are read anew for each request. The assignment replaces the whole
      // struct, so values set earlier are lost.
      data = {.isUpdated = true, .userMoney = _coins.Core().Balance(), .userLevel = _user.LevelNum()};
    });
  }

  ConfigsContentSyncer& _configs;
  const CurrencyService& _coins;
  UserDataProvider& _user;
  Engine::Connection _userLoaded, _requested;
};

}  // namespace Tilvane
