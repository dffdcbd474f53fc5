/*
 * Answers questions about a desktop from its environment and from the files and calls of Linux.
 * Nothing is cached: each call asks the system again, so a changed network shows at the next call.
 * LanguageName looks up what the virtual Language returns, so a derived class that overrides the
 * code changes the name with it. What can't be found out gives a fallback value, not an error.
 */
#include "Platform/Device.h"

#include <algorithm>
#include <cstdlib>
#include <fstream>
#include <ifaddrs.h>
#include <string_view>
#include <sys/utsname.h>
#include <utility>

namespace Velmora {

namespace {

// The script that is read there: "zh_TW" gives "zh-Hant".
std::string ChineseOf(std::string_view locale) {
  // Compared as prefixes, so "zh_TW.UTF-8" counts as well. Any other locale, also a bare "zh",
  // gives the simplified script.
  constexpr std::string_view Traditional[] = {"zh_TW", "zh_HK", "zh_MO"};
  const bool isTraditional =
      std::ranges::any_of(Traditional, [&](std::string_view region) { return locale.starts_with(region); });
  return isTraditional ? "zh-Hant" : "zh-Hans";
}

}  // namespace

std::string Device::Language() const {
  // In the order of precedence that POSIX gives them. The first one that isn't empty decides, and
  // the later ones are not read.
  for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
    const char* locale = std::getenv(name);
    if (!locale || !*locale) continue;
    // "de_DE.UTF-8" gives "de". Without a separator the search returns npos, and substr keeps the
    // whole text.
    const std::string_view language =
        std::string_view(locale).substr(0, std::string_view(locale).find_first_of("_.@"));
    // Takes the whole locale, because the region that tells the script has just been cut off.
    if (language == "zh") return ChineseOf(locale);
    return language == "C" || language == "POSIX" ? "" : std::string(language);
  }
  return {};
}

std::string Device::LanguageName() const {
  // clang-format off
  static constexpr std::pair<std::string_view, const char*> Names[] = {
      {"af", "Afrikaans"}, {"ar", "Arabic"}, {"eu", "Basque"}, {"be", "Belarusian"},
      {"bg", "Bulgarian"}, {"ca", "Catalan"}, {"zh", "Chinese"}, {"cs", "Czech"},
      {"da", "Danish"}, {"nl", "Dutch"}, {"en", "English"}, {"et", "Estonian"},
      {"fo", "Faroese"}, {"fi", "Finnish"}, {"fr", "French"}, {"de", "German"},
      {"el", "Greek"}, {"he", "Hebrew"}, {"hu", "Hungarian"}, {"is", "Icelandic"},
      {"id", "Indonesian"}, {"it", "Italian"}, {"ja", "Japanese"}, {"ko", "Korean"},
      {"lv", "Latvian"}, {"lt", "Lithuanian"}, {"no", "Norwegian"}, {"nb", "Norwegian"},
      {"nn", "Norwegian"}, {"pl", "Polish"}, {"pt", "Portuguese"}, {"ro", "Romanian"},
      {"ru", "Russian"}, {"sr", "SerboCroatian"}, {"hr", "SerboCroatian"}, {"bs", "SerboCroatian"},
      {"sk", "Slovak"}, {"sl", "Slovenian"}, {"es", "Spanish"}, {"sv", "Swedish"},
      {"th", "Thai"}, {"tr", "Turkish"}, {"uk", "Ukrainian"}, {"vi", "Vietnamese"},
      {"zh-Hans", "ChineseSimplified"}, {"zh-Hant", "ChineseTraditional"}, {"hi", "Hindi"},
  };
  // clang-format on
  const std::string language = Language();
  // Only a full match counts, so "zh-Hans" passes by the entry "zh" and finds its own. An empty
  // language matches none.
  for (const auto& [code, name] : Names) {
    if (code == language) return name;
  }
  return "Unknown";
}

std::string Device::OperatingSystem() const {
  utsname system{};
  if (uname(&system) != 0) return "Unknown";
  return std::string(system.sysname) + ' ' + system.release + ' ' + system.machine;
}

std::string Device::Model() const {
  std::ifstream file("/sys/class/dmi/id/product_name");
  std::string model;
  return std::getline(file, model) && !model.empty() ? model : "PC";
}

NetworkReachability Device::Reachability() const {
  ifaddrs* interfaces = nullptr;
  // Where the system hides its interfaces, requests are worth a try.
  if (getifaddrs(&interfaces) != 0) return NetworkReachability::ViaLocalAreaNetwork;
  // The list must live until this returns. The result is a plain value, so the list can be freed
  // right after.
  const NetworkReachability reachability =
      ReachabilityOf(interfaces, DefaultRoutes("/proc/net/route", "/proc/net/ipv6_route"));
  freeifaddrs(interfaces);
  return reachability;
}

}  // namespace Velmora
