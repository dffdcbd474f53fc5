/*
 * Turns merge recipes from a text file into indices into the word lists, then picks those that
 * suit a dealt level, so both functions need the same lists with their words in the same order.
 */
#include "Merges.h"

#include <algorithm>
#include <stdexcept>

std::vector<Merge> ReadMerges(const std::filesystem::path& file, const WordLists& lists) {
  const auto find = [&](const Section& section, const std::string& name) {
    const auto found = std::ranges::find(lists.words, name);
    if (found == lists.words.end()) throw std::runtime_error(section.place + ": no list has " + name);
    return static_cast<int>(found - lists.words.begin());
  };
  std::vector<Merge> merges;
  for (const Section& section : ReadSections(file)) {
    Merge& merge = merges.emplace_back(find(section, section.heading));
    for (const std::string& part : section.things) merge.parts.push_back(find(section, part));
  }
  return merges;
}

std::vector<Merge> FindMerges(const std::vector<Merge>& merges, const Deal& deal, const WordLists& lists,
                              const Plan& plan) {
  std::vector<Merge> found;
  for (const Merge& merge : merges) {
    const auto isPart = [&](int word) { return std::ranges::count(merge.parts, word) > 0; };
    const auto isDealt = [&](const Row& row) { return std::ranges::count(row.words, merge.picture) > 0; };
    const auto isMixedUp = [&](const Row& row) {
      const auto fits = [&](int part) { return lists.Fits(part, row.category); };
      return std::ranges::any_of(merge.parts, fits) || std::ranges::any_of(row.words, isPart);
    };
    // The parts of merges already chosen have been cut to the columns, so a part that was cut off
    // does not stand in a later merge's way. With 3 columns, one found with parts 4, 5, 6 and 7
    // blocks another that has 6, but not one that has just 7.
    const auto sharesParts = [&](const Merge& other) { return std::ranges::any_of(other.parts, isPart); };
    if (std::ssize(found) < plan.merges && std::ranges::any_of(deal.rows, isDealt) &&
        std::ranges::none_of(deal.rows, isMixedUp) && std::ranges::none_of(found, sharesParts))
      found.emplace_back(merge).parts.resize(plan.size.columns);
  }
  return found;
}
