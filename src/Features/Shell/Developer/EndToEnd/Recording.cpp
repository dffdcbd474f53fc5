/*
 * Converts recordings to and from JSON text, and analytics parameters to their recorded form.
 * Writing goes from the lists down to single entries and events, each dumped on one line, with the
 * brackets between them put together by hand. Reading parses the whole text and rebuilds the same
 * structures, with FromJson turning JSON errors into an empty result. The key names in the Write
 * and Read functions must match.
 */
#include "Features/Shell/Developer/EndToEnd/Recording.h"

#include <nlohmann/json.hpp>

namespace Velmora::EndToEnd {

namespace {

// Not the records' codec: a parameter is a value of any type, and the parameters keep their order.
using Json = nlohmann::ordered_json;

// In the order of AnalyticsValue's types. Recordings hold these names, so they must not change.
constexpr std::array<const char*, std::variant_size_v<AnalyticsValue>> TypeNames{
    nullptr, "bool", "int", "long", "float", "double", "string"};

// --- Writing ---

Json TextOrNull(const std::optional<std::string>& text) { return text ? Json(*text) : Json(); }

// An absent value is written as null, which ReadValue turns back into an absent one.
Json ValueToJson(std::monostate) { return {}; }
Json ValueToJson(const auto& value) { return value; }

// Invalid UTF-8 is replaced, since the default handler would throw and lose the whole recording.
std::string Line(const Json& json) { return json.dump(-1, ' ', false, Json::error_handler_t::replace); }

// The action type is written as its number, 0 for User and 1 for System, so reordering the enum
// would change the meaning of saved recordings.
std::string Write(const RecordingEntry& entry) {
  return Line({{"id", entry.id},
               {"elementUniqueId", entry.elementUniqueId},
               {"msFromPrevious", entry.msFromPrevious},
               {"actionType", entry.actionType},
               {"payload", TextOrNull(entry.payload)},
               {"x", entry.x},
               {"y", entry.y}});
}

std::string Write(const AnalyticsEntry& event) {
  Json parameters = Json::object();
  // Parameters become the keys of an object, so of two with the same name only the later value
  // remains.
  for (const auto& [name, value, typeName] : event.parameters) {
    parameters[name] = {{"param", std::visit([](const auto& held) { return ValueToJson(held); }, value)},
                        {"runtimeTypeName", TextOrNull(typeName)}};
  }
  return Line(
      {{"eventName", event.eventName}, {"parameters", parameters}, {"AnalyticsType", event.analyticsType}});
}

// Declared ahead because WriteList must find it for batches, while its body needs WriteList.
std::string Write(const AnalyticsEntryBatch& batch);

template <class Item>
std::string WriteList(const std::vector<Item>& items, const std::string& indent) {
  std::string text = "[";
  // The first item is known by its address and gets no comma. An empty list gives [] and two items
  // give a line each.
  for (const Item& item : items) text += (&item == items.data() ? "\n  " : ",\n  ") + indent + Write(item);
  return text + "]";
}

std::string Write(const AnalyticsEntryBatch& batch) {
  // The start point goes through Line to be quoted and escaped like any other string.
  return R"({"startPoint":)" + Line(batch.startPoint) + R"(,"analyticsEntries":)" +
         WriteList(batch.analyticsEntries, "  ") + "}";
}

// --- Reading ---

std::optional<std::string> ReadText(const Json& json) {
  return json.is_null() ? std::nullopt : std::optional(json.get<std::string>());
}

AnalyticsValue ReadValue(const Json& json) {
  if (json.is_null()) return {};
  if (json.is_boolean()) return json.get<bool>();
  // Must come before the general number test, which integers also pass. Widths are not kept: a
  // recorded int comes back with 64 bits and a float as a double, so the original type is known
  // only from runtimeTypeName. Arrays and objects come back as their text.
  if (json.is_number_integer()) return json.get<std::int64_t>();
  if (json.is_number()) return json.get<double>();
  return json.is_string() ? json.get<std::string>() : Line(json);
}

RecordingEntry ReadEntry(const Json& json) {
  // The values follow the field order of RecordingEntry. A missing key throws, which FromJson
  // catches.
  return {json.at("id"),         json.at("elementUniqueId"),   json.at("msFromPrevious"),
          json.at("actionType"), ReadText(json.at("payload")), json.at("x"),
          json.at("y")};
}

AnalyticsEntry ReadEvent(const Json& json) {
  AnalyticsEntry event{.eventName = json.at("eventName"), .analyticsType = json.at("AnalyticsType")};
  for (const auto& [name, parameter] : json.at("parameters").items()) {
    event.parameters.push_back(
        {name, ReadValue(parameter.at("param")), ReadText(parameter.at("runtimeTypeName"))});
  }
  return event;
}

}  // namespace

const AnalyticsParam* AnalyticsEntry::Find(std::string_view name) const {
  // The result points into parameters, so it holds only until that vector changes.
  const auto found = std::ranges::find(parameters, name, &AnalyticsParam::name);
  return found == parameters.end() ? nullptr : &*found;
}

std::string Recording::ToJson() const {
  return R"({"entries":)" + WriteList(entries, "") + ",\n" + R"("analyticsEntryBatches":)" +
         WriteList(analyticsEntryBatches, "") + "}\n";
}

std::optional<Recording> Recording::FromJson(std::string_view text) {
  try {
    const Json json = Json::parse(text);
    Recording recording;
    for (const Json& entry : json.at("entries")) recording.entries.push_back(ReadEntry(entry));
    for (const Json& batch : json.at("analyticsEntryBatches")) {
      auto& read = recording.analyticsEntryBatches.emplace_back(batch.at("startPoint").get<std::string>());
      for (const Json& event : batch.at("analyticsEntries"))
        read.analyticsEntries.push_back(ReadEvent(event));
    }
    return recording;
  } catch (const Json::exception&) {
    return std::nullopt;
  }
}

std::vector<AnalyticsParam> EventsConverter::ConvertToAnalyticsParams(const AnalyticsParams& parameters) {
  std::vector<AnalyticsParam> converted;
  for (const auto& [name, value] : parameters) {
    converted.push_back({name, value});
    // The name for an absent value is null, which leaves runtimeTypeName empty.
    if (const char* typeName = TypeNames[value.index()]) converted.back().runtimeTypeName = typeName;
  }
  return converted;
}

std::int64_t ToMilliseconds(double seconds) {
  using namespace std::chrono;
  // Rounding to microseconds first removes the noise of subtracted times, so that a half is seen
  // as a half. 0.0025000001 s becomes 2500 microseconds and then 2 ms, where a single rounding
  // would give 3.
  return round<milliseconds>(round<microseconds>(duration<double>(seconds))).count();
}

}  // namespace Velmora::EndToEnd
