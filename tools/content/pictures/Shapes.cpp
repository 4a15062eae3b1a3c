#include "Shapes.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <map>
#include <numbers>

namespace content {

Tint ShapeSite::Colour(std::string_view option, std::string_view otherwise) const {
    return palette.Colour(phrase.Text(option, otherwise), phrase.Where(), report);
}

namespace {

constexpr double PI = std::numbers::pi;
constexpr Tint WHITE{1, 1, 1, 1};

void SetColour(cairo_t* brush, const Tint& tint) {
    cairo_set_source_rgba(brush, tint.r, tint.g, tint.b, tint.a);
}

void RoundedBox(cairo_t* brush, double x, double y, double width, double height, double radius) {
    radius = std::clamp(radius, 0.0, std::min(width, height) / 2);
    cairo_new_sub_path(brush);
    cairo_arc(brush, x + width - radius, y + radius, radius, -PI / 2, 0);
    cairo_arc(brush, x + width - radius, y + height - radius, radius, 0, PI / 2);
    cairo_arc(brush, x + radius, y + height - radius, radius, PI / 2, PI);
    cairo_arc(brush, x + radius, y + radius, radius, PI, PI * 1.5);
    cairo_close_path(brush);
}

void Ellipse(cairo_t* brush, double x, double y, double width, double height) {
    cairo_save(brush);
    cairo_translate(brush, x + width / 2, y + height / 2);
    cairo_scale(brush, width / 2, height / 2);
    cairo_new_sub_path(brush);
    cairo_arc(brush, 0, 0, 1, 0, 2 * PI);
    cairo_restore(brush);
}

class Gradient {
public:
    explicit Gradient(cairo_pattern_t* pattern) : pattern(pattern) {}
    ~Gradient() { cairo_pattern_destroy(pattern); }
    Gradient& Stop(double at, const Tint& tint) {
        cairo_pattern_add_color_stop_rgba(pattern, at, tint.r, tint.g, tint.b, tint.a);
        return *this;
    }
    void Use(cairo_t* brush) { cairo_set_source(brush, pattern); }

private:
    cairo_pattern_t* pattern;
};

double Radius(Phrase& phrase, double otherwise, double shortSide) {
    if (phrase.Text("radius") == "round") return shortSide / 2;
    return phrase.Length("radius", otherwise, shortSide);
}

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
    const double face = site.height - depth;
    const double radius = Radius(phrase, 34, std::min(site.width, face));

    if (depth > 0) {
        RoundedBox(site.brush, 0, depth, site.width, face, radius);
        SetColour(site.brush, edge);
        cairo_fill(site.brush);
    }
    if (rimWidth > 0) {
        RoundedBox(site.brush, 0, 0, site.width, face, radius);
        SetColour(site.brush, rim);
        cairo_fill(site.brush);
    }
    const double innerWidth = site.width - 2 * rimWidth, innerHeight = face - 2 * rimWidth;
    RoundedBox(site.brush, rimWidth, rimWidth, innerWidth, innerHeight, radius - rimWidth);
    if (gloss > 0) {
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
    RoundedBox(site.brush, width / 2, width / 2, site.width - width, site.height - width,
               radius - width / 2);
    SetColour(site.brush, site.Colour("fill", "white"));
    cairo_set_line_width(site.brush, width);
    cairo_stroke(site.brush);
}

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
        {"question", {{{30, 34}, {34, 22}, {50, 16}, {66, 22}, {70, 36}, {60, 48}, {50, 56}, {50, 62}},
                      {{50, 84}, {50, 84}}}},
        {"play", {{{36, 24}, {36, 76}, {76, 50}, {36, 24}}}},
        {"back", {{{34, 18}, {16, 36}, {34, 54}}, {{16, 36}, {62, 36}, {80, 48}, {80, 66}, {62, 78},
                  {36, 78}}}},
    };
    const std::string name = site.phrase.Word();
    const auto sign = signs.find(name);
    if (sign == signs.end()) {
        site.phrase.Error("there is no sign \"" + name + "\"");
        return;
    }
    const double size = std::min(site.width, site.height);
    cairo_save(site.brush);
    cairo_translate(site.brush, (site.width - size) / 2, (site.height - size) / 2);
    cairo_scale(site.brush, size / 100, size / 100);
    for (const auto& stroke : sign->second) {
        cairo_move_to(site.brush, stroke[0].x, stroke[0].y);
        for (const Pair& point : stroke) cairo_line_to(site.brush, point.x, point.y);
    }
    cairo_set_line_cap(site.brush, CAIRO_LINE_CAP_ROUND);
    cairo_set_line_join(site.brush, CAIRO_LINE_JOIN_ROUND);
    cairo_set_line_width(site.brush, site.phrase.Number("width", 17));
    SetColour(site.brush, site.Colour("fill", "white"));
    if (name == "play") cairo_fill_preserve(site.brush);
    cairo_stroke(site.brush);
    cairo_restore(site.brush);
}

void Star(ShapeSite& site) {
    const int points = static_cast<int>(std::clamp(site.phrase.Number("points", 5), 3.0, 64.0));
    const double inner = site.phrase.Length("inner", 0.5, 1);
    const double soft = site.phrase.Number("soft", 8);
    const double centreX = site.width / 2, centreY = site.height / 2;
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
        const auto near = [&](double value, double middle) { return middle + (value - middle) * pinch; };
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
    half.a *= 0.4;
    none.a = 0;
    cairo_save(site.brush);
    cairo_scale(site.brush, site.width / 2, site.height / 2);
    Gradient(cairo_pattern_create_radial(1, 1, 0, 1, 1, 1))
        .Stop(core, tint)
        .Stop(core + (1 - core) * 0.45, half)
        .Stop(1, none)
        .Use(site.brush);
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
        const double angle = 2 * PI * i / count, half = PI / count / 2 * 1.1;
        cairo_move_to(site.brush, 0, 0);
        cairo_arc(site.brush, 0, 0, reach, angle - half, angle + half);
        cairo_close_path(site.brush);
    }
    Gradient(cairo_pattern_create_radial(0, 0, 0, 0, 0, reach))
        .Stop(0, tint)
        .Stop(0.35, tint)
        .Stop(1, none)
        .Use(site.brush);
    cairo_fill(site.brush);
    cairo_restore(site.brush);
}

// Colours running from the top to the foot: "colours=sky,sky-low,meadow".
void Fade(ShapeSite& site) {
    const std::string names = site.phrase.Text("colours", "sky,sky-low");
    const double radius = Radius(site.phrase, 0, std::min(site.width, site.height));
    const auto colours = Split(names, ',');
    Gradient gradient(cairo_pattern_create_linear(0, 0, 0, site.height));
    for (std::size_t i = 0; i < colours.size(); ++i) {
        const double at = colours.size() > 1 ? double(i) / double(colours.size() - 1) : 0;
        gradient.Stop(at, site.palette.Colour(colours[i], site.phrase.Where(), site.report));
    }
    gradient.Use(site.brush);
    RoundedBox(site.brush, 0, 0, site.width, site.height, radius);
    cairo_fill(site.brush);
}

// A long soft hill that fills its box; `top` says where its summit is (0 left, 1 right).
void Hill(ShapeSite& site) {
    const double top = site.phrase.Length("top", 0.5, 1) * site.width;
    const double foot = site.phrase.Length("foot", 0.6, 1) * site.height;
    cairo_move_to(site.brush, 0, site.height);
    cairo_line_to(site.brush, 0, foot);
    cairo_curve_to(site.brush, top * 0.4, foot * 0.35, top * 0.7, 0, top, 0);
    cairo_curve_to(site.brush, top + (site.width - top) * 0.3, 0, top + (site.width - top) * 0.6,
                   foot * 0.35, site.width, foot);
    cairo_line_to(site.brush, site.width, site.height);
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
    static constexpr double puffs[][3] = {  // middle and radius, as parts of width and height
        {0.20, 0.68, 0.30}, {0.42, 0.42, 0.42}, {0.66, 0.52, 0.36}, {0.84, 0.72, 0.26}};
    const Tint fill = site.Colour("fill", "white");
    cairo_push_group(site.brush);
    SetColour(site.brush, {fill.r, fill.g, fill.b, 1});
    for (const auto& [x, y, radius] : puffs) {
        cairo_new_sub_path(site.brush);
        cairo_arc(site.brush, x * site.width, y * site.height,
                  std::min(radius * site.height, x * site.width), 0, 2 * PI);
        cairo_fill(site.brush);
    }
    RoundedBox(site.brush, site.width * 0.06, site.height * 0.6, site.width * 0.88, site.height * 0.4,
               site.height * 0.2);
    cairo_fill(site.brush);
    cairo_pop_group_to_source(site.brush);
    cairo_paint_with_alpha(site.brush, fill.a);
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
    for (double x = -site.height; x < site.width + site.height; x += step) {
        cairo_move_to(site.brush, x, 0);
        cairo_line_to(site.brush, x + site.height, site.height);
        cairo_move_to(site.brush, x, 0);
        cairo_line_to(site.brush, x - site.height, site.height);
    }
    SetColour(site.brush, site.Colour("fill", "white"));
    cairo_set_line_width(site.brush, site.phrase.Number("width", 3));
    cairo_stroke(site.brush);
    cairo_restore(site.brush);
}

// Slanted stripes, for bars that fill and for event ribbons.
void Stripes(ShapeSite& site) {
    const double step = site.phrase.Number("step", 32);
    const double radius = Radius(site.phrase, 0, std::min(site.width, site.height));
    cairo_save(site.brush);
    RoundedBox(site.brush, 0, 0, site.width, site.height, radius);
    cairo_clip(site.brush);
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

// A shop's awning: hanging strips with round ends, in two colours.
void Awning(ShapeSite& site) {
    const int count = static_cast<int>(std::clamp(site.phrase.Number("count", 8), 1.0, 64.0));
    const Tint colours[] = {site.Colour("fill", "ribbon"), site.Colour("other", "plate")};
    const double width = site.width / count;
    for (int i = 0; i < count; ++i) {
        const Tint& colour = colours[i % 2];
        cairo_move_to(site.brush, i * width, 0);
        cairo_line_to(site.brush, (i + 1) * width, 0);
        cairo_line_to(site.brush, (i + 1) * width, site.height - width / 2);
        cairo_arc(site.brush, (i + 0.5) * width, site.height - width / 2, width / 2, 0, PI);
        cairo_close_path(site.brush);
        Gradient(cairo_pattern_create_linear(0, 0, 0, site.height))
            .Stop(0, Mix(colour, {0.35, 0.18, 0.1, 1}, 0.22))
            .Stop(0.35, colour)
            .Stop(1, colour)
            .Use(site.brush);
        cairo_fill(site.brush);
    }
}

// A ribbon whose ends are folded back and notched.
void Ribbon(ShapeSite& site) {
    const std::string tone = site.phrase.Text("tone", "ribbon");
    const Tint fill = site.Colour("fill", tone), edge = site.Colour("edge", tone + ".edge");
    const double end = site.phrase.Number("end", 70);
    const double drop = site.phrase.Number("drop", 22);
    const double body = site.height - drop;
    const double radius = site.phrase.Number("radius", 12);
    const auto tail = [&](double outer, double inner, double way) {
        cairo_move_to(site.brush, outer, drop);
        cairo_line_to(site.brush, inner, drop);
        cairo_line_to(site.brush, inner, site.height);
        cairo_line_to(site.brush, outer, site.height);
        cairo_line_to(site.brush, outer + way * end * 0.4, drop + body / 2);
        cairo_close_path(site.brush);
        SetColour(site.brush, Mix(fill, edge, 0.55));
        cairo_set_line_join(site.brush, CAIRO_LINE_JOIN_ROUND);
        cairo_fill(site.brush);
        // The fold, in shade.
        cairo_move_to(site.brush, inner, body);
        cairo_line_to(site.brush, inner - way * end * 0.45, body);
        cairo_line_to(site.brush, inner, site.height);
        cairo_close_path(site.brush);
        SetColour(site.brush, Mix(edge, {0.2, 0.05, 0.05, 1}, 0.35));
        cairo_fill(site.brush);
    };
    tail(0, end * 1.45, 1);
    tail(site.width, site.width - end * 1.45, -1);
    const double inset = end;
    RoundedBox(site.brush, inset, 0, site.width - 2 * inset, body, radius);
    Gradient(cairo_pattern_create_linear(0, 0, 0, body))
        .Stop(0, Mix(fill, WHITE, 0.16))
        .Stop(0.5, fill)
        .Stop(1, Mix(fill, edge, 0.25))
        .Use(site.brush);
    cairo_fill(site.brush);
}

// The pointer of a speech bubble, its tip at the foot.
void Tail(ShapeSite& site) {
    cairo_move_to(site.brush, 0, 0);
    cairo_curve_to(site.brush, site.width * 0.3, 0, site.width * 0.4, site.height * 0.9,
                   site.width * 0.5, site.height * 0.95);
    cairo_curve_to(site.brush, site.width * 0.6, site.height * 0.9, site.width * 0.7, 0, site.width,
                   0);
    cairo_close_path(site.brush);
    SetColour(site.brush, site.Colour("fill", "plate"));
    cairo_fill(site.brush);
}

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

using DrawFunction = void (*)(ShapeSite&);
const std::map<std::string, DrawFunction, std::less<>> SHAPES = {
    {"plate", Plate},     {"frame", Frame},   {"oval", Oval},     {"sign", Sign},
    {"star", Star},       {"spark", Spark},   {"glow", Glow},     {"rays", Rays},
    {"fade", Fade},       {"hill", Hill},     {"cloud", Cloud},   {"web", Web},
    {"stripes", Stripes}, {"awning", Awning}, {"ribbon", Ribbon}, {"tail", Tail},
    {"words", Words},
};

}  // namespace

bool DrawShape(std::string_view name, ShapeSite& site) {
    const auto shape = SHAPES.find(name);
    if (shape == SHAPES.end()) return false;
    shape->second(site);
    return true;
}

}  // namespace content
