/*
 * Tests the list that joins a library of levels with a map of their ids. Play turns a whole list
 * into one string of sizes, so an order can be compared at a glance.
 */
#include <gtest/gtest.h>

#include "Features/Common/Content/LevelList.h"

namespace Tilvane {
namespace {

// The order in which the levels are played, by their sizes.
std::string Play(const LevelList& levels) {
  std::string sizes;
  for (int i = 0; i < levels.Count(); ++i) {
    const auto level = levels.Read(i);
    // A level that can't be read appears as a dash and still holds its place.
    sizes += level ? level->size : "-";
  }
  return sizes;
}

TEST(LevelListTest, PlaysWhatTheMapNamesAndTheLibraryHas) {
  // The texts hold "uuid" as a word, escaped quotes and brackets, an id behind nested lists, a
  // second "b" and a level without an id. The first "b" counts.
  const std::string library = R"([
    {"uuid": "a", "size": "A", "cells": [{"word": "uuid", "category": "\"}]\\"}]},
    {"size":"B","sequences":[{"data":[2,1]}],"cells":[{}],"uuid":"b"},
    {"uuid":"b","size":"second b","cells":[{}]},
    {"size":"without id","cells":[{}]},
    {"uuid":"c","size":"C","cells":[{}],"difficulty":"uuid","themeName":"x"}])";
  const struct {
    const char* map;
    const char* levels;
  } cases[] = {{R"(["a","b","c"])", "ABC"},
               {R"(["c","a","unknown","c"])", "CAC"},
               {"[]", ""},
               {R"(["a","b")", ""},
               {"", ""}};
  for (const auto& [map, levels] : cases) EXPECT_EQ(Play(LevelList(library, map)), levels) << map;
  EXPECT_EQ(LevelList(library, R"(["a"])").Read(0)->cells[0].category, R"("}]\)");
}

TEST(LevelListTest, IsEmptyWhenTheLibraryEndsTooEarly) {
  const std::string library = R"([{"uuid":"a","size":"A","cells":[{}]},{"uuid":"b\"","cells":[{}]}])";
  // Every shorter piece is tried. Even one that contains all of level "a" must give an empty list,
  // because the closing bracket is missing.
  for (std::size_t length = 0; length < library.size(); ++length) {
    EXPECT_EQ(LevelList(library.substr(0, length), R"(["a"])").Count(), 0) << library.substr(0, length);
  }
  EXPECT_EQ(Play(LevelList(library, R"(["a"])")), "A");
}

TEST(LevelListTest, ReadsNoLevelFromADamagedText) {
  const LevelList levels(R"([{"uuid":"a","cells":[{}]},{"uuid":"b","cells":[,]},{"uuid":"c"}])",
                         R"(["a","b","c"])");
  EXPECT_TRUE(levels.Read(0));
  // Index 1 has broken cells and index 2 has none; -1 and 3 lie outside the list.
  for (const int index : {-1, 1, 2, 3}) EXPECT_FALSE(levels.Read(index)) << index;
}

}  // namespace
}  // namespace Tilvane
