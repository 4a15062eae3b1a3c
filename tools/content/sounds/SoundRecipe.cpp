/*
 * Takes lines of text to finished tracks in two stages. ReadSounds cuts each line at " = " into
 * names, options and layers, and makes one recipe of it, or one for each number of a series.
 * RenderSound later takes a recipe, has PlayLayer mix its layers one by one into a single track,
 * and runs the effects of the options over the sum. The recipe is all that passes between the
 * stages, so apart from "rise" the options are read, and their errors reported, only while
 * rendering.
 */
#include "SoundRecipe.h"

#include <algorithm>
#include <cmath>

#include "Voices.h"

namespace content {

namespace {

// Limits starts and lengths separately: a tone that starts at 12 s and lasts 12 s ends at 24.
constexpr double LONGEST = 12;  // seconds; an effect is no music

// Half tones of the n-th step (from 0) of a scale that goes on upward.
int StepOf(std::string_view scale, int step) {
    // Step 9 of major is entry 2 one octave up, 4 + 12 = 16; of pentatonic it is entry 4, 9 + 12 =
    // 21.
    static constexpr int major[] = {0, 2, 4, 5, 7, 9, 11}, pentatonic[] = {0, 2, 4, 7, 9};
    if (scale == "major") return major[step % 7] + step / 7 * 12;
    if (scale == "pentatonic") return pentatonic[step % 5] + step / 5 * 12;
    return step;
}

// A pitch is a note ("C5") or a frequency in hertz.
double Frequency(Phrase& phrase, const std::string& pitch, int raise) {
    if (const auto note = ParseNote(pitch)) return FrequencyOf(*note + raise);
    const auto hertz = ParseNumber(pitch);
    // The range holds for the number as written; the raise comes after it, and 12 half tones
    // double the frequency.
    if (hertz && *hertz >= 20 && *hertz <= 16000) return *hertz * std::pow(2, raise / 12.0);
    phrase.Error("\"" + pitch + "\" is neither a note such as F#5 nor 20 to 16000 hertz");
    // A usable pitch after the error lets the caller go on reading the line.
    return 440;
}

// Both ends are raised alike, which keeps the interval of the glide. Without "to" it ends where it
// starts, so the pitch stands still.
Glide ReadGlide(Phrase& phrase, int raise) {
    Glide glide;
    const std::string from = phrase.Word();
    glide.from = Frequency(phrase, from, raise);
    glide.to = Frequency(phrase, phrase.Text("to", from), raise);
    // At least 5 ms, because the length is a divisor in PlayTone, PlayNoise and Swell.
    glide.seconds = std::clamp(phrase.Number("time", 100) / 1000, 0.005, LONGEST);
    glide.attack = phrase.Number("attack", 4) / 1000;
    glide.wobble = phrase.Number("wobble", 0);
    glide.holds = phrase.Switch("hold");
    return glide;
}

// Renders the sounds of a layer once, then mixes them in `times` times. An unknown kind or voice
// returns right after its error and adds nothing to the track.
void PlayLayer(const SoundRecipe& recipe, const std::string& layer, int number, Track& track,
               Report& report) {
    Phrase phrase(recipe.place, layer, report);
    const std::string kind = phrase.Word();
    const double start = phrase.Number("at", 0) / 1000;
    const double volume = phrase.Number("volume", 1);
    const double pan = phrase.Number("pan", 0);
    const int times = static_cast<int>(std::clamp(phrase.Number("times", 1), 1.0, 64.0));
    // The limit shrinks with the count, so that the repeats together span no more than LONGEST: 64
    // of them are at most 187.5 ms apart.
    const double every = std::clamp(phrase.Number("every", 120) / 1000, 0.0, LONGEST / times);
    const double fade = phrase.Number("fade", 1);

    std::vector<std::pair<double, Samples>> sounds;  // moment and sound
    if (kind == "notes") {
        const std::string notes = phrase.Word();
        const std::string voice = phrase.Text("voice", "musicbox");
        const double step = std::clamp(phrase.Number("step", 80) / 1000, 0.0, 2.0);
        const double length = std::clamp(phrase.Number("length", 250) / 1000, 0.01, LONGEST);
        // PlayNote looks the voice up without asking whether it was found, so an unknown name has
        // to stop here.
        if (!HasVoice(voice)) {
            phrase.Error("there is no voice \"" + voice + "\", but " + VoiceNames());
            return;
        }
        double moment = 0;
        for (std::string_view name : Split(notes, ',')) {
            if (const auto note = ParseNote(name)) {
                sounds.emplace_back(moment, PlayNote(voice, *note + recipe.raise, length));
            } else if (name != "_") {
                phrase.Error("\"" + std::string(name) + "\" is not a note such as F#5");
            }
            // A rest takes its step too: C5,_,G5 with step=80 sounds at 0 and 160 ms.
            moment += step;
        }
    } else if (kind == "tone") {
        const std::string wave = phrase.Text("wave", "soft");
        // A wrong wave is reported but still rendered; PlayTone gives a bare sine for it.
        if (wave != "sine" && wave != "soft" && wave != "hollow") {
            phrase.Error("a wave is sine, soft or hollow, not \"" + wave + "\"");
        }
        sounds.emplace_back(0, PlayTone(wave, ReadGlide(phrase, recipe.raise)));
    } else if (kind == "noise") {
        const double width = std::clamp(phrase.Number("width", 0.6), 0.05, 2.0);
        // Noise ignores the raise, so a series has the same noise in each of its sounds. The place
        // of the layer is the seed: two noises of one line differ, yet every rendering gives the
        // same samples.
        sounds.emplace_back(0, PlayNoise(ReadGlide(phrase, 0), width, number + 1));
    } else {
        phrase.Error("a sound is made of notes, tone and noise, not \"" + kind + "\"");
        return;
    }
    phrase.Finish();
    double strength = volume;
    // With volume=1 fade=0.5 the repeats have the strengths 1, 0.5, 0.25 and so on.
    for (int i = 0; i < times; ++i, strength *= fade) {
        for (const auto& [moment, sound] : sounds) {
            // Add grows the track to whatever moment it is given, so the start is capped here; a
            // long row of notes or a large "at" would otherwise stretch it without limit.
            track.Add(sound, std::min(LONGEST, start + moment + i * every), strength, pan);
        }
    }
}

// "merge_1..11" gives the stem "merge_" and the numbers 1 to 11.
struct Series {
    std::string stem;
    int first = 0, last = 0;
};
// A name that is no series, counts downwards or spans more than 100 numbers gives nothing, and
// ReadSounds then checks it as a plain name.
std::optional<Series> ParseSeries(std::string_view name) {
    const auto dots = name.find("..");
    if (dots == name.npos) return std::nullopt;
    // Walks back over the digits before the dots: in "merge_1..11" from 7 to 6, which leaves
    // "merge_" as the stem.
    std::size_t digits = dots;
    while (digits > 0 && name[digits - 1] >= '0' && name[digits - 1] <= '9') --digits;
    const auto first = ParseNumber(name.substr(digits, dots - digits));
    const auto last = ParseNumber(name.substr(dots + 2));
    if (!first || !last || *last < *first || *last > *first + 99) return std::nullopt;
    return Series{std::string(name.substr(0, digits)), int(*first), int(*last)};
}

}  // namespace

std::vector<SoundRecipe> ReadSounds(const std::string& file, const std::string& text,
                                    Report& report) {
    std::vector<SoundRecipe> recipes;
    for (const SourceLine& line : ReadRecipeLines(file, text)) {
        // The blanks belong to the separator; they tell it from the "=" of an option such as
        // rise=major.
        const auto equals = line.text.find(" = ");
        if (equals == std::string::npos) {
            report.Error(line.place, "a sound is written as: name = layer + layer");
            continue;
        }
        SoundRecipe recipe;
        recipe.place = line.place;
        recipe.text = line.text.substr(equals + 3);
        // Names are parted by commas; options follow the last one.
        std::string_view head = std::string_view(line.text).substr(0, equals);
        while (true) {
            // In "A, B rise=major" the first round takes A and finds the comma; the second takes
            // B, meets the "r" of rise and stops, which leaves the options in head.
            const auto end = head.find_first_of(", ");
            recipe.names.emplace_back(head.substr(0, end));
            head = end == head.npos ? "" : head.substr(end);
            const auto comma = head.find_first_not_of(' ');
            if (comma == head.npos || head[comma] != ',') break;
            head = Trim(head.substr(comma + 1));
        }
        recipe.head = Trim(head);
        const auto series = ParseSeries(recipe.names.front());
        // A range counts only as the sole name of its line. A bad name is reported, but its recipe
        // is kept.
        if (!series || recipe.names.size() > 1) {
            for (const std::string& name : recipe.names) {
                if (!IsAssetName(name)) {
                    report.Error(line.place, "\"" + name + "\" is no name for a sound");
                }
            }
            recipes.push_back(std::move(recipe));
            continue;
        }
        Phrase phrase(line.place, recipe.head, report);
        const std::string scale = phrase.Text("rise", "none");
        for (int i = series->first; i <= series->last; ++i) {
            SoundRecipe one = recipe;
            one.names = {series->stem + std::to_string(i)};
            // Counted from the first number, not from 1: merge_5..7 with rise=major is raised by
            // 0, 2 and 4.
            one.raise = scale == "none" ? 0 : StepOf(scale, i - series->first);
            recipes.push_back(std::move(one));
        }
    }
    return recipes;
}

// The effects run after all layers are mixed, and their order matters: the room also hears the
// echoes, and Finish comes last because it measures the peak that the others leave.
Track RenderSound(const SoundRecipe& recipe, Report& report) {
    Track track;
    std::string_view rest = recipe.text;
    for (int number = 0;; ++number) {
        const auto plus = rest.find(" + ");
        PlayLayer(recipe, std::string(Trim(rest.substr(0, plus))), number, track, report);
        if (plus == rest.npos) break;
        rest.remove_prefix(plus + 3);
    }
    Phrase head(recipe.place, recipe.head, report);
    // ReadSounds has already turned this into `raise`, so the value is dropped here.
    head.Text("rise");
    const std::vector<double> echo = head.Numbers("echo");
    // Milliseconds and strength; any other count of numbers means no echo. The strength stays
    // below 1, or the repeats would never die down.
    if (echo.size() == 2)
        track.Echo(std::clamp(echo[0] / 1000, 0.01, 1.0), std::clamp(echo[1], 0.0, 0.8));
    track.Room(head.Number("room", 0.12));
    track.LowPass(head.Number("soft", 9000));
    track.Finish(std::clamp(head.Number("level", -8), -40.0, -1.0));
    head.Finish();
    return track;
}

}  // namespace content
