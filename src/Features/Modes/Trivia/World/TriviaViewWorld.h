/*
 * Holds the tables, event queues and state groups of a round's presentation, apart from those of
 * the rules. The two sides meet through handles: a word or card of the rules names its view
 * record, and a card's view record names the card in return. View events carry handles of the
 * rules' records, so a reader goes from the event to the entity and from there to the view. The
 * pointers to views start as null and have to be filled before use.
 */
#pragma once

#include "Engine/Core/Geometry.h"
#include "Features/Modes/Trivia/Content/TriviaCategoryStyleSettings.h"
#include "Features/Modes/Trivia/World/TriviaEntities.h"
#include "Features/Modes/Trivia/World/TriviaEvents.h"
#include "Modules/DataOriented/AssociatedFlags.h"
#include "Modules/DataOriented/SwapEventQueue.h"

namespace Tilvane {
class BoostersPanelView;
class CurrencyRVButton;
}  // namespace Tilvane

namespace Tilvane::Trivia {

class TriviaAdBreakView;
class TriviaModeCategoryView;
class TriviaModeHealthView;
class TriviaModeTileView;

// Created is the state before the first grouping: the collector of styles is given only Available
// and Taken.
enum class TriviaContainerState : std::uint8_t { Created, Available, Taken };
enum class TriviaAdBreakState : std::uint8_t { Created, Disabled, Enabled };

// Has no handle back to its word; the link runs from TriviaTileEntity::AssociatedTriviaTileViewID
// to this record.
struct TriviaTileViewEntity {
  TileContainerHandle TriviaTileContainerID;
  // Kept apart from TileState of the rules, so the view can lag behind them.
  TriviaTileState PreviousTileViewState = TriviaTileState::Created;
  bool IsDrag = false;
  TriviaModeTileView* TileView = nullptr;
};

struct TriviaCategoryViewEntity {
  CategoryHandle TriviaCategoryID;
  TriviaCategoryState PreviousCategoryViewState = TriviaCategoryState::Created;
  TriviaModeCategoryView* CategoryView = nullptr;
};

// A card refers to its style by a handle to this record, in AssociatedStyleSettingID.
struct TriviaCategoryStyleSettingViewEntity {
  TriviaCategoryStyleSetting StyleSetting;
  TriviaContainerState State = TriviaContainerState::Created;
};

struct TriviaHealthViewEntity {
  TriviaModeHealthView* HealthView = nullptr;
};

struct TriviaResourceViewEntity {
  BoostersPanelView* ColorHintButtonView = nullptr;
  CurrencyRVButton* RvButtonView = nullptr;
};

struct TriviaAdBreakViewEntity {
  TriviaAdBreakView* AdBreakView = nullptr;
  // The time that remains, beside the full delay in AdBreakDelayTime.
  float AdBreakDelayTimeLeft = 0;  // in seconds
  float AdBreakDelayTime = 0;
  TriviaAdBreakState AdBreakState = TriviaAdBreakState::Created;
};

struct TriviaCheatViewEntity {
  bool IsAutoCompleteEnabled = false;
  bool IsConsumeInFlight = false;
};

enum class TriviaTileViewEvent : std::uint8_t {
  OnTileBeginDrag,
  OnTileDrag,
  OnTileEndDrag,
  OnTileConsumeFinished,
  OnTileConsumeFailed,
  OnTileActivateRequested,
};

enum class TriviaCategoryViewEvent : std::uint8_t {
  OnCategoryCompleteFinished,
  OnCategoryActivateRequested,
  OnCategoryShowStarted,
  OnCategoryShowFinished,
};

enum class TriviaAdBreakViewEvent : std::uint8_t { OnAdBreakRequested, OnAdBreakShown, OnAdBreakFinished };
enum class TriviaCheatEvent : std::uint8_t { OnCheatButtonClicked };

struct TileViewEventData {
  // The word in the rules' table, not the view record. Using it as an index into TileViewEntities
  // would mix up two kinds of handle.
  TileHandle TileId;
  Engine::Vec2 Position = {};
  // Recorded with the event, because the state of the game may have changed by the time the event
  // is read.
  GameState GameStateAtTheMoment = GameState::None;
};

struct AdBreakEventData {};
struct CheatEventData {};

// What the presentation of one round keeps. The scene owns the views.
struct TriviaViewWorld {
  // Has to stay equal to TriviaLogicWorld::TileActiveAmount, since container handles of the rules
  // are used on this side too.
  static constexpr std::uint16_t TileContainerAmount = 12;

  TriviaViewWorld(std::uint16_t tileAmount, std::uint16_t categoryAmount, std::uint16_t styleSettingAmount,
                  std::uint16_t healthAmount);

  // As in the logic world.
  bool CleanSwapEventQueues();

  Velmora::StableArray<TriviaAdBreakViewEntity> AdBreakViewEntities{1};
  Velmora::StableArray<TriviaTileViewEntity> TileViewEntities;
  Velmora::StableArray<TriviaCategoryViewEntity> CategoryViewEntities;
  Velmora::StableArray<TriviaCategoryStyleSettingViewEntity> CategoryStyleEntities;
  Velmora::StableArray<TriviaHealthViewEntity> HealthViewEntities;
  Velmora::StableArray<TriviaResourceViewEntity> ResourceViewEntities{1};
  Velmora::StableArray<TriviaCheatViewEntity> CheatViewEntities{1};

  Velmora::SwapEventQueue<TriviaTileViewEvent, TileViewEventData> TileViewEventQueue;
  // Shares CategoryEventData with the rules, so its handle is that of the card and not of the
  // card's view.
  Velmora::SwapEventQueue<TriviaCategoryViewEvent, CategoryEventData> CategoryViewEventQueue;
  Velmora::SwapEventQueue<TriviaAdBreakViewEvent, AdBreakEventData> AdBreakViewEventQueue;
  Velmora::SwapEventQueue<TriviaCheatEvent, CheatEventData> CheatEventQueue;

  // The collectors stay below the entity tables: members are built in the order of declaration,
  // and the constructor passes the tables to them.
  Velmora::AssociatedFlagCollector<TriviaContainerState, TriviaCategoryStyleSettingViewEntity>
      CategoryStyleStateCollector;
  Velmora::AssociatedFlagCollector<TriviaCategoryState, TriviaCategoryViewEntity>
      CategoriesViewStateAssociatedCollector;
  Velmora::AssociatedFlagArray<TriviaCategoryViewEntity> CompletingCategoryViews;
  Velmora::AssociatedFlagCollector<TriviaTileState, TriviaTileViewEntity> TileViewStateAssociatedCollector;
  Velmora::AssociatedFlagCollector<TriviaAdBreakState, TriviaAdBreakViewEntity>
      AdBreakStateAssociatedCollector;
};

}  // namespace Tilvane::Trivia
