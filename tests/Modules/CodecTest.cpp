/*
 * Checks how records become JSON and are read back, down to the exact text. Everything has a
 * member of each kind that is handled here, and its one Fields function serves both directions.
 * Reading fills an existing value: what the text lacks or gives in the wrong kind stays as it was,
 * and a text that cannot be read as a whole changes nothing. The fixture sets the time zone first,
 * because local dates are written with their offset.
 */
#include <gtest/gtest.h>
#include <stdlib.h>
#include <time.h>

#include "Modules/Records/Codec.h"

namespace Velmora {
namespace {

enum class Mood { Calm = 1, Wild = 7 };

struct Point {
  int x = 0;
  int y = 0;
  RECORD_FIELDS(x, y)
  bool operator==(const Point&) const = default;
};

struct Everything {
  bool flag = true;
  int number = 5;
  std::int64_t ticks = 0;
  float seconds = 0;
  double price = 0;
  Mood mood = Mood::Calm;
  std::string text;
  std::string choice;
  DateTime date;
  Point place;
  std::optional<Point> target;
  std::shared_ptr<Point> shared;
  std::vector<std::string> words;
  std::map<int, Point> points;
  std::map<std::string, float> shares;

  // The order of these calls is the order of the written text, so moving one changes the output.
  void Fields(auto& field) {
    field("flag", flag);
    // The third argument is an older name that is still read but never written.
    field("number", number, "old_number");
    field("ticks", ticks);
    field("seconds", seconds);
    field("price", price);
    field("mood", mood);
    field("text", text);
    // An empty string is written as null here, where a plain field would give "".
    field.OrNull("choice", choice);
    field("date", date);
    field("place", place);
    field("target", target);
    field("shared", shared);
    field("words", words);
    field("points", points);
    field("shares", shares);
    // Written only: the value is computed from seconds and has no member to be read into.
    field.Derived("IsLate", seconds > 10);
    // The same member under a second name, so it is written twice. When a text has both, this
    // later one wins.
    field("Number", number);
  }
  // Comparing the JSON compares shared by what it points to and not by its address. A member that
  // the writer dropped would not be noticed here.
  bool operator==(const Everything& other) const { return ToJson(*this) == ToJson(other); }
};

class CodecTest : public testing::Test {
 protected:
  // Central European time: one hour ahead of UTC, and two from the last Sunday in March to the
  // last Sunday in October. Dates in June are therefore written with +02:00.
  CodecTest() {
    ::setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1);
    ::tzset();
  }
};

TEST_F(CodecTest, WritesAndReadsEveryKindOfField) {
  using namespace std::chrono;
  EXPECT_EQ(
      ToJson(Everything()),
      R"({"flag":true,"number":5,"ticks":0,"seconds":0.0,"price":0.0,"mood":1,"text":"","choice":null,)"
      R"("date":"0001-01-01T00:00:00","place":{"x":0,"y":0},"target":null,"shared":null,"words":[],"points":{},)"
      R"("shares":{},"IsLate":false,"Number":5})");

  // The values sit where precision or escaping can be lost. The ticks need more digits than a
  // double holds, 12.1f must not appear as 12.1000003, and the text has quotes, a backslash, a
  // control character and letters beyond ASCII.
  Everything full{.flag = false,
                  .number = -7,
                  .ticks = 638'000'000'000'000'001,
                  .seconds = 12.1f,
                  .price = 1e20,
                  .mood = Mood::Wild,
                  .text = "a \"b\"\\\n\x01 größe 語",
                  .choice = "x",
                  .date = {local_days(2025y / 6 / 1) + 9h + 30min + 1500ms, DateTime::Kind::Local},
                  .place = {1, 2},
                  .target = Point{3, 4},
                  .shared = std::make_shared<Point>(5, 6),
                  .words = {"one", "two"},
                  .points = {{-1, {7, 8}}},
                  .shares = {{"a\"", 0.5f}}};
  const std::string text = ToJson(full);
  EXPECT_EQ(text,
            R"({"flag":false,"number":-7,"ticks":638000000000000001,"seconds":12.1,"price":1E+20,"mood":7,)"
            R"("text":"a \"b\"\\\n\u0001 größe 語","choice":"x","date":"2025-06-01T09:30:01.5+02:00",)"
            R"("place":{"x":1,"y":2},"target":{"x":3,"y":4},"shared":{"x":5,"y":6},"words":["one","two"],)"
            R"("points":{"-1":{"x":7,"y":8}},"shares":{"a\"":0.5},"IsLate":true,"Number":-7})");
  Everything read;
  EXPECT_TRUE(FromJson(text, read));
  EXPECT_EQ(read, full);
  // Compared on its own, as the operator above sees the date only as written text.
  EXPECT_EQ(read.date, full.date);
}

TEST_F(CodecTest, WhatIsMissingOrWrongStaysAsItIs) {
  // The starting values differ from the defaults, so a member that was reset instead of kept would
  // show.
  Everything start;
  start.number = 3;
  start.words = {"kept"};
  start.target = Point{1, 1};
  // All of these are valid objects, so reading succeeds, and just the unsuitable members are
  // passed over. 2147483648 is one more than an int holds and is not wrapped, and 3.5 is not
  // rounded for an int.
  for (
      const char* text : {
          "{}",
          R"({"unknown":{"deep":[1,2]}})",
          R"({"number":2147483648,"ticks":9223372036854775808,"seconds":1e300,"mood":99999999999})",
          R"({"number":-99999999999999999999999,"flag":1,"price":"5","mood":null,"text":5,"words":"word"})",
          R"({"number":3.5,"date":"yesterday","place":[1],"target":7,"shared":"x","points":[],"shares":true})",
          R"({"number":null,"date":"2025-02-30T00:00:00","place":{"x":"1"},"target":{"y":1.5}})",
      }) {
    Everything value = start;
    EXPECT_TRUE(FromJson(text, value)) << text;
    EXPECT_EQ(value, start) << text;
  }
  // These are no objects, or are cut off, have a brace too many or contain a byte that is not
  // UTF-8. Even where number could be read before the fault, the value must stay untouched.
  for (const char* text :
       {"", "null", "5", "[]", R"({"number":4)", "{\"text\":\"\xff\"}", R"({"number":4}})"}) {
    Everything value = start;
    EXPECT_FALSE(FromJson(text, value)) << text;
    EXPECT_EQ(value, start) << text;
  }
}

TEST_F(CodecTest, WritesOverWhatIsThere) {
  Everything value;
  value.target = Point{1, 2};
  value.shared = std::make_shared<Point>(1, 2);
  value.text = "old";
  value.words = {"old"};
  value.points = {{1, {1, 1}}};
  // A second owner of the same Point, to show below that reading fills the object in place and
  // does not put a new one there.
  const auto shared = value.shared;
  EXPECT_TRUE(
      FromJson(R"({"old_number":9,"target":{"x":5},"shared":{"y":6},"text":null,"words":["new",null,3],)"
               R"("points":{"2":{"y":2},"two":{}}})",
               value));
  EXPECT_EQ(value.number, 9);
  // Nested objects are merged: x comes from the text and y stays 2.
  EXPECT_EQ(value.target, (Point{5, 2}));
  EXPECT_EQ(*shared, (Point{1, 6}));
  EXPECT_EQ(value.text, "");
  // Lists are replaced, not extended. An element of the wrong kind keeps its place as an empty
  // string.
  EXPECT_EQ(value.words, (std::vector<std::string>{"new", "", ""}));
  // Maps are replaced as well. The key "two" is no int and is dropped, and the new entry starts
  // from a default Point, which gives x as 0.
  EXPECT_EQ(value.points, (std::map<int, Point>{{2, {0, 2}}}));

  EXPECT_TRUE(FromJson(R"({"old_number":1,"number":2,"Number":3,"target":null})", value));
  EXPECT_EQ(value.number, 3);
  // For an optional, null is a value and clears it, whereas null for a number is passed over.
  EXPECT_EQ(value.target, std::nullopt);

  std::vector<Point> list;
  EXPECT_TRUE(FromJson(R"([{"x":1},{"y":2}])", list));
  EXPECT_EQ(list, (std::vector<Point>{{1, 0}, {0, 2}}));
}

// A name cut in the middle of a letter must not cost the player the whole record.
TEST_F(CodecTest, BrokenTextIsMendedWhenWritten) {
  std::string text;
  // The byte c3 begins a letter that never ends, and ff never occurs in UTF-8. Each becomes one
  // replacement character, without which the reader would refuse the whole text.
  EXPECT_TRUE(FromJson(ToJson(std::string("gr\xc3 \xff")), text));
  EXPECT_EQ(text, "gr\uFFFD \uFFFD");
}

TEST_F(CodecTest, NumbersReadBackAsTheyWere) {
  // Includes the smallest positive float and one near the largest, so the text needs enough digits
  // for an exact comparison.
  for (const float value : {0.0f, 0.1f, 100000.0f, 1e7f, 1.4e-45f, 3.4e38f, -0.00012345f}) {
    // No value in the list is -1, so a read that stores nothing is noticed even for zero.
    float read = -1;
    EXPECT_TRUE(FromJson(ToJson(value), read));
    EXPECT_EQ(read, value) << ToJson(value);
  }
}

// A moment written in one time zone and read in another stays that moment; a date of the calendar stays that
// date.
TEST_F(CodecTest, DatesKeepTheirMeaningInAnotherTimeZone) {
  // Each pair is the same date as written in the first and in the second zone. Midnight at +01:00
  // is 23:00 UTC the day before, and so 18:00 at -05:00. Dates without an offset or with Z are not
  // shifted.
  const std::pair<const char*, const char*> dates[] = {
      {"2025-01-15T00:00:00+01:00", "2025-01-14T18:00:00-05:00"},
      {"2025-07-15T12:00:00.1234567+02:00", "2025-07-15T05:00:00.1234567-05:00"},
      {"2025-01-15T00:00:00", "2025-01-15T00:00:00"},
      {"2025-01-15T00:00:00Z", "2025-01-15T00:00:00Z"},
      {"2025-03-30T01:30:00+01:00", "2025-03-29T19:30:00-05:00"},  // before the clocks change
  };
  for (const auto& [here, there] : dates) EXPECT_EQ(ToRoundTripText(*FromRoundTripText(here)), here);
  ::setenv("TZ", "EST5", 1);
  ::tzset();
  // EST5 is five hours behind UTC all year, which is why the July date has -05:00 too.
  for (const auto& [here, there] : dates) {
    EXPECT_EQ(ToRoundTripText(*FromRoundTripText(here)), there);
    EXPECT_EQ(ToRoundTripText(*FromRoundTripText(there)), there);
  }
}

}  // namespace
}  // namespace Velmora
