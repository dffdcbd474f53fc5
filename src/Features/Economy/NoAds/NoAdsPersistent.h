#pragma once

#include <string>

#include "Engine/Core/Signal.h"
#include "Modules/Clock/DateTime.h"

namespace Tilvane {

class UserDataProvider;

// The period without interstitials and banner that the player has bought.
class INoAdsPersistentReadonly {
 public:
  virtual ~INoAdsPersistentReadonly() = default;

  // Stays true past the expiry date, until the main menu is visited online.
  virtual bool IsActive() const = 0;
  virtual std::string ActiveID() const = 0;  // the product
  virtual Velmora::DateTime ActivationDateTime() const = 0;
  virtual Velmora::DateTime ExpireDateTime() const = 0;

  Engine::Signal<const std::string&, const std::string&> NoAdsChanged;  // the previous and the new id
};

class INoAdsPersistent : public INoAdsPersistentReadonly {
 public:
  virtual void Activate(const std::string& id, int days) = 0;  // replaces an active period
  virtual void Deactivate() = 0;
};

class NoAdsPersistent : public INoAdsPersistent {
 public:
  explicit NoAdsPersistent(UserDataProvider& user) : _user(user) {}

  bool IsActive() const override { return !ActiveID().empty(); }
  std::string ActiveID() const override;
  Velmora::DateTime ActivationDateTime() const override;
  Velmora::DateTime ExpireDateTime() const override;
  void Activate(const std::string& id, int days) override;
  void Deactivate() override { Set({}, {}, {}); }

 private:
  void Set(std::string id, Velmora::DateTime purchaseDate, Velmora::DateTime expiryDate);

  UserDataProvider& _user;
};

}  // namespace Tilvane
