#pragma once

#include <filesystem>
#include <nlohmann/json.hpp>
#include <string>

// One installed icon set: a JSON file of drawings, each the inside of an SVG element.
class IconSet {
 public:
  explicit IconSet(const std::filesystem::path& file);

  // The icon as an SVG element with these further attributes. Throws when the set has no such icon.
  std::string Svg(const std::string& icon, const std::string& attributes) const;

 private:
  nlohmann::json _data;
};
