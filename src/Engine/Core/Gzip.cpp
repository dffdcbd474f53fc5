/*
 * Compresses and decompresses whole strings in memory with zlib. Gzip and Gunzip each initialise a
 * stream and pass it to Convert with the matching step and end functions. Convert runs the steps
 * until zlib stops, collecting the output in chunks, and ends the stream even if an append throws.
 */
#include "Engine/Core/Gzip.h"

#include <array>
#include <memory>
#include <stdexcept>
#define ZLIB_CONST
#include <zlib.h>

namespace Engine {

namespace {

constexpr int GzipWindowBits = MAX_WBITS + 16;  // the 16 selects the gzip header and trailer
constexpr int DefaultMemoryLevel = 8;

// Runs the whole input through an initialised stream, and ends the stream.
std::optional<std::string> Convert(z_stream& stream, std::string_view input, int (*step)(z_stream*, int),
                                   int flush, int (*end)(z_stream*)) {
  const std::unique_ptr<z_stream, decltype(end)> ending(&stream, end);
  stream.next_in = reinterpret_cast<const Bytef*>(input.data());
  stream.avail_in = static_cast<uInt>(input.size());
  std::string output;
  std::array<char, 16384> chunk;
  int status = Z_OK;
  // Z_OK means there is more to do. Input that is cut short leads to Z_BUF_ERROR once no progress
  // is possible, so the loop ends and the partial output is dropped. Bytes behind a complete
  // member are not looked at.
  while (status == Z_OK) {
    stream.next_out = reinterpret_cast<Bytef*>(chunk.data());
    stream.avail_out = chunk.size();
    status = step(&stream, flush);
    output.append(chunk.data(), chunk.size() - stream.avail_out);
  }
  if (status != Z_STREAM_END) return std::nullopt;
  return output;
}

}  // namespace

std::string Gzip(std::string_view text) {
  z_stream stream{};
  if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, GzipWindowBits, DefaultMemoryLevel,
                   Z_DEFAULT_STRATEGY) != Z_OK) {
    throw std::runtime_error("zlib cannot be started.");
  }
  // Z_FINISH tells deflate that all the input is there, so it returns Z_OK only while output is
  // left to fetch, then Z_STREAM_END.
  return Convert(stream, text, deflate, Z_FINISH, deflateEnd).value();
}

std::optional<std::string> Gunzip(std::string_view bytes) {
  z_stream stream{};
  // With these window bits inflate accepts only gzip, and refuses plain zlib or raw deflate data.
  if (inflateInit2(&stream, GzipWindowBits) != Z_OK) return std::nullopt;
  return Convert(stream, bytes, inflate, Z_NO_FLUSH, inflateEnd);
}

}  // namespace Engine
