#pragma once

#include <optional>

#include "Features/Common/Config/ConfigsProvider.h"
#include "Features/Common/Localization/LocalizationService.h"

namespace Tilvane {

class BooksDataConfigProvider {
 public:
  BooksDataConfigProvider(const IConfigsProvider& configs, const ILocalizationService& localization)
      : _configs(configs), _localization(localization) {}

  // Follows a new configuration or language at once.
  bool IsEnabled() const { return BooksData().IsEnabledFor(_localization.GetCurrentLocaleUpper()); }

  const Config::Section<Config::BooksData>& BooksData() const {
    return _configs.GetConfig().data.configs.booksData;
  }

  // The section as it was at the first call, so that a book's price doesn't change during a run.
  const Config::BooksData& Config() {
    if (!_first) _first = BooksData();
    return *_first;
  }

 private:
  const IConfigsProvider& _configs;
  const ILocalizationService& _localization;
  std::optional<Config::BooksData> _first;
};

}  // namespace Tilvane
