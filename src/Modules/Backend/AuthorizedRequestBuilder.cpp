/*
 * Supplies the parts of a backend request: the address, the time stamp, the signed body and the
 * escaping of query values. The constructor picks the production environment; without one,
 * AddressOf and Envelope return empty strings. The signature covers the JSON text exactly as it is
 * placed in the body.
 */
#include "Modules/Backend/AuthorizedRequestBuilder.h"

#include <array>
#include <cctype>
#include <cmath>
#include <md5.h>

#include "Engine/Loop/Loop.h"

namespace Velmora {

std::string CustomMD5Encryptor::GetMD5Hash(std::string_view data, std::string_view secretKey) {
  const std::string text = std::string(secretKey).append(data);
  // The length includes the terminating null. MD5Data returns this buffer, from which the result
  // string is copied before the array goes.
  std::array<char, MD5_DIGEST_STRING_LENGTH> hex;
  return MD5Data(reinterpret_cast<const std::uint8_t*>(text.data()), text.size(), hex.data());
}

AuthorizedRequestBuilder::AuthorizedRequestBuilder(const AuthorizedRequestBuilderConfiguration& configuration,
                                                   Engine::Loop& loop)
    : _loop(loop), _gameEndPoint(configuration.gameEndPoint) {
  const auto production = std::ranges::find(configuration.environments, Environment::Production,
                                            &EnvironmentConfiguration::environment);
  if (production != configuration.environments.end()) _actualConfiguration = *production;
}

std::string EscapeUrl(std::string_view text) {
  constexpr std::string_view Digits = "0123456789abcdef";
  std::string escaped;
  for (const char c : text) {
    const auto byte = static_cast<unsigned char>(c);
    // The range check keeps a locale from passing bytes above 0x7f as letters: "é" in UTF-8 is the
    // bytes c3 a9 and becomes "%c3%a9".
    if ((byte < 0x80 && std::isalnum(byte)) || std::string_view("-._~").contains(c)) {
      escaped += c;
    } else {
      escaped += {'%', Digits[byte / 16], Digits[byte % 16]};
    }
  }
  return escaped;
}

std::string AuthorizedRequestBuilder::GenerateTs() const {
  // The clock's seconds become whole milliseconds: 12.3456 gives 12345.6, which is rounded to
  // "12346".
  return std::to_string(std::llround(_loop.WallTime().Now() * 1000));
}

std::string AuthorizedRequestBuilder::AddressOf(const std::string& route) const {
  return HasServer() ? _actualConfiguration->serverUrl + "/" + _gameEndPoint + "/" + route : "";
}

// The backend hashes the very characters that it finds as "request_data".
std::string AuthorizedRequestBuilder::Envelope(const std::string& json) const {
  if (!HasServer()) return {};
  return R"({"request_data":)" + json + R"(,"sig":")" +
         CustomMD5Encryptor::GetMD5Hash(json, _actualConfiguration->secret) + "\"}";
}

}  // namespace Velmora
