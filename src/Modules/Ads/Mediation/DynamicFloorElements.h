#pragma once

#include "Modules/Ads/Floors/DynamicFloorLogic.h"
#include "Modules/Ads/Mediation/FullScreenElement.h"

// The strategies that ask the floor server for a floor, after every closed ad and when there is no fill. They
// retry by themselves, without the format's back-off.
namespace Velmora {

class BaseDynamicElement : public FullScreenElement {
 public:
  explicit BaseDynamicElement(const Setup& setup);

 protected:
  bool IsIgnoreLoadingBlockFlow() const final { return true; }
  void InternalInit() override;
  void OnAdLoadedEvent(const std::string& unitId, const AdInfo& ad) override;
  void OnAdDisplayedEvent() final { _logic.IncrementImpressionNumberAndSave(); }
  Engine::Task<> PrepareNextLoad(std::string unitId, AdInfo closedAd) final;

  // Updates the floor in force. Without an answer it stays, or a fallback takes its place.
  virtual Engine::Task<DynamicFloorData> RequestAdFloor(double revenue, std::string networkName,
                                                        std::string unitId) = 0;

  void LoadWithFloor(const std::string& unitId);
  Engine::Task<> LoadWithNewFloor(double revenue, std::string networkName);
  Engine::Task<> LoadAfter(Engine::Task<bool> wait);

  DynamicFloorLogic _logic;
};

// One unit, which has no floor until its first ad has been closed.
class DynamicFloorElement : public BaseDynamicElement {
 public:
  using BaseDynamicElement::BaseDynamicElement;

  std::vector<std::string> GetUnitIds() const override;
  void Load() override;

 private:
  // What the last completed request was made with.
  struct DynamicRequestData {
    double revenue;
    std::string networkName;
  };

  std::string UnitId() const override;
  void OnAdLoadFailedEvent(const std::string& unitId, const AdErrorInfo& error) override;
  bool ReportsDisplayFailure(const AdErrorInfo&) const override { return false; }
  Engine::Task<DynamicFloorData> RequestAdFloor(double revenue, std::string networkName,
                                                std::string unitId) override;

  std::optional<DynamicRequestData> _requestData;
  Engine::TaskScope _work;
};

// A unit with a floor and a fallback unit without. Until a supported network has filled once on this device
// (the first-load step, FLI), the server chooses between them; afterwards every load has a floor.
class DynamicV3FloorElement : public BaseDynamicElement {
 public:
  explicit DynamicV3FloorElement(const Setup& setup);

  std::vector<std::string> GetUnitIds() const override;
  void Load() override { _work.Start(_saved.WasFliShown() ? LoadDynamic() : LoadFirst()); }

 private:
  static constexpr const char* FliAdSource = "fli";

  std::string UnitId() const override { return _selectedUnitId; }
  void InternalInit() override;
  void OnAdLoadedEvent(const std::string& unitId, const AdInfo& ad) override;
  void OnAdLoadFailedEvent(const std::string& unitId, const AdErrorInfo& error) override;
  Engine::Task<DynamicFloorData> RequestAdFloor(double revenue, std::string networkName,
                                                std::string unitId) override;

  Engine::Task<> LoadFirst();
  Engine::Task<> LoadDynamic();

  const std::string _dynamicUnitId, _fallbackUnitId;
  DynamicV3SavedState _saved;
  std::string _selectedUnitId;  // of the latest load
  bool _requestedAdFloorOnce = false;
  Engine::TaskScope _work;
};

}  // namespace Velmora
