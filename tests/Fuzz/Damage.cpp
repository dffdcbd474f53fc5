/*
 * Damages a piece of game data in a way that depends on the bytes and the seed alone, so a result
 * can be produced again. Damage peels off one layer at a time, gzip, then bundle, then JSON, and
 * calls itself on the content before wrapping it up again, so that faults also land deep inside
 * files that still open. What was changed is appended to the caller's story.
 */
#include "Fuzz/Damage.h"

#include <cmath>
#include <nlohmann/json.hpp>

#include "Engine/Assets/Bundle.h"
#include "Engine/Core/Gzip.h"
#include "Engine/Core/Random.h"

namespace {

using Json = nlohmann::ordered_json;

class Vandal {
 public:
  Vandal(int seed, std::string& story) : _story(story) { _random.Seed(seed); }

  std::string Damage(const std::string& bytes) {
    // This is drawn anew at each layer, so a compressed or packed file may itself be broken
    // instead of its content.
    if (Below(12) == 0) return DamageBytes(bytes);
    if (const auto text = Engine::Gunzip(bytes)) return Engine::Gzip(Damage(*text));
    if (bytes.starts_with("TilvaneBundle")) return DamageBundle(bytes);
    // Parsing without exceptions yields a discarded value for bad text, which is not structured
    // and so falls through.
    if (Json json = Json::parse(bytes, nullptr, false); json.is_structured()) return DamageJson(json);
    // One document a line.
    const std::size_t end = bytes.find('\n');
    if (!bytes.starts_with('{') || end == bytes.npos) return DamageBytes(bytes);
    return Damage(bytes.substr(0, end)) + bytes.substr(end);
  }

 private:
  struct Place {
    std::string path;
    Json* value;
  };

  std::size_t Below(std::size_t end) { return _random.NextInt(0, static_cast<int>(end)); }

  std::string DamageBytes(std::string bytes) {
    const std::size_t at = Below(bytes.size());
    _story += " byte " + std::to_string(at) + ";";
    // Cuts the text in one case of three. The check for empty text also keeps the write below from
    // touching a missing byte.
    if (bytes.empty() || Below(3) == 0) return bytes.substr(0, at);
    bytes[at] = static_cast<char>(Below(256));
    return bytes;
  }

  std::string DamageBundle(const std::string& bytes) {
    const auto bundle = Engine::Bundle::FromBytes(bytes);
    Engine::Bundle::Items items;
    for (const std::string& name : bundle->Names()) items[name] = bundle->Read(name);
    std::string& item = std::next(items.begin(), Below(items.size()))->second;
    item = Damage(item);
    return Engine::Bundle::Write(items);
  }

  std::string DamageJson(Json& json) {
    // One change up to a cap that grows with the number of leaves: 40 leaves allow 1 to 10
    // changes, and from 120 on it is 1 to 30.
    for (std::size_t left = 1 + Below(std::min<std::size_t>(json.flatten().size() / 4, 30)); left > 0;
         --left) {
      // Picked afresh in each round, as the previous change may have removed or moved earlier
      // places.
      const auto [path, value] = AnyPlace(json);
      *value = OddValueFor(*value);
      _story += " " + path + "=" + Text(*value).substr(0, 40) + ";";
    }
    return Text(json);
  }

  static std::string Text(const Json& json) {
    // Damaged nested text may hold invalid UTF-8, on which the default handler would throw.
    return json.dump(-1, ' ', false, Json::error_handler_t::replace);
  }

  // By a walk from the root, so that a long list gets no more than its share.
  Place AnyPlace(Json& root) {
    Place place{"", &root};
    // The root itself is passed unless it is empty; below it, one step in 30 stops at a whole
    // container.
    while (place.value->is_structured() && !place.value->empty() && (place.path.empty() || Below(30) > 0)) {
      const auto child = AnyChild(*place.value);
      const std::string key =
          place.value->is_object() ? child.key() : std::to_string(child - place.value->begin());
      place = {place.path + "/" + key, &*child};
    }
    return place;
  }

  // Larger ones more often.
  Json::iterator AnyChild(Json& parent) {
    // The power softens the effect of size: 1000 characters weigh about 16 times as much as 10,
    // not 100 times.
    const auto weight = [](const Json& child) { return std::pow(Text(child).size(), 0.6); };
    double total = 0;
    for (const Json& child : parent) total += weight(child);
    // Stays below the total, so the walk ends at a child. With weights 4 and 6 and a draw of 500,
    // left is 5; the first child leaves 1, the second takes it below zero and is chosen.
    double left = total * static_cast<double>(Below(1000)) / 1000;
    auto child = parent.begin();
    while ((left -= weight(*child)) > 0) ++child;
    return child;
  }

  // Mostly of the same type, or else the whole document might be refused.
  Json OddValueFor(Json value) {
    static const Json numbers = Json::parse("[0, -1, 1, 2, 7, 50, 1000, -1000, 2147483647, -2147483648]");
    static const Json fractions = Json::parse("[0.0, -1.0, 0.5, 1e9, -1e30, 1e30]");
    static const Json texts =
        Json::parse(R"(["", "x", "-1", "../../x", "{0}{9}", "7x5", "31129999", "01010001",
        "0001-01-01T00:00:00", "9999-12-31T23:59:59", "31.12.9999", "\u0000\ud83d\ude00"])");
    static const Json others = Json::parse(R"([null, null, [], {}, [null], "", 1e300])");
    // Returns a copy, so an array can be given one of its own elements.
    const auto any = [this](const Json& values) { return values[Below(values.size())]; };

    if (Below(40) == 0 || value.is_null()) return any(others);
    if (value.is_boolean()) return !value.get<bool>();
    if (value.is_number()) return any(value.is_number_float() ? fractions : numbers);
    if (value.is_string()) {
      const std::string text = value;  // levels travel as JSON within JSON
      return text.starts_with('[') || text.starts_with('{') ? Json(Damage(text)) : any(texts);
    }
    // Empty containers must leave here, since the steps below need an element to repeat or remove.
    if (value.empty() || Below(3) == 0) return Below(2) ? Json(value.type()) : Json();
    if (value.is_array() && Below(2)) {
      value.push_back(any(value));
    } else {
      value.erase(std::next(value.begin(), Below(value.size())));
    }
    return value;
  }

  Engine::Random _random;
  std::string& _story;
};

}  // namespace

std::string Damaged(const std::string& bytes, int seed, std::string& story) {
  return Vandal(seed, story).Damage(bytes);
}
