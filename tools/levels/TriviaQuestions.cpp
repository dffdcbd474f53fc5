/*
 * Turns the trivia lists of a language into questions that the dealer can lay out as cards.
 * ReadQuestions first loads the word lists and what is known of the pictures, then has
 * ReadQuestion check each heading and AddAnswers sort the entries into answers and words that
 * merely fit. A section's fault is noted and the next one read, so that a single exception reports
 * them together; a fault in the shared lists ends the reading at once.
 */
#include "TriviaQuestions.h"

#include <algorithm>
#include <map>
#include <regex>
#include <stdexcept>

#include "Spelling.h"
#include "WordLists.h"

namespace {

constexpr std::size_t fewestAnswers = 8;
constexpr std::size_t mostAnswers = 16;
constexpr int cardWidth = 14;

struct Picture {
  std::set<std::string> subjects;
  std::set<std::string> words;  // folded: what it shows, in all languages
};
using Pictures = std::map<std::string, Picture>;

// Subjects come first: a section on what a picture shows must name a picture that has one already.
// A picture listed under several subjects collects them all.
Pictures ReadCardPictures(const std::filesystem::path& folder) {
  Pictures pictures;
  for (const Section& section : ReadSections(folder / "subjects.txt")) {
    for (const std::string& picture : section.things) pictures[picture].subjects.insert(section.heading);
  }
  for (const Section& section : ReadSections(folder / "pictured.txt")) {
    if (!pictures.contains(section.heading))
      throw std::runtime_error(section.place + ": " + section.heading + " has no subject");
    for (const std::string& word : section.things) pictures[section.heading].words.insert(Folded(word));
  }
  return pictures;
}

// "Straw~berry" may break at the soft hyphen.
std::string WithSoftHyphens(const std::string& text) {
  static const std::regex tilde("~");
  return std::regex_replace(text, tilde, "\u00AD");
}

// Takes over a category of the word lists, with what they know to fit it.
void AddCategory(Question& question, const std::string& name, const WordLists& lists) {
  const auto category = std::ranges::find(lists.categories, name, &Category::name);
  if (category == lists.categories.end()) throw std::runtime_error("there is no category " + name);
  if (category->isOpen) throw std::runtime_error(name + " is open, and so no matter of fact");
  for (const int word : category->words) question.answers.push_back(lists.words[word]);
  // Goes through all words, not just the category's own, because others may be marked as fitting
  // it. Those count as fits but do not become answers.
  for (int word = 0; word < std::ssize(lists.words); ++word) {
    if (lists.Fits(word, static_cast<int>(category - lists.categories.begin())))
      question.fits.insert(Folded(lists.words[word]));
  }
}

// What the picture shows counts as doubtful: it would be given away on this card, and mislead beside it.
void AddAnswers(Question& question, const std::vector<std::string>& things, const WordLists& lists,
                const Picture& picture) {
  std::set<std::string> doubtful = picture.words;
  for (const std::string& thing : things) {
    if (thing.starts_with("all ")) {
      AddCategory(question, thing.substr(4), lists);
    } else if (thing.starts_with("maybe ")) {
      doubtful.insert(Folded(thing.substr(6)));
    } else {
      question.answers.push_back(WithSoftHyphens(thing));
    }
  }

  // Folded, so "Straw~berry" and "strawberry" count as the same. The doubtful answers are still in
  // the list here, so they are checked too.
  std::set<std::string> seen;
  for (const std::string& answer : question.answers) {
    if (!seen.insert(Folded(answer)).second) throw std::runtime_error(answer + " stands there twice");
    if (!FitsOnTile(answer)) throw std::runtime_error(answer + " is too wide for a tile");
  }
  // Doubtful answers go before the count: of 9 answers with 2 doubtful, 7 remain, which is too
  // few.
  std::erase_if(question.answers, [&](const auto& answer) { return doubtful.contains(Folded(answer)); });
  if (question.answers.size() < fewestAnswers) throw std::runtime_error("there are fewer than 8 answers");
  // Cut from the end, where the least known stand. Of 20 answers the last 4 are no longer dealt,
  // but they still fit, as seen holds them.
  question.answers.resize(std::min(question.answers.size(), mostAnswers));
  question.fits.merge(seen);
  question.fits.merge(doubtful);
}

Question ReadQuestion(const Section& section, const WordLists& lists, const Pictures& pictures) {
  // The difficulty must be a single digit here, so std::stoi below can't fail.
  static const std::regex heading(R"((.+) \| ([1-5]) \| (\S+))");
  std::smatch fields;
  if (!std::regex_match(section.heading, fields, heading))
    throw std::runtime_error("expected \"Name | difficulty | picture\", from 1 to 5");
  Question question{
      .name = WithSoftHyphens(fields[1]), .difficulty = std::stoi(fields[2]), .picture = fields[3]};
  if (!FitsOnCard(question.name)) throw std::runtime_error(question.name + " is too long for a card");
  if (!pictures.contains(question.picture)) throw std::runtime_error(question.picture + " has no subject");
  const Picture& picture = pictures.at(question.picture);
  question.subjects = picture.subjects;
  AddAnswers(question, section.things, lists, picture);
  return question;
}

}  // namespace

bool Question::Fits(const std::string& word) const { return fits.contains(Folded(word)); }

// ReadQuestion takes no picture without a subject, so a question that it made can't meet itself
// either, which keeps the dealer from drawing a card twice for one level.
bool Question::CanMeet(const Question& other) const {
  return std::ranges::none_of(subjects,
                              [&](const auto& subject) { return other.subjects.contains(subject); });
}

std::vector<Question> ReadQuestions(const std::filesystem::path& content, const std::string& language) {
  const WordLists lists = ReadLanguage(content / "words" / language);
  const Pictures pictures = ReadCardPictures(content / "trivia");
  std::vector<Question> questions;
  std::string errors;
  for (const Section& section : ReadSections(content / "trivia" / (language + ".txt"))) {
    try {
      Question question = ReadQuestion(section, lists, pictures);
      if (std::ranges::count(questions, question.name, &Question::name) > 0)
        throw std::runtime_error("there is another question " + question.name);
      questions.push_back(std::move(question));
    } catch (const std::runtime_error& error) {
      errors += section.place + ": " + error.what() + "\n";
    }
  }
  if (!errors.empty()) throw std::runtime_error(errors);
  return questions;
}

bool FitsOnCard(std::string_view name) {
  for (const std::string_view mark : {" ", "-", "\u00AD"}) {
    // At the end of a line a blank vanishes, but a hyphen is shown, and so is a soft one at which
    // the word breaks.
    const int hyphenWidth = mark == " " ? 0 : 1;
    for (auto at = name.find(mark); at != name.npos; at = name.find(mark, at + 1)) {
      // For "South American countries" the first blank leaves 5 and 18 columns, the second 14 and
      // 9, which fits.
      const int first = WidthOf(name.substr(0, at)) + hyphenWidth;
      if (first <= cardWidth && WidthOf(name.substr(at + mark.size())) <= cardWidth) return true;
    }
  }
  return WidthOf(name) <= cardWidth;
}
