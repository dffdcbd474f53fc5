#pragma once

#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace Velmora {

// std::monostate is an absent value, which is sent as null.
using AnalyticsValue = std::variant<std::monostate, bool, int, std::int64_t, float, double, std::string>;

struct AnalyticsParam {
  std::string key;
  AnalyticsValue value;
};

// The parameters of an event, in the order in which they are sent.
//
//   AnalyticsParams params{{"level_num", 48}, {"placement", "main"}};
//   params.AddIf(hasTimer, {{"time_left", 90}}).AddText("theme_name", theme);
class AnalyticsParams {
 public:
  using List = std::initializer_list<AnalyticsParam>;

  AnalyticsParams() = default;
  AnalyticsParams(List params) { Add(params); }

  // The first value of a key wins.
  AnalyticsParams& Add(std::string key, AnalyticsValue value);
  AnalyticsParams& Add(List params);
  AnalyticsParams& AddIf(bool condition, List params) { return condition ? Add(params) : *this; }
  AnalyticsParams& AddText(std::string key, std::string text);  // unless the text is empty

  // Replaces the key's value in place, or appends it.
  AnalyticsParams& Set(std::string key, AnalyticsValue value);
  AnalyticsParams& Set(const AnalyticsParams& others);

  const AnalyticsValue* Find(std::string_view key) const;
  auto begin() const { return _params.begin(); }
  auto end() const { return _params.end(); }

  // For logs and tests: level_num=48 placement='main'
  std::string ToString() const;

 private:
  std::vector<AnalyticsParam> _params;
};

}  // namespace Velmora
