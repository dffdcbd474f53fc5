/*
 * Checks mixing, looping and playback without hearing anything. The mixer tests pull blocks of
 * samples out of a Mixer by hand, where the sources are constant levels, so an expected value is a
 * plain sum of level times volume. The other two tests read the shipped sounds, and the last also
 * runs a Speaker on its loop.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <stdlib.h>
#include <vorbis/vorbisfile.h>

#include "Engine/Sound/Speaker.h"
#include "Support/ShippedAssets.h"

namespace Engine {
namespace {

using testing::AllOf;
using testing::Each;
using testing::FloatNear;
using testing::Gt;
using testing::Lt;

// The level must stay below 1, since 1 * 32768 is beyond the largest 16-bit sample. A level of
// 0.25 gives 8192, which is the 0x2000 used for sounds below.
SampleStream Constant(float level) {
  return [=](std::span<std::int16_t> samples) {
    std::ranges::fill(samples, static_cast<std::int16_t>(level * 32768));
  };
}

std::vector<float> Next(Mixer& mixer, std::size_t count = 8) {
  std::vector<float> heard(count);
  mixer.Fill(heard);
  return heard;
}

TEST(MixerTest, EverythingIsHeardTogetherAtItsOwnVolume) {
  Mixer mixer;
  mixer.SetMusic(Constant(0.25));
  // Twelve samples outlast the first block of eight by four, so the second block is half sound and
  // half music alone.
  const auto sound = std::make_shared<Samples>(12, std::int16_t{0x2000});
  mixer.Play(sound, 1);
  mixer.Play(sound, 0.5);
  EXPECT_THAT(Next(mixer), Each(FloatNear(0.25f + 0.25f + 0.125f, 1e-3f)));
  const std::vector<float> last = Next(mixer);
  EXPECT_THAT(std::vector(last.begin(), last.begin() + 4), Each(FloatNear(0.625f, 1e-3f)));
  EXPECT_THAT(std::vector(last.begin() + 4, last.end()), Each(FloatNear(0.25f, 1e-3f)));
}

TEST(MixerTest, IsSilentWhilePausedAndGoesOnWhereItWas) {
  Mixer mixer;
  mixer.SetMusic(Constant(0.25));
  mixer.Play(std::make_shared<Samples>(8, std::int16_t{0x2000}), 1);
  mixer.SetPaused(true);
  EXPECT_THAT(Next(mixer), Each(0.0f));
  mixer.SetPaused(false);
  EXPECT_THAT(Next(mixer), Each(FloatNear(0.5f, 1e-3f)));
}

TEST(MixerTest, VolumesGlideToTheirNewValue) {
  Mixer mixer;
  mixer.SetMusic(Constant(0.5));
  mixer.Play(std::make_shared<Samples>(16, std::int16_t{0x2000}), 1);
  mixer.SetDecibels(SoundGroup::Effects, -80);
  mixer.SetDecibels(SoundGroup::Music, -20);
  const std::vector<float> gliding = Next(mixer);
  EXPECT_NEAR(gliding.front(), 0.5f + 0.25f, 1e-3f);
  EXPECT_THAT(gliding.back(), AllOf(Lt(0.2f), Gt(0.05f)));
  // The music ends at 0.5 * 0.1, as -20 dB is a tenth. The sound still plays in this block, but
  // -80 dB makes it too faint for the tolerance.
  EXPECT_THAT(Next(mixer), Each(FloatNear(0.05f, 1e-3f)));
}

TEST(SoundFilesTest, MusicBeginsAgainWithoutAGap) {
  const std::string path = Catalog(ShippedAssets()).PathOf("sounds/Music1");
  OggVorbis_File file;
  ASSERT_EQ(ov_fopen(path.c_str(), &file), 0);
  // ov_pcm_total counts samples per channel, so stereo needs twice as many values.
  Samples once(static_cast<std::size_t>(ov_pcm_total(&file, -1)) * 2);
  ov_clear(&file);
  const SampleStream music = OpenLoop(path);
  // This reads the track exactly to its end, so the next read has to start at its beginning.
  music(once);
  Samples again(1000);
  music(again);
  EXPECT_TRUE(std::ranges::equal(again, std::span(once).first(again.size())));
}

// Twice: on a machine with a device that swallows everything, and on one without any.
TEST(SpeakerTest, ADeviceMakesNoDifferenceToTheGame) {
  const Catalog catalog(ShippedAssets());
  for (const char* driver : {"dummy", "none"}) {
    ::setenv("SDL_AUDIODRIVER", driver, 1);
    Loop loop;
    Speaker speaker(loop, catalog);
    speaker.PlayMusic("sounds/Music1");
    speaker.Open();
    while (speaker.IsOpening()) loop.RunFrame(Loop::FrameTime);
    EXPECT_EQ(speaker.IsOpen(), driver == std::string("dummy"));
    speaker.Play("sounds/UIClick", 1);
    EXPECT_TRUE(speaker.IsMusicPlaying());
    EXPECT_NEAR(speaker.LengthOf("sounds/UIClick"), 0.09, 0.001);
    EXPECT_EQ(speaker.LengthOf("sounds/Nothing"), 0);
  }
}

}  // namespace
}  // namespace Engine
