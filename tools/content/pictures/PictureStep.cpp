/*
 * Turns the art recipes into PNG atlases with a text index, or into single pictures.
 * CompilePictures reads the palette and all recipes, announces the names of the pictures, and then
 * either paints everything small as a check or hands the compiler one job for each atlas. A job
 * paints its sprites in parallel, packs them onto pages and writes the files. Sprites, drawings
 * and boxes stay in the same order throughout, since they are matched by index.
 */
#include "PictureStep.h"

#include <cmath>
#include <memory>

#include "../Phrase.h"
#include "AtlasPacker.h"
#include "PictureCode.h"
#include "Sprite.h"

namespace content {

namespace {

constexpr int PAGE_SIZE = 2048;
// Used both for packing and for spreading a sprite's edge pixels; the two must agree, or sprites
// would run into their neighbours.
constexpr int PADDING = 2;

// Writes name, page, x, y, width, height, the left, right, top and bottom borders, and the scale,
// parted by spaces. Borders are given in unscaled units, so one of 10 at scale 0.5 is written as
// 5.
std::string IndexLine(const SpriteRecipe& sprite, const Box& box) {
    std::string line = sprite.name;
    const auto add = [&line](double number) {
        char text[32];
        std::snprintf(text, sizeof text, " %g", number);
        line += text;
    };
    for (int number : {box.page, box.x, box.y, box.width, box.height}) add(number);
    for (int border : {sprite.left, sprite.right, sprite.top, sprite.bottom}) {
        add(std::round(border * sprite.scale));
    }
    add(sprite.scale);
    return line + "\n";
}

void MakeAtlas(const AtlasRecipe& atlas, const Studio& studio, Output& output) {
    if (atlas.isPicture) {
        // A picture is its first sprite alone, with neither page nor index, so the recipe must
        // have at least one.
        output.Write("picture/" + atlas.name + ".png",
                     EncodePng(studio.Paint(atlas.sprites.front())));
        return;
    }
    // Made at full length beforehand, so each thread writes only to its own place.
    std::vector<Drawing> drawings(atlas.sprites.size());
    InParallel(drawings.size(),
               [&](std::size_t i) { drawings[i] = studio.Paint(atlas.sprites[i]); });

    std::vector<Box> boxes;
    for (const Drawing& drawing : drawings) boxes.push_back({drawing.Width(), drawing.Height()});
    const std::vector<Page> sizes = PackBoxes(boxes, PAGE_SIZE, PADDING);

    std::vector<Drawing> pages;
    for (const Page& size : sizes) pages.emplace_back(size.width, size.height);
    std::string index;
    for (std::size_t i = 0; i < boxes.size(); ++i) {
        const Box& box = boxes[i];
        Brush brush(pages[box.page]);
        cairo_set_source_surface(brush, drawings[i].Surface(), box.x, box.y);
        // The outermost pixels go on into the padding: squares side by side show no line between.
        cairo_pattern_set_extend(cairo_get_source(brush), CAIRO_EXTEND_PAD);
        // A sprite of 64 by 64 covers 68 by 68 on the page, while the index names only the inner
        // box.
        cairo_rectangle(brush, box.x - PADDING, box.y - PADDING, box.width + 2 * PADDING,
                        box.height + 2 * PADDING);
        cairo_fill(brush);
        index += IndexLine(atlas.sprites[i], boxes[i]);
    }
    std::vector<std::string> files(pages.size());
    InParallel(pages.size(), [&](std::size_t i) { files[i] = EncodePng(pages[i]); });
    // Written one after another once all are encoded, so files come out in page order.
    for (std::size_t i = 0; i < files.size(); ++i) {
        output.Write("atlas/" + atlas.name + "-" + std::to_string(i) + ".png", files[i]);
    }
    output.Write("atlas/" + atlas.name + ".txt", index);
}

}  // namespace

void CompilePictures(Compiler& compiler) {
    Report& report = compiler.Errors();
    const auto recipes = compiler.Files("art", ".art");
    if (recipes.empty()) return;

    const auto paletteFile = compiler.Source() / "art" / "palette.txt";
    const std::string paletteText = ReadWhole(paletteFile);
    const Palette palette = Palette::Read(compiler.NameOf(paletteFile), paletteText, report);

    SpriteBook book;
    for (const auto& file : recipes) {
        ReadArt(compiler.NameOf(file), ReadWhole(file), book, report);
    }
    for (const auto& [name, atlas] : book) {
        // Atlases that are only parts get no name here and no job below, but the check still
        // paints them.
        if (atlas.isParts) continue;
        for (const SpriteRecipe& sprite : atlas.sprites)
            compiler.Offers().pictures.insert(atlas.isPicture ? name
                                                              : name + "[" + sprite.name + "]");
    }

    IconLibrary icons(compiler.Package("@iconify-json/fluent-emoji") / "icons.json");
    // Only a warning: the build goes on without the package.
    if (!icons.IsInstalled()) {
        report.Warning({compiler.NameOf(compiler.Package("@iconify-json/fluent-emoji")), 0, {}},
                       "not installed (npm install); pictures are drawn placeholders");
    }
    const Studio studio{
        book, palette, icons,
        compiler.Package("@expo-google-fonts/baloo-2") / "800ExtraBold" / "Baloo2_800ExtraBold.ttf",
        report};

    // Paints each sprite at a tenth of its scale for the sake of the faults that come up; the
    // drawings are thrown away and no files are written.
    if (compiler.CheckOnly()) {
        for (const auto& entry : book) {
            const auto& sprites = entry.second.sprites;
            InParallel(sprites.size(), [&](std::size_t i) {
                SpriteRecipe small = sprites[i];  // faults show at any size
                small.scale = 0.1;
                studio.Paint(small);
            });
        }
        return;
    }
    std::vector<Job> jobs;
    for (const auto& entry : book) {
        const AtlasRecipe& atlas = entry.second;
        if (atlas.isParts) continue;
        // The job keeps references to the atlas and the studio, so `book` and `studio` must live
        // until Run is through with the jobs.
        Job job{"atlas/" + atlas.name, FingerprintOf(atlas, book),
                [&](Output& output) { MakeAtlas(atlas, studio, output); }};
        // What a picture depends on goes into its fingerprint: the recipe with its book, the code,
        // the palette, the icons and the font. A new kind of input has to be added here as well.
        job.from.Add(PICTURE_CODE).Add(paletteText);
        job.from.AddIdentity(compiler.Package("@iconify-json/fluent-emoji") / "icons.json");
        job.from.AddIdentity(studio.font);
        jobs.push_back(std::move(job));
    }
    compiler.Run(std::move(jobs));
}

}  // namespace content
