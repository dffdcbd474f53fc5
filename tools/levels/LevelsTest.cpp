// Plays every level that the game ships, on the game's own rules.

#include <filesystem>
#include <gtest/gtest.h>
#include <map>
#include <nlohmann/json.hpp>
#include <ranges>
#include <set>

#include "Engine/Assets/Catalog.h"
#include "Engine/Text/Letters.h"
#include "Features/Puzzle/CipherWords/CipherWordsGenerator.h"
#include "Features/Puzzle/LevelLoading/LevelLayout.h"
#include "Spelling.h"
#include "Support/BoardPlayer.h"
#include "WordLists.h"

namespace Tilvane {
namespace {

namespace fs = std::filesystem;

std::string ReadAsset(const std::string& address) { return Engine::Catalog(ASSETS).ReadText(address); }

template <class T>
T Read(const std::string& library) {
  // ASSERT_ can't stand in a function that returns a value, so a failed read is recorded and the
  // caller goes on with whatever `content` holds.
  T content;
  EXPECT_TRUE(Velmora::FromJson(ReadAsset("levels/" + library), content)) << library;
  return content;
}
using Levels = std::vector<LevelInfo>;

// Plays each level in all three of its orders, taking the moves that FindMove offers. The fixed
// seed picks the same double-sided tiles in every run, so a failure can be repeated. A failed
// ASSERT_ leaves this function but not its caller, so the libraries after it are still played.
void PlayAll(const std::string& library) {
  Engine::Random random;
  random.Seed(1);
  for (LevelInfo& level : Read<Levels>(library)) {
    // The loop below lays out orders 0, 1 and 2, so there must be exactly three.
    ASSERT_EQ(level.sequences.size(), 3) << level.uuid;
    for (int attempt = 0; attempt < 3; ++attempt) {
      const auto data = std::make_shared<Record::LevelData>(LayOut(level, attempt));
      SpecialTiles specialTiles;
      const GameFieldSettings& size = GetGameFieldSettings(level.size);
      specialTiles.doubleSided = SelectRandomTiles(data->tileData, size, level.doubleSidedTiles, random);
      // A move that yields nothing ends the play with a failure, since FindMove might offer it
      // again without end.
      BoardModel board(data, level.pictureCategoryCells, specialTiles);
      while (const auto move = FindMove(board)) ASSERT_FALSE(move->Play(board).empty()) << level.uuid;
      // Running out of moves also ends the loop above, so this tells a finished board from a stuck
      // one.
      EXPECT_TRUE(board.IsLevelComplete()) << level.uuid << ", order " << attempt;
    }
    if (level.anagram || level.blanks) EXPECT_EQ(GetLevelWords(level, 5, random).size(), 5) << level.uuid;
  }
}

class LanguageTest : public testing::TestWithParam<std::string> {};

std::vector<Section> Themes() { return ReadSections(fs::path(CONTENT) / "events.txt"); }

// The headings of events.txt double as names of libraries: for "en" this gives "en/6x4", "en/7x5",
// "en/daily" and "events/en/" with each heading behind it.
std::vector<std::string> LibrariesOf(const std::string& language) {
  std::vector<std::string> libraries{language + "/6x4", language + "/7x5", language + "/daily"};
  for (const Section& theme : Themes()) libraries.push_back("events/" + language + "/" + theme.heading);
  return libraries;
}

TEST_P(LanguageTest, EveryLevelCanBePlayedToItsEnd) {
  for (const std::string& library : LibrariesOf(GetParam())) PlayAll(library);
}

// Of the rows that stay.
std::set<std::string> CategoriesOf(const LevelInfo& level) {
  // Here isPictureCategory marks the cells of a row that merges, whether into a picture or into a
  // word, so such rows are left out.
  std::set<std::string> categories;
  for (const TileInfo& cell : level.cells) {
    if (!cell.isPictureCategory) categories.insert(cell.category);
  }
  return categories;
}

std::set<std::string> CategoriesOf(std::span<const LevelInfo> levels) {
  std::set<std::string> categories;
  // Takes the names over from the temporary set; those already present stay behind in it and go
  // with it.
  for (const LevelInfo& level : levels) categories.merge(CategoriesOf(level));
  return categories;
}

// The share of rows in the first levels whose category has been there before.
double RepeatsIn(const Levels& levels, int count) {
  // For example, 50 levels of four rows are 200 rows; if they show 120 different categories, the
  // share is 1 - 120 / 200 = 0.4. The row count of the first level stands for all of them, so it
  // must equal the number of rows that stay in each. There must be at least `count` levels, as
  // `first` doesn't check that.
  return 1 - 1.0 * CategoriesOf(std::span(levels).first(count)).size() / (count * levels[0].categories);
}

// What the lists know, by the texts of a level.
class Judge {
 public:
  explicit Judge(const std::string& language) : _lists(ReadLanguage(fs::path(CONTENT) / "words" / language)) {
    // The size before the insertion is the word's index in the lists, which Fits and Deals pass
    // on. That needs distinct texts: a second copy would add nothing and shift the indices of all
    // that follow. The same goes for the categories below.
    for (const std::string& word : _lists.words) _words.emplace(word, _words.size());
    for (const Category& category : _lists.categories) _categories.emplace(category.name, _categories.size());
  }

  // With the lists' own names for what merges: "Weather-TL" is "Weather", and "DOG" may be "Hund".
  LevelInfo Translated(LevelInfo level) const {
    // One merging cell is enough to learn the name, since all the cells of its row share it.
    // Levels without such a row come back unchanged.
    const auto merging = std::ranges::find(level.cells, true, &TileInfo::isPictureCategory);
    if (merging == level.cells.end()) return level;
    // A copy, because the loop at the end overwrites the category of this very cell and still
    // compares with the old name afterwards.
    const std::string name = merging->category;
    // Several merges may lead to the same word or picture from different categories. So the name
    // alone doesn't decide: the category must also deal every word of the merging row. All merging
    // cells are tested against one category, which means that a level may have one such row at
    // most.
    const auto merge = std::ranges::find_if(_lists.merges, [&](const Merge& candidate) {
      const std::string& category = _lists.categories[candidate.category].name;
      return (candidate.picture.empty() ? _lists.words[candidate.word] + "-TL"
                                        : Engine::ToUpper(candidate.picture)) == name &&
             std::ranges::all_of(level.cells, [&](const TileInfo& cell) {
               return !cell.isPictureCategory || Deals(category, cell.word);
             });
    });
    if (merge == _lists.merges.end()) {
      ADD_FAILURE() << level.uuid << ": nothing merges into " << name;
      return level;
    }
    // The name stands in two places: as the category of the parts, and as the word of the tile in
    // another row that they turn into. Both must change, or the lookups by text would miss them.
    for (TileInfo& cell : level.cells) {
      if (cell.isPictureCategory) cell.category = _lists.categories[merge->category].name;
      if (cell.word == name) cell.word = _lists.words[merge->word];
    }
    return level;
  }

  // `at` throws for a text that the lists don't have, so a level with a merging row must go
  // through Translated first.
  bool Fits(const std::string& word, const std::string& category) const {
    return _lists.Fits(_words.at(word), _categories.at(category));
  }

  // The category comes first here but second in Fits. Both are strings, so the compiler won't
  // notice a mix-up.
  bool Deals(const std::string& category, const std::string& word) const {
    return _lists.Deals(_categories.at(category), _words.at(word));
  }

  bool IsOpen(const std::string& category) const {
    return _lists.categories[_categories.at(category)].isOpen;
  }

  // A row is sure when no more words are left for it than it holds. Without them the next one is sure, and so
  // on. The rows that merge come first.
  bool IsSettled(const LevelInfo& level) const {
    // Maps each row that isn't settled yet to its number of words; `left` holds the tiles of those
    // rows. A settled row leaves both.
    std::map<std::string, int> open;
    for (const TileInfo& cell : level.cells) ++open[cell.category];
    std::vector<TileInfo> left = level.cells;
    for (const TileInfo& cell : level.cells) {
      // The first cell of a merging row settles all of it and removes it from `open`, so its other
      // cells are skipped.
      if (!cell.isPictureCategory || !open.contains(cell.category)) continue;
      const auto fits = [&](const TileInfo& other) { return Fits(other.word, cell.category); };
      const auto isMerged = [&](const TileInfo& other) { return IsMergedFrom(other.word, cell.category); };
      // The tile that the row turns into may fit the row's category as well, but it appears only
      // once the row is complete. It can't be mistaken for a part and isn't counted.
      if (std::ranges::count_if(left, [&](const TileInfo& other) {
            return fits(other) && !isMerged(other);
          }) != open[cell.category])
        return false;
      std::erase_if(left, [&](const TileInfo& other) { return other.category == cell.category; });
      open.erase(cell.category);
    }
    while (!open.empty()) {
      // Say rows A and B have four words each, and one of B also fits A. Five words fit A, so it
      // isn't sure, but exactly four fit B. With the tiles of B gone, four are left for A, and it
      // is sure too.
      const auto sure = std::ranges::find_if(open, [&](const auto& row) {
        return row.second ==
               std::ranges::count_if(left, [&](const TileInfo& cell) { return Fits(cell.word, row.first); });
      });
      // Each remaining row has a rival word, so the solver would have to guess. Without this
      // return the loop would not end.
      if (sure == open.end()) return false;
      // The tiles must go before the row does, since erasing the row invalidates `sure`, whose
      // name is still needed here.
      std::erase_if(left, [&](const TileInfo& cell) { return cell.category == sure->first; });
      open.erase(sure);
    }
    return true;
  }

 private:
  bool IsMergedFrom(const std::string& word, const std::string& category) const {
    return std::ranges::any_of(_lists.merges, [&](const Merge& merge) {
      return merge.word == _words.at(word) && merge.category == _categories.at(category);
    });
  }

  WordLists _lists;
  std::map<std::string, int> _words, _categories;
};

TEST_P(LanguageTest, EveryLevelHasOneSolution) {
  const Judge judge(GetParam());
  for (const std::string& library : LibrariesOf(GetParam())) {
    for (const LevelInfo& stored : Read<Levels>(library)) {
      const LevelInfo level = judge.Translated(stored);
      EXPECT_TRUE(judge.IsSettled(level)) << level.uuid;
      // Filled across all rows, merged tiles included under their names from the lists, so a word
      // may not appear twice even in different rows.
      std::set<std::string> words;
      for (const TileInfo& cell : level.cells) {
        EXPECT_TRUE(words.insert(cell.word).second) << level.uuid << " has " << cell.word << " twice";
        // Checks both directions: a marked word must fit the hidden category, and an unmarked one
        // must not, or the player could find more words for it than the level counts.
        if (level.IsHasExtraCategory())
          EXPECT_EQ(judge.Fits(cell.word, level.extraCategory), cell.isExtraCategory)
              << level.uuid << ": " << cell.word;
        for (const std::string& back : level.doubleSidedTiles)
          EXPECT_FALSE(judge.Fits(back, cell.category)) << level.uuid << ": " << back;
      }
    }
  }
}

TEST_P(LanguageTest, OpenCategoriesGetNoWordThatFitsAnotherRow) {
  const Judge judge(GetParam());
  for (const std::string& library : LibrariesOf(GetParam())) {
    for (const LevelInfo& stored : Read<Levels>(library)) {
      const LevelInfo level = judge.Translated(stored);
      for (const TileInfo& cell : level.cells) {
        if (!judge.IsOpen(cell.category)) continue;
        // Compares with every row that stays: the word must fit its own and no other. The lists
        // can't know all that fits an open category, so a trap there could not be judged.
        for (const std::string& row : CategoriesOf(level))
          EXPECT_EQ(judge.Fits(cell.word, row), row == cell.category) << level.uuid << ": " << cell.word;
      }
    }
  }
}

TEST_P(LanguageTest, ExtraCategoriesBeginAtLevelSevenAndHideOnlyTheirOwnWords) {
  const Judge judge(GetParam());
  for (const char* library : {"/6x4", "/7x5"}) {
    // Index 6 is the seventh level. `at` throws if the library is shorter.
    const auto levels = Read<Levels>(GetParam() + library);
    EXPECT_TRUE(levels.at(6).IsHasExtraCategory()) << library;
    for (const LevelInfo& level : levels) {
      for (const TileInfo& cell : level.cells | std::views::filter(&TileInfo::isExtraCategory))
        EXPECT_TRUE(judge.Deals(level.extraCategory, cell.word)) << level.uuid << ": " << cell.word;
    }
  }
}

TEST_P(LanguageTest, FewerThanHalfOfTheRowsRepeatInTheFirstFiftyLevels) {
  for (const char* library : {"/6x4", "/7x5"})
    EXPECT_LT(RepeatsIn(Read<Levels>(GetParam() + library), 50), 0.5) << library;
}

TEST_P(LanguageTest, HardlyAWordRepeatsInTheFirstTenLevels) {
  for (const char* library : {"/6x4", "/7x5"}) {
    const auto levels = Read<Levels>(GetParam() + library);
    std::set<std::string> words;
    std::size_t tiles = 0;
    for (const LevelInfo& level : levels | std::views::take(10)) {
      for (const TileInfo& cell : level.cells) words.insert(cell.word);
      tiles += level.cells.size();
    }
    // The difference is the number of repeats: 240 tiles with 238 different words just pass. It
    // can't drop below zero, as each tile adds one word at most.
    EXPECT_LE(tiles - words.size(), 2) << library;
  }
}

TEST_P(LanguageTest, NewCategoriesComeUntilTheLastLevelsAndInTheDailyPuzzles) {
  const auto daily = CategoriesOf(Read<Levels>(GetParam() + "/daily"));
  for (const char* library : {"/6x4", "/7x5"}) {
    const auto levels = Read<Levels>(GetParam() + library);
    const auto all = CategoriesOf(levels);
    // If the first three quarters, 450 of 600 levels, already had every category, both counts
    // would be equal. A smaller one proves that something new comes in the last quarter.
    EXPECT_LT(CategoriesOf(std::span(levels).first(levels.size() * 3 / 4)).size(), all.size()) << library;
    EXPECT_GE(std::ranges::count_if(daily, [&](const auto& name) { return !all.contains(name); }), 4)
        << library;
  }
}

bool Merges(const LevelInfo& level) { return std::ranges::any_of(level.cells, &TileInfo::isPictureCategory); }

TEST_P(LanguageTest, RowsMergeIntoWordsBeforeTheyMergeIntoPictures) {
  for (const char* library : {"/6x4", "/7x5"}) {
    const auto levels = Read<Levels>(GetParam() + library);
    const auto first = std::ranges::find_if(levels, Merges);
    // Must be an ASSERT_, because the next line dereferences `first`.
    ASSERT_NE(first, levels.end()) << library;
    EXPECT_TRUE(first->textLevel) << first->uuid;
    int pictures = 0;
    for (const LevelInfo& level : levels) {
      if (!Merges(level) || level.textLevel) continue;
      ++pictures;
      // The category of a part is the picture's name in capitals, while the file has it in small
      // letters: "DOG" belongs to "dog.png".
      const auto part = std::ranges::find(level.cells, true, &TileInfo::isPictureCategory);
      const fs::path picture = fs::path(ASSETS) / "pictures" / (Engine::ToLower(part->category) + ".png");
      EXPECT_TRUE(fs::exists(picture)) << level.uuid << ": " << picture;
    }
    // Without this, a library that has no merging pictures would pass with nothing checked.
    EXPECT_GT(pictures, 0) << library;
  }
}

TEST_P(LanguageTest, SomeLevelsAreHardAndTimed) {
  EXPECT_TRUE(std::ranges::any_of(Read<Levels>(GetParam() + "/6x4"), [](const LevelInfo& level) {
    return level.hardLevel && level.specialMechanic == "timer" && level.limitation > 0;
  }));
}

TEST_P(LanguageTest, HasCipheredLevelsWhereTheConfigurationShowsThem) {
  const auto configs = nlohmann::json::parse(ReadAsset("DefaultRemoteConfigs")).at("remoteConfigs");
  // A section counts as on when it lists the language in capitals, such as "EN", and the game has
  // an alphabet for it.
  const auto isOn = [&](const char* section) {
    const std::set<std::string> locales = configs.at(section).at("locale");
    const std::string locale = Engine::ToUpper(GetParam());
    return locales.contains(locale) && !AlphabetService(locale).IsEmpty();
  };
  const auto levels = Read<Levels>(GetParam() + "/6x4");
  // Equality works both ways: ciphered levels must exist where the section is on, and must be
  // absent where it is off.
  EXPECT_EQ(std::ranges::any_of(levels, &LevelInfo::anagram), isOn("anagramData"));
  EXPECT_EQ(std::ranges::any_of(levels, &LevelInfo::blanks), isOn("blanksData"));
}

std::vector<std::string> Languages() {
  std::vector<std::string> languages;
  for (const auto& folder : fs::directory_iterator(fs::path(CONTENT) / "words"))
    languages.push_back(folder.path().filename());
  return languages;
}

// Names each test after its language. GoogleTest accepts just letters, digits and underscores
// there, so a folder under "words" needs such a name.
const auto languageName = [](const auto& test) { return test.param; };
INSTANTIATE_TEST_SUITE_P(All, LanguageTest, testing::ValuesIn(Languages()), languageName);

// A suite of its own, so that it can be run for fewer languages. The tests of LanguageTest are not
// repeated for it.
class LargeLanguageTest : public LanguageTest {};

TEST_P(LargeLanguageTest, FewerThanAQuarterOfTheRowsRepeatInTheFirstHundredLevels) {
  for (const char* library : {"/6x4", "/7x5"}) {
    const auto levels = Read<Levels>(GetParam() + library);
    // DealCourse reaches 600 levels only with lists of at least 300 rows; smaller ones give two
    // levels a row.
    EXPECT_EQ(levels.size(), 600) << library;
    EXPECT_LT(RepeatsIn(levels, 100), 0.25) << library;
  }
}

TEST_P(LargeLanguageTest, EachKindOfMergeIsMetInTheFirstThirtyLevelsAndAnExtraCategoryOnATextLevel) {
  const auto levels = Read<Levels>(GetParam() + "/6x4");
  const auto opening = std::span(levels).first(30);
  // Two levels that merge, one of them with a text, leave exactly one that merges into a picture.
  EXPECT_EQ(std::ranges::count_if(opening, Merges), 2);
  EXPECT_EQ(std::ranges::count_if(opening, &LevelInfo::textLevel), 1);
  // Searches the whole library, not just the opening.
  EXPECT_TRUE(std::ranges::any_of(
      levels, [](const LevelInfo& level) { return level.textLevel && level.IsHasExtraCategory(); }));
}

INSTANTIATE_TEST_SUITE_P(All, LargeLanguageTest, testing::Values("en", "de", "fr", "es"), languageName);

TEST(SpellingTest, MeasuresWordsOfEveryScript) {
  // A soft hyphen (U+00AD) makes "Strawberries" fit on a tile but doesn't allow it to be ciphered.
  // The escape takes exactly four digits, so the "b" behind it stays a letter.
  const struct {
    const char* word;
    bool fitsOnTile, canBeCiphered;
  } cases[] = {
      {"Apple", true, true},         {"Strawberries", false, false},  {"Straw\u00ADberries", true, false},
      {"Ice cream", true, false},    {"Черепаха", true, true},        {"Кот", true, false},
      {"Холодильник", false, false}, {"Пам’ять", true, false},        {"ハンバーガー", true, false},
      {"아이스크림", true, false},   {"크리스마스트리", false, false}};
  for (const auto& [word, fitsOnTile, canBeCiphered] : cases) {
    EXPECT_EQ(FitsOnTile(word), fitsOnTile) << word;
    EXPECT_EQ(CanBeCiphered(word), canBeCiphered) << word;
  }
}

TEST(EnglishTest, CategoriesRestForFortyLevels) {
  for (const char* library : {"en/6x4", "en/7x5"}) {
    const auto levels = Read<Levels>(library);
    EXPECT_EQ(levels.size(), 600);
    std::map<std::string, int> last;
    for (const LevelInfo& level : levels) {
      // The hidden category needs its rest just like that of a row, so both go into one set.
      std::set<std::string> categories{level.extraCategory};
      for (const TileInfo& cell : level.cells) categories.insert(cell.category);
      categories.erase("");
      for (const std::string& category : categories) {
        // `before` points to the last level with this category, or to this level if it is new.
        // After level 5, level 45 fails with a distance of 40, and 46 passes with 41.
        const auto [before, isNew] = last.try_emplace(category, level.orderNum);
        EXPECT_TRUE(isNew || level.orderNum - before->second > 40) << level.uuid << ": " << category;
        before->second = level.orderNum;
      }
    }
  }
}

TEST(EnglishTest, DailyLevelsRarelyRepeat) {
  const auto days = Read<std::vector<std::string>>("en/daily-map");
  // A map as WriteLibrary makes it starts over when its levels run out, so its length says
  // nothing; the different entries count.
  EXPECT_GE(std::set(days.begin(), days.end()).size(), 400);
}

TEST(EnglishTest, EveryEventStageHasARowOfItsTheme) {
  for (const Section& theme : Themes()) {
    // One row that stays is enough, if its category is among the things of the theme.
    for (const LevelInfo& stage : Read<Levels>("events/en/" + theme.heading))
      EXPECT_NE(std::ranges::find_first_of(theme.things, CategoriesOf(stage)), theme.things.end())
          << stage.uuid;
  }
}

TEST(PicturesTest, EveryLevelCanBePlayedToItsEnd) { PlayAll("pictures/all"); }

TEST(PicturesTest, SomeLevelsMergeAndSomeHaveAnExtraCategory) {
  const auto levels = Read<Levels>("pictures/all");
  EXPECT_GE(std::ranges::count_if(levels, Merges), 20);
  EXPECT_GE(std::ranges::count_if(levels, &LevelInfo::IsHasExtraCategory), 5);
}

}  // namespace
}  // namespace Tilvane
