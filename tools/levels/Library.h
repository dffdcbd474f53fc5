#pragma once

#include <filesystem>
#include <nlohmann/json.hpp>
#include <string>
#include <vector>

#include "Course.h"
#include "Dealer.h"

// Levels as the game reads them. What is false, 0 or empty is left out.
using LevelJson = nlohmann::ordered_json;

LevelJson ToJson(const Plan& plan, const Deal& deal, const WordLists& lists, Random& random);

void WritePacked(const std::string& file, const LevelJson& json);  // as gzip

// Writes the library to "<stem>.json.gz" and, beside it, the map that tells in which order its levels are
// played. A map that is longer than the library begins anew. The name begins every level's id.
void WriteLibrary(const std::filesystem::path& stem, const std::string& name, std::vector<LevelJson> levels,
                  std::size_t mapLength);
