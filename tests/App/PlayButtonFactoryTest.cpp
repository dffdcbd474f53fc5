/*
 * Checks which badge and which text PlayButtonFactory gives the play button. One test feeds
 * hand-made LevelInfo values and reads back the modificator type; the other compares texts before
 * and after the user's level id is raised far ahead. Each test builds its own Player, so a changed
 * config or level id stays within it.
 */
#include <gtest/gtest.h>

#include "Features/Common/User/UserDataProvider.h"
#include "Features/Puzzle/PlayButton/PlayButtonFactory.h"
#include "Support/LiveConfigs.h"

namespace Tilvane {
namespace {

TEST(PlayButtonFactoryTest, TheFirstKindThatIsSwitchedOnGivesTheBadge) {
  using enum LevelModificatorType;
  Player player;
  const auto badge = [&](const std::optional<LevelInfo>& level) {
    const auto setup =
        player.Get<PlayButtonFactory>().GetPlayButtonSetupContainer(2, level, LevelType::Default, false);
    // The flag and the type must agree on each call, so Default comes without a badge.
    EXPECT_EQ(setup.hasModificator, setup.levelModificatorType != Default);
    return setup.levelModificatorType;
  };
  EXPECT_EQ(badge(std::nullopt), Default);
  // Two kinds are set at once to pin their order: picture beats hard, and hard beats anagram.
  EXPECT_EQ(badge(LevelInfo{.hardLevel = true, .pictureLevel = true}), Picture);
  EXPECT_EQ(badge(LevelInfo{.hardLevel = true, .anagram = true}), Hard);
  EXPECT_EQ(badge(LevelInfo{.doubleSided = true, .blanks = true, .doubleSidedTiles = {"A"}}), Blank);
  EXPECT_EQ(badge(LevelInfo{.doubleSided = true, .doubleSidedTiles = {"A"}}), DoubleSided);
  // Double-sided needs tiles to count, and a text level gets no such badge even with tiles.
  EXPECT_EQ(badge(LevelInfo{.doubleSided = true}), Default);
  EXPECT_EQ(badge(LevelInfo{.doubleSided = true, .textLevel = true, .doubleSidedTiles = {"A"}}), Default);
  // The level that gave Hard above now falls through to Anagram.
  LiveConfigs(player).application.hardLevelsEnabled = false;
  EXPECT_EQ(badge(LevelInfo{.hardLevel = true, .anagram = true}), Anagram);
}

TEST(PlayButtonFactoryTest, TheTextSaysWhatComes) {
  Player player;
  const auto& factory = player.Get<PlayButtonFactory>();
  const auto next = [&](int number, LevelType type, bool isLastStage = false) {
    return factory.GetPlayButtonSetupContainer(number, {}, type, isLastStage).playLevelText;
  };
  EXPECT_EQ(factory.CreatePlayButtonSetupContainer(false).playLevelText, "Play level 1");
  EXPECT_EQ(factory.CreatePlayButtonSetupContainer(true).playLevelText, "Continue level 1");
  EXPECT_EQ(next(7, LevelType::Default), "Next level 7");
  // The number counts from 0 here and the text from 1, so after 0 comes stage 2.
  EXPECT_EQ(next(0, LevelType::Daily), "Next: stage 2");
  EXPECT_EQ(next(2, LevelType::Events, true), "Continue");

  // This far ahead the texts lose their number, except for a picture level.
  player.Get<UserDataProvider>().UpdateLevelId(100000);
  EXPECT_EQ(factory.CreatePlayButtonSetupContainer(true).playLevelText, "Continue");
  EXPECT_FALSE(factory.CreatePlayButtonSetupContainer(true).hasModificator);
  EXPECT_EQ(next(7, LevelType::Default), "Surprise me!");
  EXPECT_EQ(next(7, LevelType::Picture), "Next level 7");
}

}  // namespace
}  // namespace Tilvane
