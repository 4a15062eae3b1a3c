/*
 * Paints a sprite's recipe into a drawing. Paint has PaintLayers build the canvas; that calls
 * PaintLayer for each layer, which places the brush and hands over to PaintIcon, PaintPart or
 * DrawShape. PaintPart calls Paint again for a sprite within a sprite, with `depth` counting the
 * nesting. Recipes measure in layout units and drawings in pixels, with `scale` between them, so
 * effects that work on whole drawings must multiply by it themselves.
 */
#include <algorithm>
#include <cctype>
#include <cmath>
#include <numbers>
#include <optional>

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
            // Empty pixels stay as they are, which also keeps the division by alpha below from
            // meeting zero.
            if (pixel >> 24 == 0) continue;
            const double alpha = (pixel >> 24) / 255.0;
            const double r = (pixel >> 16 & 255) / 255.0, g = (pixel >> 8 & 255) / 255.0,
                         b = (pixel & 255) / 255.0;
            // Light stays light and dark stays dark. Icons are bright, so the pure tint lies high.
            constexpr double PURE = 0.7;
            // Colours are stored multiplied by alpha, so the lightness is divided by it to judge
            // the colour itself and not how faint the pixel is.
            const double light = (0.3 * r + 0.59 * g + 0.11 * b) / alpha;
            const auto channel = [&](double own, double to) {
                const double painted =
                    light < PURE ? to * light / PURE : to + (1 - to) * (light - PURE) / (1 - PURE);
                const double mixed = own + (painted * alpha - own) * part;
                // No channel may exceed alpha in this format, so the clamp ends there and not at
                // 1.
                return static_cast<std::uint32_t>(std::clamp(mixed, 0.0, alpha) * 255 + 0.5);
            };
            row[x] = (pixel & 0xFF000000) | channel(r, tint.r) << 16 | channel(g, tint.g) << 8 |
                     channel(b, tint.b);
        }
    }
    // The pixels were written without cairo, which has to learn of it before it draws from this
    // surface again.
    drawing.Changed();
}

// An empty drawing in the sprite's size in pixels. 120 units at scale 1.5 give 180; a side that
// rounds to zero still gets one pixel.
Drawing Canvas(const SpriteRecipe& sprite) {
    const auto pixels = [&](int units) {
        return std::max(1, static_cast<int>(std::lround(units * sprite.scale)));
    };
    return Drawing(pixels(sprite.width), pixels(sprite.height));
}

// Lays a whole drawing over another of the same scale. The shift down is rounded to whole pixels
// so that the picture is not smeared between two rows.
void Put(const Drawing& drawing, const Drawing& onto, double down = 0, double alpha = 1) {
    Brush brush(onto);
    cairo_set_source_surface(brush, drawing.Surface(), 0, std::round(down));
    cairo_paint_with_alpha(brush, alpha);
}

// Applied when the finished outline is put down, not inside Outline: the copies there overlap, and
// translucent ones would add up unevenly.
constexpr double OUTLINE_ALPHA = 0.72;
constexpr double RELIEF_STRENGTH = 0.55;

// The drawing's silhouette in one colour, grown by `width` pixels to all sides.
Drawing Outline(const Drawing& drawing, double width, const Tint& colour) {
    constexpr int DIRECTIONS = 12;
    const Drawing grown(drawing.Width(), drawing.Height());
    Brush brush(grown);
    cairo_set_source_rgb(brush, colour.r, colour.g, colour.b);
    // Stamps the silhouette twelve times, 30 degrees apart on a circle of radius `width`. Only the
    // alpha of the drawing counts, as it serves as a mask. The layer itself is later put on top,
    // so just the ring around it is seen.
    for (int i = 0; i < DIRECTIONS; ++i) {
        const double angle = 2 * std::numbers::pi * i / DIRECTIONS;
        cairo_mask_surface(brush, drawing.Surface(), width * std::cos(angle),
                           width * std::sin(angle));
    }
    return grown;
}

// "BreadMaker_3" gives "BM3", "Bread_3" gives "Br3".
std::string Initials(const std::string& name) {
    std::string initials;
    bool begins = true;
    for (unsigned char c : name) {
        // Takes capitals, digits and the first letter of each word, so "high-voltage" gives "HV".
        if (std::isupper(c) || std::isdigit(c) || (begins && std::isalpha(c))) {
            initials += static_cast<char>(std::toupper(c));
        }
        begins = !std::isalnum(c);
    }
    const auto letters =
        std::ranges::count_if(initials, [](unsigned char c) { return std::isalpha(c); });
    // A lone letter says little, so the name's second letter joins it: "B3" from "Bread_3" becomes
    // "Br3".
    if (letters == 1 && name.size() > 1 && std::isalpha(static_cast<unsigned char>(name[1]))) {
        initials.insert(1, 1, name[1]);
    }
    return initials.substr(0, 4);
}

// "BreadMaker_3" is level "3" of the chain "BreadMaker".
struct Link {
    std::string chain, level;
};
// Only a capital at the start and nothing but digits after the first bar make a link.
// "Normal_Logo", "bread_3" and "Bread_" are none. An empty name has no bar and is turned away
// before its first letter is read.
std::optional<Link> AsLink(const std::string& name) {
    const auto bar = name.find('_');
    if (bar == name.npos || bar + 1 == name.size() ||
        !std::isupper(static_cast<unsigned char>(name[0])) ||
        name.find_first_not_of("0123456789", bar + 1) != name.npos)
        return std::nullopt;
    return Link{name.substr(0, bar), name.substr(bar + 1)};
}

// One of 36 soft colours around the wheel.
Tint ColourOf(const std::string& name) {
    unsigned sum = 0;
    // Unsigned overflow wraps around, so a long name is no trouble and the same name has the same
    // colour in every run.
    for (unsigned char c : name) sum = sum * 67 + c;
    const auto channel = [&](int third) {
        // The remainder picks one of 36 steps of 10 degrees, and the three channels lie 120
        // degrees apart. Each stays between 0.55 and 0.97, which keeps the colour soft.
        return 0.76 + 0.21 * std::cos(2 * std::numbers::pi * (sum % 36 / 36.0 + third / 3.0));
    };
    return {channel(0), channel(1), channel(2), 1};
}

// What stands for an icon that cannot be drawn: a soft plate in a colour of its own. A chain has
// one colour, and its links bear their level and the chain's name, so that the board can be played.
void PaintPlaceholder(cairo_t* brush, const std::filesystem::path& font, const std::string& name,
                      double width, double height) {
    const std::optional<Link> link = AsLink(name);
    // Links take the chain's colour unmixed; other names are drawn 70% toward a dull beige, so
    // that chains stand out.
    const Tint colour =
        link ? ColourOf(link->chain) : Mix(ColourOf(name), {0.8, 0.74, 0.66, 1}, 0.7);
    const double side = std::min(width, height) * 0.84;
    const double x = (width - side) / 2, y = (height - side) / 2, radius = side * 0.28;
    // Without a new sub-path the first arc would be joined by a line to any point left on the
    // brush.
    cairo_new_sub_path(brush);
    for (int corner = 0; corner < 4; ++corner) {
        // The corners go clockwise from the upper right, each arc a quarter turn from where the
        // last one ended; cairo adds the straight sides between them.
        const bool right = corner == 0 || corner == 1, low = corner == 1 || corner == 2;
        cairo_arc(brush, x + (right ? side - radius : radius), y + (low ? side - radius : radius),
                  radius, (corner - 1) * std::numbers::pi / 2, corner * std::numbers::pi / 2);
    }
    cairo_close_path(brush);
    cairo_set_source_rgb(brush, colour.r, colour.g, colour.b);
    cairo_fill(brush);
    // `size` and `down` are parts of the plate's side, so the text grows with the plate.
    const auto write = [&](const std::string& text, double size, double down) {
        const Lettering words{text, side * size, Mix(colour, {0.2, 0.1, 0.05, 1}, 0.85)};
        DrawLettering(brush, font, words, width / 2, height / 2 + side * down);
    };
    if (link) {
        write(link->level, 0.56, -0.13);
        // Long names get smaller letters to stay on the plate: "Bread" is held at 0.27, while the
        // ten letters of "BreadMaker" get 0.145. A chain has at least one letter, as AsLink
        // demands a capital.
        write(link->chain, std::min(0.27, 1.45 / static_cast<double>(link->chain.size())), 0.26);
    } else {
        const std::string initials = Initials(name);
        write(initials, initials.size() > 2 ? 0.34 : 0.46, 0);
    }
}

}  // namespace

void Studio::PaintIcon(const SpriteRecipe& sprite, Phrase& phrase, const std::string& icon,
                       cairo_t* brush, const Pair& size) const {
    const double side = std::min(size.x, size.y);
    if (icons.Has(icon)) {
        cairo_translate(brush, (size.x - side) / 2, (size.y - side) / 2);
        icons.Draw(icon, brush, side);
        return;
    }
    // A missing icon is an error only when the icon package is there; without it every icon would
    // be reported. In both cases something is still drawn below.
    if (icons.IsInstalled()) {
        const std::string similar = icons.Similar(icon);
        phrase.Error("no icon is called \"" + icon + "\"" +
                     (similar.empty() ? "" : "; there are " + similar));
    }
    // We have shapes of our own for these two.
    if (icon == "star" || icon == "cloud") {
        Report unheard;  // the recipe did not ask for the shape's colours
        unheard.Silence();
        ShapeSite site{brush, size.x, size.y, phrase, palette, font, unheard};
        DrawShape(icon, site);
        return;
    }
    // The placeholder bears the sprite's name, not the icon's, so that links of a chain show their
    // level.
    PaintPlaceholder(brush, font, sprite.name, size.x, size.y);
}

// Measures where a layer's picture has something to see, in parts of its box.
Studio::Extent Studio::MeasureSeen(const std::string& name, const SpriteRecipe* part) const {
    // The result is in parts of the box, so a small trial picture is enough, whatever size the
    // layer will have.
    constexpr int SIDE = 96;
    constexpr std::uint32_t FAINT = 60;
    Drawing drawing;
    if (part) {
        SpriteRecipe plain = *part;
        // The longer side becomes 96 pixels: a part of 192 by 96 is painted at scale 0.5. Shadow
        // and outline are left out so that they don't count as something to see.
        plain.scale = double(SIDE) / std::max(part->width, part->height);
        plain.shadow = plain.outline = 0;
        drawing = Paint(plain);
    } else if (icons.Has(name)) {
        drawing = Drawing(SIDE, SIDE);
        icons.Draw(name, Brush(drawing), SIDE);
    } else {
        return {};
    }
    int left = drawing.Width(), right = 0, top = drawing.Height(), bottom = 0;
    for (int y = 0; y < drawing.Height(); ++y) {
        const std::uint32_t* row = drawing.Row(y);
        for (int x = 0; x < drawing.Width(); ++x) {
            if (row[x] >> 24 < FAINT) continue;
            // Right and bottom lie one past the last pixel seen, so that right minus left is the
            // true width.
            left = std::min(left, x), right = std::max(right, x + 1);
            top = std::min(top, y), bottom = std::max(bottom, y + 1);
        }
    }
    // When nothing is strong enough to count, the whole box is given, which spares PaintLayer a
    // division by zero or less.
    if (left >= right) return {};
    const double width = drawing.Width(), height = drawing.Height();
    return {left / width, right / width, top / height, bottom / height};
}

// Paints one layer, filtered as it asks, over what is there.
void Studio::PaintLayer(const SpriteRecipe& sprite, const std::string& layer,
                        const Drawing& onto) const {
    Phrase phrase(sprite.place, layer, report);
    const std::string kind = phrase.Word();
    const bool isBadge = kind == "badge";
    // Only these three kinds are followed by a name. It stays empty for a shape, and the tests on
    // it further down rely on that.
    const std::string name = kind == "icon" || kind == "sprite" || isBadge ? phrase.Word() : "";
    const SpriteRecipe* part = kind == "sprite" ? FindSprite(book, name) : nullptr;

    const Pair whole{double(sprite.width), double(sprite.height)};
    const double badgeSide = std::min(whole.x, whole.y) * 0.4;
    Pair ownSize = isBadge ? Pair{badgeSide, badgeSide} : whole;
    if (part) {  // as large as it is elsewhere, when it has the room
        // A part is shrunk to fit but never enlarged: 200 by 100 in a sprite of 100 by 100 becomes
        // 100 by 50.
        const double fit = std::min({1.0, whole.x / part->width, whole.y / part->height});
        ownSize = {part->width * fit, part->height * fit};
    }
    Pair size = phrase.Two("size", ownSize, whole);
    // Places count from the middle with y upward, so the lower right corner has a negative y. The
    // shadow's reach lifts the badge to leave room beneath it. In a sprite of 144 with shadow 5
    // the badge is 57.6 wide and sits at 43.2, -38.2.
    const Pair corner{(whole.x - size.x) / 2, -(whole.y - size.y) / 2 + sprite.shadow};
    Pair at = phrase.Two("at", isBadge ? corner : Pair{}, whole);
    if (!name.empty() && phrase.Has("stand")) {
        // What one sees of it is as large as asked, and stands there, whatever margins it has.
        const Extent seen = MeasureSeen(name, part);
        // If the picture is seen from 0.1 to 0.9 across and from 0.2 to 0.7 down, the larger
        // extent is 0.8 and the box grows by 1.25, so that the seen part has the size asked for.
        const double grow = 1 / std::max(seen.right - seen.left, seen.bottom - seen.top);
        size = {size.x * grow, size.y * grow};
        const bool isInMiddle = phrase.Text("stand") == "middle";
        const double foot = isInMiddle ? 0 : phrase.Number("stand", 0);
        const double lowest = isInMiddle ? (seen.top + seen.bottom) / 2 : seen.bottom;
        // These shifts need the size already grown. In the same example a box of 125 is lifted by
        // (0.7 - 0.5) * 125 = 25, which puts the lowest seen row exactly on `foot`.
        at.x += (0.5 - (seen.left + seen.right) / 2) * size.x;
        at.y += foot + (lowest - 0.5) * size.y;
    }
    const double turn = phrase.Number("turn", 0);
    const double alpha = phrase.Length("alpha", 1, 1);
    const int blur = static_cast<int>(phrase.Number("blur", 0) * sprite.scale);
    const bool isTinted = phrase.Has("tint"), isGrey = phrase.Switch("grey");

    const bool isFiltered = alpha < 1 || blur > 0 || isTinted || isGrey;
    // Filters must touch this layer alone, so it gets a canvas of its own. Otherwise `own` stands
    // for `onto` itself, and the layer is painted straight onto what is there.
    Drawing own = isFiltered ? Canvas(sprite) : onto;
    {
        Brush brush(own);
        cairo_scale(brush, sprite.scale, sprite.scale);
        // Cairo applies these steps to the shape in reverse: it is centred on the origin,
        // mirrored, turned, moved to its place and only then scaled to pixels. In another order it
        // would turn about a corner. The signs of at.y and `turn` flip because cairo's y points
        // down; a positive turn goes against the clock.
        cairo_translate(brush, whole.x / 2 + at.x, whole.y / 2 - at.y);
        cairo_rotate(brush, -turn * std::numbers::pi / 180);
        if (phrase.Switch("mirror")) cairo_scale(brush, -1, 1);
        cairo_translate(brush, -size.x / 2, -size.y / 2);
        ShapeSite site{brush, size.x, size.y, phrase, palette, font, report};
        if (kind == "sprite") {
            PaintPart(sprite, phrase, name, brush, size);
        } else if (!name.empty()) {
            PaintIcon(sprite, phrase, name, brush, size);
        } else if (!DrawShape(kind, site)) {
            phrase.Error("there is no shape \"" + kind + "\"");
            // Leaves before Finish and before a filtered canvas is put down, so an unknown shape
            // adds nothing to the picture.
            return;
        }
    }
    if (blur > 0) own = Blurred(own, blur);
    if (isTinted) {
        const Tint tint = palette.Colour(phrase.Text("tint"), phrase.Where(), report);
        // The tint's own alpha says how far it replaces the layer's colours.
        Tinge(own, tint, tint.a);
    }
    if (isGrey) Tinge(own, {0.5, 0.5, 0.5, 1}, 1);
    // Shapes read their options while they draw, so the phrase can be finished only after that.
    phrase.Finish();
    if (isFiltered) Put(own, onto, 0, alpha);
}

// Draws a sprite of another recipe as a part of this one, at this one's sharpness.
void Studio::PaintPart(const SpriteRecipe& sprite, Phrase& phrase, const std::string& address,
                       cairo_t* brush, const Pair& size) const {
    const SpriteRecipe* part = FindSprite(book, address);
    // Nesting deeper than 8 is taken for a sprite that contains itself.
    if (!part || sprite.depth > 8) {
        phrase.Error(part ? "\"" + sprite.name + "\" is a part of itself"
                          : "there is no sprite \"" + address + "\"");
        return;
    }
    SpriteRecipe fitted = *part;
    const double factor = std::min(size.x / part->width, size.y / part->height);
    // The part is painted anew at the pixel size it will have here, not scaled as a picture, so it
    // stays sharp.
    fitted.scale = sprite.scale * factor;
    fitted.depth = sprite.depth + 1;
    const Drawing drawing = Paint(fitted);
    cairo_translate(brush, (size.x - part->width * factor) / 2,
                    (size.y - part->height * factor) / 2);
    // The drawing is already in pixels, so the brush's scale is undone. At scale 2 a part of 100
    // units fitted into 50 is 100 pixels wide and must land on just those 100.
    cairo_scale(brush, 1 / sprite.scale, 1 / sprite.scale);
    cairo_set_source_surface(brush, drawing.Surface(), 0, 0);
    cairo_paint(brush);
}

Drawing Studio::Paint(const SpriteRecipe& sprite) const {
    const Drawing drawn =
        Blurred(PaintLayers(sprite), static_cast<int>(sprite.blur * sprite.scale));
    // The layers are painted even when the result is dropped for a plate, so faults in the recipe
    // still come to light without the icons.
    if (icons.IsInstalled() || !AsLink(sprite.name)) return drawn;
    // A heap of plates, one for each icon, could not be read.
    const Drawing plate = Canvas(sprite);
    // This brush has no scale, hence the size in pixels.
    PaintPlaceholder(Brush(plate), font, sprite.name, plate.Width(), plate.Height());
    return plate;
}

Drawing Studio::PaintLayers(const SpriteRecipe& sprite) const {
    const Drawing whole = Canvas(sprite);
    // Without shadow, outline or relief the layers need not be kept apart and go straight onto one
    // canvas.
    if (sprite.shadow <= 0 && sprite.outline <= 0 && sprite.relief <= 0) {
        for (const std::string& layer : sprite.layers) PaintLayer(sprite, layer, whole);
        return whole;
    }
    const Drawing solid = Canvas(sprite);   // what casts the shadow
    const Drawing behind = Canvas(sprite);  // the outline of its shapes
    const Tint dark = palette.Colour("shadow", sprite.place, report);
    for (const std::string& layer : sprite.layers) {
        const Drawing own = Canvas(sprite);
        PaintLayer(sprite, layer, own);
        // Light has neither shadow nor outline, and other sprites bring theirs along.
        const std::string kind = layer.substr(0, layer.find(' '));
        const bool isSolid = !IsLight(kind) && kind != "sprite";
        const bool isIcon = kind == "icon" || kind == "badge";  // these are painted with volume
        if (isSolid && !isIcon && sprite.relief > 0) {
            // Relief comes before the layer is copied anywhere, and icons go without it.
            Emboss(own, static_cast<int>(sprite.relief * sprite.scale), RELIEF_STRENGTH);
        }
        // An icon is outlined against what lies behind it; shapes together make one thing.
        if (isSolid && sprite.outline > 0) {
            const Drawing line = Outline(own, sprite.outline * sprite.scale, dark);
            // An icon's line goes over the layers beneath it at once. The lines of shapes gather
            // in `behind`, which ends up under all layers, so no line runs between two shapes that
            // touch.
            Put(line, isIcon ? whole : behind, 0, OUTLINE_ALPHA);
        }
        Put(own, whole);
        if (isSolid) Put(own, solid);
    }
    const double reach = sprite.shadow * sprite.scale;
    const Drawing shaded = Canvas(sprite);
    if (reach > 0) {
        // The shadow falls by 0.8 of its reach: with shadow 5 at scale 2 it reaches 10 pixels and
        // lies 8 lower.
        Put(Shadow(solid, static_cast<int>(reach), dark.r, dark.g, dark.b, 0.4), shaded,
            reach * 0.8);
    }
    // The shadow is already at the bottom; the outlines of shapes come next and the layers last.
    Put(behind, shaded);
    Put(whole, shaded);
    return shaded;
}

}  // namespace content
