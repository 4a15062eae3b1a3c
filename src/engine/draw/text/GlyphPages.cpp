/*
 * Turns glyphs into small white pictures whose opacity is their coverage, and packs them into
 * shared textures. Find looks for a GlyphLook in the cache and on a miss has Make draw it, take a
 * place on the newest page and write it there. Drawing leads from the FreeType outline, shifted
 * and perhaps fattened, to a Cover of one byte per pixel, which may be blurred and then gets a
 * clear border. Cache and pages live in one static Pages that Tidy drops as a whole.
 */
#include "engine/draw/text/GlyphPages.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_OUTLINE_H
#include FT_STROKER_H

#include "engine/draw/output/Texture.h"
#include "engine/draw/text/Fonts.h"

namespace {
constexpr int pageSide = 1024;
constexpr std::size_t mostPages = 6;

struct Key {
    int face;
    std::uint32_t glyph;
    int pixels, rim, blur, shift;  // in 64ths
    bool operator==(const Key&) const = default;
};
struct Hash {
    std::size_t operator()(const Key& key) const {
        std::uint64_t sum = 1469598103934665603u;
        for (const std::uint64_t part :
             {std::uint64_t(key.face), std::uint64_t{key.glyph}, std::uint64_t(key.pixels),
              std::uint64_t(key.rim), std::uint64_t(key.blur), std::uint64_t(key.shift)}) {
            // Multiplying after each part makes the order of the parts count, so that the same
            // value in rim or in blur affects the sum differently.
            sum = (sum ^ part) * 1099511628211u;
        }
        return sum ^ sum >> 32;
    }
};

// Pages are filled in rows from the top.
struct Pages {
    std::unordered_map<Key, GlyphPicture, Hash> known;
    std::vector<std::shared_ptr<Texture>> pages;
    int x = 0, y = 0, rowHeight = 0;

    // A free place on a page; the last rows hold the page's white spot.
    std::pair<int, int> Take(int width, int height) {
        // The width may be at most pageSide and the height pageSide - 8, which Make checks. At x =
        // 1000 a width of 30 would reach 1030, so a new row begins below the tallest picture of
        // this one.
        if (x + width > pageSide) {
            x = 0;
            y += rowHeight;
            rowHeight = 0;
        }
        // At y = 1000 a height of 20 would reach 1020, past 1016, so a new page begins. Older
        // pages are not gone back to: the place is on pages.back().
        if (pages.empty() || y + height > pageSide - 8) {
            pages.push_back(std::make_shared<Texture>(Vector2Int{pageSide, pageSide}));
            x = y = rowHeight = 0;
        }
        const std::pair place{x, y};
        x += width;
        rowHeight = std::max(rowHeight, height);
        return place;
    }
};
Pages& ThePages() {
    static Pages pages;
    return pages;
}

// How much of each pixel is covered.
struct Cover {
    int width = 0, height = 0, left = 0, top = 0;
    std::vector<std::uint8_t> parts;

    Cover Widened(int by) const {
        // The corner moves left and up (y points up), so the picture keeps its place relative to
        // the baseline.
        Cover wide{width + 2 * by, height + 2 * by, left - by, top + by, {}};
        wide.parts.resize(static_cast<std::size_t>(wide.width) * wide.height);
        for (int row = 0; row < height; ++row) {
            std::copy_n(&parts[static_cast<std::size_t>(row) * width], width,
                        &wide.parts[static_cast<std::size_t>(row + by) * wide.width + by]);
        }
        return wide;
    }

    // A running mean over 2 * reach + 1 pixels of each line; `step` leads along a line.
    void Smear(int lines, int length, int lineStep, int step, int reach) {
        std::vector<std::uint8_t> line(length);
        for (int i = 0; i < lines; ++i) {
            std::uint8_t* at = &parts[static_cast<std::size_t>(i) * lineStep];
            for (int j = 0; j < length; ++j) line[j] = at[j * step];
            int sum = 0;
            for (int j = 0; j < std::min(reach, length); ++j) sum += line[j];
            for (int j = 0; j < length; ++j) {
                if (j + reach < length) sum += line[j + reach];
                if (j > reach) sum -= line[j - reach - 1];
                at[j * step] = static_cast<std::uint8_t>(sum / (2 * reach + 1));
            }
        }
    }

    void Blur(float pixels) {
        // A blur of 4 gives a reach of 2. Each of the two rounds spreads the glyph by the reach,
        // so widening by twice that keeps its soft edge from being cut off. The second round makes
        // near pixels weigh more than far ones.
        const int reach = std::max(1, static_cast<int>(pixels / 2 + 0.5f));
        *this = Widened(2 * reach);
        for (int time = 0; time < 2; ++time) {
            Smear(height, width, width, 1, reach);
            Smear(width, height, 1, width, reach);
        }
    }
};

// The radius of a rim that just closes this hole, in 64ths of a pixel; 0 for what is no hole.
float ClosingRim(std::span<const FT_Vector> contour, bool fillsLeft) {
    float area = 0, length = 0;
    FT_Vector from = contour.back(), least = from, most = from;
    for (const FT_Vector& to : contour) {
        // Signed area of the polygon through the points: its sign tells which way the contour
        // turns, and so whether it is filled or a hole.
        area += static_cast<float>(from.x * to.y - to.x * from.y) / 2;
        length += std::hypot(static_cast<float>(to.x - from.x), static_cast<float>(to.y - from.y));
        least = {std::min(least.x, to.x), std::min(least.y, to.y)};
        most = {std::max(most.x, to.x), std::max(most.y, to.y)};
        from = to;
    }
    if ((area > 0) == fillsLeft || length == 0) return 0;
    const auto narrow = static_cast<float>(std::min(most.x - least.x, most.y - least.y));
    // For a square hole of side 128 both measures give 64: half the width, and 2 * 16384 / 512.
    // For a slot of 128 by 1280 half the width is smaller, 64 against about 116; for a thin
    // slanted hole, whose bounds are wide, the second is.
    return std::min(narrow / 2, 2 * std::abs(area) / length);
}

// Takes out the holes that a rim closes. The stroker would turn them inside out, and they would
// show again, as in the eye of a 6.
void CloseHoles(FT_Outline& letter, float rim) {
    const bool fillsLeft = FT_Outline_Get_Orientation(&letter) == FT_ORIENTATION_FILL_LEFT;
    int begin = 0, contours = 0, points = 0;
    for (int i = 0; i < letter.n_contours; ++i) {
        const int end = letter.contours[i] + 1;
        const float closing = ClosingRim({letter.points + begin, letter.points + end}, fillsLeft);
        if (closing == 0 || closing > rim) {
            // Kept contours close up over dropped ones. The write position never passes begin, so
            // nothing unread is lost; the tags must move along, as they tell points on the curve
            // from control points.
            std::copy(letter.points + begin, letter.points + end, letter.points + points);
            std::copy(letter.tags + begin, letter.tags + end, letter.tags + points);
            points += end - begin;
            // FreeType stores a contour as the index of its last point.
            letter.contours[contours++] = static_cast<short>(points - 1);
        }
        begin = end;
    }
    letter.n_contours = static_cast<short>(contours);
    letter.n_points = static_cast<short>(points);
}

Cover DrawGlyph(const GlyphLook& look) {
    FT_Face face = look.face->drawer;
    if (!face) return {};
    // At 72 dots per inch a point is a pixel, so the size is in 64ths of a pixel, and at least one
    // whole pixel.
    FT_Set_Char_Size(face, 0, std::max<FT_F26Dot6>(static_cast<FT_F26Dot6>(look.pixels * 64), 64),
                     72, 72);
    if (FT_Load_Glyph(face, look.glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) != 0 ||
        face->glyph->format != FT_GLYPH_FORMAT_OUTLINE) {
        return {};
    }
    FT_Outline_Translate(&face->glyph->outline, static_cast<FT_Pos>(look.shift * 64), 0);
    // Must come before FT_Get_Glyph, which copies the outline; later changes here would not reach
    // the copy.
    if (look.rim > 0) CloseHoles(face->glyph->outline, look.rim * 64);
    FT_Glyph glyph = nullptr;
    if (FT_Get_Glyph(face->glyph, &glyph) != 0) return {};
    if (look.rim > 0) {
        FT_Stroker stroker = nullptr;
        if (FT_Stroker_New(face->glyph->library, &stroker) == 0) {
            FT_Stroker_Set(stroker, static_cast<FT_Fixed>(look.rim * 64), FT_STROKER_LINECAP_ROUND,
                           FT_STROKER_LINEJOIN_ROUND, 0);
            // Keeps the outer border and frees the glyph it replaces. Without a stroker the letter
            // is drawn with no rim.
            FT_Glyph_StrokeBorder(&glyph, stroker, false, true);
            FT_Stroker_Done(stroker);
        }
    }
    Cover cover;
    // Replaces the glyph by its bitmap on success and leaves it on failure, so the one
    // FT_Done_Glyph below fits both cases.
    if (FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, nullptr, true) == 0) {
        const auto* drawn = reinterpret_cast<FT_BitmapGlyph>(glyph);
        cover = {static_cast<int>(drawn->bitmap.width),
                 static_cast<int>(drawn->bitmap.rows),
                 drawn->left,
                 drawn->top,
                 {}};
        for (int row = 0; row < cover.height; ++row) {
            // Rows lie pitch bytes apart, which can be more than the width, so they are copied
            // singly.
            const std::uint8_t* from =
                drawn->bitmap.buffer + static_cast<std::ptrdiff_t>(row) * drawn->bitmap.pitch;
            cover.parts.insert(cover.parts.end(), from, from + cover.width);
        }
    }
    FT_Done_Glyph(glyph);
    return cover;
}

GlyphPicture Make(const GlyphLook& look) {
    Vector2 corner;
    const Pixels pixels = GlyphPages::Draw(look, corner);
    // A blank, a failed drawing or a picture too large for a page gives an empty picture, which
    // Find remembers like the others.
    if (pixels.width == 0 || pixels.width > pageSide || pixels.height > pageSide - 8) return {};
    const auto [x, y] = ThePages().Take(pixels.width, pixels.height);
    // Read after Take, which may have begun a new page.
    const auto& page = ThePages().pages.back();
    page->Write(pixels, x, y);
    return {page,
            {static_cast<float>(x), static_cast<float>(y), static_cast<float>(pixels.width),
             static_cast<float>(pixels.height)},
            corner};
}
}  // namespace

namespace GlyphPages {

Pixels Draw(const GlyphLook& look, Vector2& corner) {
    Cover cover = DrawGlyph(look);
    if (cover.width == 0 || cover.height == 0) return {};
    if (look.blur > 0) cover.Blur(look.blur);
    cover = cover.Widened(1);  // clear edges, so that turned and scaled letters stay smooth
    corner = {static_cast<float>(cover.left), static_cast<float>(cover.top)};
    Pixels pixels(cover.width, cover.height);
    for (std::size_t i = 0; i < cover.parts.size(); ++i) {
        std::uint8_t* pixel = &pixels.bytes[i * 4];
        pixel[0] = pixel[1] = pixel[2] = 255;
        pixel[3] = cover.parts[i];
    }
    return pixels;
}

const GlyphPicture& Find(const GlyphLook& look) {
    // 24 pixels become 1536 and a shift of 0.25 becomes 16. Looks that round to the same key share
    // the picture drawn first.
    const auto fine = [](float pixels) { return static_cast<int>(pixels * 64 + 0.5f); };
    const Key key{look.face->number, look.glyph,      fine(look.pixels),
                  fine(look.rim),    fine(look.blur), fine(look.shift)};
    auto& known = ThePages().known;
    const auto found = known.find(key);
    // References into an unordered_map outlast later insertions, so pictures found earlier stay
    // valid while others are added.
    return found != known.end() ? found->second : known.emplace(key, Make(look)).first->second;
}

void Tidy() {
    // Replacing everything also empties the cache, whose places would no longer fit. A copied
    // GlyphPicture keeps its own page alive.
    if (ThePages().pages.size() > mostPages) ThePages() = {};
}

}  // namespace GlyphPages
