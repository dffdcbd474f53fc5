#pragma once

#include <string>
#include <vector>

#include "Engine/Assets/Catalog.h"
#include "Features/Modes/Trivia/Content/TriviaCategoryStyleSettings.h"
#include "Features/Modes/Trivia/Content/TriviaLevelConfig.h"

namespace Tilvane::Trivia {

struct TriviaLevelContainerData {
  std::string LocaleId;       // in upper case
  std::string LevelDataList;  // the address of that language's TriviaLevelConfigList

  void Fields(auto& field) {
    field("_localeId", LocaleId);
    field("_levelDataList", LevelDataList);
  }
};

// The shipped trivia content. Only the levels of the language that is asked for are parsed.
class TriviaLevelContainer {
 public:
  explicit TriviaLevelContainer(const Engine::Catalog& catalog) : _catalog(catalog) {}

  std::vector<TriviaLevelContainerData> LevelData() const;
  bool HasLocale(const std::string& localeId) const;

  // Empty, with an error in the log, for a language without levels.
  TriviaLevelConfigList GetTriviaLevelContainerData(const std::string& localeId) const;

  // Throws when there are none, or one is not a colour.
  TriviaCategoryStyleSettings LoadStyleSettings() const;

 private:
  const Engine::Catalog& _catalog;
};

}  // namespace Tilvane::Trivia
