/*
 * Mixes single-channel sounds into a stereo track, runs effects over it and writes it as Ogg
 * Vorbis. Sounds are added first, then come the effects, which all go through Run, then Finish and
 * WriteOgg. A loop keeps the length it was made with and wraps around at its end, while any other
 * track grows with its sounds and with the tails of the effects. Both channels have the same
 * length between calls.
 */
#include "Track.h"

#include <sndfile.h>

#include <algorithm>
#include <cmath>
#include <numbers>
#include <stdexcept>

namespace content {

Track Track::Loop(double seconds) {
    Track track;
    track.loops = true;
    track.left.resize(static_cast<std::size_t>(std::lround(seconds * SAMPLE_RATE)));
    track.right = track.left;
    return track;
}

void Track::Add(const Samples& sound, double atSeconds, double volume, double pan) {
    const std::size_t start = static_cast<std::size_t>(std::max(0.0, atSeconds) * SAMPLE_RATE);
    // Pan turns into a quarter circle, which keeps the power even. The centre gives cos 45° * sqrt
    // 2 = 1 on both sides; hard left gives 1.41 and 0.
    const double angle = (std::clamp(pan, -1.0, 1.0) + 1) * std::numbers::pi / 4;
    const float toLeft = static_cast<float>(std::cos(angle) * volume * std::numbers::sqrt2);
    const float toRight = static_cast<float>(std::sin(angle) * volume * std::numbers::sqrt2);
    if (!loops && left.size() < start + sound.size()) {
        left.resize(start + sound.size());
        right.resize(left.size());
    }
    // A loop of no length would divide by zero below.
    if (left.empty()) return;
    // In a loop of 4 s a sound at 5 s starts at second 1, and what passes the end goes on at the
    // beginning, several times round if need be.
    for (std::size_t i = 0, at = start % left.size(); i < sound.size(); ++i) {
        left[at] += sound[i] * toLeft;
        right[at] += sound[i] * toRight;
        if (++at == left.size()) at = 0;
    }
}

// An effect that remembers what it heard runs through a loop twice: by the second time it knows the
// end that comes before the beginning.
template <class Effect>
void Track::Run(const Effect& effect, double tailSeconds) {
    // Silence at the end gives the effect room to ring out; a loop must keep its length.
    if (!loops) left.resize(left.size() + static_cast<std::size_t>(tailSeconds * SAMPLE_RATE));
    right.resize(left.size());
    int side = 0;
    for (Samples* channel : {&left, &right}) {
        // Each channel gets a state of its own, or the left would leak into the right.
        auto state = effect(side++);
        if (loops) {
            for (float sample : *channel) state(sample);
        }
        for (float& sample : *channel) sample = state(sample);
    }
}

void Track::Echo(double seconds, double part) {
    const auto make = [&](int) {
        // At least one sample, since an empty line could be neither read nor wrapped.
        return [line = Samples(std::max<std::size_t>(1, std::size_t(seconds * SAMPLE_RATE))),
                at = 0u, part](float in) mutable {
            const float out = in + line[at] * static_cast<float>(part);
            // Stores the output, not the input, so that echoes echo again: part 0.5 gives 1, 0.5,
            // 0.25 and so on.
            line[at] = out;
            at = (at + 1) % static_cast<unsigned>(line.size());
            return out;
        };
    };
    // Room for six repeats; at part 0.5 the sixth is down to 1/64.
    Run(make, seconds * 6);
}

namespace {

// Eight damped echoes whose lengths never meet, blurred by four all-pass lines.
class RoomTone {
public:
    RoomTone(double part, int side) : part(static_cast<float>(part)) {
        for (int length : {1103, 1181, 1259, 1327, 1409, 1483, 1567, 1663}) {
            // The right side has slightly longer lines, so the two channels differ and the room
            // sounds wide.
            echoes.push_back({Samples(length + side * 31), 0, 0});
        }
        for (int length : {541, 433, 331, 223})
            blurs.push_back({Samples(length + side * 17), 0, 0});
    }
    float operator()(float in) {
        float sum = 0;
        for (Line& line : echoes) {
            const float heard = line.samples[line.at];
            // Smoothing inside the feedback makes high tones die sooner than low ones. The two
            // weights add up to 1, so the 0.8 below settles how fast the room fades.
            line.soft = heard * 0.62f + line.soft * 0.38f;
            line.samples[line.at] = in + line.soft * 0.8f;
            line.at = (line.at + 1) % line.samples.size();
            sum += heard;
        }
        for (Line& line : blurs) {
            const float heard = line.samples[line.at];
            // The same 0.5 here and in the output is what makes this an all-pass: it smears sound
            // in time but leaves the strength of each frequency alone.
            const float stored = sum + heard * 0.5f;
            line.samples[line.at] = stored;
            line.at = (line.at + 1) % line.samples.size();
            sum = heard - stored * 0.5f;
        }
        return in + sum * 0.14f * part;
    }

private:
    struct Line {
        Samples samples;
        // The oldest sample, and the place for the next: reading before writing makes the delay
        // the full length of the line.
        std::size_t at;
        float soft;
    };
    std::vector<Line> echoes, blurs;
    float part;
};

}  // namespace

void Track::Room(double part) {
    if (part <= 0) return;
    // In 1.6 s even the longest line goes round about 41 times, and 0.8 to that power is roughly a
    // ten-thousandth.
    Run([part](int side) { return RoomTone(part, side); }, 1.6);
}

void Track::LowPass(double frequency) {
    // Lies between 0 and 1 for any frequency above zero, so the filter never overshoots; 9000 Hz
    // gives about 0.72.
    const float part =
        static_cast<float>(1 - std::exp(-2 * std::numbers::pi * frequency / SAMPLE_RATE));
    const auto make = [part](int) {
        return [part, once = 0.0f, twice = 0.0f](float in) mutable {
            once += (in - once) * part;
            // A second smoothing of the first one's result makes the cut twice as steep.
            return twice += (once - twice) * part;
        };
    };
    Run(make, 0);
}

double Track::Peak() const {
    float peak = 0;
    for (const Samples* channel : {&left, &right}) {
        for (float sample : *channel) peak = std::max(peak, std::abs(sample));
    }
    return peak;
}

void Track::Finish(double peakDecibels) {
    const double peak = Peak();
    // Silence has no peak to scale by and stays as it is.
    if (peak <= 0) return;
    // One gain for both channels keeps the panning. A level of -8 puts the peak at about 0.4.
    const float gain = static_cast<float>(std::pow(10, peakDecibels / 20) / peak);
    for (Samples* channel : {&left, &right}) {
        for (float& sample : *channel) sample *= gain;
    }
    // Cutting or fading the end would break the seam of a loop.
    if (loops) return;
    // 0.4 percent of the new peak, as the samples are scaled by now.
    const float silence = static_cast<float>(peak * gain * 0.004);
    std::size_t end = left.size();
    while (end > 1 && std::abs(left[end - 1]) < silence && std::abs(right[end - 1]) < silence)
        --end;
    left.resize(end);
    right.resize(end);
    const std::size_t fade = std::min<std::size_t>(end, SAMPLE_RATE / 100);
    // Runs backwards over the last 10 ms: the very last sample becomes 0, so the sound ends
    // without a click.
    for (std::size_t i = 0; i < fade; ++i) {
        const float part = static_cast<float>(i) / static_cast<float>(fade);
        left[end - 1 - i] *= part;
        right[end - 1 - i] *= part;
    }
}

void Track::WriteOgg(const std::filesystem::path& file) const {
    SF_INFO info{};
    info.samplerate = SAMPLE_RATE;
    info.channels = 2;
    info.format = SF_FORMAT_OGG | SF_FORMAT_VORBIS;
    SNDFILE* out = sf_open(file.c_str(), SFM_WRITE, &info);
    if (!out)
        throw std::runtime_error(std::string("cannot write a sound: ") + sf_strerror(nullptr));
    double quality = 0.4;
    sf_command(out, SFC_SET_VBR_ENCODING_QUALITY, &quality, sizeof quality);
    // The encoder takes only small pieces at a time.
    constexpr std::size_t PIECE = 2048;
    Samples both(PIECE * 2);
    bool good = true;
    for (std::size_t start = 0; start < left.size() && good; start += PIECE) {
        const std::size_t count = std::min(PIECE, left.size() - start);
        for (std::size_t i = 0; i < count; ++i) {
            both[i * 2] = left[start + i];
            both[i * 2 + 1] = right[start + i];
        }
        // A short write ends the loop; the error is thrown after closing.
        good = sf_writef_float(out, both.data(), sf_count_t(count)) == sf_count_t(count);
    }
    // Closing stands first in the condition, so the file is closed even when a write has failed.
    if (sf_close(out) != 0 || !good) throw std::runtime_error("cannot write " + file.string());
}

}  // namespace content
