/*
 * Computes samples from numbers alone: notes of named instruments, gliding tones and filtered
 * noise. PlayNote looks up a voice, lets PlayStruck or PlayHeld make the raw sound and has Shape
 * put attack, release and volume on it. PlayTone and PlayNoise follow a Glide instead and share
 * the envelope of Swell. All of them return one channel at SAMPLE_RATE; placing and mixing are
 * left to the caller.
 */
#include "Voices.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <numbers>
#include <vector>

namespace content {

namespace {

constexpr double TURN = 2 * std::numbers::pi;

struct Partial {
    // The ratio multiplies the frequency of the note. PlayHeld ignores the decay, so held voices
    // write 0; a struck voice needs more than 0, because Ring divides by it.
    double ratio, strength, decay;  // seconds until it has faded, for the middle C
};

// Struck and plucked instruments are sums of fading partials; bowed and blown ones hold a wave.
struct Voice {
    std::vector<Partial> partials;
    double attack = 0.002;
    double release = 0;  // 0 = rings freely; else seconds to fade once the note is over
    bool holds = false;
    double vibrato = 0;  // half tones
    double spread = 0;   // half tones between the three players of a choir
    double volume = 1;
};

const std::map<std::string, Voice, std::less<>>& Voices() {
    // Built at the first call and constant afterwards. The transparent std::less<> lets a
    // string_view be looked up without making a string.
    static const std::map<std::string, Voice, std::less<>> voices = {
        {"musicbox",
         {.partials = {{1, 1, 1.9},
                       {2, 0.22, 1.1},
                       {3.01, 0.16, 0.7},
                       {5.4, 0.08, 0.25},
                       {8.9, 0.03, 0.08}},
          .attack = 0.001,
          .volume = 0.8}},
        {"marimba",
         {.partials = {{1, 1, 0.75}, {3.93, 0.25, 0.16}, {9.2, 0.07, 0.05}},
          .attack = 0.002,
          .volume = 1}},
        {"bell",
         {.partials = {{0.5, 0.15, 2.4},
                       {1, 1, 2.6},
                       {2.01, 0.4, 1.6},
                       {2.76, 0.28, 1.1},
                       {5.4, 0.12, 0.5}},
          .attack = 0.001,
          .volume = 0.6}},
        {"harp",
         {.partials = {{1, 1, 1.5}, {2, 0.42, 0.9}, {3, 0.2, 0.6}, {4, 0.1, 0.4}, {5, 0.05, 0.3}},
          .attack = 0.003,
          .volume = 0.8}},
        {"bass",
         {.partials = {{1, 1, 1.1}, {2, 0.35, 0.6}, {3, 0.12, 0.3}},
          .attack = 0.006,
          .release = 0.12,
          .volume = 1.2}},
        {"strings",
         {.partials = {{1, 1, 0}, {2, 0.45, 0}, {3, 0.24, 0}, {4, 0.13, 0}, {5, 0.07, 0}},
          .attack = 0.28,
          .release = 0.5,
          .holds = true,
          .vibrato = 0.07,
          .spread = 0.09,
          .volume = 0.35}},
        {"flute",
         {.partials = {{1, 1, 0}, {2, 0.16, 0}, {3, 0.05, 0}},
          .attack = 0.06,
          .release = 0.14,
          .holds = true,
          .vibrato = 0.12,
          .volume = 0.6}},
        {"pad",
         {.partials = {{1, 1, 0}, {2, 0.2, 0}, {3, 0.08, 0}},
          .attack = 0.5,
          .release = 0.9,
          .holds = true,
          .vibrato = 0.04,
          .spread = 0.07,
          .volume = 0.35}},
    };
    return voices;
}

// Each partial is a ringing filter: two multiplications a sample.
void Ring(Samples& out, double frequency, double strength, double decay) {
    // Leaves out partials above 19845 Hz, close to half the sample rate, beyond which they would
    // come back as false lower tones.
    if (frequency > SAMPLE_RATE * 0.45) return;
    const double turn = TURN * frequency / SAMPLE_RATE;
    // exp(-6.9) is about 0.001, so after `decay` seconds a thousandth of the strength is left.
    const double fade = std::exp(-6.9 / (decay * SAMPLE_RATE));
    const double first = 2 * fade * std::cos(turn), second = fade * fade;
    // These two start values make the recurrence run through strength * fade^n * sin((n + 1) *
    // turn), a sine that fades.
    double last = 0, now = std::sin(turn) * strength;
    for (float& sample : out) {
        sample += static_cast<float>(now);
        const double next = first * now - second * last;
        last = now;
        now = next;
    }
}

Samples PlayStruck(const Voice& voice, double frequency, double seconds) {
    // High notes ring shorter.
    const double pitch = std::pow(261.6 / frequency, 0.45);
    double longest = 0;
    for (const Partial& partial : voice.partials)
        longest = std::max(longest, partial.decay * pitch);
    // Only a voice with a release is cut to the note's length. The others ring out in full: a
    // musicbox note of 250 ms on middle C lasts 1.9 s.
    if (voice.release > 0) longest = std::min(longest, seconds + voice.release);
    Samples out(static_cast<std::size_t>(longest * SAMPLE_RATE));
    for (const Partial& partial : voice.partials) {
        Ring(out, frequency * partial.ratio, partial.strength, partial.decay * pitch);
    }
    return out;
}

Samples PlayHeld(const Voice& voice, double frequency, double seconds) {
    Samples out(static_cast<std::size_t>((seconds + voice.release) * SAMPLE_RATE));
    // One turn of the wave, read at three slightly different speeds.
    constexpr int SIZE = 2048;
    // One entry more than a turn, so that index + 1 is still inside at the end. It equals the
    // first entry as long as the ratios are whole numbers; a held voice with a ratio such as 2.5
    // would click at each turn.
    std::vector<float> wave(SIZE + 1);
    for (int i = 0; i <= SIZE; ++i) {
        for (const Partial& partial : voice.partials) {
            // Keeps the wave free of tones too high for it: at 2500 Hz the partials 1 to 3 stay
            // and the fourth, at 10000, is dropped.
            if (frequency * partial.ratio > 9000) continue;
            wave[i] +=
                static_cast<float>(partial.strength * std::sin(TURN * partial.ratio * i / SIZE));
        }
    }
    const int players = voice.spread > 0 ? 3 : 1;
    for (int player = 0; player < players; ++player) {
        // The integer division gives 1 for three players and 0 for one: strings play at -0.09, 0
        // and 0.09 half tones, a lone player in tune.
        const double detune = (player - (players - 1) / 2) * voice.spread;
        const double own = frequency * std::pow(2, detune / 12);
        // Different starting points keep the players from moving as one.
        double phase = player * 0.31;
        for (std::size_t i = 0; i < out.size(); ++i) {
            const double time = double(i) / SAMPLE_RATE;
            // The vibrato grows over the first half second, and each player sways at a rate of his
            // own: 4.8, 5.2 and 5.6 times a second.
            const double sway = voice.vibrato * std::min(1.0, time * 2) *
                                std::sin(TURN * (4.8 + player * 0.4) * time);
            // 0.0578 is ln 2 / 12, which turns half tones into a share of the frequency; close
            // enough for small sways, and cheaper than a power for each sample.
            phase += own * (1 + sway * 0.0578) / SAMPLE_RATE;
            // Keeps the phase from 0 to below 1, and so the index inside the table.
            phase -= std::floor(phase);
            const double at = phase * SIZE;
            const int index = static_cast<int>(at);
            const float part = static_cast<float>(at - index);
            out[i] += (wave[index] + (wave[index + 1] - wave[index]) * part) / players;
        }
    }
    return out;
}

// Rises within `attack`, and falls to nothing from `end` on.
void Shape(Samples& out, double attack, double end, double release, double volume) {
    // The attack must be above zero, as it divides. A release of 0 leaves the end alone.
    for (std::size_t i = 0; i < out.size(); ++i) {
        const double time = double(i) / SAMPLE_RATE;
        double strength = volume * std::min(1.0, time / attack);
        if (release > 0 && time > end) {
            const double left = std::max(0.0, 1 - (time - end) / release);
            // Squared, so it falls fast and then settles: halfway through the release a quarter is
            // left.
            strength *= left * left;
        }
        out[i] *= static_cast<float>(strength);
    }
}

double Swell(const Glide& glide, double time) {
    const double rise = std::min(1.0, time / std::max(0.0005, glide.attack));
    const double part = time / glide.seconds;
    // Full until three quarters of the time, then straight down to zero.
    if (glide.holds) return rise * std::min(1.0, (1 - part) * 4);
    // exp(-5) alone would still leave 0.7 percent at the end; the last factor brings it to zero.
    return rise * std::exp(-5 * part) * (1 - part);
}

}  // namespace

// Numbers half tones so that A4 is 69: (4 + 1) * 12 + 9. The octave is one digit from 0 to 8, and
// a flat may cross it: Cb4 gives 59, the same as B3.
std::optional<int> ParseNote(std::string_view name) {
    static constexpr int steps[] = {9, 11, 0, 2, 4, 5, 7};  // A to G above C
    if (name.size() < 2 || name[0] < 'A' || name[0] > 'G') return std::nullopt;
    int halfTone = steps[name[0] - 'A'];
    name.remove_prefix(1);
    if (name[0] == '#') ++halfTone;
    if (name[0] == 'b') --halfTone;
    if (name[0] == '#' || name[0] == 'b') name.remove_prefix(1);
    if (name.size() != 1 || name[0] < '0' || name[0] > '8') return std::nullopt;
    return (name[0] - '0' + 1) * 12 + halfTone;
}

double FrequencyOf(double halfTone) {
    // 69 is 440 Hz, and 12 more double it.
    return 440 * std::pow(2, (halfTone - 69) / 12);
}

bool HasVoice(std::string_view name) {
    return Voices().contains(name);
}

std::string VoiceNames() {
    std::string names;
    for (const auto& [name, voice] : Voices()) names += (names.empty() ? "" : ", ") + name;
    return names;
}

// The name must be one that HasVoice knows, since the result of the search is used unchecked.
Samples PlayNote(std::string_view name, double halfTone, double seconds) {
    const Voice& voice = Voices().find(name)->second;
    const double frequency = FrequencyOf(halfTone);
    Samples out =
        voice.holds ? PlayHeld(voice, frequency, seconds) : PlayStruck(voice, frequency, seconds);
    Shape(out, voice.attack, seconds, voice.release, voice.volume);
    return out;
}

Samples PlayTone(std::string_view wave, const Glide& glide) {
    Samples out(static_cast<std::size_t>(glide.seconds * SAMPLE_RATE));
    double phase = 0;
    for (std::size_t i = 0; i < out.size(); ++i) {
        const double time = double(i) / SAMPLE_RATE, part = time / glide.seconds;
        const double sway = glide.wobble * std::sin(TURN * 8 * time);
        const double frequency =
            glide.from * std::pow(glide.to / glide.from, part) * std::pow(2, sway / 12);
        // Adding the phase up step by step keeps the wave unbroken while the frequency changes.
        phase += TURN * frequency / SAMPLE_RATE;
        double value = std::sin(phase);
        if (wave == "soft")
            value = value * 0.8 + std::sin(phase * 2) * 0.22 + std::sin(phase * 3) * 0.08;
        if (wave == "hollow")
            value = value * 0.85 + std::sin(phase * 3) * 0.2 + std::sin(phase * 5) * 0.06;
        out[i] = static_cast<float>(value * Swell(glide, time));
    }
    return out;
}

Samples PlayNoise(const Glide& glide, double width, std::uint32_t seed) {
    Samples out(static_cast<std::size_t>(glide.seconds * SAMPLE_RATE));
    double low = 0, band = 0;
    // The + 1 keeps seed 0 from giving the state 0, which the shifts below could never leave.
    std::uint32_t state = seed * 2654435761u + 1;
    for (std::size_t i = 0; i < out.size(); ++i) {
        state ^= state << 13, state ^= state >> 17, state ^= state << 5;
        // Maps the 32 bits to the range from -1 to 1.
        const double white = double(state) / 2147483648.0 - 1;
        const double time = double(i) / SAMPLE_RATE;
        const double frequency = glide.from * std::pow(glide.to / glide.from, time / glide.seconds);
        const double tune =
            2 * std::sin(std::numbers::pi * std::min(frequency, 7000.0) / SAMPLE_RATE);
        low += tune * band;
        const double high = white - low - width * band;
        band += tune * high;
        // A small width rings louder around its pitch; the root of the width evens this out.
        out[i] = static_cast<float>(band * std::sqrt(width) * Swell(glide, time));
    }
    return out;
}

}  // namespace content
