#pragma once

#include <string>
#include <string_view>
#include <vector>

// How records become JSON and back. A record is a plain struct that lists its fields once, in the order of
// the file:
//
//   struct BookData {
//     std::string id;
//     int progress = 0;
//
//     void Fields(auto& field) {
//       field("id", id);
//       field("progress", progress, "old_progress");  // an older file may know it as "old_progress"
//       field.OrNull("id", id);                       // written as null while it is empty
//       field.Derived("IsRead", progress > 7);        // written for others, never read
//     }
//   };
//
// Where every key is its member's name, RECORD_FIELDS(id, progress) is the whole list. A field is a bool, a
// number, an enum (in the file its number), a std::string, a DateTime or a record, or an optional, smart
// pointer, vector or map of these.
namespace Velmora {

template <class T>
std::string ToJson(const T& value);

// Appends the JSON to `text`. Reusing a buffer halves the cost for a large record.
template <class T>
void AppendJson(std::string& text, const T& value);

// Writes over what is there. What the text lacks, or gives in another type or out of range, stays as it is;
// null empties whatever can be empty. Returns false, and changes nothing, when the text is not JSON or not a
// T at all. Each value that was passed over is described in `refused`: "books.progress: 1.5".
template <class T>
bool FromJson(std::string_view text, T& value, std::vector<std::string>* refused = nullptr);

// The same for a record that was saved whole: a text with none of its keys, like "{}", is refused too.
template <class T>
bool FromRecordJson(std::string_view text, T& record);

#define RECORD_FIELDS(...) \
  void Fields(auto& field) { ::Velmora::Detail::ByName(field, #__VA_ARGS__, __VA_ARGS__); }

}  // namespace Velmora

#include "Modules/Records/Codec.inl"
