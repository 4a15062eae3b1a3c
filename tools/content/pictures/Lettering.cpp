/*
 * Draws a line of words along a curve, with an outline and a thickness below the letters. Each
 * letter is measured by itself, and all are placed into a single path, which is then painted up to
 * three times from back to front. Opened fonts are kept in a map that all calls share, so a lock
 * is held for the whole drawing.
 */
#include <cairo-ft.h>
#include <ft2build.h>
#include FT_FREETYPE_H

#include <algorithm>
#include <cmath>
#include <map>
#include <mutex>
#include <numbers>

#include "Pen.h"

namespace content {

namespace {

// If FreeType cannot open the file, the face stays null and Use falls back to a bold sans-serif,
// so lettering is still drawn.
class Font {
public:
    explicit Font(const std::filesystem::path& file) {
        FT_Library library = nullptr;
        FT_Face face = nullptr;
        if (FT_Init_FreeType(&library) != 0) return;
        if (FT_New_Face(library, file.c_str(), 0, &face) != 0) return;
        cairoFace = cairo_ft_font_face_create_for_ft_face(face, 0);
    }
    void Use(cairo_t* brush) const {
        if (cairoFace) {
            cairo_set_font_face(brush, cairoFace);
        } else {
            cairo_select_font_face(brush, "sans-serif", CAIRO_FONT_SLANT_NORMAL,
                                   CAIRO_FONT_WEIGHT_BOLD);
        }
    }

private:
    cairo_font_face_t* cairoFace = nullptr;
};

// cairo keeps faces in caches of its own, so fonts stay open as long as the program runs.
const Font& Open(const std::filesystem::path& file) {
    // Made with new and never destroyed, so no font is closed at exit either. The map has no lock
    // of its own: callers must hold the one in DrawLettering.
    static auto& fonts = *new std::map<std::string, Font>;
    return fonts.try_emplace(file.string(), file).first->second;
}

std::vector<std::string> Letters(const std::string& text) {
    std::vector<std::string> letters;
    for (char byte : text) {
        // In UTF-8 the later bytes of a character begin with the bits 10. An é is C3 A9: C3 starts
        // a letter and A9 joins it. A stray later byte at the very start still opens a letter, as
        // there is none to join.
        const bool continues = (static_cast<unsigned char>(byte) & 0xC0) == 0x80;
        if (!continues || letters.empty()) letters.emplace_back();
        letters.back() += byte;
    }
    return letters;
}

}  // namespace

void DrawLettering(cairo_t* brush, const std::filesystem::path& file, const Lettering& words,
                   double centreX, double centreY) {
    static std::mutex lock;  // neither the fonts nor their caches are made for several threads
    std::lock_guard guard(lock);
    cairo_save(brush);
    Open(file).Use(brush);
    cairo_set_font_size(brush, words.size);

    const std::vector<std::string> letters = Letters(words.text);
    std::vector<double> advances;
    double total = 0;
    for (const std::string& letter : letters) {
        cairo_text_extents_t extents;
        cairo_text_extents(brush, letter.c_str(), &extents);
        advances.push_back(extents.x_advance);
        total += extents.x_advance;
    }
    cairo_text_extents_t capital;
    cairo_text_extents(brush, "H", &capital);

    // The letters stand on a parabola and lean along it.
    cairo_new_path(brush);
    double x = -total / 2;
    for (std::size_t i = 0; i < letters.size(); ++i) {
        const double middle = x + advances[i] / 2;
        const double part = total > 0 ? middle / (total / 2) : 0;
        // `part` runs from -1 at the left end to 1 at the right, and `lean` is the slope of the
        // parabola there. With a total of 200 and a bend of 20, a letter 50 right of the middle
        // drops by 5 and leans by atan(0.2), about 11 degrees.
        const double drop = words.bend * part * part;
        const double lean = total > 0 ? std::atan(2 * words.bend * part / (total / 2)) : 0;
        cairo_save(brush);
        // The base line lies half a capital's height below the centre, so capitals are centred on
        // it.
        cairo_translate(brush, centreX + middle, centreY + capital.height / 2 + drop);
        cairo_rotate(brush, lean);
        cairo_move_to(brush, -advances[i] / 2, 0);
        cairo_text_path(brush, letters[i].c_str());
        // Restoring takes back the turn but not the path, so the letters gather in one path.
        cairo_restore(brush);
        x += advances[i];
    }
    cairo_path_t* path = cairo_copy_path(brush);
    cairo_set_line_join(brush, CAIRO_LINE_JOIN_ROUND);
    const auto draw = [&](double down, const Tint& tint, double width) {
        cairo_new_path(brush);
        cairo_save(brush);
        cairo_translate(brush, 0, down);
        cairo_append_path(brush, path);
        SetColour(brush, tint);
        if (width > 0) {
            // A stroke lies half inside the letter, where the fill covers it, so the line is twice
            // as wide as the outline that is to show.
            cairo_set_line_width(brush, width * 2);
            cairo_stroke_preserve(brush);
        }
        cairo_fill(brush);
        cairo_restore(brush);
    };
    // The order matters: the lowered edge first, then the outline, then the face, each covering
    // part of the one before.
    if (words.depth > 0) draw(words.depth, words.edge, words.outlineWidth);
    if (words.outlineWidth > 0) draw(0, words.outline, words.outlineWidth);
    draw(0, words.fill, 0);
    cairo_path_destroy(path);
    cairo_restore(brush);
}

}  // namespace content
