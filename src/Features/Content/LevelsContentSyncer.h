#pragma once

#include "Engine/Assets/Catalog.h"
#include "Features/Content/LevelList.h"

namespace Tilvane {

enum class ContentType { Default, Daily, Event, Picture };

// The levels of one kind, in the player's language and in the order in which they are played.
class LevelsContentSyncer {
 public:
  LevelsContentSyncer(ContentType contentType, const Engine::Catalog& catalog)
      : _contentType(contentType), _catalog(catalog) {}

  int LevelsCount() { return Levels().Count(); }

  // Numbered from 1; who asks for more gets the last. Throws where there are none.
  LevelInfo GetLevelData(int levelNumber);

 private:
  const LevelList& Levels();

  const ContentType _contentType;
  const Engine::Catalog& _catalog;
  std::string _locale;  // of the levels below
  LevelList _levels;
};

// Take the kind that you need: GetLevelData(48) of a DefaultLevelsContentSyncer& is the level 48.
template <ContentType Type>
class LevelsContentSyncerOf : public LevelsContentSyncer {
 public:
  explicit LevelsContentSyncerOf(const Engine::Catalog& catalog) : LevelsContentSyncer(Type, catalog) {}
};
using DefaultLevelsContentSyncer = LevelsContentSyncerOf<ContentType::Default>;
using DailyLevelsContentSyncer = LevelsContentSyncerOf<ContentType::Daily>;
using EventsLevelsContentSyncer = LevelsContentSyncerOf<ContentType::Event>;
using PictureLevelsContentSyncer = LevelsContentSyncerOf<ContentType::Picture>;

}  // namespace Tilvane
