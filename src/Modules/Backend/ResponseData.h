#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Modules/Records/Codec.h"

namespace Velmora {

namespace ServerErrorCode {
inline constexpr const char* Undefined = "Undefined";
inline constexpr const char* ApiJwtException = "ApiJwtException";  // the access token is no longer accepted
inline constexpr const char* ApiSigException = "ApiSigException";
inline constexpr const char* ApiValidationException = "ApiValidationException";
inline constexpr const char* ApiFacebookException = "ApiFacebookException";
inline constexpr const char* ApiSecurityException = "ApiSecurityException";
inline constexpr const char* ApiRateLimitException = "ApiRateLimitException";
}  // namespace ServerErrorCode

struct ResponseError {
  std::string message;
  std::string code;  // a ServerErrorCode
  std::vector<std::string> validation;
  std::string trace;
  RECORD_FIELDS(message, code, validation, trace)
};

// The envelope of every reply of the backend. The HTTP status decides on success; `sig` and `success` are not
// examined.
template <class T>
struct ResponseData {
  std::optional<T> data;
  ResponseError error;
  std::string sig;
  bool success = false;
  RECORD_FIELDS(data, error, sig, success)
};

}  // namespace Velmora
