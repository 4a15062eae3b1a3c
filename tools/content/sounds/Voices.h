// The synthesiser: a few soft instruments, gliding tones and breaths of noise.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "Track.h"

namespace content {

// "C4" is the middle C, "F#5" and "Bb3" are sharp and flat. Counted in half tones; A4 is 69.
std::optional<int> ParseNote(std::string_view name);
double FrequencyOf(double halfTone);

// musicbox, marimba, bell, harp, bass, strings, flute, pad
bool HasVoice(std::string_view name);
std::string VoiceNames();
// One note, held for `seconds` and ringing on as the instrument does.
Samples PlayNote(std::string_view voice, double halfTone, double seconds);

struct Glide {
    double from = 440, to = 440;  // hertz
    double seconds = 0.1, attack = 0.004;
    bool holds = false;  // keeps its strength until shortly before the end
    double wobble = 0;   // half tones up and down, eight times a second
};
// sine, soft (a few overtones), hollow (odd overtones)
Samples PlayTone(std::string_view wave, const Glide& glide);
// Noise in a band that moves; `width` is the band's part of its frequency.
Samples PlayNoise(const Glide& glide, double width, std::uint32_t seed);

}  // namespace content
