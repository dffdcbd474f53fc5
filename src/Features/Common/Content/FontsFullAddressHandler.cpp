/*
 * Resolves a language to a folder of font files on the device, and fills that folder by download
 * when it is absent or its fonts can't be opened. Get works out the pack's file paths first; the
 * same paths drive the check of stored fonts and tell Store which files to take from the bundle.
 * Store prepares everything in a second folder and swaps it in last, so a bad download leaves the
 * stored folder as it was.
 */
#include "Features/Common/Content/FontsFullAddressHandler.h"

#include <set>

#include "Engine/Assets/Bundle.h"
#include "Engine/Core/Files.h"
#include "Engine/Text/Fonts.h"
#include "Modules/Backend/AuthorizedRequestBuilder.h"
#include "Modules/Di/Disposable.h"

namespace Tilvane {

namespace fs = std::filesystem;

namespace {

constexpr int RequestFontsTimeout = 300;  // seconds, for some 6 MB
constexpr std::uintmax_t RequiredSpace = 10'000'000;

// A set, because one file may serve both weights and is then checked and written once.
std::set<fs::path> FilesOf(const LocalizationFontsPack& pack) {
  std::set<fs::path> files(pack.medium.begin(), pack.medium.end());
  files.insert(pack.bold.begin(), pack.bold.end());
  return files;
}

// Throws std::runtime_error for a file that is no font.
void RequireFonts(const std::set<fs::path>& files) {
  Engine::Atlas atlas;
  for (const fs::path& file : files) {
    Engine::Fonts fonts(atlas);
    fonts.AddWeight(500, file);
    fonts.Shape(" ", 500);
  }
}

// All fonts of the download, or none.
void Store(const std::set<fs::path>& files, const std::string& download) {
  const auto bundle = Engine::Bundle::FromBytes(download);
  // Needs at least one file, as the first one's parent is the target: ".../kana/a.ttf" gives
  // ".../kana", staged as ".../kana.tmp". Being siblings, the two can be swapped by a rename.
  const fs::path folder = files.begin()->parent_path(), staged = folder.string() + ".tmp";
  // Runs on every way out. After a successful rename there is nothing left to remove, and the
  // error code keeps the clean-up from throwing.
  const Velmora::Disposable cleanUp([&] {
    std::error_code ignored;
    fs::remove_all(staged, ignored);
  });
  // An interrupted run may have left files here.
  fs::remove_all(staged);
  std::set<fs::path> stagedFiles;
  for (const fs::path& file : files) {
    const fs::path& stagedFile = *stagedFiles.insert(staged / file.filename()).first;
    Engine::WriteFile(stagedFile, bundle->Read(file.filename().string()));
  }
  RequireFonts(stagedFiles);
  Engine::SyncFolder(staged);
  // A folder can't be renamed onto one that has files, so the old one goes first. If the game
  // stops between the two steps, the next Get finds no folder and downloads again.
  fs::remove_all(folder);
  fs::rename(staged, folder);
}

}  // namespace

Engine::Task<LocalizationFontsPack> FontsFullAddressHandler::Get(GameLanguage language, bool isOnlyCached) {
  const LocalizationConstants::Mapping* row = LocalizationConstants::Find(language);
  if (!row || row->fonts.download.empty()) co_return {};
  const std::string name(row->fonts.download);
  const fs::path folder = PathExtensions::GetLocalRootPath(_folder) / name;
  const LocalizationFontsPack pack(*row, FontCoverage::Full,
                                   [&](std::string_view font) { return (folder / font).string(); });
  try {
    if (fs::exists(folder)) {
      // The lambda owns its list of files, since it runs on another thread. Fonts that fail the
      // check throw, and control then goes on to the download below.
      co_await _loop.OnWorker([files = FilesOf(pack)] {
        RequireFonts(files);
        return true;
      });
      co_return pack;
    }
  } catch (...) {
    _logger.Error(std::current_exception(), "The stored fonts {0} can't be opened", name);
  }
  // Download writes to the very paths that the pack already names, so the pack can be returned
  // unchanged.
  if (!isOnlyCached && co_await Download(name, pack)) co_return pack;
  co_return {};
}

Engine::Task<bool> FontsFullAddressHandler::Download(std::string name, LocalizationFontsPack pack) {
  if (_host.url.empty() || !_connection.CanPerformRemoteOperations()) co_return false;
  const std::string url = Engine::Fill("{0}/fonts/{1}{2}", PathExtensions::GetContentRootUrl(_host),
                                       Velmora::EscapeUrl(name), PathExtensions::AssetBundleExtension);
  try {
    // Or else a full device would fetch them again and again.
    if (fs::space(_folder.path).available < RequiredSpace) throw std::runtime_error("The disk is full.");
    Velmora::Download download = co_await _downloader.Get(url, RequestFontsTimeout);
    if (!download.IsSuccess()) throw std::runtime_error(download.error);
    co_return co_await _contentCache.WriteOnWorker(
        [files = FilesOf(pack), bytes = std::move(download.bytes)] {
          Store(files, bytes);
          return true;
        });
  } catch (...) {
    _logger.Error(std::current_exception(), "The fonts {0} can't be downloaded", name);
  }
  co_return false;
}

}  // namespace Tilvane
