// Adds up the voices that play. Knows neither a sound device nor the scene: whoever needs the next
// piece of sound asks for it, and time passes with it.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

// A recorded sound, whole in memory.
struct Samples {
    int rate = 48'000;  // frames a second
    int channels = 1;   // 1 or 2, interleaved
    std::vector<std::int16_t> data;
    std::size_t FrameCount() const { return data.size() / static_cast<std::size_t>(channels); }
    double Length() const { return static_cast<double>(FrameCount()) / rate; }
};

struct Voice {
    std::shared_ptr<const Samples> samples;
    double position = 0;  // in frames of the samples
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

// Reads OGG, WAV and what else the sound library knows; none when the file is damaged.
std::shared_ptr<const Samples> ReadSamples(const std::string& file);
// Silence that lasts as long as the file's sound, to a millisecond. Nothing is decoded for it.
std::shared_ptr<const Samples> ReadLength(const std::string& file);
