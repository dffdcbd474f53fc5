/*
 * Replaces what the game would load with a recording's data: the player record goes through the
 * storage, and the configuration into a gzip file in the data folder.
 */
#include "Features/Shell/Developer/EndToEnd/RunPreparation.h"

#include "Engine/Core/Files.h"
#include "Engine/Core/Gzip.h"
#include "Modules/RemoteSegmentation/RemoteSegmentationService.h"
#include "Modules/Storage/Storage.h"

namespace Velmora::EndToEnd {

void PlayerDataApplier::ApplySnapshot(const std::string& json) {
  // The stored text is replaced whole, with nothing merged from the old record.
  _storage.Write(StoragePaths::FileUserStorageKey, [json](std::string& text) { text = json; });
  _storage.Flush();
}

void SegmentationSubstitutor::Substitute(const std::string& json) const {
  Engine::WriteFileSafely(GetFileFullName(RemoteSegmentationService::ConfigName), Engine::Gzip(json));
}

std::string SegmentationSubstitutor::ReadCache() const {
  // A missing file and one that can't be unpacked both give an empty string.
  return Engine::ReadFile(GetFileFullName(RemoteSegmentationService::ConfigName))
      .and_then(Engine::Gunzip)
      .value_or("");
}

std::filesystem::path SegmentationSubstitutor::GetFileFullName(const std::string& name) const {
  return dataFolder / (name + ".config");
}

}  // namespace Velmora::EndToEnd
