/*
 * Turns the letters of a Markup into glyphs and clusters by way of FriBidi and HarfBuzz. Shaper
 * first copies the codes and swaps a few signs; Shape then goes paragraph by paragraph, finding
 * the bidi levels, splitting into runs that can be shaped in one go, and shaping each run.
 * Clusters gather in `shaped` in reading order and carry their level, so bringing a line into
 * drawing order is left to the user of the result. Places for line breaks are marked last, since
 * they depend on neighbours across runs.
 */
#include "engine/draw/text/Shaping.h"

#include <fribidi.h>
#include <hb.h>

#include "engine/draw/text/LineBreaks.h"

namespace {
constexpr char32_t joiner = 0x200D, emojiSelector = 0xFE0F;

// Letters that are shaped together.
struct Run {
    // Half open: `to` is the first letter behind the run. Both count from the start of the whole
    // text, not of the paragraph.
    int from, to;
    const Face* face;
    hb_script_t script;
    std::uint8_t level;
    float size;
};

bool IsDigit(char32_t code) {
    return code >= '0' && code <= '9';
}

// Counts are written as "x20" or "x 20", and shown with the sign that this x stands for.
bool IsTimesSign(const std::vector<char32_t>& codes, std::size_t at) {
    // The x must begin a word: "box 2" keeps its letter, as an o stands before the x. One space
    // may follow, so "x  20" with two stays as it is.
    if (codes[at] != 'x' || (at > 0 && !IsBlank(codes[at - 1]) && codes[at - 1] != '\n'))
        return false;
    std::size_t next = at + 1;
    if (next < codes.size() && codes[next] == ' ') ++next;
    return next < codes.size() && IsDigit(codes[next]);
}

// A heart of its own, and no part of a larger emoji.
bool IsRedHeart(const std::vector<char32_t>& codes, std::size_t at) {
    // Joiners are looked for on both sides, behind an emoji selector too, so that a heart joined
    // to a flame keeps the code its emoji is built on.
    if (codes[at] != U'\u2764' || (at > 0 && codes[at - 1] == joiner)) return false;
    std::size_t next = at + 1;
    if (next < codes.size() && codes[next] == emojiSelector) ++next;
    return next == codes.size() || codes[next] != joiner;
}

class Shaper {
public:
    Shaper(const Markup& markup, int weight, int boldWeight, const std::vector<float>& spriteWidths)
        : letters(markup.letters), markup(markup), spriteWidths(spriteWidths) {
        for (auto& letter : letters) {
            codes.push_back(letter.code);
            weights.push_back(markup.styles[letter.style].bold ? boldWeight : weight);
        }
        for (std::size_t i = 0; i < codes.size(); ++i) {
            // One code takes the place of one code, so an index means the same letter in `codes`,
            // `weights` and `letters`.
            if (IsTimesSign(codes, i)) codes[i] = U'\u00D7';
            // Faces without colours hatch the red heart, but not that of playing cards.
            if (IsRedHeart(codes, i)) codes[i] = U'\u2665';
        }
        buffer = hb_buffer_create();
    }
    ~Shaper() { hb_buffer_destroy(buffer); }
    // A copy would destroy the same buffer a second time.
    Shaper(const Shaper&) = delete;
    Shaper& operator=(const Shaper&) = delete;

    ShapedText Shape() {
        const int count = static_cast<int>(letters.size());
        for (int from = 0; from < count;) {
            int to = from;
            while (to < count && codes[to] != '\n') ++to;
            ShapeParagraph(from, to);
            if (to < count) {
                // The line end is a cluster without glyphs. An empty paragraph adds nothing else:
                // "a\n\nb" becomes a, two line ends and b.
                Cluster end;
                end.letter = to;
                end.newLine = true;
                shaped.clusters.push_back(end);
            }
            from = to + 1;
        }
        // The first cluster has nothing before it to break from. Codes are compared, not clusters:
        // the last letter of the cluster before, which may stand for several, meets the first
        // letter of this one.
        for (std::size_t i = 1; i < shaped.clusters.size(); ++i) {
            Cluster& each = shaped.clusters[i];
            if (!each.newLine && each.letter > 0) {
                each.breakBefore = MayBreakBetween(codes[each.letter - 1], codes[each.letter]);
                if (each.breakBefore) each.tie = TieBefore(each.letter);
            }
        }
        // A member is not moved out by a plain return. The move leaves `shaped` spent, so Shape is
        // good for one call.
        return std::move(shaped);
    }

private:
    // Looks across the blank before `letter`, hence the need for two letters ahead of it. In
    // "level 7" the 7 finds an l there and gets 1; in "7 coins" the c finds a 7 and gets 2; in "7
    // 8" both sides are digits and the result is 0.
    std::uint8_t TieBefore(int letter) const {
        if (letter < 2 || !IsBlank(codes[letter - 1])) return 0;
        const bool afterNumber = IsDigit(codes[letter - 2]);
        if (IsDigit(codes[letter])) return afterNumber ? 0 : 1;
        return afterNumber ? 2 : 0;
    }

    void ShapeParagraph(int from, int to) {
        if (from == to) return;
        const int count = to - from;
        std::vector<FriBidiCharType> kinds(count);
        std::vector<FriBidiBracketType> brackets(count);
        std::vector<FriBidiLevel> levels(count);
        std::vector<FriBidiChar> text(codes.begin() + from, codes.begin() + to);
        fribidi_get_bidi_types(text.data(), count, kinds.data());
        fribidi_get_bracket_types(text.data(), count, kinds.data(), brackets.data());
        FriBidiParType direction = FRIBIDI_PAR_ON;
        // With FRIBIDI_PAR_ON the first letter of strong direction decides for the paragraph. A
        // result of 0 means failure; the text is then laid out from left to right.
        if (fribidi_get_par_embedding_levels_ex(kinds.data(), brackets.data(), count, &direction,
                                                levels.data()) == 0) {
            std::fill(levels.begin(), levels.end(), FriBidiLevel{0});
        }
        for (auto& run : Split(from, to, levels)) {
            if (letters[run.from].sprite >= 0) {
                AddSprite(run);
            } else {
                ShapeRun(run);
            }
        }
    }

    // The selector behind a letter asks for its look as an emoji: "1" becomes a key.
    const Face& FaceOf(int letter) const {
        const auto next = static_cast<std::size_t>(letter) + 1;
        if (next < codes.size() && codes[next] == emojiSelector) {
            // The face found for the selector itself serves as the emoji face. A letter it lacks
            // falls back to the usual choice below.
            const Face& emoji = Fonts::For(emojiSelector, weights[letter]);
            if (emoji.Has(codes[letter])) return emoji;
        }
        return Fonts::For(codes[letter], weights[letter]);
    }

    // Blanks, marks and joiners stay with the letters before them, so that words keep their face.
    // Signs keep no blanks: an emoji's is as wide as the emoji.
    std::vector<Run> Split(int from, int to, const std::vector<FriBidiLevel>& levels) const {
        std::vector<Run> runs;
        hb_unicode_funcs_t* unicode = hb_unicode_funcs_get_default();
        for (int i = from; i < to; ++i) {
            const char32_t code = codes[i];
            hb_script_t script = hb_unicode_script(unicode, code);
            const bool common = script == HB_SCRIPT_COMMON || script == HB_SCRIPT_INHERITED ||
                                script == HB_SCRIPT_UNKNOWN;
            const auto level = static_cast<std::uint8_t>(levels[i - from]);
            const float size = markup.styles[letters[i].style].size;
            // There is no run to extend at the paragraph's start or on either side of a picture.
            // So each picture is a run of its own, as AddSprite expects.
            Run* last = runs.empty() || letters[i].sprite >= 0 || letters[i - 1].sprite >= 0
                            ? nullptr
                            : &runs.back();
            // ShapeRun uses one direction and one size for a run, so a change of either begins a
            // new one. For the weight, a look at the letter before is enough, as a run never mixes
            // weights.
            if (last &&
                (last->level != level || last->size != size || weights[i - 1] != weights[i])) {
                last = nullptr;
            }
            const bool follows = IsBlank(code) ? last && last->script != HB_SCRIPT_COMMON
                                               : script == HB_SCRIPT_INHERITED || code == joiner;
            // A blank joins without asking the face, because ShapeRun keeps its advance and drops
            // its glyph. A mark or joiner that the face lacks goes on to look for another face.
            if (last && follows && (IsBlank(code) || last->face->Has(code))) {
                last->to = i + 1;
                continue;
            }
            const Face* face = &FaceOf(i);
            if (last && last->face == face &&
                (common || last->script == script || last->script == HB_SCRIPT_COMMON)) {
                // A run of digits or signs takes the script of the first letter that has one:
                // where one face serves all of "7a", the run begins as common and becomes Latin.
                if (!common) last->script = script;
                last->to = i + 1;
                continue;
            }
            runs.push_back({i, i + 1, face, common ? HB_SCRIPT_COMMON : script, level, size});
        }
        return runs;
    }

    void AddSprite(const Run& run) {
        const int sprite = letters[run.from].sprite;
        Cluster cluster;
        cluster.letter = run.from;
        cluster.glyph = static_cast<int>(shaped.glyphs.size());
        // `glyphs` stays 0: the cluster only keeps room for the picture. The width grows with the
        // letter's size, so 1.2 at size 0.5 takes 0.6.
        cluster.advance = spriteWidths[sprite] * run.size;
        cluster.level = run.level;
        shaped.clusters.push_back(cluster);
    }

    void ShapeRun(const Run& run) {
        hb_buffer_clear_contents(buffer);
        // HarfBuzz gets the whole text and the range to shape. It thus sees the letters around the
        // run, which joining scripts need at its edges, and its cluster numbers are indices into
        // `codes`.
        hb_buffer_add_codepoints(buffer, reinterpret_cast<const hb_codepoint_t*>(codes.data()),
                                 static_cast<int>(codes.size()), static_cast<unsigned>(run.from),
                                 run.to - run.from);
        const bool backward = run.level % 2 == 1;
        hb_buffer_set_direction(buffer, backward ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
        // A run without a script of its own, such as bare digits, is shaped as Latin.
        hb_buffer_set_script(buffer, run.script == HB_SCRIPT_COMMON ? HB_SCRIPT_LATIN : run.script);
        hb_buffer_set_language(buffer, hb_language_from_string(Fonts::GetLanguage().c_str(), -1));
        // Each letter can be typed out and moved on its own, so letters are not tied together
        // except where the script demands it.
        const hb_feature_t features[] = {{HB_TAG('l', 'i', 'g', 'a'), 0, 0, ~0u},
                                         {HB_TAG('c', 'l', 'i', 'g'), 0, 0, ~0u}};
        hb_shape(run.face->shaper, buffer, features, 2);

        unsigned count = 0;
        const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
        const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
        const float unit = run.face->unit * run.size;
        const std::size_t first = shaped.clusters.size();
        for (unsigned i = 0; i < count;) {
            Cluster cluster;
            cluster.letter = static_cast<int>(infos[i].cluster);
            cluster.glyph = static_cast<int>(shaped.glyphs.size());
            cluster.level = run.level;
            cluster.blank = IsBlank(codes[cluster.letter]);
            const unsigned begin = i;
            // Glyphs with the same cluster number belong together, such as a letter and its mark.
            // Offsets count from the cluster's begin, so the advance so far is added: after an
            // advance of 0.5, a mark with an offset of -0.2 lands at 0.3.
            for (; i < count && infos[i].cluster == infos[begin].cluster; ++i) {
                const Vector2 offset{
                    static_cast<float>(places[i].x_offset) * unit + cluster.advance,
                    static_cast<float>(places[i].y_offset) * unit};
                if (!cluster.blank) {
                    shaped.glyphs.push_back({run.face, infos[i].codepoint, offset});
                }
                cluster.advance += static_cast<float>(places[i].x_advance) * unit;
            }
            cluster.glyphs = static_cast<int>(shaped.glyphs.size()) - cluster.glyph;
            shaped.clusters.push_back(cluster);
        }
        // The shaper answers in the order of drawing.
        if (backward) std::reverse(shaped.clusters.begin() + first, shaped.clusters.end());
        // Needs reading order, so it follows the reversal. In a run from 2 to 5 with clusters at 2
        // and 3, the first stands for 3 - 2 = 1 letter and the last for 5 - 3 = 2.
        for (std::size_t i = first; i < shaped.clusters.size(); ++i) {
            const int next =
                i + 1 < shaped.clusters.size() ? shaped.clusters[i + 1].letter : run.to;
            shaped.clusters[i].letters = next - shaped.clusters[i].letter;
        }
    }

    // References into the caller's data, which must outlive the Shaper.
    const std::vector<Letter>& letters;
    const Markup& markup;
    const std::vector<float>& spriteWidths;
    std::vector<char32_t> codes;
    std::vector<int> weights;
    hb_buffer_t* buffer = nullptr;
    ShapedText shaped;
};
}  // namespace

// `spriteWidths` needs an entry for every sprite number in the letters, as it is read without a
// check. The result points to the faces and must not outlive them.
ShapedText ShapeText(const Markup& markup, int weight, int boldWeight,
                     const std::vector<float>& spriteWidths) {
    return Shaper(markup, weight, boldWeight, spriteWidths).Shape();
}
