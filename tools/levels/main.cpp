// deal words LISTS LEVELS: deals all levels of a language from the word lists in its folder.
// deal events LISTS LEVELS THEMES: the same for the events' levels, a library for each theme.
// deal pictures LISTS LEVELS: the same for picture levels.
// deal sample LISTS COUNT SEED ANSWERS: prints random levels, shuffled, and writes their answers to a file.
// deal trivia CONTENT LANGUAGE LEVELS: deals the trivia levels of a language.
// deal trivia-sample CONTENT LANGUAGE COUNT SEED: prints random ones of them.

#include <algorithm>
#include <chrono>
#include <fstream>
#include <iostream>
#include <numeric>
#include <ranges>

#include "Libraries.h"
#include "TriviaLevels.h"

namespace fs = std::filesystem;

namespace {

// From the first day of the daily challenges through the last that the build names.
int DailyDayCount() {
  using namespace std::chrono;
  const auto part = [](int start) { return std::stoi(std::string(LAST_DAILY_DATE).substr(start)); };
  const sys_days lastDay = year(part(0)) / part(5) / part(8);
  return static_cast<int>((lastDay - sys_days(2025y / 2 / 1)).count()) + 1;
}

void WriteWords(const fs::path& folder, const fs::path& levels) {
  const WordLists lists = ReadLanguage(folder);
  const std::string language = fs::canonical(folder).filename().string();
  const fs::path target = levels / language;
  if (fs::exists(target / "fits-also.txt")) throw std::runtime_error(target.string() + " holds word lists");
  fs::remove_all(target);  // or else files of an earlier build would be shipped

  for (const Size& size : {smallSize, largeSize}) {
    const std::vector<LevelJson> course = DealCourse(lists, size);
    WriteLibrary(target / size.name, language + "-" + std::string(size.name), course, course.size());
  }
  WriteLibrary(target / "daily", language + "-daily", DealDays(lists), 3 * DailyDayCount());
}

std::vector<int> CategoriesOf(const Section& theme, const WordLists& lists) {
  std::vector<int> categories;
  for (const std::string& name : theme.things) {
    const auto found = std::ranges::find(lists.categories, name, &Category::name);
    if (found == lists.categories.end())
      throw std::runtime_error(theme.place + ": there is no category " + name);
    categories.push_back(static_cast<int>(found - lists.categories.begin()));
  }
  return categories;
}

// The themes name English categories only.
void WriteEvents(const fs::path& folder, const fs::path& levels, const fs::path& themes) {
  const WordLists lists = ReadLanguage(folder);
  const std::string language = fs::canonical(folder).filename().string();
  const fs::path target = levels / "events" / language;
  fs::remove_all(target);
  int seed = 1000;
  for (const Section& theme : ReadSections(themes)) {
    const auto stages =
        DealEvent(lists, language == "en" ? CategoriesOf(theme, lists) : std::vector<int>(), ++seed);
    WriteLibrary(target / theme.heading, language + "-" + theme.heading, stages, stages.size());
  }
}

void WritePictures(const fs::path& folder, const fs::path& levels) {
  const WordLists lists = ReadPictures(folder);
  const std::vector<LevelJson> course = DealPictures(lists);
  WriteLibrary(levels / "pictures" / "all", "pictures", course, course.size());
}

void PrintRow(std::ostream& out, std::span<const LevelJson> cells) {
  for (const LevelJson& cell : cells) {
    std::string word = cell["word"];
    for (std::size_t at; (at = word.find("\u00AD")) != word.npos;) word.erase(at, 2);
    if (word.ends_with("-TL")) word.resize(word.size() - 3);  // it comes about when its own row is solved
    out << word << (&cell == &cells.back() ? "\n" : ", ");
  }
}

void PrintSample(const fs::path& folder, int count, int seed, const fs::path& answersFile) {
  const std::vector<LevelJson> course = DealCourse(ReadLanguage(folder), smallSize);
  std::vector<int> numbers(course.size());
  std::iota(numbers.begin(), numbers.end(), 1);
  Random random(seed);
  random.Shuffle(std::span(numbers));

  std::ofstream answers(answersFile);
  for (const int number : numbers | std::views::take(std::max(count, 0))) {
    std::vector<LevelJson> cells = course[number - 1]["cells"];
    answers << "Level " << number << '\n';
    for (std::size_t row = 0; row < cells.size() / smallSize.columns; ++row) {
      const auto words = std::span(cells).subspan(row * smallSize.columns, smallSize.columns);
      answers << "  " << words[0]["category"].get<std::string>() << ": ";
      PrintRow(answers, words);
    }
    random.Shuffle(std::span(cells));
    std::cout << "Level " << number << ": ";
    PrintRow(std::cout, cells);
  }
  if (!answers.flush()) throw std::runtime_error(answersFile.string() + " can't be written");
}

}  // namespace

int main(int argc, char** argv) try {
  const std::vector<std::string> arguments(argv + 1, argv + argc);
  if (arguments.size() == 3 && arguments[0] == "words") {
    WriteWords(arguments[1], arguments[2]);
  } else if (arguments.size() == 4 && arguments[0] == "events") {
    WriteEvents(arguments[1], arguments[2], arguments[3]);
  } else if (arguments.size() == 3 && arguments[0] == "pictures") {
    WritePictures(arguments[1], arguments[2]);
  } else if (arguments.size() == 5 && arguments[0] == "sample") {
    PrintSample(arguments[1], std::stoi(arguments[2]), std::stoi(arguments[3]), arguments[4]);
  } else if (arguments.size() == 4 && arguments[0] == "trivia") {
    WriteTrivia(arguments[1], arguments[2], arguments[3]);
  } else if (arguments.size() == 5 && arguments[0] == "trivia-sample") {
    PrintTrivia(std::cout, arguments[1], arguments[2], std::stoi(arguments[3]), std::stoi(arguments[4]));
  } else {
    throw std::runtime_error(
        "usage: deal words|pictures LISTS LEVELS, or deal sample LISTS COUNT SEED ANSWERS,\n"
        "or deal events LISTS LEVELS THEMES,\n"
        "or deal trivia CONTENT LANGUAGE LEVELS, or deal trivia-sample CONTENT LANGUAGE COUNT SEED");
  }
} catch (const std::exception& error) {
  std::cerr << "deal: " << error.what() << '\n';
  return 1;
}
