#include "engine/draw/Placeholder.h"

#include "engine/draw/output/Texture.h"
#include "engine/draw/text/GlyphPages.h"
#include "engine/draw/text/Shaping.h"

namespace {
constexpr int side = 128;
constexpr float corner = 30, rim = 5;

// How far a point is inside a box with round corners that fills the picture, `inset` from its edge.
float Depth(float x, float y, float inset) {
    // Positive inside, 0 on the edge, negative outside. With inset 2 the middle (64, 64) has dx =
    // dy = -34, so the result is 28 + 34 = 62; the point (2, 64) has dx = 28 and gives 0.
    const float half = side / 2.0f - inset, round = corner - inset;
    const float dx = std::abs(x - side / 2.0f) - half + round,
                dy = std::abs(y - side / 2.0f) - half + round;
    const float outside = std::hypot(std::max(dx, 0.0f), std::max(dy, 0.0f));
    return round - outside - std::min(std::max(dx, dy), 0.0f);
}

Pixels DrawPlate(std::uint32_t tone) {
    const Colour light = Colour::Hex(tone), dark = light * Colour{0.8f, 0.76f, 0.72f, 1};
    Pixels plate(side, side);
    for (int y = 0; y < side; ++y) {
        for (int x = 0; x < side; ++x) {
            const float px = static_cast<float>(x) + 0.5f, py = static_cast<float>(y) + 0.5f;
            // Adding 0.5 to the depth at the pixel's middle spreads the edge over one pixel, which
            // smooths it. The colour uses the same step 5 pixels further in, and that leaves the
            // dark rim.
            const float alpha = std::clamp(Depth(px, py, 2) + 0.5f, 0.0f, 1.0f);
            const Colour colour =
                Between(dark, light, std::clamp(Depth(px, py, 2 + rim) + 0.5f, 0.0f, 1.0f));
            std::uint8_t* to = plate.At(x, y);
            to[0] = static_cast<std::uint8_t>(colour.r * 255);
            to[1] = static_cast<std::uint8_t>(colour.g * 255);
            to[2] = static_cast<std::uint8_t>(colour.b * 255);
            to[3] = static_cast<std::uint8_t>(alpha * 255);
        }
    }
    return plate;
}

// "Big_Cake2" is BC, "apple" is A.
std::string InitialsOf(const std::string& name) {
    std::string initials;
    bool begins = true;
    for (const char letter : name) {
        const bool upper = letter >= 'A' && letter <= 'Z', lower = letter >= 'a' && letter <= 'z';
        // Capitals count even inside a word, small letters only at its start: "goldCoin" is GC.
        // Anything else, digits too, ends a word, and "42" has no initials.
        if (initials.size() < 2 && (upper || (lower && begins))) {
            initials += static_cast<char>(lower ? letter - 'a' + 'A' : letter);
        }
        begins = !upper && !lower;
    }
    return initials;
}

void WriteInitials(Pixels& plate, const std::string& name) {
    constexpr float size = 58;
    const ShapedText text = ShapeText(Markup(InitialsOf(name)), 700, 700, {});
    float width = 0;
    for (auto& cluster : text.clusters) width += cluster.advance * size;
    float x = (side - width) / 2;
    for (auto& cluster : text.clusters) {
        for (int i = cluster.glyph; i < cluster.glyph + cluster.glyphs; ++i) {
            const ShapedGlyph& glyph = text.glyphs[i];
            Vector2 corner;
            const Pixels drawn = GlyphPages::Draw({glyph.face, glyph.glyph, size}, corner);
            const int left = static_cast<int>(x + corner.x);
            // Rows count downwards, the glyph's corner upwards from the baseline. With a capHeight
            // of 0.7 the baseline is at (128 + 40.6) / 2 = 84.3, so capitals reach from 43.7 to
            // 84.3, around the middle at 64.
            const int top = static_cast<int>((side + glyph.face->capHeight * size) / 2 - corner.y);
            for (int row = 0; row < drawn.height; ++row) {
                for (int column = 0; column < drawn.width; ++column) {
                    if (left + column < 0 || left + column >= side || top + row < 0 ||
                        top + row >= side) {
                        continue;
                    }
                    // Letters are a darker tone of their plate.
                    std::uint8_t* pixel = plate.At(left + column, top + row);
                    const int ink = drawn.At(column, row)[3];
                    for (int c = 0; c < 3; ++c) {
                        // Full ink halves the tone, 200 to 100, and no ink leaves it. Alpha stays
                        // as the plate has it.
                        pixel[c] =
                            static_cast<std::uint8_t>(pixel[c] * (255 * 2 - ink) / (255 * 2));
                    }
                }
            }
        }
        x += cluster.advance * size;
    }
}
}  // namespace

PicturePtr Placeholder::Make(const std::string& address, const std::string& name) {
    constexpr std::uint32_t tones[] = {0xf6d7a8, 0xcfe6b4, 0xb9dde2, 0xf3c1b2, 0xdccbee, 0xf5e29a};
    std::uint32_t sum = 0;
    // The same name gets the same tone each time; the unsigned sum may wrap.
    for (const char letter : name) sum = sum * 31 + static_cast<unsigned char>(letter);
    const std::uint32_t tone = tones[sum % std::size(tones)];
    auto picture = std::make_shared<Picture>();
    picture->address = address;
    // Tone and name are captured as copies, so the function does not depend on this call's
    // variables.
    picture->texture = std::make_shared<Texture>(Vector2Int{side, side}, [tone, name] {
        Pixels plate = DrawPlate(tone);
        WriteInitials(plate, name);
        return plate;
    });
    picture->part = {0, 0, side, side};
    picture->size = {side, side};
    return picture;
}
