/*
 * Checks the shipped books against the game's own assets: each id is unique, each cover is in the
 * catalog, and the texts of each configured language hold the keys of each book and its section.
 */
#include <gtest/gtest.h>
#include <set>

#include "Features/Common/Localization/StringTable.h"
#include "Features/Meta/Books/BooksDatabase.h"
#include "Support/LiveConfigs.h"
#include "Support/MenuPlayer.h"

namespace Tilvane {
namespace {

TEST(BooksContentTest, EveryBookHasItsCoverAndItsTextsInEveryLanguageThatHasBooks) {
  MenuPlayer player;
  const auto& catalog = player.Get<Engine::Catalog>();
  const std::vector<BookInfo>& books = player.Get<BooksDatabase>().Books();
  // With no books the loops below would pass without checking anything.
  ASSERT_FALSE(books.empty());
  std::set<std::string> ids;
  for (const BookInfo& book : books) {
    EXPECT_TRUE(ids.insert(book.id).second) << book.ToString();
    EXPECT_TRUE(catalog.Has(book.Cover())) << book.ToString();
  }

  for (std::string code : LiveConfigs(player).booksData.locale) {
    // The text files have lower-case names, whatever the case of the code in the configuration.
    for (char& letter : code) letter = static_cast<char>(std::tolower(letter));
    StringTable texts;
    texts.Read(catalog.ReadText("books/" + code));
    for (const BookInfo& book : books) {
      for (const std::string& key : {book.TitleId(), book.AuthorId(), book.DescId(), book.WhyId(),
                                     BookExtensions::ToLocalizedSection(book.section)}) {
        EXPECT_TRUE(texts.Find(key)) << code << ".txt lacks " << key;
      }
    }
  }
}

}  // namespace
}  // namespace Tilvane
