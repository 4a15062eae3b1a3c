/*
 * Sums the playing voices into interleaved stereo floats, each resampled to the mixer's rate by
 * linear interpolation and scaled by gains that slide instead of jumping. A voice stays in the
 * list while it plays or its gains are above zero, so a pause or stop fades out on the same path
 * as playing. Time passes either in Mix, with sound, or in Skip, which only moves positions; both
 * end by dropping what is over. Nothing here locks, so callers must keep these calls and changes
 * to voices apart.
 */
#include "engine/sound/Mixer.h"

#include "engine/base/Lists.h"

namespace {
constexpr float GainStep = 1.0f / (0.004f * Mixer::Rate);  // from silence to full in 4 ms

float Approach(float from, float to) {
    return to > from ? std::min(from + GainStep, to) : std::max(from - GainStep, to);
}

// Loud passages bend softly below the limit instead of being cut off.
float Limit(float value) {
    // A sum of 1.0 gives over = 1 and comes out as 0.875; 2.0 gives over = 5 and about 0.958. The
    // result approaches 1 however many voices add up.
    constexpr float knee = 0.75f;
    const float size = std::abs(value);
    if (size <= knee) return value;
    const float over = (size - knee) / (1 - knee);
    return std::copysign(knee + (1 - knee) * over / (1 + over), value);
}

float Between(std::int16_t a, std::int16_t b, float part) {
    const auto from = static_cast<float>(a);
    return (from + (static_cast<float>(b) - from) * part) / 32768;
}

const std::int16_t* FrameOf(Voice& voice, std::size_t number) {
    const Samples& samples = *voice.samples;
    if (number >= samples.DecodedCount()) return voice.stream->Frame(number);
    return &samples.data[number * static_cast<std::size_t>(samples.channels)];
}

struct Gains {
    float left, right;
};
// The side that a sound moves away from grows silent, the other stays as it is.
Gains GainsOf(const Voice& voice) {
    return {voice.volume * std::min(1.0f, 1 - voice.pan),
            voice.volume * std::min(1.0f, 1 + voice.pan)};
}

// Moves on by `frames` of the samples; false when the sound is over.
bool Advance(Voice& voice, double frames) {
    const auto count = static_cast<double>(voice.samples->FrameCount());
    voice.position += frames;
    if (voice.position < count) return true;
    if (voice.loop && count > 0) {
        // The overshoot is kept, so a loop does not drift: with 100 frames, position 100.4 becomes
        // 0.4.
        voice.position = std::fmod(voice.position, count);
        return true;
    }
    voice.position = 0;
    voice.playing = false;
    return false;
}

}  // namespace

void Mixer::Add(std::shared_ptr<Voice> voice) {
    // Resume may add a voice that is still fading out here; twice in the list, it would sound and
    // advance twice.
    if (Contains(voices, voice)) return;
    if (!voice->samples->file.empty() && !voice->stream)
        voice->stream = std::make_unique<SampleStream>(*voice->samples);
    if (voice->position == 0) {  // a recording begins softly by itself, and a click must stay crisp
        const Gains full = GainsOf(*voice);
        voice->left = full.left;
        voice->right = full.right;
    }
    voices.push_back(std::move(voice));
}

void Mixer::MixVoice(Voice& voice, bool heard, float* stereo, std::size_t frames) {
    const Samples& samples = *voice.samples;
    // Source frames for each output frame: 44,100 Hz at pitch 1 gives 0.91875.
    const double step = static_cast<double>(voice.pitch) * samples.rate / Rate;
    const std::size_t count = samples.FrameCount();
    const int right = samples.channels - 1;
    // An unheard voice fades to zero but still advances, so it returns at the right place once it
    // ranks high enough.
    const Gains wanted = heard && voice.playing ? GainsOf(voice) : Gains{0, 0};
    for (std::size_t i = 0; i < frames; ++i) {
        if (!voice.playing && voice.left == 0 && voice.right == 0) return;
        const auto frame = std::min(static_cast<std::size_t>(voice.position), count - 1);
        const auto next = frame + 1 < count ? frame + 1 : voice.loop ? 0 : frame;
        const auto part = static_cast<float>(voice.position - static_cast<double>(frame));
        voice.left = Approach(voice.left, wanted.left);
        voice.right = Approach(voice.right, wanted.right);
        const std::int16_t *here = FrameOf(voice, frame), *there = FrameOf(voice, next);
        stereo[2 * i] += voice.left * Between(here[0], there[0], part);
        stereo[2 * i + 1] += voice.right * Between(here[right], there[right], part);
        if (!Advance(voice, step)) {
            voice.left = voice.right = 0;
            return;
        }
    }
}

void Mixer::Mix(float* stereo, std::size_t frames) {
    std::fill(stereo, stereo + 2 * frames, 0.0f);
    if (voices.size() > HeardVoices) {
        // Stable, so voices of equal importance keep their order and do not take turns being
        // heard.
        std::stable_sort(voices.begin(), voices.end(),
                         [](auto& a, auto& b) { return a->importance > b->importance; });
    }
    for (std::size_t i = 0; i < voices.size(); ++i)
        MixVoice(*voices[i], i < HeardVoices, stereo, frames);
    for (std::size_t i = 0; i < 2 * frames; ++i) stereo[i] = Limit(stereo[i]);
    RemoveEnded();
}

void Mixer::Skip(double seconds) {
    for (auto& voice : voices) {
        if (voice->playing) Advance(*voice, seconds * voice->pitch * voice->samples->rate);
        voice->left = voice->right = 0;
    }
    RemoveEnded();
}

void Mixer::RemoveEnded() {
    std::erase_if(voices, [](auto& voice) {
        // Only the list still holds it, so nobody can stop it any more; it fades out in the next
        // calls of Mix.
        if (voice.use_count() == 1) voice->playing = false;
        return !voice->playing && voice->left == 0 && voice->right == 0;
    });
}
