#pragma once

#include "Platform/ConsentPlatform.h"

// A consent platform that answers when the test calls its callbacks.
struct ScriptedConsent : Velmora::ConsentPlatform {
  void UpdateConsentInformation(const Velmora::ConsentRequestParameters& parameters, Callback done) override {
    requests.push_back(parameters);
    updated = std::move(done);
  }
  void LoadAndShowConsentFormIfRequired(Callback done) override { dismissed = std::move(done); }
  int ConsentStatus() const override { return status; }

  std::vector<Velmora::ConsentRequestParameters> requests;
  Callback updated, dismissed;
  int status = 2;
};
