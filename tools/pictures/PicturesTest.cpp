// Looks at the finished pictures and at the lists that speak of them.

#include <cstdint>
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <png.h>
#include <set>
#include <sstream>
#include <string>
#include <vector>

namespace fs = std::filesystem;

namespace {

struct Image {
  png_uint_32 width = 0, height = 0;
  std::vector<std::uint8_t> pixels;  // red, green, blue, alpha
};

Image Read(const fs::path& file) {
  png_image png{};
  png.version = PNG_IMAGE_VERSION;
  Image image;
  if (!png_image_begin_read_from_file(&png, file.c_str())) return image;
  png.format = PNG_FORMAT_RGBA;
  image.pixels.resize(PNG_IMAGE_SIZE(png));
  if (png_image_finish_read(&png, nullptr, image.pixels.data(), 0, nullptr))
    image.width = png.width, image.height = png.height;
  return image;
}

TEST(Pictures, AreThereToSee) {
  for (const auto& [folder, side] : {std::pair("pictures", 256u), std::pair("glyphs", 128u)})
    for (const auto& file : fs::directory_iterator(fs::path(ASSETS) / folder)) {
      SCOPED_TRACE(file.path());
      const Image image = Read(file);
      EXPECT_EQ(image.width, side);
      EXPECT_EQ(image.height, side);
      std::size_t visible = 0, tinted = 0;
      for (std::size_t i = 0; i < image.pixels.size(); i += 4) {
        if (image.pixels[i + 3] < 128) continue;
        ++visible;
        tinted += image.pixels[i] != 255 || image.pixels[i + 1] != 255 || image.pixels[i + 2] != 255;
      }
      EXPECT_GT(visible, side * side / 20);
      // The game tints glyphs, so they are white; a picture that is all white has lost its colours.
      EXPECT_EQ(tinted > 0, folder == std::string("pictures"));
    }
}

// Blocks of a name and an indented line of pictures, as in categories.txt.
void CheckRows(const char* list, std::size_t fewest, std::size_t most) {
  std::ifstream in(fs::path(CONTENT) / list);
  ASSERT_TRUE(in);
  std::string line, name;
  while (std::getline(in, line)) {
    if (!line.starts_with(' ')) {
      if (!line.empty()) name = line;
      continue;
    }
    SCOPED_TRACE(std::string(list) + ": " + name);
    std::set<std::string> pictures;
    std::istringstream row(line);
    for (std::string picture; std::getline(row >> std::ws, picture, ',');) {
      EXPECT_TRUE(fs::exists(fs::path(ASSETS) / "pictures" / (picture + ".png"))) << picture;
      EXPECT_TRUE(pictures.insert(picture).second) << picture << " stands there twice";
    }
    EXPECT_GE(pictures.size(), fewest);
    EXPECT_LE(pictures.size(), most);
  }
}

TEST(Pictures, RowsNameOnlyPicturesThatExist) {
  CheckRows("categories.txt", 7, 16);
  CheckRows("merges.txt", 7, 7);
  CheckRows("fits-also.txt", 1, 1000);
}

}  // namespace
