/*
 * Turns a written score into a looping track. Score reads the text from top to bottom: phrases are
 * stored by name, settings change the sound of the whole piece, and a voice line joins phrases
 * into a part. Only then does Play mix the parts, because the number of bars and the final
 * settings are known only after the last line. Mistakes go to the report and the faulty piece is
 * left out, so a track comes back even then.
 */
#include "Music.h"

#include <algorithm>
#include <map>

#include "../Phrase.h"
#include "Voices.h"

namespace content {

namespace {

struct Note {
    double start, length;  // in bars
    std::vector<int> halfTones;
};
struct Line {
    std::vector<Note> notes;
    // Counts bars of silence too, so it can reach beyond the last note.
    int bars = 0;
};

Line ReadBars(const SourceLine& source, std::string_view text, Report& report) {
    Line line;
    // Kept from bar to bar, so a "." at the start of a bar lengthens the last note of the bar
    // before. After "_" or at the very start it is silence.
    bool isHeld = false;  // whether "." has a note to hold
    for (std::string_view bar : Split(text, '|')) {
        std::vector<std::string_view> tokens;
        for (std::string_view token : Split(bar, ' ')) {
            if (!Trim(token).empty()) tokens.push_back(Trim(token));
        }
        if (tokens.empty()) continue;  // before the first and after the last bar line
        // The tokens of a bar share it equally. In "a . b _" each has a quarter: a starts at 0 and
        // lasts 0.5, b starts at 0.5 and lasts 0.25.
        const double length = 1.0 / double(tokens.size());
        for (std::size_t i = 0; i < tokens.size(); ++i) {
            if (tokens[i] == ".") {
                if (isHeld) line.notes.back().length += length;
                continue;
            }
            isHeld = tokens[i] != "_";
            if (!isHeld) continue;
            Note note{line.bars + double(i) * length, length, {}};
            // "+" joins the notes of a chord. A name that cannot be read is left out, but the note
            // keeps its time, so what follows does not move.
            for (std::string_view name : Split(tokens[i], '+')) {
                if (const auto halfTone = ParseNote(name)) {
                    note.halfTones.push_back(*halfTone);
                } else {
                    report.Error(source.place, "bar " + std::to_string(line.bars + 1) + ": \"" +
                                                   std::string(name) + "\" is not a note");
                }
            }
            line.notes.push_back(std::move(note));
        }
        ++line.bars;
    }
    return line;
}

void Append(Line& line, const Line& more) {
    for (Note note : more.notes) {
        // Shifts by the bars so far, so line.bars may grow only after the loop.
        note.start += line.bars;
        line.notes.push_back(std::move(note));
    }
    line.bars += more.bars;
}

struct Part {
    Place place;
    std::string voice;
    double volume, pan;
    Line line;
};

class Score {
public:
    Score(const std::string& file, const std::string& text, Report& report) : report(report) {
        for (const SourceLine& line : ReadRecipeLines(file, text)) ReadLine(line);
        if (parts.empty()) report.Error({file, 0, {}}, "no voice plays here");
    }

    Track Play() const {
        // At least one bar, so the loop has a length even when no part could be read.
        int bars = 1;
        for (const Part& part : parts) bars = std::max(bars, part.line.bars);
        // Seconds in a bar: 4 beats at tempo 90 last 4 * 60 / 90, about 2.67.
        const double bar = beats * 60 / tempo;
        Track track = Track::Loop(bars * bar);
        for (const Part& part : parts) {
            if (part.line.bars == 0) continue;
            // A shorter voice repeats until the longest ends: 2 bars in 8 start at 0, 2, 4 and 6.
            // One of 3 bars would be cut off, so it is reported and not played.
            if (bars % part.line.bars != 0) {
                report.Error(part.place, "this voice has " + std::to_string(part.line.bars) +
                                             " bars, which do not fit into " +
                                             std::to_string(bars));
                continue;
            }
            for (int from = 0; from < bars; from += part.line.bars)
                PlayPart(part, from, bar, track);
        }
        // These work on the mix and so come after all parts have been added.
        track.Room(room);
        track.LowPass(soft);
        track.Finish(level);
        return track;
    }

private:
    void ReadLine(const SourceLine& line) {
        const std::string_view text = line.text;
        if (const auto equals = text.find(" = "); equals != text.npos) {
            // A name written again replaces its phrase for the lines below; parts above hold their
            // own copy of the notes.
            phrases[std::string(Trim(text.substr(0, equals)))] =
                ReadBars(line, text.substr(equals + 3), report);
            return;
        }
        const auto colon = text.find(" : ");
        Phrase phrase(line.place, text.substr(0, colon), report);
        if (colon == text.npos) {
            // The present value is the default, so a line of settings changes only what it names.
            // The lower limits also keep the length of a bar finite and above zero.
            tempo = std::clamp(phrase.Number("tempo", tempo), 20.0, 300.0);
            beats = std::clamp(phrase.Number("beats", beats), 1.0, 16.0);
            room = phrase.Number("room", room);
            soft = phrase.Number("soft", soft);
            level = std::clamp(phrase.Number("level", level), -40.0, -1.0);
            phrase.Finish();
            return;
        }
        Part part;
        part.place = line.place;
        part.voice = phrase.Word();
        part.volume = phrase.Number("volume", 1);
        part.pan = phrase.Number("pan", 0);
        phrase.Finish();
        if (!HasVoice(part.voice)) {
            phrase.Error("there is no voice \"" + part.voice + "\", but " + VoiceNames());
            return;
        }
        for (std::string_view name : Split(text.substr(colon + 3), ' ')) {
            if (Trim(name).empty()) continue;
            // Phrases are looked up while reading, so they must stand above the voice that plays
            // them. An unknown one is reported and the rest of the part is still joined.
            const auto found = phrases.find(std::string(Trim(name)));
            if (found == phrases.end()) {
                phrase.Error("nothing called \"" + std::string(name) + "\" is written above");
            } else {
                Append(part.line, found->second);
            }
        }
        parts.push_back(std::move(part));
    }

    void PlayPart(const Part& part, int from, double bar, Track& track) const {
        // Starts from the same number each time, so the same score always gives the same sound,
        // and each repeat of a part has the same small differences.
        std::uint32_t hand = 7;  // small differences, as a player's hand makes them
        for (const Note& note : part.line.notes) {
            hand = hand * 1664525u + 1013904223u;
            // The upper 24 bits divided by 2^24 give a value from 0 to just under 1.
            const double human = double(hand >> 8) / double(1 << 24);
            // A start without a fraction is the first beat of a bar and gets full strength, others
            // 0.82 of it. With volume 1 and human 0.5, such another note has 0.82 * 0.95, about
            // 0.78.
            const bool isFirst = note.start == static_cast<int>(note.start);
            const double strength = part.volume * (isFirst ? 1.0 : 0.82) * (0.9 + human * 0.1);
            // At most 8 milliseconds late and never early, so no note falls before the start of
            // the track.
            double moment = (from + note.start) * bar + human * 0.008;
            for (int halfTone : note.halfTones) {
                track.Add(PlayNote(part.voice, halfTone, note.length * bar), moment, strength,
                          part.pan);
                moment += 0.012;  // chords are rolled a little
            }
        }
    }

    Report& report;
    double tempo = 90, beats = 4, room = 0.3, soft = 7000, level = -12;
    std::map<std::string, Line> phrases;
    std::vector<Part> parts;
};

}  // namespace

Track RenderMusic(const std::string& file, const std::string& text, Report& report) {
    return Score(file, text, report).Play();
}

}  // namespace content
