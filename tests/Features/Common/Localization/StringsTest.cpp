/*
 * Checks the shipped string tables against each other, against the sources and against the fonts.
 * EntriesOf reads one table into entries, from which the tests derive outlines to compare with the
 * English one, keys to look up among the literals of the sources, and texts to shape in several
 * weights. LocalFonts sets the global locale and prepares the fonts for that language.
 */
#include <algorithm>
#include <filesystem>
#include <gtest/gtest.h>
#include <regex>
#include <set>
#include <sstream>

#include "Engine/Core/Files.h"
#include "Engine/Draw/Painter.h"
#include "Engine/Text/Letters.h"
#include "Features/Common/Localization/LocalizationFontsController.h"
#include "Features/Common/Localization/LocalizationGlobal.h"
#include "Support/ChangedAssets.h"
#include "Support/ShippedAssets.h"

namespace Tilvane {
namespace {

namespace fs = std::filesystem;

const fs::path project = ProjectFolder();

struct Entry {
  std::string heading, key, text;
};

std::vector<Entry> EntriesOf(const std::string& code) {
  std::vector<Entry> entries;
  std::istringstream lines(*Engine::ReadFile(project / "content/strings" / (code + ".txt")));
  std::string line, heading;
  while (std::getline(lines, line)) {
    if (line.starts_with("# ")) heading = line.substr(2);
    // The first " = " divides key and text, so the text may hold another one. In "Won = Level {0}"
    // it is found at 3, the key is "Won" and the text begins at 6.
    if (const auto equals = line.find(" = "); equals != line.npos) {
      entries.push_back({heading, line.substr(0, equals), line.substr(equals + 3)});
    }
  }
  return entries;
}

std::vector<std::string> AllMatches(const std::string& text, const std::regex& pattern, int group) {
  // Group 0 gives the whole match, 1 what the first capturing parentheses hold; the empty braces
  // are the end iterator.
  return {std::sregex_token_iterator(text.begin(), text.end(), pattern, group), {}};
}

// "Level: PlayLevel {0}" for every text but the names of languages, which stand in the English file alone.
std::vector<std::string> OutlineOf(const std::string& code) {
  const std::regex braces("\\{[^}]*\\}");
  std::vector<std::string> outline;
  for (const Entry& entry : EntriesOf(code)) {
    if (entry.key.starts_with("Language_")) continue;
    std::string line = entry.heading + ": " + entry.key;
    std::vector<std::string> placeholders = AllMatches(entry.text, braces, 0);
    // Languages may put placeholders in another order, so they are sorted; a different format, {1}
    // for {1:00}, still shows.
    std::ranges::sort(placeholders);
    for (const std::string& placeholder : placeholders) line += " " + placeholder;
    outline.push_back(line);
  }
  return outline;
}

TEST(StringsTest, EveryLanguageSaysEverything) {
  const std::vector<std::string> english = OutlineOf("en");
  for (const auto& mapping : LocalizationConstants::LanguagesMapping) {
    const std::string code = LocalizationConstants::ToLocale(mapping.language)->code;
    const std::vector<std::string> outline = OutlineOf(code);
    if (outline == english) continue;
    // Looks for lines without regard to their order or number, so one that is misplaced or doubled
    // passes here and is left to the failure at the end.
    const auto expectAllIn = [&](const auto& some, const auto& others, const char* complaint) {
      for (const std::string& line : some) {
        EXPECT_TRUE(std::ranges::count(others, line)) << code << ".txt " << complaint << " " << line;
      }
    };
    expectAllIn(english, outline, "lacks");
    expectAllIn(outline, english, "alone has");
    ADD_FAILURE() << code << ".txt has the texts of en.txt in another order, or one of them twice.";
  }
}

TEST(StringsTest, EveryTextIsUsedAndEveryUsedTextIsThere) {
  std::set<std::string> literals, asked;
  // A key must not end with an underscore, so the beginning of a composed key, such as
  // "GameTip01_", is not asked for as a text.
  const std::regex asking(
      R"re((?:\bkey=|GetLocalizedString\(|LocalizeText\([^,]*, |SetKey\(|SetDescription\(|SetButtonText\()"(\w*[^\W_])")re");
  // Has to cover each alternative of the pattern above: a line without one of these is never
  // searched.
  const std::array beginnings{"key=",    "GetLocalizedString(", "LocalizeText(",
                              "SetKey(", "SetDescription(",     "SetButtonText("};
  for (const fs::path& file : fs::recursive_directory_iterator(project / "src")) {
    if (!fs::is_regular_file(file)) continue;
    std::istringstream lines(*Engine::ReadFile(file));
    for (std::string line; std::getline(lines, line);) {
      if (!line.contains('"')) continue;
      std::istringstream parts(line);
      // Splitting at quotes takes in the code between strings too: f("A", "B") gives A and B, but
      // also f( and the comma.
      for (std::string part; std::getline(parts, part, '"');) literals.insert(part);
      // The search is slow. Only lines with the beginning of one of its alternatives need it.
      if (std::ranges::none_of(beginnings, [&](const char* text) { return line.contains(text); })) continue;
      for (const std::string& key : AllMatches(line, asking, 1)) asked.insert(key);
    }
  }
  // The configuration names the texts of notifications.
  std::istringstream configs(*Engine::ReadFile(project / "content/config/DefaultRemoteConfigs.json"));
  for (std::string part; std::getline(configs, part, '"');) literals.insert(part);

  // A literal "GameTip01_" stands for all keys that begin with it.
  const auto isUsed = [&](const std::string& key) {
    // For a key GameTip01_2 this looks for "GameTip01_" first and for the whole key last.
    for (auto end = key.find('_'); end != key.npos; end = key.find('_', end + 1)) {
      if (literals.contains(key.substr(0, end + 1))) return true;
    }
    return literals.contains(key);
  };

  for (const Entry& entry : EntriesOf("en")) {
    // What is left in asked after this loop has no English text.
    asked.erase(entry.key);
    EXPECT_TRUE(isUsed(entry.key)) << "Nothing uses " << entry.key << ".";
  }
  for (const std::string& key : asked) ADD_FAILURE() << "There is no text for " << key << ".";
}

// The fonts of a game in one language.
struct LocalFonts {
  LocalFonts(const std::string& assets, const Locale& locale) : catalog(assets) {
    for (const int weight : {500, 700, 800, 900}) {
      fonts.AddWeight(weight, catalog.PathOf("fonts/core-" + std::to_string(weight)));
    }
    // The controller is given no locale, so the global one has to be set before Initialize.
    LocalizationGlobal::UpdateLocale(locale);
    controller.Initialize();
  }

  Engine::Catalog catalog;
  Engine::Loop loop;
  Engine::DrawResources resources{catalog};
  Engine::Scene scene{loop, resources, {1080, 1920}};
  Engine::Fonts& fonts = resources.fonts;
  LocalizationFontsController controller{scene, catalog};
};

// In the game's own font, or in the language's: a second font within a word would show.
TEST(StringsTest, EveryLetterHasItsFont) {
  ChangedAssets shortened;
  shortened.ShortenFonts();
  for (const std::string& assets : {ShippedAssets(), shortened.Path()}) {
    for (const auto& mapping : LocalizationConstants::LanguagesMapping) {
      const Locale locale = *LocalizationConstants::ToLocale(mapping.language);
      LocalFonts local(assets, locale);
      for (const int weight : {500, 700, 800, 900}) {
        // Gathered over the texts of one language in one weight, so a third font anywhere among
        // them fails.
        std::set<std::uint16_t> faces;
        for (const Entry& entry : EntriesOf(locale.code)) {
          const bool isForeign = entry.key.starts_with("Language_");
          for (const Engine::ShapedGlyph& glyph : local.fonts.Shape(entry.text, weight)) {
            // Names of languages may need the fonts of other scripts, so these are not counted,
            // but their letters too must have a glyph; 0 stands for none.
            if (!isForeign) faces.insert(glyph.face);
            EXPECT_TRUE(glyph.glyph != 0 && faces.size() <= 2)
                << locale.code << ", weight " << weight << ": " << entry.text.substr(glyph.position);
          }
        }
      }
    }
  }
}

TEST(StringsTest, EveryKoreanSyllableHasAGlyph) {
  LocalFonts local(ShippedAssets(), {"ko"});
  std::u32string syllables;
  // Unicode lines up the Korean syllables without a gap: 19 first consonants, 21 vowels and 28
  // endings, counting none as one, make 11172, and each has to come out as one glyph.
  for (char32_t syllable = U'가'; syllable <= U'힣'; ++syllable) syllables += syllable;
  const auto glyphs = local.fonts.Shape(Engine::FromLetters(syllables), 800);
  EXPECT_EQ(glyphs.size(), 11172);
  EXPECT_EQ(std::ranges::count(glyphs, 0u, &Engine::ShapedGlyph::glyph), 0);
}

}  // namespace
}  // namespace Tilvane
