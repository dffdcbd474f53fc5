#pragma once

#include "Engine/Assets/Bundle.h"
#include "Engine/Loop/Loop.h"

namespace Engine {

enum class BundleContent { Anything, PicturesOnly };

// Opens a download on a worker. Pictures are unpacked late, so all of them are tried here: throws
// std::runtime_error unless the bundle is whole and every picture decodes and is at most 1024 pixels a side.
Task<std::shared_ptr<const Bundle>> OpenChecked(Loop& loop, std::string bytes, BundleContent content);

// Writes a download to its file and opens it from there, so that its bytes can leave the memory. Throws
// std::filesystem::filesystem_error when it can't be written. Any thread may call this.
std::shared_ptr<const Bundle> StoreBundle(const std::filesystem::path& path, const Bundle& download);

}  // namespace Engine
