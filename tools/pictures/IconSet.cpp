/*
 * Looks up drawings in a parsed icon set and wraps them in an svg element whose view box has the
 * size the set states.
 */
#include "IconSet.h"

#include <fstream>
#include <stdexcept>

IconSet::IconSet(const std::filesystem::path& file) {
  std::ifstream in(file);
  if (!in) throw std::runtime_error("cannot read " + file.string());
  _data = nlohmann::json::parse(in);
}

std::string IconSet::Svg(const std::string& icon, const std::string& attributes) const {
  const auto& icons = _data.at("icons");
  const auto found = icons.find(icon);
  if (found == icons.end()) throw std::runtime_error("there is no icon \"" + icon + "\"");

  // The icon's own side counts first, then the set's, then 16: an icon 20 wide in a set of 24 gets
  // 20.
  const auto side = [&](const char* name) {
    return std::to_string(found->value(name, _data.value(name, 16)));
  };
  return R"(<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" viewBox="0 0 )" +
         side("width") + " " + side("height") + "\" " + attributes + ">" +
         found->at("body").get<std::string>() + "</svg>";
}
