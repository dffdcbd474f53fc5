#include "Instruments.h"

#include <algorithm>
#include <cmath>
#include <complex>
#include <functional>
#include <map>
#include <numbers>
#include <random>
#include <stdexcept>

namespace {

// A struck thing rings in a few tones at once; the high ones die first.
struct Tone {
  double ratio;  // to the note's frequency
  double strength;
  double ring;  // seconds in which it falls to a third, for an A4
};

struct Struck {
  double attack;  // seconds: a soft mallet takes longer
  std::vector<Tone> tones;
};

const std::map<std::string, Struck> StruckThings = {
    {"tap", {.0015, {{1, 1, .020}, {2.76, .30, .008}, {5.1, .08, .004}}}},  // a fingertip on wood
    {"bar", {.0025, {{1, 1, .26}, {3.98, .16, .06}, {9.8, .03, .015}}}},    // a marimba
    {"bell", {.0050, {{1, 1, .80}, {2.002, .22, .45}, {3.01, .08, .25}, {5.4, .03, .1}}}},  // a celesta
};

double Swell(double t) { return .5 - .5 * std::cos(std::numbers::pi * std::clamp(t, 0., 1.)); }

// Calls `sample(time)` until the note has died away, and adds what it answers.
void Add(const Note& note, bool comeRound, Sound& sound, double duration,
         const std::function<double(double)>& sample) {
  // Low notes lie to the left, as on the instrument.
  const double side = std::clamp(.2 * std::log2(note.frequency / 740), -.35, .35);
  const float left = float(note.strength * std::sqrt(.5 - side / 2)),
              right = float(note.strength * std::sqrt(.5 + side / 2));
  const auto start = std::size_t(std::lround(note.start * SampleRate)),
             count = std::size_t(duration * SampleRate);
  for (std::size_t i = 0; i < count; ++i) {
    if (!comeRound && start + i >= sound.size()) return;
    const auto value = float(sample(double(i) / SampleRate));
    auto& at = sound[(start + i) % sound.size()];
    at[0] += left * value;
    at[1] += right * value;
  }
}

void Strike(const Struck& thing, const Note& note, bool comeRound, Sound& sound) {
  struct Ringing {
    std::complex<double> now, turn;
  };
  std::vector<Ringing> ringing;
  double longest = 0;
  for (const Tone& tone : thing.tones) {
    const double frequency = note.frequency * tone.ratio;
    if (frequency > 16000) continue;
    const double ring = tone.ring * std::sqrt(440 / note.frequency);
    longest = std::max(longest, ring);
    ringing.push_back({tone.strength, std::polar(std::exp(-1 / (ring * SampleRate)),
                                                 2 * std::numbers::pi * frequency / SampleRate)});
  }
  Add(note, comeRound, sound, 9 * longest, [&](double time) {
    double sum = 0;
    for (auto& [now, turn] : ringing) {
      sum += now.imag();
      now *= turn;
    }
    return sum * Swell(time / thing.attack);
  });
}

// A held, breathing tone that lies under the others.
void Hold(const Note& note, bool comeRound, Sound& sound) {
  const double rise = std::min(1.6, note.length / 2), fall = 1.8;
  Add(note, comeRound, sound, note.length + fall, [&](double time) {
    const double turn = 2 * std::numbers::pi * note.frequency * time;
    const double tone =
        std::sin(turn) + .5 * std::sin(turn * 1.003) + .18 * std::sin(turn * 2) + .05 * std::sin(turn * 3);
    return tone * Swell(time / rise) * Swell((note.length + fall - time) / fall);
  });
}

// Noise around the note's frequency that comes and goes within the note: a breath, a brush.
void Blow(const Note& note, bool comeRound, Sound& sound) {
  std::minstd_rand random(1);
  const double tune = 2 * std::sin(std::numbers::pi * note.frequency / SampleRate);
  struct {
    double low = 0, band = 0;
  } filters[3];
  Add(note, comeRound, sound, note.length, [&](double time) {
    double value = 8 * (double(random()) / std::minstd_rand::max() - .5);
    for (auto& [low, band] : filters) {
      low += tune * band;
      band += tune * (value - low - band);
      value = band;
    }
    const double part = time / note.length;
    return value * Swell(part / .3) * Swell((1 - part) / .7);
  });
}

}  // namespace

void Play(const Note& note, bool comeRound, Sound& sound) {
  if (const auto thing = StruckThings.find(note.instrument); thing != StruckThings.end())
    Strike(thing->second, note, comeRound, sound);
  else if (note.instrument == "pad")
    Hold(note, comeRound, sound);
  else if (note.instrument == "air")
    Blow(note, comeRound, sound);
  else
    throw std::runtime_error("there is no instrument \"" + note.instrument + "\"");
}
