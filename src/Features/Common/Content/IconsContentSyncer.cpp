/*
 * Builds up the set of icon packs from shipped names, stored packs and downloads. Init takes what
 * is local; TryUpdate repeats that step and then fetches, one by one, the configured packs still
 * absent. A fetched pack is opened, offered to the cache and mounted under "pictures/", and
 * ContentUpdated follows once the whole pass is done.
 */
#include "Features/Common/Content/IconsContentSyncer.h"

#include <algorithm>

#include "Engine/Assets/DownloadedBundle.h"

namespace Tilvane {

namespace {

// These stand for the pictures that ship, which are loose catalogue entries.
constexpr const char* BuiltinPacks[] = {"categoryicons013", "picturelevelicons001"};

bool Contains(const std::vector<std::string>& names, const std::string& name) {
  return std::ranges::find(names, name) != names.end();
}

}  // namespace

void IconsContentSyncer::Init() {
  AppendLocalPacks();
  ContentUpdated();
}

void IconsContentSyncer::AppendLocalPacks() {
  for (const char* name : BuiltinPacks) {
    if (!_current.HasPack(name)) _current.packs.push_back({name});
  }
  // A copy, since a damaged pack leaves the list.
  for (const std::string& name : std::vector(_cached->CachedIconPacks())) {
    // A stored pack that the configuration doesn't name stays on the device but isn't mounted.
    if (_current.HasPack(name) || !Contains(_config.Config().iconsContent, name)) continue;
    if (auto bundle = _cached->Get(name)) Append(name, std::move(bundle));
  }
}

Engine::Task<bool> IconsContentSyncer::TryUpdate() {
  AppendLocalPacks();  // a newer configuration may name a stored pack again
  // Computed after the local packs have joined, so stored ones aren't downloaded again, while one
  // just found damaged counts as missing.
  const std::vector<std::string> missing = MissingPacks();
  // With nothing missing the answer is true even offline.
  if (!missing.empty() && !_remote->CanDownloadIconsContent()) co_return false;
  for (const std::string& name : missing) co_await Fetch(name);
  ContentUpdated();
  co_return true;
}

std::vector<std::string> IconsContentSyncer::MissingPacks() const {
  std::vector<std::string> missing;
  for (const std::string& name : _config.Config().iconsContent) {
    // A name that the configuration lists twice is fetched once.
    if (_current.HasPack(name) || Contains(missing, name)) continue;
    try {
      // Called only for its check: it throws for a name that it refuses, and the path isn't used.
      PathExtensions::GetLocalPath(_folder, name, true);
      missing.push_back(name);
    } catch (const std::invalid_argument& refused) {
      _logger.Error("IconsContentSyncer skipped a pack: {0}", refused.what());
    }
  }
  return missing;
}

Engine::Task<> IconsContentSyncer::Fetch(std::string name) {
  auto bytes = co_await _remote->DownloadAsset(name);
  if (!bytes) co_return;
  std::shared_ptr<const Engine::Bundle> download;
  try {
    download = co_await Engine::OpenChecked(_loop, std::move(*bytes), Engine::BundleContent::PicturesOnly);
  } catch (const std::exception& error) {
    co_return _logger.Error("IconsContentSyncer caught error while loading asset bundle {0}, {1}", name,
                            error.what());
  }
  // Only a pack that can't be stored stays in memory, and serves this run from there.
  const auto stored = co_await _cached->Set(name, download);
  // Set also gives null for a pack that is still listed but couldn't be read a moment ago; that
  // one too is mounted from the download.
  Append(name, stored ? stored : download);
}

void IconsContentSyncer::Append(const std::string& name, std::shared_ptr<const Engine::Bundle> bundle) {
  // Asked again, since the set may have grown while the download was awaited. The connection is
  // kept beside the name, so the mount lasts as long as the entry.
  if (!_current.HasPack(name))
    _current.packs.push_back({name, _catalog.Mount("pictures/", std::move(bundle))});
}

}  // namespace Tilvane
