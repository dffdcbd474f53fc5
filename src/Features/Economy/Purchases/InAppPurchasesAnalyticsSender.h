#pragma once

#include "Platform/Store.h"

namespace Tilvane {

class AnalyticsWrapper;
class ITriviaLevelProgress;
class UserDataProvider;

// Reports every purchase that is tried or granted, from Initialize until it is destroyed.
class InAppPurchasesAnalyticsSender {
 public:
  InAppPurchasesAnalyticsSender(AnalyticsWrapper& analytics, Velmora::IStore& store, UserDataProvider& user,
                                const ITriviaLevelProgress& trivia)
      : _analytics(analytics), _store(store), _user(user), _trivia(trivia) {}

  void Initialize();

 private:
  void Send(const std::string& name, const Velmora::InAppPurchasePayload& payload) const;

  AnalyticsWrapper& _analytics;
  Velmora::IStore& _store;
  UserDataProvider& _user;
  const ITriviaLevelProgress& _trivia;
  Engine::Connection _tried, _granted;
};

}  // namespace Tilvane
