#pragma once

#include <string>
#include <vector>

#include "Engine/Assets/Catalog.h"

namespace Tilvane {

enum class BookSection { American, English, Spanish, French, German, Italian, Ancient };

namespace BookExtensions {
// The key of the section's name. Throws std::invalid_argument for a value that is no section.
std::string ToLocalizedSection(BookSection section);
}  // namespace BookExtensions

struct BookInfo {
  std::string id;
  BookSection section{};

  std::string Cover() const { return "covers/" + id; }  // the picture's address

  // The keys of its texts.
  std::string TitleId() const { return "book_" + id + "_title"; }
  std::string AuthorId() const { return "book_" + id + "_author"; }
  std::string DescId() const { return "book_" + id + "_desc"; }
  std::string WhyId() const { return "book_" + id + "_why"; }

  std::string ToString() const;

  void Fields(auto& field) {
    field("id", id);
    field("section", section);
  }
};

// The shipped books, in the order in which they are offered.
class BooksDatabase {
 public:
  explicit BooksDatabase(const Engine::Catalog& catalog);

  const std::vector<BookInfo>& Books() const { return _books; }
  const BookInfo* TryGetBookInfo(std::string_view id) const;  // null when there is no such book
  bool Contains(std::string_view id) const { return TryGetBookInfo(id) != nullptr; }

 private:
  std::vector<BookInfo> _books;
};

}  // namespace Tilvane
