// The recipes of content/art/*.art, one sprite a line:
//
//   atlas PropAtlas size=144 shadow=5          what follows goes into this atlas, drawn so
//   Bread_3     = icon croissant
//   BreadBasket = icon basket + badge high-voltage
//   button 120x104 border=40,40,40,52 = plate tone=do-it radius=38 depth=12 gloss=12%
//   picture Normal_Logo 900x420 = words say=Murmelvale     a file of its own, outside the atlases
//
// Layers are drawn from back to front, parted by "+": an icon of the package, a badge (an icon in
// the lower right corner), another sprite ("sprite MapAtlas[fence]"), or a shape of our own
// (Shapes.h). Each layer may have a size, a place
// ("at=x,y" from the middle, y upward), turn, mirror, alpha, tint and grey. With "stand=-50" what one
// sees of it stands at that height, and `size` measures only that.
#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "../Compiler.h"
#include "../Phrase.h"
#include "Drawing.h"
#include "IconLibrary.h"
#include "Palette.h"

namespace content {

struct SpriteRecipe {
    Place place;
    std::string name;
    int width = 0, height = 0;                     // layout units
    int left = 0, right = 0, top = 0, bottom = 0;  // borders that keep their size when stretched
    double scale = 1;                              // pixels for a unit
    double shadow = 0;                             // how far the soft shadow reaches
    double outline = 0;                            // the width of a dark line around it
    double relief = 0;                             // how broad light and shade lie on its edges
    double blur = 0;                               // how far all of it is out of focus
    int steps = 0;  // of an area: it is drawn once more as it is before each of them
    std::vector<std::string> layers;
    std::string text;  // the recipe as written
    int depth = 0;     // sprites within sprites, while painting
};

struct AtlasRecipe {
    std::string name;
    bool isPicture = false;  // one sprite of the same name, kept as a file of its own
    bool isParts = false;    // only drawn as parts of other sprites; the game has no such atlas
    std::vector<SpriteRecipe> sprites;
};
using SpriteBook = std::map<std::string, AtlasRecipe>;

// Adds the sprites of one file to the atlases that it names.
void ReadArt(const std::string& file, const std::string& text, SpriteBook& book, Report& report);
// By address, "MapAtlas[fence]" or "Normal_Logo"; none when it is not in the book.
const SpriteRecipe* FindSprite(const SpriteBook& book, std::string_view address);
// Everything written that an atlas depends on, with the sprites that it uses from others.
Fingerprint FingerprintOf(const AtlasRecipe& atlas, const SpriteBook& book);

// What sprites are painted with. Faults of a recipe are reported and leave a placeholder.
struct Studio {
    const SpriteBook& book;
    const Palette& palette;
    IconLibrary& icons;
    std::filesystem::path font;
    Report& report;

    Drawing Paint(const SpriteRecipe& sprite) const;

private:
    struct Extent {
        double left = 0, right = 1, top = 0, bottom = 1;
    };
    Extent MeasureSeen(const std::string& name, const SpriteRecipe* part) const;
    Drawing PaintLayers(const SpriteRecipe& sprite) const;
    void PaintLayer(const SpriteRecipe& sprite, const std::string& layer,
                    const Drawing& onto) const;
    void PaintPart(const SpriteRecipe& sprite, Phrase& phrase, const std::string& address,
                   cairo_t* brush, const Pair& size) const;
    void PaintIcon(const SpriteRecipe& sprite, Phrase& phrase, const std::string& icon,
                   cairo_t* brush, const Pair& size) const;
};

}  // namespace content
