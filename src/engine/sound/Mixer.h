// Adds up the voices that play. Knows neither a sound device nor the scene: whoever needs the next
// piece of sound asks for it, and time passes with it.
#pragma once

#include <memory>
#include <vector>

#include "engine/sound/Samples.h"

struct Voice {
    std::shared_ptr<const Samples> samples;
    std::unique_ptr<SampleStream> stream;  // of a long sound, once it plays
    double position = 0;                   // in frames of the samples
    float volume = 1, pitch = 1, pan = 0;
    int importance = 0;  // the least important falls silent first
    bool loop = false;
    bool playing = false;

    // As loud as it is right now: a sudden step would click.
    float left = 0, right = 0;
};

class Mixer {
public:
    static constexpr int Rate = 48'000;
    static constexpr std::size_t HeardVoices = 32;

    // A voice is heard for as long as someone else holds it, and a moment longer to fade out.
    void Add(std::shared_ptr<Voice> voice);
    // Fills the stereo frames with the next piece of sound, between -1 and 1.
    void Mix(float* stereo, std::size_t frames);
    // Lets time pass without a sound.
    void Skip(double seconds);
    std::size_t VoiceCount() const { return voices.size(); }

private:
    void MixVoice(Voice& voice, bool heard, float* stereo, std::size_t frames);
    void RemoveEnded();
    std::vector<std::shared_ptr<Voice>> voices;
};
