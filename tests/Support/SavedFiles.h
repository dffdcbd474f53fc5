/*
 * Takes a snapshot of a folder in memory and puts it back later. The keys are paths as the
 * iteration gave them, so restoring writes to the places that were read.
 */
#pragma once

#include <filesystem>
#include <fstream>
#include <map>
#include <string>

#include "Engine/Core/Files.h"

namespace Tilvane {

// The contents of a data folder without its logs.
using SavedFiles = std::map<std::filesystem::path, std::string>;

inline SavedFiles ReadFiles(const std::filesystem::path& folder) {
  SavedFiles files;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
    if (!entry.is_regular_file() || entry.path().extension() == ".log") continue;
    if (auto text = Engine::ReadFile(entry)) files[entry] = std::move(*text);
  }
  return files;
}

// Files that came after the snapshot go first, then the kept ones are written anew. Logs stay,
// because ReadFiles skips them.
inline void RestoreFiles(const std::filesystem::path& folder, const SavedFiles& files) {
  for (const auto& [path, text] : ReadFiles(folder)) std::filesystem::remove(path);
  for (const auto& [path, text] : files) {
    std::filesystem::create_directories(path.parent_path());
    std::ofstream(path, std::ios::binary) << text;
  }
}

}  // namespace Tilvane
