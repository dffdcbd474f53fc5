#pragma once

#include <filesystem>
#include <vector>

#include "Course.h"
#include "Dealer.h"

// A picture that comes about when others lie side by side: tomato, cheese and olive make a pizza.
struct Merge {
  int picture;
  std::vector<int> parts;
};

std::vector<Merge> ReadMerges(const std::filesystem::path& file, const WordLists& lists);

// As many of them as planned, or fewer: their picture has been dealt, and their parts are at home in no row.
std::vector<Merge> FindMerges(const std::vector<Merge>& merges, const Deal& deal, const WordLists& lists,
                              const Plan& plan);
