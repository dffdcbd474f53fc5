#pragma once

namespace Velmora {

class IAdsEcpmProvider {
 public:
  virtual ~IAdsEcpmProvider() = default;

  // The revenue per thousand impressions of the last ad for which one was reported; 0 before that.
  virtual double AdEcpm() const = 0;
};

}  // namespace Velmora
