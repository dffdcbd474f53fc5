/*
 * Checks bundles, first as bytes and then as content mounted in a catalog. The bundle tests build
 * a valid bundle, then cut or alter it, or write an index by hand under a correct checksum. The
 * mount tests share a fixture in which pictures and templates read from one catalog, so connecting
 * or ending a mount must show in both.
 */
#include <gtest/gtest.h>
#include <zlib.h>

#include "Engine/Core/Files.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Templates/Templates.h"
#include "Support/ConsoleLines.h"
#include "Support/ShippedAssets.h"
#include "Support/TemporaryFolder.h"
#include "Support/TestBundles.h"

namespace Engine {
namespace {

// The checksum covers what follows the first line, so a hand-written index passes it and is judged
// by its own rules.
std::string WithChecksum(const std::string& rest) {
  const auto checksum = crc32_z(0, reinterpret_cast<const Bytef*>(rest.data()), rest.size());
  return "TilvaneBundle1 " + std::to_string(checksum) + "\n" + rest;
}

TEST(BundleTest, ReadsTheSameFromMemoryAndFromAFileThatIsDeleted) {
  const Bundle::Items items{{"a b", std::string("\n\0\n", 3)}, {"empty", ""}, {"text", "Hello"}};
  const TemporaryFolder folder;
  WriteFile(folder.path / "file", BundleOf(items));
  const auto fromFile = Bundle::FromFile(folder.path / "file");
  std::filesystem::remove(folder.path / "file");
  for (const auto& bundle : {fromFile, Bundle::FromBytes(BundleOf(items))}) {
    for (const auto& [name, bytes] : items) EXPECT_EQ(bundle->Read(name), bytes);
    EXPECT_FALSE(bundle->Has("other"));
  }
}

TEST(BundleTest, RefusesEveryCutEveryChangedByteAndAFalseIndex) {
  const std::string whole = BundleOf({{"one", "1"}, {"two", "22"}});
  for (std::size_t at = 0; at < whole.size(); ++at) {
    std::string changed = whole;
    changed[at] ^= 1;
    EXPECT_THROW(Bundle::FromBytes(changed), std::runtime_error) << at;
    EXPECT_THROW(Bundle::FromBytes(whole.substr(0, at)), std::runtime_error) << at;
  }
  EXPECT_NO_THROW(Bundle::FromBytes(WithChecksum("1 a\n\nx")));
  // An index line is a size and a name, an empty line ends the index, and the sizes must add up to
  // the bytes that follow. In the last case 18446744073709551615 + 2 wraps around to 1 in 64 bits,
  // just the length of "x", so a plain sum would accept it.
  for (const char* rest : {"2 a\n\nx", "1 a\n\nxx", "-1 a\n\nx", "1\n\nx", "1 a\n1 a\n\nxx", "1 a\nx",
                           "18446744073709551615 a\n2 b\n\nx"}) {
    EXPECT_THROW(Bundle::FromBytes(WithChecksum(rest)), std::runtime_error) << rest;
  }
}

class MountTest : public testing::Test {
 protected:
  Connection Mount(const std::string& prefix, const Bundle::Items& items) {
    return catalog.Mount(prefix, Bundle::FromBytes(BundleOf(items)));
  }

  Loop loop;
  Catalog catalog{ShippedAssets()};
  DrawResources resources{catalog};
  Templates templates{catalog};
  Scene scene{loop, resources, {1080, 1920}};
};

TEST_F(MountTest, PicturesFollowTheEarliestMount) {
  const ConsoleLines missing;
  Pictures& pictures = resources.pictures;
  const auto coin = pictures.Get("pictures/coin", 8, 8);
  EXPECT_EQ(pictures.Get("pictures/new", 8, 8)->width, 0);
  EXPECT_EQ(pictures.AspectOf("pictures/new"), 1);

  // The misses above must not stick. The aspect tells which mount answers: 2 for the first, 3 for
  // the second.
  Connection first = Mount("pictures/", {{"new", Png(16)}});
  Connection second = Mount("pictures/", {{"new", Png(24)}});
  EXPECT_EQ(pictures.Get("pictures/new", 8, 8)->width, 8);
  EXPECT_EQ(pictures.AspectOf("pictures/new"), 2);
  first.Disconnect();
  EXPECT_EQ(pictures.AspectOf("pictures/new"), 3);
  second.Disconnect();
  EXPECT_FALSE(pictures.Has("pictures/new"));
  EXPECT_EQ(pictures.Get("pictures/new", 8, 8)->width, 0);
  EXPECT_EQ(pictures.Get("pictures/coin", 8, 8), coin);  // not decoded again
}

TEST_F(MountTest, TemplatesFollowTheirMountAndCannotUseThemselves) {
  // Each mount ends with its pass, so getting "second" shows that the template of the first pass
  // was not kept.
  for (const std::string name : {"first", "second"}) {
    const Connection mount =
        Mount("b/", {{"scene", "<Text name='" + name + "'/>"}, {"loop", "<Use template='b/loop'/>"}});
    EXPECT_THROW(templates.Make("b/loop", scene), std::runtime_error);
    EXPECT_EQ(templates.Make("b/scene", scene)->Name(), name);
  }
  EXPECT_THROW(templates.Check("b/scene"), std::runtime_error);
}

}  // namespace
}  // namespace Engine
