/*
 * Reads the list of fonts and brings those that are installed into the assets, with an index of
 * family, weight and file name. CompileFonts hands over one job for all of them, so a change to
 * one font brings the whole set again. Reading comes before the job, so mistakes in the list are
 * reported even when nothing is to be written.
 */
#include "FontStep.h"

#include "../Compiler.h"
#include "../Phrase.h"

namespace fs = std::filesystem;

namespace content {

namespace {

struct Font {
    std::string family, weight;
    fs::path file;
    bool isOurs = false;  // installed for this project alone
};

std::vector<Font> ReadFonts(Compiler& compiler, const fs::path& list) {
    std::vector<Font> fonts;
    std::string missing;
    for (const SourceLine& line : ReadRecipeLines(compiler.NameOf(list), ReadWhole(list))) {
        Phrase phrase(line.place, line.text, compiler.Errors());
        Font font;
        font.family = phrase.Word();
        font.weight = phrase.Word();
        const std::string file = phrase.Word();
        // Word gives an empty text when the line is too short; that fails as a number here, and a
        // missing file is caught below.
        const auto weight = ParseNumber(font.weight);
        if (!weight || *weight < 100 || *weight > 900 || file.empty()) {
            phrase.Error("a font is a family, a weight from 100 to 900 and a file");
            continue;
        }
        phrase.Finish();
        font.isOurs = !file.starts_with('/');
        font.file = font.isOurs ? compiler.Source().parent_path() / file : fs::path(file);
        if (fs::exists(font.file)) {
            fonts.push_back(std::move(font));
        } else {
            // Gathered into one warning: a font that is not installed is left out without failing
            // the run.
            missing += (missing.empty() ? "" : ", ") + font.file.filename().string();
        }
    }
    if (!missing.empty()) {
        compiler.Errors().Warning({compiler.NameOf(list), 0, {}}, "not installed: " + missing);
    }
    return fonts;
}

void BringFonts(const std::vector<Font>& fonts, Output& output) {
    std::string index;
    for (const Font& font : fonts) {
        const std::string name = font.file.filename().string();
        output.WriteFile("font/" + name, [&](const fs::path& target) {
            // The target is the unfinished file, which a broken run may have left behind; copying
            // and linking both fail if it exists.
            fs::remove(target);
            // The system's fonts are large and stay where they are.
            if (font.isOurs) {
                fs::copy_file(font.file, target);
            } else {
                fs::create_symlink(font.file, target);
            }
        });
        index += font.family + " " + font.weight + " " + name + "\n";
    }
    output.Write("font/fonts.txt", index);
}

}  // namespace

void CompileFonts(Compiler& compiler) {
    const fs::path list = compiler.Source() / "fonts.txt";
    // With no job handed over, Finish removes the fonts of earlier runs, provided there are no
    // errors.
    if (!fs::exists(list)) return;
    const std::vector<Font> fonts = ReadFonts(compiler, list);
    // The job refers to `fonts` without copying it, which holds because Run returns after its jobs
    // are done.
    Job job{"font", {}, [&](Output& output) { BringFonts(fonts, output); }};
    for (const Font& font : fonts) {
        // The list holds installed fonts alone, so installing or removing one changes the
        // fingerprint too.
        job.from.Add(font.family).Add(font.weight).Add(font.file.string()).AddIdentity(font.file);
    }
    compiler.Run({std::move(job)});
}

}  // namespace content
