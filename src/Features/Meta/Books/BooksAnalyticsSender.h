/*
 * Declares the sender for the events of the win screen's book, the library and a single book,
 * together with the words they use. Each method sends one event at once and keeps no state, so the
 * caller decides on the moment and must call once for each occurrence.
 */
#pragma once

#include <string>

namespace Tilvane {

class InLevelAnalyticsSender;
class UIAnalyticsSender;
class UserDataProvider;

namespace BooksAnalyticsConstants {
// These strings are what the analytics receive, so changing one splits its event or parameter from
// the data gathered so far.
inline constexpr const char* WinMeta = "win_meta";
// Serves as a screen name, as the placement of a book's screen and as the source of the collected
// coins.
inline constexpr const char* Library = "library";
inline constexpr const char* BookScreen = "book";
inline constexpr const char* LibraryPrize = "library_prize";
inline constexpr const char* BookName = "book_name";
inline constexpr const char* BookAmountKey = "books_amount";
inline constexpr const char* LibraryStartPopup = "library_start";
inline constexpr const char* ActionCollect = "collect";
inline constexpr const char* ActionGetPrize = "get_prize";
inline constexpr const char* ActionBookClick = "book_click";
}  // namespace BooksAnalyticsConstants

// The events of the books' screens. PopupService sends that of the library's introduction.
class BooksAnalyticsSender {
 public:
  // Keeps references, so all three must outlive the sender.
  BooksAnalyticsSender(UIAnalyticsSender& screens, InLevelAnalyticsSender& items, UserDataProvider& user)
      : _screens(screens), _items(items), _user(user) {}

  void SendWinMetaScreenShow();
  void SendWinMetaCollect();
  void SendLibraryScreenShow(int bookAmount);
  void SendLibraryBookClick(const std::string& bookId);
  void SendBookScreenShow(const std::string& bookId);
  void SendLibraryGetPrize();
  void SendLibraryRewardCollected(int rewardAmount);  // after the coins have been added

 private:
  UIAnalyticsSender& _screens;
  InLevelAnalyticsSender& _items;
  UserDataProvider& _user;
};

}  // namespace Tilvane
