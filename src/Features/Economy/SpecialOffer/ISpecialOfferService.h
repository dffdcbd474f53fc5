#pragma once

#include "Engine/Async/Task.h"
#include "Features/Common/Level/LevelType.h"

namespace Tilvane {

enum class OfferType { StarterPack, NoAdsPack, StarterPackSecond, StarterPackCurrency };
enum class OfferResult { NotShown, Closed, Bought, RewardChosen };

// Popups that sell one product. Each task ends after the last popup, also when one of them has failed.
class ISpecialOfferService {
 public:
  virtual ~ISpecialOfferService() = default;

  // Shows the offer if it is due.
  virtual Engine::Task<OfferResult> TryShowSpecialOfferPopup(OfferType type, LevelType levelType) = 0;

  // Only the no-ads pack has a button, which calls ShowSpecialOfferPopup.
  virtual bool RequiredOfferButton(OfferType type) const = 0;
  virtual Engine::Task<OfferResult> ShowSpecialOfferPopup(OfferType type, LevelType levelType) = 0;
};

}  // namespace Tilvane
