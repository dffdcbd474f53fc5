#pragma once

#include <string>

namespace Velmora {
class AddressOpener;
class Device;
class IUserService;
struct BuildLinks;
}  // namespace Velmora

namespace Tilvane {

class ILocalizationService;

class IEmailSender {
 public:
  virtual ~IEmailSender() = default;
  virtual void Send(const std::string& topic, const std::string& sessionId) = 0;
};

// Opens a draft to support in the device's mail application, with the details that support would ask for.
class ContactUsEmailSender : public IEmailSender {
 public:
  ContactUsEmailSender(const ILocalizationService& localization, const Velmora::IUserService& user,
                       const Velmora::Device& device, const Velmora::BuildLinks& links,
                       Velmora::AddressOpener& opener)
      : _localization(localization), _user(user), _device(device), _links(links), _opener(opener) {}

  void Send(const std::string& topic, const std::string& sessionId) override;

 private:
  std::string Body(const std::string& sessionId) const;

  const ILocalizationService& _localization;
  const Velmora::IUserService& _user;
  const Velmora::Device& _device;
  const Velmora::BuildLinks& _links;
  Velmora::AddressOpener& _opener;
};

}  // namespace Tilvane
