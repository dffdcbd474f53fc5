/*
 * Makes a temporary asset folder whose catalog points into the shipped one. The methods only edit
 * the map from address to path, apart from Write, which also creates a file; Path then writes the
 * catalog, so it has to be called after the changes.
 */
#pragma once

#include <filesystem>
#include <fstream>
#include <map>
#include <string>

#include "Engine/Assets/Catalog.h"
#include "Support/ShippedAssets.h"
#include "Support/TemporaryFolder.h"

namespace Tilvane {

// The shipped assets with a test's changes.
class ChangedAssets {
 public:
  explicit ChangedAssets(const std::string& original = ShippedAssets()) {
    // A link instead of a copy: unchanged entries are read through "shipped/".
    std::filesystem::create_directory_symlink(original, _folder.path / "shipped");
    const Engine::Catalog shipped(original);
    for (const auto& [address, file] : shipped.Entries()) _paths[address] = "shipped/" + file.path;
  }

  // Removes by prefix, so "fonts/ja" takes every address that starts with it.
  void Remove(const std::string& beginning) {
    std::erase_if(_paths, [&](const auto& asset) { return asset.first.starts_with(beginning); });
  }
  // Throws std::out_of_range when `other` isn't in the catalog.
  void Exchange(const std::string& address, const std::string& other) { _paths[address] = _paths.at(other); }
  // As in a game whose players fetch the full Japanese, Korean and Chinese fonts.
  void ShortenFonts() {
    for (const char* language : {"ja", "ko", "zh"}) Remove(std::string("fonts/") + language);
    for (const auto& file : std::filesystem::directory_iterator(ShippedAssets() + "/../fonts/short")) {
      const std::filesystem::path& path = file.path();
      // The ".." is resolved behind the link, so it leads to the parent of the original folder.
      _paths["fonts/" + path.stem().string()] = "shipped/../fonts/short/" + path.filename().string();
    }
  }
  void Write(const std::string& address, const std::string& text) {
    _paths[address] = address;
    std::ofstream(_folder.path / address) << text;
  }

  // The folder, ready for a game.
  std::string Path() const {
    std::ofstream catalog(_folder.path / "catalog.txt");
    for (const auto& [address, path] : _paths) catalog << address << '\t' << path << "\t0\n";
    return _folder.path.string();
  }

 private:
  TemporaryFolder _folder;
  std::map<std::string, std::string> _paths;
};

}  // namespace Tilvane
