/*
 * Encodes a sound in memory, as 16-bit PCM or as Ogg Vorbis, and then writes the bytes to disk in
 * one go. Nothing touches the file before the encoding is complete.
 */
#include "SoundFile.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <fstream>
#include <stdexcept>
#include <vorbis/vorbisenc.h>

namespace {

void Write(const std::filesystem::path& file, const std::string& data) {
  std::ofstream out(file, std::ios::binary);
  // The flush brings out errors that would otherwise pass unseen when the stream closes.
  if (!out.write(data.data(), std::streamsize(data.size())).flush())
    throw std::runtime_error("cannot write " + file.string());
}

}  // namespace

void WriteWav(const std::filesystem::path& file, const Sound& sound) {
  std::string data;
  // Appends the lowest bytes of a value, least significant first, as WAV wants them. A negative
  // sample keeps its two's complement: -1 becomes FF FF.
  const auto put = [&](std::uint32_t value, int bytes) {
    for (; bytes > 0; --bytes, value >>= 8) data += char(value & 0xFF);
  };
  const auto size = std::uint32_t(sound.size() * 4);
  // The RIFF size leaves out its own first 8 bytes: 44 bytes of header less 8 is 36.
  data += "RIFF", put(36 + size, 4), data += "WAVEfmt ", put(16, 4);
  put(1, 2), put(2, 2), put(SampleRate, 4), put(SampleRate * 4, 4), put(4, 2), put(16, 2);
  data += "data", put(size, 4);
  for (const auto& sample : sound)
    for (const float side : sample) put(std::uint32_t(std::lround(std::clamp(side, -1.f, 1.f) * 32767)), 2);
  Write(file, data);
}

void WriteOgg(const std::filesystem::path& file, const Sound& sound) {
  vorbis_info info;
  vorbis_info_init(&info);
  if (vorbis_encode_init_vbr(&info, 2, SampleRate, .4f))
    throw std::runtime_error("the Vorbis encoder does not start");
  vorbis_comment comment;
  vorbis_comment_init(&comment);
  vorbis_dsp_state encoder;
  vorbis_analysis_init(&encoder, &info);
  vorbis_block block;
  vorbis_block_init(&encoder, &block);
  ogg_stream_state stream;
  ogg_stream_init(&stream, 1);

  std::string data;
  ogg_page page;
  // A page points into memory of the stream, so it is copied before the next call on the stream.
  const auto append = [&] {
    data.append(reinterpret_cast<char*>(page.header), std::size_t(page.header_len));
    data.append(reinterpret_cast<char*>(page.body), std::size_t(page.body_len));
  };

  ogg_packet headers[3];
  vorbis_analysis_headerout(&encoder, &comment, &headers[0], &headers[1], &headers[2]);
  // The three headers come first and are flushed, so that the audio begins on a fresh page.
  for (auto& header : headers) ogg_stream_packetin(&stream, &header);
  while (ogg_stream_flush(&stream, &page)) append();

  // The bound is inclusive to allow one more round with a count of 0, which makes the encoder give
  // out its last blocks.
  for (std::size_t at = 0; at <= sound.size();) {
    const std::size_t count = std::min<std::size_t>(1024, sound.size() - at);
    float** buffer = vorbis_analysis_buffer(&encoder, 1024);
    for (std::size_t i = 0; i < count; ++i)
      for (int side = 0; side < 2; ++side) buffer[side][i] = sound[at + i][std::size_t(side)];
    vorbis_analysis_wrote(&encoder, int(count));  // none: that was all
    while (vorbis_analysis_blockout(&encoder, &block) == 1) {
      vorbis_analysis(&block, nullptr);
      vorbis_bitrate_addblock(&block);
      for (ogg_packet packet; vorbis_bitrate_flushpacket(&encoder, &packet);) {
        ogg_stream_packetin(&stream, &packet);
        while (ogg_stream_pageout(&stream, &page)) append();
      }
    }
    if (!count) break;
    at += count;
  }
  while (ogg_stream_flush(&stream, &page)) append();

  // Cleared from the user to the used: the block refers to the encoder, and the encoder to the
  // info.
  ogg_stream_clear(&stream);
  vorbis_block_clear(&block);
  vorbis_dsp_clear(&encoder);
  vorbis_comment_clear(&comment);
  vorbis_info_clear(&info);
  Write(file, data);
}
