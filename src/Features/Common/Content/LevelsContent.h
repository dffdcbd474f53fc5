#pragma once

#include <string>

#include "Modules/Records/Codec.h"

namespace Tilvane {

enum class ContentType { Default, Daily, Event, Picture };

// The backend's names and hashes of a sequence's library and map.
struct ContentSaveElement {
  std::string localeId;  // "EN"
  std::string libraryName;
  std::string libraryHash;
  std::string mapName;
  std::string mapHash;

  bool IsValid() const { return !localeId.empty() && !libraryName.empty() && !mapName.empty(); }

  void Fields(auto& field) {
    field("LocaleId", localeId);
    field("LibraryName", libraryName);
    field.OrNull("LibraryHash", libraryHash);
    field("MapName", mapName);
    field.OrNull("MapHash", mapHash);
    field.Derived("IsValid", IsValid());
  }
};

// A sequence's library and map as JSON texts, which LevelList reads.
struct LevelsContent : ContentSaveElement {
  std::string library;
  std::string map;

  bool IsReady() const { return !localeId.empty() && !library.empty() && !map.empty(); }
};

}  // namespace Tilvane
