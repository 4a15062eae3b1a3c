/*
 * Draws plates, frames, signs, ribbons, patterns, a chest and lettering with cairo, each into the
 * box of its ShapeSite, with options read from the site's phrase. Parts are laid from back to
 * front, because a later fill covers an earlier one. For each part a path is built and a colour or
 * gradient set; the fill or stroke then consumes the path, so the next part starts with an empty
 * one. Functions that clip or scale the brush save it first and restore it at the end, so that
 * nothing drawn afterwards inherits the change.
 */
#include <algorithm>
#include <cmath>
#include <map>

#include "Pen.h"

namespace content {

// Plates, panels, buttons and ribbons alike: a face with a rim, and a darker edge beneath it.
void Plate(ShapeSite& site) {
    Phrase& phrase = site.phrase;
    const std::string tone = phrase.Text("tone", "plate");
    const Tint fill = site.Colour("fill", tone);
    const Tint rim = site.Colour("rim", tone + ".rim");
    const Tint edge = site.Colour("edge", tone + ".edge");
    const double rimWidth = phrase.Number("rimwidth", 0);
    const double depth = phrase.Number("depth", 0);
    const double gloss = phrase.Number("gloss", 0);
    // The face gives up `depth` at the foot so that the edge can show there. With height 104 and
    // depth 12 the face covers 0 to 92 and the edge, of the same size, covers 12 to 104, which
    // leaves 12 units of edge in sight.
    const double face = site.height - depth;
    const double radius = Radius(phrase, 34, std::min(site.width, face));

    if (depth > 0) {
        RoundedBox(site.brush, 0, depth, site.width, face, radius);
        SetColour(site.brush, edge);
        cairo_fill(site.brush);
    }
    // The rim is a full box beneath the fill, not a stroke; only the margin that the smaller inner
    // box leaves free is seen.
    if (rimWidth > 0) {
        RoundedBox(site.brush, 0, 0, site.width, face, radius);
        SetColour(site.brush, rim);
        cairo_fill(site.brush);
    }
    const double innerWidth = site.width - 2 * rimWidth, innerHeight = face - 2 * rimWidth;
    // The corner radius shrinks by the rim's width, so both curves share one centre and the rim is
    // equally wide around the corners.
    RoundedBox(site.brush, rimWidth, rimWidth, innerWidth, innerHeight, radius - rimWidth);
    if (gloss > 0) {
        // The gradient spans the inner face only, from lighter at the top through the plain fill
        // at 55% to a little of the edge colour at the foot. Both mixed ends take the fill's
        // alpha, so a translucent plate stays equally translucent all the way down.
        Gradient(cairo_pattern_create_linear(0, rimWidth, 0, rimWidth + innerHeight))
            .Stop(0, Mix(fill, {1, 1, 1, fill.a}, gloss))
            .Stop(0.55, fill)
            .Stop(1, Mix(fill, {edge.r, edge.g, edge.b, fill.a}, gloss / 2))
            .Use(site.brush);
    } else {
        SetColour(site.brush, fill);
    }
    cairo_fill(site.brush);
}

// An empty frame, for what is selected.
void Frame(ShapeSite& site) {
    const double width = site.phrase.Number("width", 5);
    const double radius = Radius(site.phrase, 24, std::min(site.width, site.height));
    // A stroke lies half on each side of its path, so the path is drawn in by half the width. With
    // width 5 it runs 2.5 inside the box, and the outer side of the line touches the box without
    // being cut off. The radius shrinks by the same 2.5 to keep the outer curve as asked.
    RoundedBox(site.brush, width / 2, width / 2, site.width - width, site.height - width,
               radius - width / 2);
    SetColour(site.brush, site.Colour("fill", "white"));
    cairo_set_line_width(site.brush, width);
    cairo_stroke(site.brush);
}

// Works like Plate without the edge: the rim is a whole ellipse, and the smaller fill covers all
// of it but a band `rimwidth` wide.
void Oval(ShapeSite& site) {
    const double rimWidth = site.phrase.Number("rimwidth", 0);
    if (rimWidth > 0) {
        Ellipse(site.brush, 0, 0, site.width, site.height);
        SetColour(site.brush, site.Colour("rim", "plate.rim"));
        cairo_fill(site.brush);
    }
    Ellipse(site.brush, rimWidth, rimWidth, site.width - 2 * rimWidth, site.height - 2 * rimWidth);
    SetColour(site.brush, site.Colour("fill", "plate"));
    cairo_fill(site.brush);
}

// Signs drawn with one round pen, in a square of 100 units.
void Sign(ShapeSite& site) {
    using Strokes = std::vector<std::vector<Pair>>;
    // Each sign is a list of strokes, and each stroke a list of points with y downward. A point
    // given twice, as in "dots" or the foot of "alert", is a line without length, which cairo
    // draws as a round dot because the caps are round. The table is built once, at the first call.
    static const std::map<std::string, Strokes, std::less<>> signs = {
        {"plus", {{{50, 20}, {50, 80}}, {{20, 50}, {80, 50}}}},
        {"minus", {{{20, 50}, {80, 50}}}},
        {"cross", {{{26, 26}, {74, 74}}, {{74, 26}, {26, 74}}}},
        {"check", {{{20, 54}, {42, 75}, {80, 28}}}},
        {"left", {{{62, 20}, {32, 50}, {62, 80}}}},
        {"right", {{{38, 20}, {68, 50}, {38, 80}}}},
        {"up", {{{20, 62}, {50, 32}, {80, 62}}}},
        {"down", {{{20, 38}, {50, 68}, {80, 38}}}},
        {"arrow", {{{18, 50}, {82, 50}}, {{56, 24}, {82, 50}, {56, 76}}}},
        {"pause", {{{36, 24}, {36, 76}}, {{64, 24}, {64, 76}}}},
        {"menu", {{{20, 28}, {80, 28}}, {{20, 50}, {80, 50}}, {{20, 72}, {80, 72}}}},
        {"alert", {{{50, 18}, {50, 56}}, {{50, 80}, {50, 80}}}},
        {"info", {{{50, 20}, {50, 20}}, {{50, 44}, {50, 80}}}},
        {"dots", {{{20, 50}, {20, 50}}, {{50, 50}, {50, 50}}, {{80, 50}, {80, 50}}}},
        {"question",
         {{{30, 34}, {34, 22}, {50, 16}, {66, 22}, {70, 36}, {60, 48}, {50, 56}, {50, 62}},
          {{50, 84}, {50, 84}}}},
        {"play", {{{36, 24}, {36, 76}, {76, 50}, {36, 24}}}},
        {"back",
         {{{34, 18}, {16, 36}, {34, 54}},
          {{16, 36}, {62, 36}, {80, 48}, {80, 66}, {62, 78}, {36, 78}}}},
    };
    const std::string name = site.phrase.Word();
    const auto sign = signs.find(name);
    // An unknown sign is reported and nothing is drawn; this happens before the save, so there is
    // nothing to restore.
    if (sign == signs.end()) {
        site.phrase.Error("there is no sign \"" + name + "\"");
        return;
    }
    const double size = std::min(site.width, site.height);
    cairo_save(site.brush);
    // Centres the square on the longer side. A box of 120 by 104 gives size 104, a shift of 8 to
    // the right and a scale of 1.04.
    cairo_translate(site.brush, (site.width - size) / 2, (site.height - size) / 2);
    cairo_scale(site.brush, size / 100, size / 100);
    for (const auto& stroke : sign->second) {
        cairo_move_to(site.brush, stroke[0].x, stroke[0].y);
        // The first point is visited again, which adds nothing to a longer stroke but gives a dot
        // the line_to that it needs.
        for (const Pair& point : stroke) cairo_line_to(site.brush, point.x, point.y);
    }
    cairo_set_line_cap(site.brush, CAIRO_LINE_CAP_ROUND);
    cairo_set_line_join(site.brush, CAIRO_LINE_JOIN_ROUND);
    // The width is set under the scale, so it counts in the 100 units too: 17 becomes 8.5 in a box
    // of 50.
    cairo_set_line_width(site.brush, site.phrase.Number("width", 17));
    SetColour(site.brush, site.Colour("fill", "white"));
    // The triangle is filled as well as stroked. The preserving fill keeps the path for the
    // stroke, which rounds the corners.
    if (name == "play") cairo_fill_preserve(site.brush);
    cairo_stroke(site.brush);
    cairo_restore(site.brush);
}

// The pointer of a speech bubble, its tip at the foot.
void Tail(ShapeSite& site) {
    cairo_move_to(site.brush, 0, 0);
    // The first control point is level with the start, so the side leaves the upper edge without a
    // kink and can run on from the foot of a bubble. The second curve mirrors this one, and the
    // tip lies at 95% of the height.
    cairo_curve_to(site.brush, site.width * 0.3, 0, site.width * 0.4, site.height * 0.9,
                   site.width * 0.5, site.height * 0.95);
    cairo_curve_to(site.brush, site.width * 0.6, site.height * 0.9, site.width * 0.7, 0, site.width,
                   0);
    cairo_close_path(site.brush);
    SetColour(site.brush, site.Colour("fill", "plate"));
    cairo_fill(site.brush);
}

// A ribbon whose ends are folded back and notched.
void Ribbon(ShapeSite& site) {
    const std::string tone = site.phrase.Text("tone", "ribbon");
    const Tint fill = site.Colour("fill", tone), edge = site.Colour("edge", tone + ".edge");
    const double end = site.phrase.Number("end", 70);
    const double drop = site.phrase.Number("drop", 22);
    // The body and the tails are equally high; the tails just hang `drop` lower.
    const double body = site.height - drop;
    const double radius = site.phrase.Number("radius", 12);
    // Draws one end. `outer` is the x of its notched side, `inner` the x of the side hidden under
    // the body, and `way` is 1 or -1, pointing from outer to inner, so that the same steps serve
    // both ends.
    const auto tail = [&](double outer, double inner, double way) {
        cairo_move_to(site.brush, outer, drop);
        cairo_line_to(site.brush, inner, drop);
        cairo_line_to(site.brush, inner, site.height);
        cairo_line_to(site.brush, outer, site.height);
        // The notch goes in by 40% of `end` at half the tail's height: 28 units for an end of 70.
        cairo_line_to(site.brush, outer + way * end * 0.4, drop + body / 2);
        cairo_close_path(site.brush);
        SetColour(site.brush, Mix(fill, edge, 0.55));
        cairo_set_line_join(site.brush, CAIRO_LINE_JOIN_ROUND);
        cairo_fill(site.brush);
        // The fold, in shade.
        cairo_move_to(site.brush, inner, body);
        // The triangle links the foot of the body to the foot of the tail. With end 70 the inner
        // side is at 101.5, and 31.5 back from there is 70, just where the body begins. The
        // factors 1.45 and 0.45 must therefore change together.
        cairo_line_to(site.brush, inner - way * end * 0.45, body);
        cairo_line_to(site.brush, inner, site.height);
        cairo_close_path(site.brush);
        SetColour(site.brush, Mix(edge, {0.2, 0.05, 0.05, 1}, 0.35));
        cairo_fill(site.brush);
    };
    tail(0, end * 1.45, 1);
    tail(site.width, site.width - end * 1.45, -1);
    const double inset = end;
    // The body comes after both tails because it has to cover their inner parts.
    RoundedBox(site.brush, inset, 0, site.width - 2 * inset, body, radius);
    Gradient(cairo_pattern_create_linear(0, 0, 0, body))
        .Stop(0, Mix(fill, WHITE, 0.16))
        .Stop(0.5, fill)
        .Stop(1, Mix(fill, edge, 0.25))
        .Use(site.brush);
    cairo_fill(site.brush);
}

// A shop's awning: hanging strips with round ends, in two colours.
void Awning(ShapeSite& site) {
    // Clamping before the cast keeps the count from 1 to 64, so the division below never meets
    // zero. A fraction is cut off: 7.9 gives 7 strips.
    const int count = static_cast<int>(std::clamp(site.phrase.Number("count", 8), 1.0, 64.0));
    const Tint colours[] = {site.Colour("fill", "ribbon"), site.Colour("other", "plate")};
    const double width = site.width / count;
    for (int i = 0; i < count; ++i) {
        const Tint& colour = colours[i % 2];
        cairo_move_to(site.brush, i * width, 0);
        cairo_line_to(site.brush, (i + 1) * width, 0);
        cairo_line_to(site.brush, (i + 1) * width, site.height - width / 2);
        // The arc runs from the right side through the foot to the left, as angles grow clockwise
        // when y points down. A strip 50 wide has straight sides down to 25 above the foot, and
        // the half circle of radius 25 fills the rest.
        cairo_arc(site.brush, (i + 0.5) * width, site.height - width / 2, width / 2, 0, PI);
        cairo_close_path(site.brush);
        // Only the upper 35% is shaded, darkest at the top, and every strip has the same gradient
        // over the full height, so the shade runs level across the awning.
        Gradient(cairo_pattern_create_linear(0, 0, 0, site.height))
            .Stop(0, Mix(colour, {0.35, 0.18, 0.1, 1}, 0.22))
            .Stop(0.35, colour)
            .Stop(1, colour)
            .Use(site.brush);
        cairo_fill(site.brush);
    }
}

// Slanted stripes, for bars that fill and for event ribbons.
void Stripes(ShapeSite& site) {
    const double step = site.phrase.Number("step", 32);
    const double radius = Radius(site.phrase, 0, std::min(site.width, site.height));
    cairo_save(site.brush);
    RoundedBox(site.brush, 0, 0, site.width, site.height, radius);
    // The slanted stripes overshoot the box on purpose; the clip cuts them to its rounded outline.
    cairo_clip(site.brush);
    // A stripe leans right by 0.6 of the height on its way up, so stripes must start well left of
    // the box to fill its upper left corner. With step 32 each is 16 wide with a gap of 16.
    for (double x = -site.height; x < site.width + step; x += step) {
        cairo_move_to(site.brush, x, site.height);
        cairo_line_to(site.brush, x + step / 2, site.height);
        cairo_line_to(site.brush, x + step / 2 + site.height * 0.6, 0);
        cairo_line_to(site.brush, x + site.height * 0.6, 0);
        cairo_close_path(site.brush);
    }
    SetColour(site.brush, site.Colour("fill", "white@25"));
    cairo_fill(site.brush);
    cairo_restore(site.brush);
}

// A checked cloth: woven stripes both ways, darker where they cross.
void Gingham(ShapeSite& site) {
    const double step = site.phrase.Number("step", 20);
    const double radius = Radius(site.phrase, 0, std::min(site.width, site.height));
    cairo_save(site.brush);
    RoundedBox(site.brush, 0, 0, site.width, site.height, radius);
    cairo_clip(site.brush);
    SetColour(site.brush, site.Colour("fill", "white"));
    cairo_paint(site.brush);
    Tint stripe = site.Colour("stripe", "ribbon");
    // The stripes are made translucent so that the cloth shows through and crossings can grow
    // darker.
    stripe.a *= 0.55;
    SetColour(site.brush, stripe);
    // The middle of the cloth is the middle of a stripe.
    const auto weave = [&](double length, const auto& draw) {
        // A stripe is half a step wide, so its middle lies a quarter step after its start. For
        // length 100 and step 20 the remainder is 10 and the first start -15; then come 5, 25 and
        // 45, and the stripe from 45 to 55 has its middle at 50.
        for (double at = std::fmod(length / 2, step) - step * 1.25; at < length; at += step)
            draw(at);
    };
    weave(site.width, [&](double x) { cairo_rectangle(site.brush, x, 0, step / 2, site.height); });
    // Each direction needs its own fill. A crossing then gets two coats, about 0.8 cover from an
    // opaque stripe colour instead of 0.55; one fill for both would colour it only once.
    cairo_fill(site.brush);
    weave(site.height, [&](double y) { cairo_rectangle(site.brush, 0, y, site.width, step / 2); });
    cairo_fill(site.brush);
    cairo_restore(site.brush);
}

// Crossed threads over a prop that is not free yet.
void Web(ShapeSite& site) {
    const double step = site.phrase.Number("step", 26);
    const double radius = Radius(site.phrase, 0, std::min(site.width, site.height));
    cairo_save(site.brush);
    RoundedBox(site.brush, 0, 0, site.width, site.height, radius);
    cairo_clip(site.brush);
    SetColour(site.brush, site.Colour("veil", "white@45"));
    cairo_paint(site.brush);
    // Threads start from -height to width + height because each runs one height sideways on its
    // way down; a narrower range would leave the lower corners bare on one slant.
    for (double x = -site.height; x < site.width + site.height; x += step) {
        cairo_move_to(site.brush, x, 0);
        cairo_line_to(site.brush, x + site.height, site.height);
        cairo_move_to(site.brush, x, 0);
        cairo_line_to(site.brush, x - site.height, site.height);
    }
    SetColour(site.brush, site.Colour("fill", "white"));
    cairo_set_line_width(site.brush, site.phrase.Number("width", 3));
    // Both slants share one stroke, so a translucent thread colour does not darken at the
    // crossings, unlike the stripes of Gingham.
    cairo_stroke(site.brush);
    cairo_restore(site.brush);
}

// A treasure chest from the front, closed or open.
void Chest(ShapeSite& site) {
    const std::string tone = site.phrase.Text("tone", "board");
    const std::string metal = site.phrase.Text("metal", "sun");
    const bool isOpen = site.phrase.Switch("open");
    const Tint wood = site.Colour("fill", tone), deep = site.Colour("edge", tone + ".edge");
    // The metal's three tones come straight from the palette under the name given as `metal`, with
    // ".rim" and ".edge" added; a recipe can't set them one by one.
    const auto metalColour = [&](std::string_view part) {
        return site.palette.Colour(metal + std::string(part), site.phrase.Where(), site.report);
    };
    const Tint bright = metalColour(".rim"), gold = metalColour(""), shade = metalColour(".edge");
    cairo_t* brush = site.brush;
    cairo_save(brush);
    const double side = std::min(site.width, site.height);
    // From here on all is measured in a centred square of 100 units, as in Sign.
    cairo_translate(brush, (site.width - side) / 2, (site.height - side) / 2);
    cairo_scale(brush, side / 100, side / 100);

    const auto box = [&](double x, double y, double width, double height, double radius,
                         const Tint& top, const Tint& foot) {
        RoundedBox(brush, x, y, width, height, radius);
        Gradient(cairo_pattern_create_linear(0, y, 0, y + height))
            .Stop(0, top)
            .Stop(1, foot)
            .Use(brush);
        cairo_fill(brush);
    };
    // The top of the lid. Closed, it spans 16 to 50 and overlaps the body, which starts at 46;
    // open, it spans -2 to 24 and leaves room for the treasure below.
    const double lid = isOpen ? -2 : 16;
    if (isOpen) {
        const Tint dark = Mix(deep, {0.2, 0.1, 0.05, 1}, 0.6);
        // The dark inside and the treasure come first, since the body drawn later hides everything
        // from 46 down and makes the heap seem to lie within.
        box(8, 24, 84, 36, 6, dark, dark);
        Ellipse(brush, 16, 34, 68, 24);
        SetColour(brush, gold);
        cairo_fill(brush);
        Ellipse(brush, 24, 32, 44, 16);
        SetColour(brush, bright);
        cairo_fill(brush);
        // A front of the treasure's own colour needs an edge.
        if (tone == metal) box(8, 43.5, 84, 20, 9, dark, dark);
    }
    // The body with its bands, then the rounded lid.
    box(8, 46, 84, 44, 9, wood, Mix(wood, deep, 0.7));
    // Bands at 18 and 70, each 12 wide, end at 30 and 82 and so lie evenly about the middle at 50.
    // The lid repeats the same places so that the bands line up.
    for (double x : {18.0, 70.0}) box(x, 46, 12, 44, 2, gold, shade);
    box(6, 84, 88, 9, 4, gold, shade);
    box(5, lid, 90, isOpen ? 26 : 34, isOpen ? 12 : 17, Mix(wood, WHITE, 0.22),
        Mix(wood, deep, 0.25));
    for (double x : {18.0, 70.0}) box(x, lid, 12, isOpen ? 26 : 34, 3, bright, gold);
    box(3, lid + (isOpen ? 20 : 28), 94, 10, 5, bright, shade);
    if (!isOpen) {
        // The lock spans 40 to 67, over the lid's lower bar as well as the body, so it has to be
        // drawn after both.
        box(39, 40, 22, 27, 7, bright, shade);
        Ellipse(brush, 46, 47, 8, 8);
        SetColour(brush, Mix(deep, {0.2, 0.1, 0.05, 1}, 0.6));
        cairo_fill(brush);
        // The slot is 3.6 wide from 48.2, which centres it on 50, and it starts inside the round
        // hole so that the two merge.
        box(48.2, 52, 3.6, 8, 1.5, deep, deep);
    }
    cairo_restore(brush);
}

// Turns the phrase's options into a Lettering and leaves the drawing to DrawLettering, centred on
// the box. Unless `letters` says otherwise the size is 60% of the height, so a box 100 high gets
// letters of 60.
void Words(ShapeSite& site) {
    Lettering words;
    words.text = site.phrase.Text("say");
    words.size = site.phrase.Number("letters", site.height * 0.6);
    words.fill = site.Colour("fill", "white");
    words.outline = site.Colour("outline", "dark");
    words.outlineWidth = site.phrase.Number("outlinewidth", 0);
    words.edge = site.Colour("edge", "dark.edge");
    words.depth = site.phrase.Number("depth", 0);
    words.bend = site.phrase.Number("bend", 0);
    DrawLettering(site.brush, site.font, words, site.width / 2, site.height / 2);
}

}  // namespace content
