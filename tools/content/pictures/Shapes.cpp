/*
 * Finds the function that draws a shape by the name used in recipes. The functions are declared
 * here by hand and tied to their names in one table, which DrawShape searches.
 */
#include "Shapes.h"

#include <map>

namespace content {

// ScreenShapes.cpp
void Plate(ShapeSite& site);
void Frame(ShapeSite& site);
void Oval(ShapeSite& site);
void Sign(ShapeSite& site);
void Tail(ShapeSite& site);
void Ribbon(ShapeSite& site);
void Awning(ShapeSite& site);
void Stripes(ShapeSite& site);
void Web(ShapeSite& site);
void Gingham(ShapeSite& site);
void Chest(ShapeSite& site);
void Words(ShapeSite& site);

// LandscapeShapes.cpp
void Star(ShapeSite& site);
void Spark(ShapeSite& site);
void Glow(ShapeSite& site);
void Rays(ShapeSite& site);
void Wedge(ShapeSite& site);
void Beads(ShapeSite& site);
void Fade(ShapeSite& site);
void Hill(ShapeSite& site);
void Cloud(ShapeSite& site);
void Crown(ShapeSite& site);
void Turf(ShapeSite& site);
// BuildingShapes.cpp
void Roof(ShapeSite& site);
void Stones(ShapeSite& site);
void Garland(ShapeSite& site);

// The option's value, or `otherwise` when it is not given, is a name for the palette to look up;
// the phrase's place goes along for the report.
Tint ShapeSite::Colour(std::string_view option, std::string_view otherwise) const {
    return palette.Colour(phrase.Text(option, otherwise), phrase.Where(), report);
}

namespace {

using DrawFunction = void (*)(ShapeSite&);
// A new shape needs a declaration above and an entry here. The transparent comparison lets a
// string_view be looked up without making a string.
const std::map<std::string, DrawFunction, std::less<>> SHAPES = {
    {"plate", Plate},     {"frame", Frame},     {"oval", Oval},       {"sign", Sign},
    {"star", Star},       {"spark", Spark},     {"glow", Glow},       {"rays", Rays},
    {"fade", Fade},       {"hill", Hill},       {"cloud", Cloud},     {"web", Web},
    {"stripes", Stripes}, {"awning", Awning},   {"ribbon", Ribbon},   {"tail", Tail},
    {"words", Words},     {"chest", Chest},     {"wedge", Wedge},     {"beads", Beads},
    {"roof", Roof},       {"stones", Stones},   {"garland", Garland}, {"crown", Crown},
    {"turf", Turf},       {"gingham", Gingham},
};

}  // namespace

// True means only that the name is known; Sign, for one, may still have reported an error.
bool DrawShape(std::string_view name, ShapeSite& site) {
    const auto shape = SHAPES.find(name);
    if (shape == SHAPES.end()) return false;
    shape->second(site);
    return true;
}

// PaintLayers gives these shapes no relief, outline or shadow.
bool IsLight(std::string_view shape) {
    return shape == "glow" || shape == "rays" || shape == "spark";
}

}  // namespace content
