/*
 * Turns a text file of scores into notes timed in seconds. One Reader takes the lines in order and
 * keeps its state between them: a heading opens a score, each row adds notes to the newest score,
 * and an empty line makes the rows below it start where the longest row so far ended. Rows without
 * an empty line between them sound together.
 */
#include "Score.h"

#include <algorithm>
#include <cmath>
#include <fstream>
#include <sstream>
#include <stdexcept>

namespace {

// "A4" is 440 Hz; # raises a note, b lowers it.
double Frequency(const std::string& note) {
  static const std::string letters = "C D EF G A B";
  const auto semitone = letters.find(note.empty() ? ' ' : note[0]);
  std::size_t at = 1;
  int shift = 0;
  if (note.size() > 1 && (note[1] == '#' || note[1] == 'b')) shift = note[at++] == '#' ? 1 : -1;
  // An empty note is looked up as a space, which is found in the letters, and is refused here by
  // its length. Exactly one digit must follow the letter and its sign.
  if (semitone == std::string::npos || note[0] == ' ' || at + 1 != note.size() || note[at] < '0' ||
      note[at] > '9')
    throw std::runtime_error("\"" + note + "\" is no note");
  // The place in the letters counts semitones from C, and A is 9. Bb3 gives 11 - 1 - 9 = 1
  // semitone and -1 octave, so about 233 Hz.
  return 440 * std::exp2((int(semitone) + shift - 9) / 12.0 + (note[at] - '4'));
}

double Number(std::istream& words, const std::string& what) {
  double value;
  if (!(words >> value) || value < 0) throw std::runtime_error("\"" + what + "\" wants a number");
  return value;
}

class Reader {
 public:
  void Read(const std::string& line) {
    std::istringstream words(line);
    std::string first;
    if (!(words >> first))
      _system = _end;  // an empty line: the next rows follow these
    else if (first == "sound" || first == "loop")
      Begin(first == "loop", words);
    else
      Row(first, words);
  }

  std::vector<Score> scores;

 private:
  void Begin(bool loops, std::istream& words) {
    Score score;
    score.loops = loops;
    words >> score.name;
    if (score.name.empty() || score.name.find_first_of("/.") != std::string::npos)
      throw std::runtime_error("a sound needs a plain name");
    for (std::string key; words >> key;) {
      if (key == "step")
        _step = Number(words, key);
      else if (key == "length")
        score.length = Number(words, key);
      else if (key == "room")
        score.room = Number(words, key);
      else
        throw std::runtime_error("\"" + key + "\" is unknown");
    }
    _system = _end = 0;
    scores.push_back(score);
  }

  void Row(const std::string& instrument, std::istream& words) {
    if (scores.empty()) throw std::runtime_error("notes before the first sound");
    Score& score = scores.back();
    const double strength = Number(words, instrument);
    double now = _system;
    std::size_t sounding = score.notes.size();  // the first note of the last chord
    bool strong = true;                         // the first beat of a bar
    for (std::string step; words >> step;) {
      if (step == "|") {
        strong = true;
        continue;
      }
      // A dot leaves `sounding` where it is, so the last chord is held on; before the row's first
      // chord it is a rest.
      if (step != ".") {
        sounding = score.notes.size();
        std::istringstream chord(step);
        for (std::string note; std::getline(chord, note, '+');)
          score.notes.push_back(
              {instrument, Frequency(note), now, 0, score.loops && !strong ? .8 * strength : strength});
      }
      strong = false;
      // With a step of .5, "A4 . B4+D5" gives A4 a length of 1 from 0, and B4 and D5 each .5 from
      // 1.
      for (std::size_t i = sounding; i < score.notes.size(); ++i) score.notes[i].length += _step;
      now += _step;
    }
    _end = std::max(_end, now);
    // The rows set a loop's length, whatever its heading said.
    if (score.loops) score.length = _end;
  }

  double _step = 0;
  double _system = 0;  // where the rows that sound together start
  double _end = 0;
};

}  // namespace

std::vector<Score> ReadScores(const std::filesystem::path& file) {
  std::ifstream in(file);
  if (!in) throw std::runtime_error("cannot read " + file.string());
  Reader reader;
  std::string line;
  for (int number = 1; std::getline(in, line); ++number) try {
      // Skipped here, because an empty line means something to the reader and a comment must not.
      if (!line.starts_with("//")) reader.Read(line);
    } catch (const std::exception& error) {
      throw std::runtime_error(file.string() + ":" + std::to_string(number) + ": " + error.what());
    }
  for (const Score& score : reader.scores)
    if (score.length <= 0) throw std::runtime_error(file.string() + ": " + score.name + " has no length");
  return reader.scores;
}
