#pragma once

#include "Engine/Core/Holds.h"
#include "Features/Common/Content/ContentCache.h"
#include "Features/Common/Content/LevelList.h"
#include "Features/Common/Content/LevelsBuiltinHandler.h"
#include "Features/Common/Content/LevelsRemoteHandler.h"
#include "Features/Common/Level/LevelsConverterHandler.h"

namespace Tilvane {

// Where levels come from.
struct LevelsSources {
  const LevelsBuiltinHandler& builtin;
  ContentCache& cache;
  LevelsRemoteHandler& remote;
  Engine::Loop& loop;
  Velmora::ILogger& logger;
};

// The levels of one kind in the player's language, in playing order: the downloaded ones if there are any,
// otherwise the shipped ones.
class LevelsContentSyncer : public ILevelsConverterHandler {
 public:
  LevelsContentSyncer(ContentType contentType, LevelsSources& sources)
      : _contentType(contentType), _sources(sources) {}

  ContentType Type() const { return _contentType; }

  int LevelsCount() override { return Levels().Count(); }
  LevelInfo GetLevelData(int levelNumber) override;

  // Chooses whose levels the shipped event levels are. Downloaded ones name their event themselves.
  void SelectEvent(std::string eventId) { _eventId = std::move(eventId); }

  // Asks the backend for newer levels. Returns whether the levels are up to date.
  Engine::Task<bool> TryUpdate();

  // Changes whenever the levels do, for callers that keep what they have read.
  int Revision();

  // Raised when new levels have arrived.
  Engine::Signal<> ContentUpdated;

 private:
  const LevelList& Levels();
  void Apply(LevelsContent content, bool isStored);
  void DropStored();
  bool Validate(const ContentSaveElement& content) const;

  const ContentType _contentType;
  LevelsSources& _sources;
  std::string _eventId;
  std::string _loadedFor;  // the language, the container and the event of these levels
  LevelList _levels;
  std::string _locale;     // of their words
  bool _isStored = false;  // else shipped
  Engine::Holds _updates;
  int _revision = 0;
};

// Inject the kind that you need: DefaultLevelsContentSyncer::GetLevelData(48) returns level 48.
template <ContentType Kind>
class LevelsContentSyncerOf : public LevelsContentSyncer {
 public:
  explicit LevelsContentSyncerOf(LevelsSources& sources) : LevelsContentSyncer(Kind, sources) {}
};
using DefaultLevelsContentSyncer = LevelsContentSyncerOf<ContentType::Default>;
using DailyLevelsContentSyncer = LevelsContentSyncerOf<ContentType::Daily>;
using EventsLevelsContentSyncer = LevelsContentSyncerOf<ContentType::Event>;
using PictureLevelsContentSyncer = LevelsContentSyncerOf<ContentType::Picture>;

}  // namespace Tilvane
