/*
 * Lays out marked-up text in the object's rectangle and paints it in layers. Read() turns the text
 * into shaped clusters measured in parts of the font size, so its result serves any size; Set()
 * then chooses a size, breaks lines and places the clusters. Both keep their result and compare
 * what it was made from on the next call, so most setters need not tell them of a change.
 * DrawLetters() uses both results unchecked, which is why Draw() calls Set() first.
 */
#include "engine/draw/Text.h"

#include "engine/draw/Painter.h"
#include "engine/draw/Pictures.h"
#include "engine/draw/text/GlyphPages.h"
#include "engine/draw/text/Lines.h"
#include "engine/scene/Transform.h"

namespace {
// Parts of the font size.
constexpr float lineHeight = 1.28f, spriteHeight = 1.15f, spriteGap = 0.02f;

bool IsLastLineShort(const Lines& lines) {
    return lines.lines.size() > 1 && lines.lines.back().width < 0.4f * lines.widest;
}

// Whether the last line is one word that could have company from the line before.
bool IsLastWordAlone(const ShapedText& text, const Lines& lines) {
    const auto hasSeveralWords = [&](const Line& line) {
        // Blanks at the end of the line are left out, else a single word with a space after it
        // would count as several.
        int last = line.to;
        while (last > line.from && text.clusters[last - 1].blank) --last;
        return std::any_of(text.clusters.begin() + line.from, text.clusters.begin() + last,
                           [](const Cluster& each) { return each.blank; });
    };
    const std::size_t count = lines.lines.size();
    return count > 1 && !hasSeveralWords(lines.lines[count - 1]) &&
           hasSeveralWords(lines.lines[count - 2]);
}

// Breaks a text into as many lines, but of about the same length: the narrowest column that will do.
// `tie` is the closest that this may break.
Lines ShareOut(const ShapedText& text, const Lines& lines, float width, int tie) {
    constexpr float Precision = 0.1f;
    // A narrower column is accepted only if it breaks no word, needs no extra line and parts no
    // closer tie than allowed.
    const auto fits = [&](const Lines& tried) {
        return !tried.brokeWord && tried.lines.size() == lines.lines.size() &&
               tried.brokenTie <= std::max(lines.brokenTie, tie);
    };
    // Halves the range between a column that failed and the narrowest that passed. If none passes,
    // the starting width remains. Widths are parts of the font size: from 10 it takes seven steps
    // to come below 0.1.
    float tooNarrow = 0;
    while (width - tooNarrow > Precision) {
        const float middle = (tooNarrow + width) / 2;
        (fits(BreakLines(text, middle)) ? width : tooNarrow) = middle;
    }
    return BreakLines(text, width);
}

int WeightOf(TextWeight weight) {
    return 500 + 100 * static_cast<int>(weight);
}

PicturePtr FindSprite(const std::vector<PicturePtr>& sprites, const std::string& name) {
    // A name of digits is an index into the text's own sprites, and one out of range gives null
    // instead of a search in the atlas. More than four digits count as out of range unread, so
    // std::stoul cannot overflow.
    if (!name.empty() && name.find_first_not_of("0123456789") == std::string::npos) {
        const std::size_t index = name.size() > 4 ? sprites.size() : std::stoul(name);
        return index < sprites.size() ? sprites[index] : nullptr;
    }
    // The text's own sprites go before the atlas, so they can replace a picture of the same name
    // there.
    for (auto& each : sprites) {
        if (each && each->address.ends_with("[" + name + "]")) return each;
    }
    return Pictures::Find("GeneralAtlas[" + name + "]");
}

float SpriteWidth(const PicturePtr& picture) {
    // In parts of the font size: a picture of 64 by 32 takes 2 * 1.15 + 0.04 = 2.34. No picture,
    // or one without height, takes no room, which also avoids a division by zero.
    if (!picture || picture->size.y <= 0) return 0;
    return picture->size.x / picture->size.y * spriteHeight + 2 * spriteGap;
}
}  // namespace

// What follows from the text, weight, fonts and sprites alone. It does not change once made, so
// copies of a Text can share it.
struct Text::Reading {
    TextWeight weight;
    int fonts;  // their version
    Markup markup;
    std::vector<PicturePtr> sprites;
    ShapedText shaped;
    float capHeight = 0.7f;

    // A cluster is drawn in one style, that of its first letter.
    const LetterStyle& StyleOf(const Cluster& cluster) const {
        return markup.styles[markup.letters[cluster.letter].style];
    }
};

struct Text::Setting {
    // All that it was made from.
    struct From {
        // Compared by pointer: a new reading makes the setting stale. Holding it here also keeps
        // its address from being used again for another reading.
        std::shared_ptr<const Reading> reading;
        Rect rect;
        TextAlign align;
        TextRow row;
        bool wraps, fits;
        float fontSize, smallestSize, lineSpacing;
        // Whatever else comes to influence the layout must become a member here, or Set() would
        // return an old setting.
        bool operator==(const From&) const = default;
    };
    From from;
    float size = 0;
    std::size_t lineCount = 0;
    // In the order of drawing, with `cluster` as an index into the reading's shaped clusters.
    struct Placed {
        int cluster;
        Vector2 at;  // where it begins on the baseline
    };
    std::vector<Placed> places;
};

// One layer of the letters: their shadow, their rim or themselves.
struct Stroke {
    float rim = 0, blur = 0;  // in units
    Vector2 offset;
    std::optional<Colour> colour;  // none: the letters' own
};

void Text::SetText(std::string to) {
    if (to == text) return;
    text = std::move(to);
    // Read() compares only weight and font version, so a change of text or sprites has to drop the
    // reading itself.
    reading = nullptr;
}

void Text::SetFontSize(float to) {
    // Widths are divided by the font size, so it must stay above zero.
    fontSize = std::max(to, 1.0f);
}

void Text::SetSprites(std::vector<PicturePtr> to) {
    sprites = std::move(to);
    reading = nullptr;
}

void Text::WhenCopied(const Component& sample) {
    Graphic::WhenCopied(sample);
    auto& from = static_cast<const Text&>(sample);
    text = from.text;
    fontSize = from.fontSize;
    visible = from.visible;
    sprites = from.sprites;
    characterShapes = from.characterShapes;
    // Text and sprites are the same, so the copy need not shape them again. A differing weight
    // would still be noticed by Read().
    reading = from.reading;
}

const Text::Reading& Text::Read() const {
    if (!reading || reading->weight != weight || reading->fonts != Fonts::Version()) {
        auto fresh = std::make_shared<Reading>(Reading{weight, Fonts::Version(), Markup(text)});
        std::vector<float> widths;
        // Sprites and widths get an entry for each name, even where the picture is null, because
        // letters refer to them by index.
        for (auto& name : fresh->markup.sprites) {
            fresh->sprites.push_back(FindSprite(sprites, name));
            widths.push_back(SpriteWidth(fresh->sprites.back()));
        }
        const int plain = WeightOf(weight);
        // The second weight is 200 heavier but at most 800: 500 goes with 700, and 700 with 800.
        fresh->shaped = ShapeText(fresh->markup, plain, std::min(plain + 200, 800), widths);
        fresh->capHeight = Fonts::For('H', plain).capHeight;
        reading = std::move(fresh);
    }
    return *reading;
}

float Text::HeightOf(std::size_t lines, float size) const {
    // The spacing stretches only the steps between lines. Three lines at size 20 with spacing 1
    // take 3 * 1.28 * 20 = 76.8. `lines` must be at least 1, since it is unsigned and 0 - 1 would
    // be huge.
    return (1 + static_cast<float>(lines - 1) * lineSpacing) * lineHeight * size;
}

const Text::Setting& Text::Set() const {
    // Must come before `from` is filled, as it may replace `reading`.
    const Reading& read = Read();
    const Rect rect = GetTransform().GetRect();
    const Setting::From from{reading, rect,     align,        row,        wraps,
                             fits,    fontSize, smallestSize, lineSpacing};
    if (setting && setting->from == from) return *setting;
    auto fresh = std::make_shared<Setting>(Setting{from});

    const auto linesAt = [&](float size) {
        // Without wrapping the column is practically endless.
        return BreakLines(read.shaped, wraps ? rect.width / size : 1e9f);
    };
    const auto isInside = [&](const Lines& lines, float size) {
        // The small factor forgives rounding. The height may also overrun by 0.15 of the size: at
        // size 20 one line takes 25.6 and still fits a rectangle 23 high, whose limit is 26.02.
        return !lines.brokeWord && lines.widest * size <= rect.width * 1.001f &&
               HeightOf(lines.lines.size(), size) <= rect.height * 1.001f + 0.15f * size;
    };
    float size = fontSize;
    Lines lines = linesAt(size);
    if (fits && smallestSize < fontSize && !isInside(lines, size)) {
        // Searches for the largest size that fits, to within 0.25. The smallest size is never
        // tested: if even that is too large, it is used and the text overflows.
        float fitting = smallestSize, tooLarge = fontSize;
        while (tooLarge - fitting > 0.25f) {
            const float middle = (fitting + tooLarge) / 2;
            (isInside(linesAt(middle), middle) ? fitting : tooLarge) = middle;
        }
        size = fitting;
        lines = linesAt(size);
    }
    const float column = rect.width / size;
    const auto isUneven = [&] {
        return IsLastLineShort(lines) || IsLastWordAlone(read.shaped, lines);
    };
    // Centred text is evened out over all its lines, and the closer tie is risked only if the
    // first try leaves it uneven. Other text changes only when its last word stands alone.
    if (align == TextAlign::Center) {
        for (int tie = 0; tie < 2 && isUneven(); ++tie)
            lines = ShareOut(read.shaped, lines, column, tie);
    } else if (IsLastWordAlone(read.shaped, lines)) {
        LengthenLastLine(read.shaped, lines, column);
    }
    fresh->size = size;
    fresh->lineCount = lines.lines.size();

    // Heights count upwards, so the first line starts at the top and the baseline sinks from
    // there. At size 100 with a capHeight of 0.7 it lies 99 below the top: capitals span 29 to 99,
    // around the line's middle at 64.
    const float height = HeightOf(lines.lines.size(), size);
    const float top = row == TextRow::Top      ? rect.Top()
                      : row == TextRow::Bottom ? rect.y + height
                                               : rect.Center().y + height / 2;
    // Capital letters stand in the middle of their line: that is where the eye looks for it.
    float baseline = top - (lineHeight + read.capHeight) / 2 * size;
    for (const Line& line : lines.lines) {
        // Negative when a line is too wide: centred text then sticks out on both sides,
        // right-aligned text on the left.
        const float room = rect.width - line.width * size;
        float x = rect.x + (align == TextAlign::Left     ? 0
                            : align == TextAlign::Center ? room / 2
                                                         : room);
        for (const int cluster : OrderOfDrawing(read.shaped, line)) {
            fresh->places.push_back({cluster, {x, baseline}});
            x += read.shaped.clusters[cluster].advance * size;
        }
        baseline -= lineHeight * lineSpacing * size;
    }
    setting = std::move(fresh);
    return *setting;
}

int Text::GetLineCount() const {
    return text.empty() ? 0 : static_cast<int>(Set().lineCount);
}

float Text::GetShownSize() const {
    return Set().size;
}

Vector2 Text::GetPreferredSize() const {
    if (text.empty()) return {};
    // Measured at the full font size and without a column, whatever size Set() may have shrunk the
    // text to.
    const Lines lines = BreakLines(Read().shaped, 1e9f);
    return {lines.widest * fontSize, HeightOf(lines.lines.size(), fontSize)};
}

float Text::GetPreferredHeight(float width) const {
    if (text.empty()) return 0;
    // Evening out can be skipped here, as ShareOut keeps the number of lines.
    return HeightOf(BreakLines(Read().shaped, width / fontSize).lines.size(), fontSize);
}

int Text::GetCharacterCount() const {
    // A sprite counts as one letter. `visible` and `characterShapes` use the same numbering.
    return static_cast<int>(Read().markup.letters.size());
}

std::vector<Rect> Text::GetCharacterBoxes() const {
    const Setting& set = Set();
    // Safe to use only after Set(), which has just made sure of the reading. Letters without a
    // placed cluster keep a default box.
    std::vector<Rect> boxes(reading->markup.letters.size());
    for (auto& [index, at] : set.places) {
        const Cluster& cluster = reading->shaped.clusters[index];
        // Letters that share a cluster split its width evenly: an advance of 0.6 at size 50 gives
        // three letters 10 each.
        const float width =
            cluster.advance * set.size / static_cast<float>(std::max(cluster.letters, 1));
        for (int i = 0; i < cluster.letters; ++i) {
            // Odd levels run from right to left, so there the first letter gets the rightmost
            // share.
            const int step = cluster.level % 2 == 1 ? cluster.letters - 1 - i : i;
            boxes[cluster.letter + i] = {at.x + width * static_cast<float>(step),
                                         at.y - 0.25f * set.size, width, set.size};
        }
    }
    return boxes;
}

void Text::Draw(Painter& painter, const PaintState& state) {
    if (text.empty() || GetColour().a <= 0) return;
    const Matrix& m = state.toScreen;
    // A turn about an upright axis narrows letters but does not make them smaller.
    const float scale = std::max(std::hypot(m.a, m.b), std::hypot(m.c, m.d));
    // Beyond these bounds the glyph pictures are stretched instead of drawn larger or smaller.
    const float wanted = std::clamp(Set().size * scale, 4.0f, 320.0f);
    // Letters are drawn at the size that they have on the screen. While that changes, the last ones
    // are stretched; drawing new ones for every step would cost far too much.
    const bool resting = std::abs(wanted - wantedPixels) < 0.01f;
    // Pictures drawn at 20 pixels are stretched until the wanted size passes 28 or falls below 14.
    // They are also drawn anew once two calls in a row want the same size.
    const bool tooFar = wanted > drawnPixels * 1.4f || wanted < drawnPixels * 0.7f;
    if (resting || tooFar) drawnPixels = wanted;
    wantedPixels = wanted;

    const bool rimmed = outline.a > 0 && outlineWidth > 0;
    // Painted from back to front. The shadow includes the rim, so that it matches the outlined
    // shape.
    if (shadow.a > 0) {
        DrawLetters(painter, state,
                    {rimmed ? outlineWidth : 0, 0.05f * Set().size, shadowOffset, shadow});
    }
    if (rimmed) DrawLetters(painter, state, {outlineWidth, 0, {}, outline});
    DrawLetters(painter, state, {});
}

namespace {
// At any size and angle.
void DrawGlyph(Painter& painter, const PaintState& state, const GlyphLook& look, Vector2 corner,
               float pixelsPerUnit, const Colour& colour) {
    const GlyphPicture& drawn = GlyphPages::Find(look);
    if (!drawn.page) return;
    // Corner and size of the glyph picture are in pixels, while the matrix expects units.
    const Vector2 from = corner + drawn.corner / pixelsPerUnit,
                  size = drawn.part.Size() / pixelsPerUnit;
    painter.Quad(state, {from.x, from.y - size.y, size.x, size.y}, drawn.page, drawn.part, colour);
}

// On whole pixels, and so as sharp as can be. `pixel` counts from the upper left of the screen.
void DrawSharpGlyph(Painter& painter, const PaintState& onPixels, GlyphLook look, Vector2 pixel,
                    const Colour& colour) {
    // Small letters are drawn for each quarter of a pixel, so that they keep their distances.
    const float steps = look.pixels < 60 ? 4.0f : 1.0f;
    // With quarter steps 10.3 becomes 10.25: the quad goes to the whole pixel 10 and the glyph
    // itself is drawn shifted by 0.25.
    const float x = std::floor(pixel.x * steps + 0.5f) / steps;
    look.shift = x - std::floor(x);
    const GlyphPicture& drawn = GlyphPages::Find(look);
    if (!drawn.page) return;
    // `pixel` counts downwards, but the matrix of `onPixels` turns the vertical axis over, hence
    // the minus.
    const float up = -std::round(pixel.y) + drawn.corner.y;
    painter.Quad(onPixels,
                 {std::floor(x) + drawn.corner.x, up - drawn.part.height, drawn.part.width,
                  drawn.part.height},
                 drawn.page, drawn.part, colour);
}
}  // namespace

void Text::DrawLetters(Painter& painter, const PaintState& state, const Stroke& stroke) const {
    const Setting& set = *setting;
    const Reading& read = *reading;
    const Matrix& m = state.toScreen;
    const float pixelsPerUnit = drawnPixels / set.size;
    // Sharp drawing needs a matrix without turn or mirroring, and glyphs drawn at the very size
    // they have on the screen. While they are stretched, this is false.
    const bool isUprightAndUnscaled = m.b == 0 && m.c == 0 && m.a > 0 && m.d < 0 &&
                                      std::abs(m.a - pixelsPerUnit) < 0.001f * m.a &&
                                      std::abs(m.d + pixelsPerUnit) < 0.001f * m.a;
    PaintState onPixels = state;
    // The sharp path has already applied `m` to the corner, so only the flip of the axis is left
    // to do.
    onPixels.toScreen = {1, 0, 0, -1, 0, 0};

    for (auto& [index, place] : set.places) {
        const Cluster& cluster = read.shaped.clusters[index];
        const Letter& letter = read.markup.letters[cluster.letter];
        // A negative `visible` shows everything. A cluster of several letters appears whole as
        // soon as its first one is due.
        if (visible >= 0 && cluster.letter >= visible) continue;
        const LetterStyle& style = read.StyleOf(cluster);
        const Vector2 at = place + stroke.offset + Vector2(0, style.raise * set.size);
        PaintState ownState = state;
        // There may be fewer shapes than letters; the rest stay unshaped. A shape acts in the
        // text's own units, before the way to the screen.
        const bool isShaped = cluster.letter < static_cast<int>(characterShapes.size());
        if (isShaped) ownState.toScreen = m * characterShapes[cluster.letter];

        if (letter.sprite >= 0) {
            const PicturePtr& picture = read.sprites[letter.sprite];
            // Sprites belong to the layer of the letters themselves and get neither rim nor
            // shadow.
            if (!picture || stroke.colour) continue;
            const float size = set.size * style.size;
            // Takes the gaps off again that SpriteWidth added, and centres the sprite on the
            // capitals: at size 100 with a capHeight of 0.7 it spans -22.5 to 92.5, around 35.
            const Rect box{at.x + spriteGap * size,
                           at.y + (read.capHeight - spriteHeight) / 2 * size,
                           cluster.advance * set.size - 2 * spriteGap * size, spriteHeight * size};
            // White keeps the picture's own colours; the alpha lets it fade with the text.
            painter.Quad(ownState, box, picture->texture, picture->part, {1, 1, 1, GetColour().a});
            continue;
        }
        Colour colour = GetColour();
        // A layer's colour goes before the style's. Alphas multiply, so an outline of 0.5 on text
        // of 0.5 gives 0.25.
        if (stroke.colour) {
            colour = stroke.colour->WithAlpha(stroke.colour->a * colour.a);
        } else if (style.colour) {
            colour = style.colour->WithAlpha(style.colour->a * colour.a);
        }
        for (int i = cluster.glyph; i < cluster.glyph + cluster.glyphs; ++i) {
            const ShapedGlyph& glyph = read.shaped.glyphs[i];
            const Vector2 corner = at + glyph.offset * set.size;
            const GlyphLook look{glyph.face, glyph.glyph, drawnPixels * style.size,
                                 stroke.rim * pixelsPerUnit, stroke.blur * pixelsPerUnit};
            if (isUprightAndUnscaled && !isShaped) {
                DrawSharpGlyph(painter, onPixels, look, m * corner, colour);
            } else {
                DrawGlyph(painter, ownState, look, corner, pixelsPerUnit, colour);
            }
        }
    }
}
