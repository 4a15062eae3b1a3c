// Sound in memory: two channels of samples, and the effects that make it soft and roomy.
#pragma once

#include <cstddef>
#include <filesystem>
#include <vector>

namespace content {

constexpr int SAMPLE_RATE = 44100;
using Samples = std::vector<float>;

class Track {
public:
    Track() = default;
    // A loop: what rings on beyond its end is heard at its beginning.
    static Track Loop(double seconds);

    // Adds sound at a moment, growing as needed. `pan` runs from -1 (left) to 1 (right).
    void Add(const Samples& sound, double atSeconds, double volume, double pan = 0);

    // A repetition that gets weaker by `part` each time.
    void Echo(double seconds, double part);
    // The sound of a small room, mixed in by `part`.
    void Room(double part);
    void LowPass(double frequency);
    // Makes the highest peak this loud (decibels below full), cuts silence off the end of what is
    // no loop, and fades the last moment out.
    void Finish(double peakDecibels);

    double Seconds() const { return double(left.size()) / SAMPLE_RATE; }
    const Samples& Left() const { return left; }
    double Peak() const;
    void WriteOgg(const std::filesystem::path& file) const;

private:
    template <class Effect>
    void Run(const Effect& effect, double tailSeconds);

    Samples left, right;
    bool loops = false;
};

}  // namespace content
