/*
 * Keeps each address that is to be opened, in order, and reports success.
 */
#pragma once

#include <string>
#include <vector>

#include "Platform/AddressOpener.h"

struct RecordedAddresses : Velmora::AddressOpener {
  bool Launch(const std::string& address) override {
    opened.push_back(address);
    return true;
  }
  std::vector<std::string> opened;
};
