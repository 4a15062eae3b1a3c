/*
 * Draws the shapes of scenery and light, from stars and rays to hills, clouds and lawns. Each
 * shape function takes a ShapeSite, reads its options from the phrase and its colours from the
 * site, builds a cairo path in a box from 0,0 to width,height and paints it. The functions share
 * no state but the brush, and they count on an empty path at the start. Options that set a number
 * of parts are clamped, which bounds the loops. Shapes that scale the brush set their gradient
 * before they restore it, because cairo fixes a pattern to the coordinates in force when it
 * becomes the source.
 */
#include <algorithm>
#include <cmath>
#include <string_view>
#include <vector>

#include "Pen.h"

namespace content {

// Corners alternate between the outer radius and `inner` times that radius, beginning at the top.
// Five points give ten corners, 36 degrees apart.
void Star(ShapeSite& site) {
    const int points = static_cast<int>(std::clamp(site.phrase.Number("points", 5), 3.0, 64.0));
    const double inner = site.phrase.Length("inner", 0.5, 1);
    const double soft = site.phrase.Number("soft", 8);
    const double centreX = site.width / 2, centreY = site.height / 2;
    // The outline is also stroked `soft` wide to round the corners, and half of that lies outside
    // the path. In a box of 100 with soft 8 the path reaches 46, and the stroke brings it back to
    // 50.
    const double reach = std::min(centreX, centreY) - soft / 2;
    for (int i = 0; i < points * 2; ++i) {
        const double angle = -PI / 2 + i * PI / points;
        const double radius = i % 2 ? reach * inner : reach;
        cairo_line_to(site.brush, centreX + std::cos(angle) * radius,
                      centreY + std::sin(angle) * radius);
    }
    cairo_close_path(site.brush);
    SetColour(site.brush, site.Colour("fill", "sun"));
    cairo_set_line_join(site.brush, CAIRO_LINE_JOIN_ROUND);
    cairo_set_line_width(site.brush, soft);
    cairo_fill_preserve(site.brush);
    if (soft > 0) {
        cairo_stroke(site.brush);
    } else {
        // The fill above kept the path for the stroke; without a stroke it must be dropped here,
        // or the next shape would begin with it.
        cairo_new_path(site.brush);
    }
}

// A glint with four slim rays.
void Spark(ShapeSite& site) {
    const double x = site.width / 2, y = site.height / 2;
    const double pinch = site.phrase.Number("pinch", 0.12);
    cairo_move_to(site.brush, x, 0);
    const Pair tips[] = {{site.width, y}, {x, site.height}, {0, y}, {x, 0}};
    Pair from{x, 0};
    for (const Pair& tip : tips) {
        // Pulls a coordinate towards the middle until only `pinch` of its distance is left; the
        // smaller the pinch, the slimmer the rays.
        const auto near = [&](double value, double middle) {
            return middle + (value - middle) * pinch;
        };
        // Each curve runs from one tip to the next with both control points close to the middle.
        // In a box of 100 with pinch 0.12, the curve from the top (50,0) to the right (100,50) has
        // them at (53.6,44) and (56,46.4).
        cairo_curve_to(site.brush, near(from.x, x) + (tip.x - x) * pinch * 0.6,
                       near(from.y, y) + (tip.y - y) * pinch * 0.6,
                       near(tip.x, x) + (from.x - x) * pinch * 0.6,
                       near(tip.y, y) + (from.y - y) * pinch * 0.6, tip.x, tip.y);
        from = tip;
    }
    SetColour(site.brush, site.Colour("fill", "white"));
    cairo_fill(site.brush);
}

// Light that fades outward.
void Glow(ShapeSite& site) {
    const Tint tint = site.Colour("fill", "white");
    const double core = site.phrase.Length("core", 0, 1);
    Tint half = tint, none = tint;
    // The fading has a bend in it: at 45 per cent of the way from the core to the rim, two fifths
    // of the strength are left. With core 0.2 that stop stands at 0.56.
    half.a *= 0.4;
    none.a = 0;
    cairo_save(site.brush);
    // One unit is now half the box, so the circle round 1,1 with radius 1 becomes an ellipse that
    // touches all four sides.
    cairo_scale(site.brush, site.width / 2, site.height / 2);
    Gradient(cairo_pattern_create_radial(1, 1, 0, 1, 1, 1))
        .Stop(core, tint)
        .Stop(core + (1 - core) * 0.45, half)
        .Stop(1, none)
        .Use(site.brush);
    // Beyond the circle the last stop goes on, and it has no alpha, so painting without a path
    // leaves the corners as they were.
    cairo_paint(site.brush);
    cairo_restore(site.brush);
}

// The slowly turning wheel of light behind a reward.
void Rays(ShapeSite& site) {
    const int count = static_cast<int>(std::clamp(site.phrase.Number("count", 12), 2.0, 64.0));
    const Tint tint = site.Colour("fill", "white");
    Tint none = tint;
    none.a = 0;
    const double reach = std::min(site.width, site.height) / 2;
    cairo_save(site.brush);
    cairo_translate(site.brush, site.width / 2, site.height / 2);
    for (int i = 0; i < count; ++i) {
        // Ray and gap would be equally wide but for the factor 1.1. Twelve rays stand 30 degrees
        // apart, and each is 16.5 degrees wide.
        const double angle = 2 * PI * i / count, half = PI / count / 2 * 1.1;
        cairo_move_to(site.brush, 0, 0);
        cairo_arc(site.brush, 0, 0, reach, angle - half, angle + half);
        cairo_close_path(site.brush);
    }
    // All rays are one path under one gradient round the hub: full strength up to 35 per cent of
    // the reach, then fading to nothing at the end.
    Gradient(cairo_pattern_create_radial(0, 0, 0, 0, 0, reach))
        .Stop(0, tint)
        .Stop(0.35, tint)
        .Stop(1, none)
        .Use(site.brush);
    cairo_fill(site.brush);
    cairo_restore(site.brush);
}

// One of `count` slices of a wheel, standing on its tip.
void Wedge(ShapeSite& site) {
    // Half the angle of the slice: with a count of 8 it is 22.5 degrees to either side of upright.
    // The radius is the height of the box, so the slice is then about 0.77 times as wide as it is
    // high.
    const double half = PI / std::clamp(site.phrase.Number("count", 8), 2.0, 64.0);
    cairo_move_to(site.brush, site.width / 2, site.height);
    cairo_arc(site.brush, site.width / 2, site.height, site.height, -PI / 2 - half, -PI / 2 + half);
    cairo_close_path(site.brush);
    SetColour(site.brush, site.Colour("fill", "white"));
    cairo_fill(site.brush);
}

// A ring of `count` dots, each `dot` wide, like the lamps around a wheel.
void Beads(ShapeSite& site) {
    const int count = static_cast<int>(std::clamp(site.phrase.Number("count", 12), 1.0, 128.0));
    const double radius = site.phrase.Number("dot", 20) / 2;
    // The centres stay one dot radius inside the box, so the dots touch its edge: in a box of 200
    // with dots of 20, they lie 90 from the middle.
    const double reach = std::min(site.width, site.height) / 2 - radius;
    SetColour(site.brush, site.Colour("fill", "white"));
    for (int i = 0; i < count; ++i) {
        // With the sine for x and the negative cosine for y, the first dot is at the top and the
        // others follow clockwise.
        const double angle = 2 * PI * i / count;
        cairo_arc(site.brush, site.width / 2 + reach * std::sin(angle),
                  site.height / 2 - reach * std::cos(angle), radius, 0, 2 * PI);
        cairo_fill(site.brush);
    }
}

// Colours running from the top to the foot: "colours=sky,sky-low,meadow".
void Fade(ShapeSite& site) {
    const std::string names = site.phrase.Text("colours", "sky,sky-low");
    const double radius = Radius(site.phrase, 0, std::min(site.width, site.height));
    const auto colours = Split(names, ',');
    Gradient gradient(cairo_pattern_create_linear(0, 0, 0, site.height));
    for (std::size_t i = 0; i < colours.size(); ++i) {
        // The stops are spread evenly, so three colours stand at 0, 0.5 and 1. A single colour
        // goes to 0, as there is no gap to divide by.
        const double at = colours.size() > 1 ? double(i) / double(colours.size() - 1) : 0;
        gradient.Stop(at, site.palette.Colour(colours[i], site.phrase.Where(), site.report));
    }
    gradient.Use(site.brush);
    RoundedBox(site.brush, 0, 0, site.width, site.height, radius);
    cairo_fill(site.brush);
}

// A long soft hill that fills its box; `top` says where its summit is (0 left, 1 right). It goes on
// for a pixel below, under the meadow that begins there: where a smaller copy has that edge within
// a pixel, the sky would shine through between the two.
void Hill(ShapeSite& site) {
    // One device pixel, measured in the brush's units: at half size it comes out as 2. The sign is
    // dropped below because a mirrored brush gives a negative length.
    double pixel = 1, across = 0;
    cairo_device_to_user_distance(site.brush, &across, &pixel);
    const double below = site.height + std::abs(pixel);
    const double top = site.phrase.Length("top", 0.5, 1) * site.width;
    const double foot = site.phrase.Length("foot", 0.6, 1) * site.height;
    cairo_move_to(site.brush, 0, below);
    cairo_line_to(site.brush, 0, foot);
    // The control points next to the summit are at height 0 on both sides of it, so the two curves
    // meet level, without a kink, wherever `top` puts the summit. `foot` is how far down the hill
    // meets the sides of the box.
    cairo_curve_to(site.brush, top * 0.4, foot * 0.35, top * 0.7, 0, top, 0);
    cairo_curve_to(site.brush, top + (site.width - top) * 0.3, 0, top + (site.width - top) * 0.6,
                   foot * 0.35, site.width, foot);
    cairo_line_to(site.brush, site.width, below);
    cairo_close_path(site.brush);
    const Tint light = site.Colour("fill", "hill");
    Gradient(cairo_pattern_create_linear(0, 0, 0, site.height))
        .Stop(0, Mix(light, WHITE, 0.12))
        .Stop(0.35, light)
        .Stop(1, site.Colour("low", "hill.edge"))
        .Use(site.brush);
    cairo_fill(site.brush);
}

void Cloud(ShapeSite& site) {
    static constexpr double puffs[][3] = {// middle and radius, as parts of width and height
                                          {0.20, 0.68, 0.30},
                                          {0.42, 0.42, 0.42},
                                          {0.66, 0.52, 0.36},
                                          {0.84, 0.72, 0.26}};
    const Tint fill = site.Colour("fill", "white");
    // The puffs overlap. They are painted opaque into a group, and the alpha is laid on the whole
    // afterwards; at an alpha of 0.5, overlaps painted directly would come out at 0.75.
    cairo_push_group(site.brush);
    SetColour(site.brush, {fill.r, fill.g, fill.b, 1});
    for (const auto& [x, y, radius] : puffs) {
        cairo_new_sub_path(site.brush);
        cairo_arc(site.brush, x * site.width, y * site.height,
                  std::min(radius * site.height, x * site.width), 0, 2 * PI);
        cairo_fill(site.brush);
    }
    RoundedBox(site.brush, site.width * 0.06, site.height * 0.6, site.width * 0.88,
               site.height * 0.4, site.height * 0.2);
    cairo_fill(site.brush);
    cairo_pop_group_to_source(site.brush);
    cairo_paint_with_alpha(site.brush, fill.a);
}

// A bushy thing in the light of the upper left, such as a crown of leaves: "crown tone=leaf
// bumps=11". Its outline has so many bumps; without them it is a ball.
void Crown(ShapeSite& site) {
    const std::string tone = site.phrase.Text("tone", "leaf");
    const double bumps = std::clamp(site.phrase.Number("bumps", 11), 0.0, 64.0);
    const Tint fill = site.Colour("fill", tone);
    cairo_save(site.brush);
    cairo_scale(site.brush, site.width / 2, site.height / 2);
    for (int i = 0; i < 240; ++i) {
        const double angle = 2 * PI * i / 240;
        // The absolute sine touches zero once for each bump, which cuts the notches between them.
        // The outline moves between 0.9 in a notch and 1 on a bump, so it never leaves the box.
        const double dent = bumps > 0 ? 0.1 * (1 - std::abs(std::sin(angle * bumps / 2))) : 0;
        cairo_line_to(site.brush, 1 + std::cos(angle) * (1 - dent),
                      1 + std::sin(angle) * (1 - dent));
    }
    cairo_close_path(site.brush);
    // The bright centre lies up and left of the middle, which is at 1,1 here, and the dark stop is
    // beyond the lower right. The rim and edge names are made by adding to `tone`, so that must be
    // a bare tone name.
    Gradient(cairo_pattern_create_radial(0.66, 0.5, 0, 0.9, 0.85, 1.25))
        .Stop(0, Mix(site.Colour("rim", tone + ".rim"), WHITE, 0.12))
        .Stop(0.45, fill)
        .Stop(1, site.Colour("edge", tone + ".edge"))
        .Use(site.brush);
    cairo_fill(site.brush);
    cairo_restore(site.brush);
}

namespace {
// Three blades that grow from one root.
void Tuft(cairo_t* brush, double x, double y, double size) {
    for (const double lean : {-0.45, 0.05, 0.5}) {
        cairo_move_to(brush, x - size * 0.1 + size * lean * 0.3, y);
        cairo_curve_to(brush, x + size * lean * 0.3, y - size * 0.4, x + size * lean * 0.7,
                       y - size * 0.7, x + size * lean, y - size * (lean < 0.1 ? 0.9 : 0.7));
        cairo_curve_to(brush, x + size * lean * 0.8, y - size * 0.5, x + size * lean * 0.5,
                       y - size * 0.3, x + size * 0.1 + size * lean * 0.3, y);
    }
}
}  // namespace

// What grows on a lawn, small and dense at its far end above, large near its foot: "turf
// fill=hill.edge tuft=34 flowers=white,pink". `tuft` is the height of the nearest grass.
void Turf(ShapeSite& site) {
    const Tint fill = site.Colour("fill", "hill.edge");
    // The lower limit also keeps the loop below going: the step down is 2.6 times the size, and
    // with a tuft of 0 `y` would stand still for ever.
    const double nearest = std::max(site.phrase.Number("tuft", 34), 4.0);
    const std::string names = site.phrase.Text("flowers");
    const auto flowers = names.empty() ? std::vector<std::string_view>{} : Split(names, ',');
    double y = 0;
    for (int row = 0; y < site.height; ++row) {
        // Grows from 0.4 of the nearest size at the top towards the full size at the foot. With a
        // tuft of 34 the first row has 13.6, and its columns are 68 apart.
        const double size = nearest * (0.4 + 0.6 * y / site.height);
        const double step = size * 5;
        for (int column = 0; column * step < site.width; ++column) {
            // Each tuft falls somewhere within its own cell. Scatter depends on its arguments
            // alone, so swapped or shifted ones give the other choices numbers of their own, and
            // the lawn looks the same at each run.
            const double x = (column + Scatter(column, row)) * step;
            const double foot = y + size * (1 + 2 * Scatter(row, column + 50));
            // Tufts that would cross the sides or stand below the foot are left out, not moved, so
            // no row of them gathers along the edge.
            if (x < size || x > site.width - size || foot > site.height) continue;
            // About one tuft in five carries a flower; its grass is shorter so that the blossom
            // stands clear of it.
            const bool blooms = !flowers.empty() && Scatter(column + 9, row + 3) < 0.22;
            Tuft(site.brush, x, foot, size * (blooms ? 0.7 : 1));
            SetColour(site.brush, fill);
            cairo_fill(site.brush);
            if (!blooms) continue;
            const double petal = size * 0.2;
            SetColour(site.brush, site.palette.Colour(flowers[(column + row) % flowers.size()],
                                                      site.phrase.Where(), site.report));
            for (int i = 0; i < 5; ++i) {
                const double angle = 2 * PI * i / 5;
                cairo_new_sub_path(site.brush);
                cairo_arc(site.brush, x + std::cos(angle) * petal,
                          foot - size * 0.75 + std::sin(angle) * petal, petal * 0.8, 0, 2 * PI);
                cairo_fill(site.brush);
            }
            // The heart comes last, over the inner ends of the petals.
            SetColour(site.brush, site.Colour("heart", "sun"));
            cairo_arc(site.brush, x, foot - size * 0.75, petal * 0.7, 0, 2 * PI);
            cairo_fill(site.brush);
        }
        y += size * 2.6;
    }
}

}  // namespace content
