/*
 * Tries out a downloaded bundle on a worker, where one bad item rejects the whole, and then trades
 * its bytes in memory for a file. StoreBundle needs a bundle that was opened from bytes, as one
 * opened from a file has none to write.
 */
#include "Engine/Assets/DownloadedBundle.h"

#include <mutex>
#include <stdexcept>

#include "Engine/Core/Files.h"
#include "Engine/Draw/Bitmap.h"

namespace Engine {

namespace {

constexpr float LongestSide = 1024;

void CheckItem(const std::string& name, const std::string& bytes, BundleContent content) {
  if (content == BundleContent::Anything && !bytes.starts_with("\x89PNG")) return;
  const auto png = std::as_bytes(std::span(bytes));
  // The size is tested before decoding, so that an oversized picture is turned down without being
  // unpacked.
  const Vec2 size = SizeOfPng(png);
  if (size.x > LongestSide || size.y > LongestSide)
    throw std::runtime_error("\"" + name + "\" is too large.");
  if (DecodePng(png).pixels.empty()) throw std::runtime_error("\"" + name + "\" is not a picture.");
}

}  // namespace

Task<std::shared_ptr<const Bundle>> OpenChecked(Loop& loop, std::string bytes, BundleContent content) {
  return loop.OnWorker([bytes = std::move(bytes), content]() mutable {
    auto bundle = Bundle::FromBytes(std::move(bytes));
    for (const std::string& name : bundle->Names()) CheckItem(name, bundle->Read(name), content);
    return bundle;
  });
}

std::shared_ptr<const Bundle> StoreBundle(const std::filesystem::path& path, const Bundle& download) {
  static std::mutex writing;  // two downloads of one bundle would share a temporary file
  const std::scoped_lock lock(writing);
  WriteFileSafely(path, download.Bytes());
  return Bundle::FromFile(path);
}

}  // namespace Engine
