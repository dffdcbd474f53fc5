#pragma once

#include <filesystem>
#include <string>
#include <vector>

struct Note {
  std::string instrument;
  double frequency;  // Hz
  double start;      // seconds
  double length;     // seconds until its row goes on
  double strength;   // 0 to 1
};

struct Score {
  std::string name;
  bool loops = false;
  double length = 0;  // seconds
  double room = 0;    // share of reverberation, 0 to 1
  std::vector<Note> notes;
};

// Reads every score of a file; content/README.md tells how they are written.
std::vector<Score> ReadScores(const std::filesystem::path& file);
