#include <algorithm>
#include <cctype>
#include <cmath>
#include <numbers>

#include "../Phrase.h"
#include "Shapes.h"
#include "Sprite.h"

namespace content {

namespace {

// Draws the layer in greys of one colour; `part` says how much of its own colours goes.
void Tinge(const Drawing& drawing, const Tint& tint, double part) {
    for (int y = 0; y < drawing.Height(); ++y) {
        std::uint32_t* row = drawing.Row(y);
        for (int x = 0; x < drawing.Width(); ++x) {
            const std::uint32_t pixel = row[x];
            if (pixel >> 24 == 0) continue;
            const double alpha = (pixel >> 24) / 255.0;
            const double r = (pixel >> 16 & 255) / 255.0, g = (pixel >> 8 & 255) / 255.0,
                         b = (pixel & 255) / 255.0;
            // Light stays light and dark stays dark; in between the tint shows.
            const double light = (0.3 * r + 0.59 * g + 0.11 * b) / alpha;
            const auto channel = [&](double own, double to) {
                const double painted =
                    light < 0.5 ? to * light * 2 : to + (1 - to) * (light - 0.5) * 2;
                const double mixed = own + (painted * alpha - own) * part;
                return static_cast<std::uint32_t>(std::clamp(mixed, 0.0, alpha) * 255 + 0.5);
            };
            row[x] = (pixel & 0xFF000000) | channel(r, tint.r) << 16 | channel(g, tint.g) << 8 |
                     channel(b, tint.b);
        }
    }
    drawing.Changed();
}

// "BreadBasket_3" gives "BB3".
std::string Initials(const std::string& name) {
    std::string initials;
    bool begins = true;
    for (unsigned char c : name) {
        if (std::isupper(c) || std::isdigit(c) || (begins && std::isalpha(c))) {
            initials += static_cast<char>(std::toupper(c));
        }
        begins = !std::isalnum(c);
    }
    return initials.substr(0, 4);
}

// What stands for an icon that cannot be drawn: a soft plate in a colour of its own.
void PaintPlaceholder(cairo_t* brush, const std::filesystem::path& font, const std::string& name,
                      double width, double height) {
    static constexpr Tint soft[] = {{0.96, 0.76, 0.60}, {0.98, 0.86, 0.58}, {0.78, 0.88, 0.62},
                                    {0.62, 0.84, 0.82}, {0.70, 0.80, 0.94}, {0.88, 0.74, 0.90}};
    unsigned sum = 0;
    for (unsigned char c : name) sum = sum * 31 + c;
    const Tint& colour = soft[sum % std::size(soft)];
    const double side = std::min(width, height) * 0.84;
    const double x = (width - side) / 2, y = (height - side) / 2, radius = side * 0.28;
    cairo_new_sub_path(brush);
    for (int corner = 0; corner < 4; ++corner) {
        const bool right = corner == 0 || corner == 1, low = corner == 1 || corner == 2;
        cairo_arc(brush, x + (right ? side - radius : radius), y + (low ? side - radius : radius),
                  radius, (corner - 1) * std::numbers::pi / 2, corner * std::numbers::pi / 2);
    }
    cairo_close_path(brush);
    cairo_set_source_rgb(brush, colour.r, colour.g, colour.b);
    cairo_fill(brush);
    Lettering words;
    words.text = Initials(name);
    words.size = side * (words.text.size() > 2 ? 0.34 : 0.46);
    words.fill = Mix(colour, {0.25, 0.12, 0.06, 1}, 0.65);
    DrawLettering(brush, font, words, width / 2, height / 2);
}

}  // namespace

void Studio::PaintIcon(const SpriteRecipe& sprite, Phrase& phrase, const std::string& icon,
                       cairo_t* brush, double width, double height) const {
    const double side = std::min(width, height);
    if (icons.Has(icon)) {
        cairo_translate(brush, (width - side) / 2, (height - side) / 2);
        icons.Draw(icon, brush, side);
        return;
    }
    if (icons.IsInstalled()) {
        const std::string similar = icons.Similar(icon);
        phrase.Error("no icon is called \"" + icon + "\"" +
                     (similar.empty() ? "" : "; there are " + similar));
    }
    PaintPlaceholder(brush, font, sprite.name, width, height);
}

void Studio::PaintLayer(const SpriteRecipe& sprite, const std::string& layer,
                        const Drawing& onto) const {
    Phrase phrase(sprite.place, layer, report);
    const std::string kind = phrase.Word();
    const double fullWidth = sprite.width, fullHeight = sprite.height;
    const bool isBadge = kind == "badge";
    const double badgeSide = std::min(fullWidth, fullHeight) * 0.4;

    const Pair whole{fullWidth, fullHeight};
    const Pair size =
        phrase.Two("size", isBadge ? Pair{badgeSide, badgeSide} : whole, whole);
    const Pair corner{(fullWidth - size.x) / 2, -(fullHeight - size.y) / 2};
    const Pair at = phrase.Two("at", isBadge ? corner : Pair{}, whole);
    const double turn = phrase.Number("turn", 0);
    const double alpha = phrase.Length("alpha", 1, 1);

    const Drawing own(onto.Width(), onto.Height());
    Brush brush(own);
    cairo_scale(brush, sprite.scale, sprite.scale);
    cairo_translate(brush, fullWidth / 2 + at.x, fullHeight / 2 - at.y);
    cairo_rotate(brush, -turn * std::numbers::pi / 180);
    if (phrase.Switch("mirror")) cairo_scale(brush, -1, 1);
    cairo_translate(brush, -size.x / 2, -size.y / 2);

    if (kind == "icon" || isBadge) {
        PaintIcon(sprite, phrase, phrase.Word(), brush, size.x, size.y);
    } else {
        ShapeSite site{brush, size.x, size.y, phrase, palette, font, report};
        if (!DrawShape(kind, site)) {
            phrase.Error("there is no shape \"" + kind + "\"");
            return;
        }
    }
    if (phrase.Has("tint")) {
        const Tint tint = palette.Colour(phrase.Text("tint"), phrase.Where(), report);
        Tinge(own, tint, tint.a);
    }
    if (phrase.Switch("grey")) Tinge(own, {0.5, 0.5, 0.5, 1}, 1);
    phrase.Finish();

    Brush target(onto);
    cairo_set_source_surface(target, own.Surface(), 0, 0);
    cairo_paint_with_alpha(target, alpha);
}

Drawing Studio::Paint(const SpriteRecipe& sprite) const {
    const auto pixels = [&](int units) {
        return std::max(1, static_cast<int>(std::lround(units * sprite.scale)));
    };
    Drawing drawing(pixels(sprite.width), pixels(sprite.height));
    for (const std::string& layer : sprite.layers) PaintLayer(sprite, layer, drawing);
    if (sprite.shadow <= 0) return drawing;

    const Tint dark = palette.Colour("shadow", sprite.place, report);
    const double reach = sprite.shadow * sprite.scale;
    const Drawing below = Shadow(drawing, static_cast<int>(reach), dark.r, dark.g, dark.b, 0.4);
    Drawing whole(drawing.Width(), drawing.Height());
    Brush brush(whole);
    cairo_set_source_surface(brush, below.Surface(), 0, std::round(reach * 0.8));
    cairo_paint(brush);
    cairo_set_source_surface(brush, drawing.Surface(), 0, 0);
    cairo_paint(brush);
    return whole;
}

}  // namespace content
