#pragma once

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

// The levels of one kind, in the player's language and in the order in which they are played: those that the
// backend has sent, else those that the game ships.
class LevelsContentSyncer : public ILevelsConverterHandler {
 public:
  LevelsContentSyncer(ContentType contentType, LevelsSources& sources)
      : _contentType(contentType), _sources(sources) {}

  ContentType Type() const { return _contentType; }

  int LevelsCount() override { return Levels().Count(); }
  LevelInfo GetLevelData(int levelNumber) override;

  // Asks the backend for newer levels. Tells whether these are the newest now.
  Engine::Task<bool> TryUpdate();

  // Raised when it has sent some.
  Engine::Signal<> ContentUpdated;

 private:
  const LevelList& Levels();
  void Apply(LevelsContent content, bool isStored);
  void DropStored();
  bool Validate(const ContentSaveElement& content) const;

  const ContentType _contentType;
  LevelsSources& _sources;
  std::string _loadedFor;  // the language and the container of these levels
  LevelList _levels;
  std::string _locale;     // of their words
  bool _isStored = false;  // else shipped
  bool _isUpdating = false;
};

// Take the kind that you need: GetLevelData(48) of a DefaultLevelsContentSyncer& is the level 48.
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
