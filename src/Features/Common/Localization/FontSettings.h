#pragma once

#include "Features/Common/Config/ConfigProviders.h"
#include "Features/Common/Device/DeviceDataProvider.h"
#include "Features/Common/Localization/LocalizationService.h"
#include "Modules/StartUp/BootstrapInitialize.h"

namespace Tilvane {

// The font style of the words on tiles.
class IFontSettingsProvider {
 public:
  virtual ~IFontSettingsProvider() = default;

  // Standard or Bold.
  virtual Device::FontType CurrentFontStyle() const = 0;

  // The font weight that draws the current style.
  virtual int CurrentFontWeight() const = 0;

  // Whether the player may choose.
  virtual bool IsFontStylesEnabled() const = 0;
};

class FontSettingsProvider : public IFontSettingsProvider, public Velmora::IBootstrapInitialize {
 public:
  FontSettingsProvider(DeviceDataProvider& device, const ILocalizationService& localization,
                       const FontDataConfigProvider& config)
      : _device(device), _localization(localization), _config(config) {}

  // Applies the configured default for players who have no style yet.
  Engine::Task<> Initialize() override;

  Device::FontType CurrentFontStyle() const override;
  int CurrentFontWeight() const override;
  bool IsFontStylesEnabled() const override;

 private:
  bool HasFontStyles() const;

  DeviceDataProvider& _device;
  const ILocalizationService& _localization;
  const FontDataConfigProvider& _config;
};

}  // namespace Tilvane
