#pragma once

#include "Features/Common/Device/DeviceDataProvider.h"
#include "Modules/Logging/Logger.h"
#include "Modules/StartUp/BootstrapInitialize.h"
#include "Platform/Vibrator.h"

namespace Tilvane {

enum class HapticsType {
  None = -1,
  Selection,
  Success,
  Warning,
  Failure,
  LightImpact,
  MediumImpact,
  HeavyImpact,
  RigidImpact,
  SoftImpact
};

// Plays haptic feedback while the player has it switched on.
class IHapticsService {
 public:
  virtual ~IHapticsService() = default;

  virtual bool IsHapticsAvailable() const = 0;
  virtual bool IsHapticsEnabled() const = 0;
  virtual void SetHapticsEnabled(bool isEnabled) = 0;
  virtual void SetHapticClickType(int type) = 0;
  virtual void Save() = 0;

  virtual void Play(HapticsType type) = 0;

  // For clicks: plays an impact at the strength that the player has chosen. Other types are ignored.
  virtual void PlayWithAutoCorrectionHapticsStrength(HapticsType type) = 0;
};

class HapticsService : public IHapticsService, public Velmora::IBootstrapInitialize {
 public:
  HapticsService(DeviceDataProvider& deviceDataProvider, Velmora::Vibrator& vibrator,
                 Velmora::ILogger& logger)
      : _deviceDataProvider(deviceDataProvider), _vibrator(vibrator), _logger(logger) {}

  // Haptics are on until the player switches them off.
  Engine::Task<> Initialize() override;

  bool IsHapticsAvailable() const override { return _vibrator.IsAvailable(); }
  bool IsHapticsEnabled() const override { return Data().isHapticEnabled; }
  void SetHapticsEnabled(bool isEnabled) override;
  void SetHapticClickType(int type) override;
  void Save() override { _deviceDataProvider.Save(); }
  void Play(HapticsType type) override;
  void PlayWithAutoCorrectionHapticsStrength(HapticsType type) override;

 private:
  Device::HapticsData& Data() const { return _deviceDataProvider.DeviceData().hapticsData; }

  DeviceDataProvider& _deviceDataProvider;
  Velmora::Vibrator& _vibrator;
  Velmora::ILogger& _logger;
};

}  // namespace Tilvane
