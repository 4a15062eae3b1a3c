// What the houses and places of the village are made of.
#include <algorithm>
#include <cmath>

#include "Pen.h"
#include "Shapes.h"

namespace content {
namespace {
// A trapezium that stands on its box's foot; `top` is the share of the width that its top has.
void Trapezium(const ShapeSite& site, double top) {
    const double inset = site.width * (1 - top) / 2;
    cairo_move_to(site.brush, 0, site.height);
    cairo_line_to(site.brush, inset, 0);
    cairo_line_to(site.brush, site.width - inset, 0);
    cairo_line_to(site.brush, site.width, site.height);
    cairo_close_path(site.brush);
}
}  // namespace

// A roof, a gable or a tower: "roof tone=ribbon top=70% tile=40". Without `tile` it is plain.
void Roof(ShapeSite& site) {
    const std::string tone = site.phrase.Text("tone", "ribbon");
    const Tint fill = site.Colour("fill", tone), edge = site.Colour("edge", tone + ".edge");
    const double tile = site.phrase.Number("tile", 0);
    cairo_save(site.brush);
    Trapezium(site, site.phrase.Length("top", 0, 1));
    cairo_clip(site.brush);
    Gradient(cairo_pattern_create_linear(0, 0, site.width * 0.3, site.height))
        .Stop(0, Mix(fill, WHITE, 0.16))
        .Stop(1, Mix(fill, edge, 0.3))
        .Use(site.brush);
    cairo_paint(site.brush);

    SetColour(site.brush, {edge.r, edge.g, edge.b, 0.55});
    cairo_set_line_width(site.brush, tile / 11);
    for (int row = 0; tile >= 8 && row * tile * 0.7 < site.height; ++row) {
        for (double x = row % 2 ? 0 : tile / 2; x < site.width + tile; x += tile) {
            cairo_new_sub_path(site.brush);
            cairo_arc(site.brush, x, site.height - tile * (0.5 + row * 0.7), tile / 2, 0.4,
                      PI - 0.4);
        }
    }
    cairo_stroke(site.brush);
    cairo_restore(site.brush);
}

// Bricks, cobbles or planks: "stones tone=path stone=60x30 gap=5", in a box or with `oval` in an
// ellipse. The edge colour shows in the gaps.
void Stones(ShapeSite& site) {
    const std::string tone = site.phrase.Text("tone", "path");
    const Tint fill = site.Colour("fill", tone), edge = site.Colour("edge", tone + ".edge");
    const Pair wanted = site.phrase.Two("stone", {60, 30});
    const Pair stone{std::max(wanted.x, 6.0), std::max(wanted.y, 6.0)};
    const double gap = site.phrase.Number("gap", 4);
    const double roundness = site.phrase.Number("soft", 8);
    const double radius = Radius(site.phrase, 8, std::min(site.width, site.height));

    cairo_save(site.brush);
    if (site.phrase.Switch("oval")) {
        Ellipse(site.brush, 0, 0, site.width, site.height);
    } else {
        RoundedBox(site.brush, 0, 0, site.width, site.height, radius);
    }
    cairo_clip(site.brush);
    SetColour(site.brush, Mix(fill, edge, 0.7));
    cairo_paint(site.brush);
    for (int row = 0; row * stone.y < site.height; ++row) {
        for (int column = 0; (column - 0.5) * stone.x < site.width; ++column) {
            RoundedBox(site.brush, (column - row % 2 * 0.5) * stone.x + gap / 2,
                       row * stone.y + gap / 2, stone.x - gap, stone.y - gap, roundness);
            SetColour(site.brush, Mix(fill, WHITE, Scatter(column, row) * 0.2));
            cairo_fill(site.brush);
        }
    }
    cairo_restore(site.brush);
}

// A string that sags across its box, with flags, or with `lights` with glowing bulbs:
// "garland count=9 colours=ribbon,sun,second".
void Garland(ShapeSite& site) {
    const int count = static_cast<int>(std::clamp(site.phrase.Number("count", 9), 1.0, 64.0));
    const std::string names = site.phrase.Text("colours", "ribbon,sun,second,pink,do-it");
    const auto colours = Split(names, ',');
    const bool hasLights = site.phrase.Switch("lights");
    const double size = std::min(site.width / count * 0.8, site.height * 0.5);
    const auto sag = [&](double x) {
        const double part = x / site.width;
        return 3 + 4 * part * (1 - part) * (site.height - size * 1.1 - 3);
    };

    for (int i = 0; i <= 40; ++i)
        cairo_line_to(site.brush, site.width * i / 40, sag(site.width * i / 40));
    SetColour(site.brush, site.Colour("fill", "soft"));
    cairo_set_line_width(site.brush, 4);
    cairo_stroke(site.brush);

    for (int i = 0; i < count && !colours.empty(); ++i) {
        const double x = site.width * (i + 0.5) / count;
        const Tint tint =
            site.palette.Colour(colours[i % colours.size()], site.phrase.Where(), site.report);
        if (hasLights) {
            SetColour(site.brush, {tint.r, tint.g, tint.b, 0.3});
            Ellipse(site.brush, x - size / 2, sag(x) - size * 0.1, size, size);
            cairo_fill(site.brush);
            Ellipse(site.brush, x - size / 4, sag(x) + size * 0.05, size / 2, size * 0.65);
        } else {
            cairo_move_to(site.brush, x - size / 2, sag(x - size / 2));
            cairo_line_to(site.brush, x + size / 2, sag(x + size / 2));
            cairo_line_to(site.brush, x, sag(x) + size * 1.1);
        }
        SetColour(site.brush, tint);
        cairo_fill(site.brush);
    }
}

}  // namespace content
