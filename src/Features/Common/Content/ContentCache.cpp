#include "Features/Common/Content/ContentCache.h"

#include "Engine/Core/Console.h"
#include "Engine/Core/Files.h"
#include "Features/Common/Content/PathExtensions.h"
#include "Features/Common/Localization/LocalizationGlobal.h"

namespace Tilvane {

namespace {

std::filesystem::path LibraryPath(const Velmora::DataFolder& folder, const ContentSaveElement& content) {
  return PathExtensions::GetLocalPath(folder, content.libraryName + "_library.json");
}
std::filesystem::path MapPath(const Velmora::DataFolder& folder, const ContentSaveElement& content) {
  return PathExtensions::GetLocalPath(folder, content.mapName + "_map.json");
}

}  // namespace

ContentCache::ContentCache(Velmora::IStorage& storage, const Velmora::DataFolder& folder, Engine::Loop& loop)
    : _folder(folder), _loop(loop), _data(storage, Velmora::StoragePaths::FileContentProviderSaveKey) {
  _data.Load();
}

std::optional<LevelsContent> ContentCache::Load(ContentType contentType) {
  const auto& stored = Stored(contentType);
  if (stored.empty() || !stored.front().IsValid() ||
      stored.front().localeId != LocalizationGlobal::CurrentLocaleUpper()) {
    return {};
  }
  LevelsContent content{stored.front(), {}, {}};
  try {
    content.library = Engine::ReadFile(LibraryPath(_folder, content)).value_or("");
    content.map = Engine::ReadFile(MapPath(_folder, content)).value_or("");
  } catch (...) {
    Engine::Console::WriteException("Stored levels can't be read", std::current_exception());
  }
  if (content.IsReady()) return content;
  Forget(contentType);  // or the backend would be told that the device has them
  return {};
}

Engine::Task<> ContentCache::Store(ContentType contentType, LevelsContent content) {
  const ContentSaveElement names = content;
  const auto library = LibraryPath(_folder, names);
  const auto map = MapPath(_folder, names);
  Forget(contentType);  // whatever ends this half-way, a new library must not meet an old map
  co_await _loop.OnWorker([library, map, content = std::move(content)] {
    Engine::WriteFileSafely(library, content.library);
    Engine::WriteFileSafely(map, content.map);
  });
  Stored(contentType) = {names};
  _data.Save();
}

void ContentCache::Forget(ContentType contentType) {
  if (Stored(contentType).empty()) return;
  Stored(contentType).clear();
  _data.Save();
}

void ContentCache::Clear() {
  _data.Clear();
  std::filesystem::remove_all(PathExtensions::GetLocalRootPath(_folder));
}

}  // namespace Tilvane
