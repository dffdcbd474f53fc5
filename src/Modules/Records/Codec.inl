#include <algorithm>
#include <charconv>
#include <cmath>
#include <concepts>
#include <cstdint>
#include <functional>
#include <limits>
#include <map>
#include <memory>
#include <nlohmann/json_fwd.hpp>
#include <optional>
#include <type_traits>
#include <utility>
#include <vector>

#include "Modules/Clock/DateTime.h"

namespace Velmora {

namespace Detail {

template <class T, template <class...> class Template>
inline constexpr bool isA = false;
template <template <class...> class Template, class... Arguments>
inline constexpr bool isA<Template<Arguments...>, Template> = true;

template <class T>
concept Nullable = isA<T, std::optional> || isA<T, std::unique_ptr> || isA<T, std::shared_ptr>;
template <class T>
concept Integer = std::integral<T> && !std::same_as<T, bool>;

// Lists the members under the names in "first, second, third".
template <class Field, class... Members>
void ByName(Field& field, std::string_view names, Members&... members) {
  const auto takeName = [&] {
    const std::string_view name = names.substr(0, names.find(','));
    names.remove_prefix(std::min(names.size(), name.size() + 2));
    return name;
  };
  (field(takeName(), members), ...);
}

void Write(std::string& out, std::int64_t value);
void Write(std::string& out, float value);
void Write(std::string& out, double value);
void Write(std::string& out, std::string_view value);
void Write(std::string& out, const DateTime& value);

template <class T>
void WriteAny(std::string& out, const T& value);

class FieldWriter {
 public:
  static constexpr bool isReading = false;

  explicit FieldWriter(std::string& out) : _out(out) { _out += '{'; }
  ~FieldWriter() { _out += '}'; }

  template <class T>
  void operator()(std::string_view key, const T& member, std::string_view olderKey = {}) {
    WriteKey(key);
    WriteAny(_out, member);
  }
  template <class T>
  void OrNull(std::string_view key, const T& member) {
    if (!member.empty()) return (*this)(key, member);
    WriteKey(key);
    _out += "null";
  }
  template <class T>
  void Derived(std::string_view key, const T& value) {
    (*this)(key, value);
  }

 private:
  void WriteKey(std::string_view key) {
    _out += _out.back() == '{' ? "\"" : ",\"";
    _out += key;
    _out += "\":";
  }

  std::string& _out;
};

template <class T>
void WriteAny(std::string& out, const T& value) {
  if constexpr (std::same_as<T, bool>) {
    out += value ? "true" : "false";
  } else if constexpr (Integer<T> || std::is_enum_v<T>) {
    Write(out, static_cast<std::int64_t>(value));
  } else if constexpr (Nullable<T>) {
    if (value) {
      WriteAny(out, *value);
    } else {
      out += "null";
    }
  } else if constexpr (isA<T, std::vector>) {
    out += '[';
    for (const auto& item : value) {
      if (out.back() != '[') out += ',';
      WriteAny(out, item);
    }
    out += ']';
  } else if constexpr (isA<T, std::map>) {
    out += '{';
    for (const auto& [key, item] : value) {
      if (out.back() != '{') out += ',';
      if constexpr (Integer<typename T::key_type>) {
        Write(out, std::to_string(key));
      } else {
        Write(out, key);
      }
      out += ':';
      WriteAny(out, item);
    }
    out += '}';
  } else if constexpr (requires(T& record, FieldWriter& fields) { record.Fields(fields); }) {
    FieldWriter fields(out);
    // Fields also serves reading, so it can't be const. A FieldWriter changes nothing.
    const_cast<T&>(value).Fields(fields);
  } else {
    Write(out, value);
  }
}

using Json = nlohmann::json;

// These return whether the value is of that type.
bool Read(const Json& json, bool& value);
bool Read(const Json& json, std::int64_t& value);
bool Read(const Json& json, double& value);
bool Read(const Json& json, std::string& value);
bool Read(const Json& json, DateTime& value);
bool ReadItems(const Json& json, const std::function<void(const Json& item)>& read);
bool ReadMembers(const Json& json, const std::function<void(const std::string& key, const Json& item)>& read);

bool IsNull(const Json& json);
bool IsObject(const Json& json);
const Json* FindMember(const Json& object, std::string_view key);
bool ReadDocument(std::string_view text, const std::function<bool(const Json& root)>& read);

// Where in the document a value stands, for the list of refused values.
struct Path {
  std::vector<std::string>* refused = nullptr;
  const Path* parent = nullptr;
  std::string_view key = {};

  Path Below(std::string_view member) const { return {refused, this, member}; }
  void Refuse(const Json& json) const;
};

template <class T>
bool ReadAny(const Json& json, T& value, const Path& path);

template <class T>
void ReadOrRefuse(const Json& json, T& value, const Path& path) {
  if (!ReadAny(json, value, path)) path.Refuse(json);
}

class FieldReader {
 public:
  static constexpr bool isReading = true;

  FieldReader(const Json& object, const Path& path) : _object(object), _path(path) {}

  template <class T>
  void operator()(std::string_view key, T& member, std::string_view olderKey = {}) {
    const Json* value = FindMember(_object, key);
    if (!value && !olderKey.empty()) value = FindMember(_object, olderKey);
    if (!value) return;
    _hasFoundAny = true;
    ReadOrRefuse(*value, member, _path.Below(key));
  }
  template <class T>
  void OrNull(std::string_view key, T& member) {
    (*this)(key, member);
  }
  template <class T>
  void Derived(std::string_view, const T&) {}

  bool HasFoundAny() const { return _hasFoundAny; }

 private:
  const Json& _object;
  const Path _path;
  bool _hasFoundAny = false;
};

template <class T>
bool ReadAny(const Json& json, T& value, const Path& path) {
  if constexpr (std::is_enum_v<T>) {
    auto number = std::to_underlying(value);
    const bool isRead = ReadAny(json, number, path);
    value = static_cast<T>(number);
    return isRead;
  } else if constexpr (Integer<T>) {
    std::int64_t number;
    if (!Read(json, number) || !std::in_range<T>(number)) return false;
    value = static_cast<T>(number);
    return true;
  } else if constexpr (std::same_as<T, float>) {
    double number;
    if (!Read(json, number) || std::abs(number) > std::numeric_limits<float>::max()) return false;
    value = static_cast<float>(number);
    return true;
  } else if constexpr (Nullable<T>) {
    if (IsNull(json)) {
      value = {};
      return true;
    }
    if (value) return ReadAny(json, *value, path);
    using Item = std::remove_reference_t<decltype(*value)>;
    Item item{};
    if (!ReadAny(json, item, path)) return false;
    if constexpr (isA<T, std::optional>) {
      value = std::move(item);
    } else {
      value = T(new Item(std::move(item)));
    }
    return true;
  } else if constexpr (isA<T, std::vector>) {
    T items;
    const bool isRead =
        ReadItems(json, [&](const Json& item) { ReadOrRefuse(item, items.emplace_back(), path); });
    if (isRead) value = std::move(items);
    return isRead;
  } else if constexpr (isA<T, std::map>) {
    T items;
    const bool isRead = ReadMembers(json, [&](const std::string& text, const Json& item) {
      typename T::key_type key{};
      if constexpr (Integer<typename T::key_type>) {
        if (std::from_chars(text.data(), text.data() + text.size(), key).ptr != text.data() + text.size())
          return;
      } else {
        key = text;
      }
      ReadOrRefuse(item, items[key], path.Below(text));
    });
    if (isRead) value = std::move(items);
    return isRead;
  } else if constexpr (requires(FieldReader& fields) { value.Fields(fields); }) {
    if (!IsObject(json)) return false;
    FieldReader fields(json, path);
    value.Fields(fields);
    return true;
  } else {
    return Read(json, value);
  }
}

}  // namespace Detail

template <class T>
std::string ToJson(const T& value) {
  std::string text;
  AppendJson(text, value);
  return text;
}

template <class T>
void AppendJson(std::string& text, const T& value) {
  Detail::WriteAny(text, value);
}

template <class T>
bool FromJson(std::string_view text, T& value, std::vector<std::string>* refused) {
  return Detail::ReadDocument(
      text, [&](const Detail::Json& root) { return Detail::ReadAny(root, value, {refused}); });
}

template <class T>
bool FromRecordJson(std::string_view text, T& record) {
  return Detail::ReadDocument(text, [&](const Detail::Json& root) {
    if (!Detail::IsObject(root)) return false;
    Detail::FieldReader fields(root, {});
    record.Fields(fields);
    return fields.HasFoundAny();
  });
}

}  // namespace Velmora
