#pragma once

#include "Engine/Core/Signal.h"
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
class LevelsContentSyncer {
 public:
  LevelsContentSyncer(ContentType contentType, LevelsSources& sources)
      : _contentType(contentType), _sources(sources) {}
  virtual ~LevelsContentSyncer() = default;

  ContentType Type() const { return _contentType; }

  int LevelsCount() { return Levels().Count(); }

  // A number past the end gives the last level. Throws when there are no levels.
  LevelInfo GetLevelData(int levelNumber);

  // Chooses the event whose levels these are. The downloaded ones may belong to another.
  void SelectEvent(std::string eventId) { _eventId = std::move(eventId); }

  // Asks the backend for newer levels. Returns whether the levels are up to date. Not for two callers at
  // once.
  Engine::Task<bool> TryUpdate();

  // Changes whenever the levels do, for callers that keep what they have read.
  int Revision();

  // Raised when new levels have arrived.
  Engine::Signal<> ContentUpdated;

 private:
  const LevelList& Levels();
  std::optional<LevelsContent> LoadStored();
  void Apply(LevelsContent content, bool isStored);
  void PreferSelectedEvent();
  void DropStored();
  bool Validate(const ContentSaveElement& content) const;

  const ContentType _contentType;
  LevelsSources& _sources;
  std::string _eventId;
  std::string _loadedFor;  // the language, the container and the event of these levels
  LevelList _levels;
  std::string _locale;     // of their words
  bool _isStored = false;  // else shipped
  int _revision = 0;
};

// Inject the kind that you need: DefaultLevelsContentSyncer::GetLevelData(48) returns level 48.
template <ContentType Kind>
class LevelsContentSyncerOf : public LevelsContentSyncer {
 public:
  explicit LevelsContentSyncerOf(LevelsSources& sources) : LevelsContentSyncer(Kind, sources) {}
};
using DailyLevelsContentSyncer = LevelsContentSyncerOf<ContentType::Daily>;
using EventsLevelsContentSyncer = LevelsContentSyncerOf<ContentType::Event>;
using PictureLevelsContentSyncer = LevelsContentSyncerOf<ContentType::Picture>;

class DefaultLevelsContentSyncer : public LevelsContentSyncerOf<ContentType::Default>,
                                   public ILevelsConverterHandler {
 public:
  using LevelsContentSyncerOf::LevelsContentSyncerOf;

  int LevelsCount() override { return LevelsContentSyncer::LevelsCount(); }
  LevelInfo GetLevelData(int levelNumber) override { return LevelsContentSyncer::GetLevelData(levelNumber); }
};

}  // namespace Tilvane
