/*
 * Reads the shipped books from the catalog once, in the constructor, and then answers lookups from
 * that list in memory. A failed read is logged and construction goes on.
 */
#include "Features/Meta/Books/BooksDatabase.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

#include "Engine/Core/EnumName.h"
#include "Engine/Core/Format.h"
#include "Features/Common/Logging/Logger.h"
#include "Modules/Records/Codec.h"

namespace Tilvane {

std::string BookExtensions::ToLocalizedSection(BookSection section) {
  switch (section) {
    case BookSection::American: return "books_section_american";
    case BookSection::English: return "books_section_english";
    case BookSection::Spanish: return "books_section_spanish";
    case BookSection::French: return "books_section_french";
    case BookSection::German: return "books_section_german";
    case BookSection::Italian: return "books_section_italian";
    case BookSection::Ancient: return "books_section_ancient";
  }
  // The switch has no default, so a number outside the enum ends here.
  throw std::invalid_argument(Engine::Fill("Unknown book section: {0}", std::to_underlying(section)));
}

std::string BookInfo::ToString() const {
  return Engine::Fill("BookInfo:{0}, Section-{1}", id, Engine::NameOf(section));
}

BooksDatabase::BooksDatabase(const Engine::Catalog& catalog) {
  if (!Velmora::FromJson(catalog.ReadText("Books"), _books)) {
    Logger().Error("The list of books can't be read");
  }
}

const BookInfo* BooksDatabase::TryGetBookInfo(std::string_view id) const {
  // Compares the ids in order and takes the first match. The pointer leads into _books, so it must
  // not be used after the database is gone.
  const auto found = std::ranges::find(_books, id, &BookInfo::id);
  return found == _books.end() ? nullptr : &*found;
}

}  // namespace Tilvane
