#pragma once

#include <string>

namespace Velmora {

// Opens web pages, mail drafts and store pages outside the game. This one only logs the address; each
// platform derives from it.
class AddressOpener {
 public:
  virtual ~AddressOpener() = default;

  // Addresses may come from a server, so only http, https, mailto and store links are opened. Returns false,
  // and logs why, when nothing was opened.
  bool Open(const std::string& address);

 private:
  virtual bool Launch(const std::string& address) { return true; }
};

// Passes the address to xdg-open.
class DesktopAddressOpener : public AddressOpener {
  bool Launch(const std::string& address) override;
};

}  // namespace Velmora
