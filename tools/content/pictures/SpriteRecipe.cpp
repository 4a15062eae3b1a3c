/*
 * Turns the text of an art recipe into a book of atlases and their sprites, and computes a
 * fingerprint for each atlas. ReadArt goes through the lines in order: an atlas line sets the
 * defaults for the sprites after it, a chain line is first rewritten as ordinary sprite lines, and
 * a picture becomes an atlas of its own. All of them pass through ReadSprite, and Add then refuses
 * a name that its atlas already has. FindSprite looks up an address in the finished book, and
 * FingerprintOf uses it to follow layers that are sprites themselves.
 */
#include <algorithm>
#include <cmath>
#include <set>

#include "../Phrase.h"
#include "Sprite.h"

namespace content {

namespace {

constexpr int LARGEST_SIDE = 8192;

// What the last atlas line gave to its sprites. An empty `atlas` means that no such line has come
// yet, or that a picture is being read.
struct AtlasDefaults {
    std::string atlas;
    Pair size{96, 96};
    double scale = 1, shadow = 0, outline = 0, relief = 0;
};

// True for "120x96": exactly two pieces around the "x", both of them numbers. ReadSprite relies on
// this when it dereferences the parsed sides without a check of its own.
bool LooksLikeSize(std::string_view word) {
    const auto pieces = Split(word, 'x');
    return pieces.size() == 2 && ParseNumber(pieces[0]) && ParseNumber(pieces[1]);
}

// Needs the width and height to be set already, since the borders are measured against them.
// Without a "border" the sprite keeps the borders it came with.
void ReadBorders(Phrase& phrase, SpriteRecipe& sprite) {
    if (!phrase.Has("border")) return;
    const std::vector<double> borders = phrase.Numbers("border");
    const auto whole = [&](std::size_t i) { return static_cast<int>(borders[i]); };
    if (borders.size() == 1) {
        sprite.left = sprite.right = sprite.top = sprite.bottom = whole(0);
    } else if (borders.size() == 4) {
        sprite.left = whole(0), sprite.right = whole(1), sprite.top = whole(2),
        sprite.bottom = whole(3);
    } else {
        phrase.Error("a border is one number, or left,right,top,bottom");
    }
    // Opposite borders may meet but not overlap: a border of 12 on a sprite 20 wide asks for 24
    // units and is an error, while 10 just fits.
    if (std::min({sprite.left, sprite.right, sprite.top, sprite.bottom}) < 0 ||
        sprite.left + sprite.right > sprite.width || sprite.top + sprite.bottom > sprite.height) {
        phrase.Error("the borders of \"" + sprite.name + "\" are larger than the sprite");
    }
}

// Reads the name and options from the part before " = " and the layers from the part after it.
// Errors go to the report and reading continues, so the caller gets a sprite in any case.
SpriteRecipe ReadSprite(const SourceLine& line, const AtlasDefaults& defaults, Report& report) {
    SpriteRecipe sprite;
    sprite.place = line.place;
    sprite.text = line.text;
    // The first "=" that stands alone parts the name from the layers.
    const auto equals = line.text.find(" = ");
    Phrase phrase(line.place, line.text.substr(0, equals), report);
    sprite.name = phrase.Word();
    if (!IsAssetName(sprite.name)) phrase.Error("\"" + sprite.name + "\" is no name for a sprite");
    Pair size = phrase.Two("size", defaults.size);
    // A bare size such as 120x96 wins over "size", which in turn wins over the atlas. Any other
    // word in this position is an error.
    if (const std::string next = phrase.Word(); LooksLikeSize(next)) {
        const auto sides = Split(next, 'x');
        size = {*ParseNumber(sides[0]), *ParseNumber(sides[1])};
    } else if (!next.empty()) {
        phrase.Error("\"" + next + "\" is not a size such as 120x96");
    }
    // A side of at least 1 stays at least 1 when the cast below cuts off its fraction. A size out
    // of range is replaced, so that the later checks have something sensible to measure against.
    if (size.x < 1 || size.y < 1 || size.x > LARGEST_SIDE || size.y > LARGEST_SIDE) {
        phrase.Error("a sprite is 1 to " + std::to_string(LARGEST_SIDE) + " units wide and high");
        size = {96, 96};
    }
    sprite.width = static_cast<int>(size.x);
    sprite.height = static_cast<int>(size.y);
    // A scale out of range is pulled in without an error: 5 becomes 4.
    sprite.scale = std::clamp(phrase.Number("scale", defaults.scale), 0.1, 4.0);
    sprite.shadow = phrase.Number("shadow", defaults.shadow);
    sprite.outline = phrase.Number("outline", defaults.outline);
    sprite.relief = phrase.Number("relief", defaults.relief);
    sprite.blur = phrase.Number("blur", 0);
    // Only a picture is read with defaults that name no atlas, so "steps" is looked for there and
    // nowhere else.
    const bool isPicture = defaults.atlas.empty();
    if (isPicture) sprite.steps = static_cast<int>(phrase.Number("steps", 0));
    ReadBorders(phrase, sprite);
    phrase.Finish();
    // The sprite goes back without layers, but the callers still add it to the book under its
    // name.
    if (equals == std::string::npos) {
        report.Error(line.place,
                     "\"" + sprite.name + "\" says not what it shows: name = layer + layer");
        return sprite;
    }
    std::string_view rest = std::string_view(line.text).substr(equals + 3);
    // Cuts at each " + " with its spaces, so a plus inside a word does not part two layers. "a + b
    // + c" gives a and b here, and the c that remains is added after the loop.
    for (auto plus = rest.find(" + "); plus != rest.npos; plus = rest.find(" + ")) {
        sprite.layers.emplace_back(Trim(rest.substr(0, plus)));
        rest.remove_prefix(plus + 3);
    }
    sprite.layers.emplace_back(Trim(rest));
    return sprite;
}

// The things of a chain, from the smallest to the largest: "chain Farm on=meadow = chicken cow".
// Each is an icon, or a sprite by its address. All but the first stand on the chain's ground, which
// GroundAtlas draws twice: "meadow", and "meadow-rich" for the second half. The last one shines.
std::vector<SourceLine> LinksOfChain(const SourceLine& line, Report& report) {
    constexpr double SMALLEST = 60, LARGEST = 90;          // % of the square
    constexpr double HIGHEST_FOOT = 46, LOWEST_FOOT = 60;  // units below the middle
    const auto equals = line.text.find(" = ");
    Phrase phrase(line.place, line.text.substr(0, equals), report);
    // Drops the word "chain" itself.
    phrase.Word();
    const std::string name = phrase.Word(), ground = phrase.Text("on");
    // A chain with a ground ends with a prize unless it says otherwise; one without a ground has a
    // prize only if it names one.
    const std::string prize = phrase.Text("prize", ground.empty() ? "" : "prize");
    const double largest = phrase.Number("upto", LARGEST);
    phrase.Finish();
    if (equals == std::string::npos) {
        phrase.Error("a chain is written so: chain Farm on=meadow = chicken cow horse");
        return {};
    }
    std::vector<std::string> things;
    for (const auto word : Split(Trim(std::string_view(line.text).substr(equals + 3)), ' ')) {
        if (!word.empty()) things.emplace_back(word);
    }
    std::vector<SourceLine> links;
    for (std::size_t i = 0; i < things.size(); ++i) {
        const bool isLast = i + 1 == things.size();
        // Runs from 0 for the first thing to 1 for the last. A single thing counts as fully grown,
        // which also avoids a division by zero.
        const double grown = things.size() > 1 ? double(i) / double(things.size() - 1) : 1;
        // With three things and the usual limits, the sizes are 60, 75 and 90 percent; the second
        // stands at -53 and the third at -60.
        const auto between = [&](double from, double to) {
            return std::to_string(std::lround(from + (to - from) * grown));
        };
        // Links are written as recipe lines, named Farm_1, Farm_2 and so on, because ReadSprite
        // reads them like any other line. The parts therefore have to be joined by " + " with its
        // spaces.
        std::string link = name + "_" + std::to_string(i + 1) + " = ";
        if (isLast) link += "sprite GroundAtlas[rays] + ";
        const bool isGrounded = i > 0 && !ground.empty();
        if (isGrounded) {
            link += "sprite GroundAtlas[" + ground + (grown >= 0.5 ? "-rich] + " : "] + ");
        }
        // A bracket marks the address of a sprite in an atlas; a thing without one is taken for an
        // icon.
        link += things[i].find('[') == std::string::npos ? "icon " : "sprite ";
        link += things[i] + " size=" + between(SMALLEST, largest) +
                "% stand=" + (isGrounded ? "-" + between(HIGHEST_FOOT, LOWEST_FOOT) : "middle");
        if (isLast && !prize.empty()) link += " + sprite GroundAtlas[" + prize + "]";
        // Each link keeps the place of the chain line, so an error in it points to the line that
        // was written.
        links.push_back({line.place, link});
    }
    return links;
}

// A place with its first `done` steps taken: "sprite Area3Atlas[Area3_1_7]" is the object of step 7
// as it becomes, "Area3_0_7" what was there before.
SpriteRecipe AfterSteps(SpriteRecipe place, int done) {
    place.name += "_After" + std::to_string(done);
    for (std::string& layer : place.layers) {
        const auto become = layer.rfind("_1_");
        // With 3 steps done, "Area3_1_7" turns into "Area3_0_7" because 7 is above 3, while
        // "Area3_1_2" stays. atoi stops at the closing bracket.
        if (become != layer.npos && std::atoi(layer.c_str() + become + 3) > done) {
            layer[become + 1] = '0';
        }
    }
    return place;
}

void AddSprite(const SpriteRecipe& sprite, const SpriteBook& book,
               std::set<const SpriteRecipe*>& met, Fingerprint& fingerprint) {
    // A sprite counts once per fingerprint. This also ends the recursion when sprites use each
    // other in a circle.
    if (!met.insert(&sprite).second) return;
    // The text holds only what the sprite's own line says. Size, scale, shadow, outline and relief
    // can come from the atlas line, so they are added as values; otherwise a change there would go
    // unnoticed.
    fingerprint.Add(sprite.text)
        .Add(std::to_string(sprite.width) + "x" + std::to_string(sprite.height) + "*" +
             std::to_string(sprite.scale) + "/" + std::to_string(sprite.shadow) + "/" +
             std::to_string(sprite.outline) + "/" + std::to_string(sprite.relief));
    for (const std::string& layer : sprite.layers) {
        const auto words = Split(layer, ' ');
        // Only layers of the form "sprite ADDRESS" lead to another recipe. An address that is not
        // in the book adds nothing beyond the layer's text.
        if (words[0] != "sprite" || words.size() < 2) continue;
        if (const SpriteRecipe* part = FindSprite(book, words[1])) {
            AddSprite(*part, book, met, fingerprint);
        }
    }
}

// The first sprite of a name stays, and the error at the second one says where the first was
// written.
void Add(SpriteRecipe sprite, AtlasRecipe& atlas, Report& report) {
    const auto twin = std::ranges::find(atlas.sprites, sprite.name, &SpriteRecipe::name);
    if (twin != atlas.sprites.end()) {
        report.Error(sprite.place, "\"" + sprite.name + "\" is already drawn at " +
                                       twin->place.file + ":" + std::to_string(twin->place.line));
        return;
    }
    atlas.sprites.push_back(std::move(sprite));
}

// The picture's name is also the key of its atlas, so a second picture of the same name meets the
// first one in Add and is refused.
void AddPicture(SpriteRecipe sprite, SpriteBook& book, Report& report) {
    AtlasRecipe& atlas = book[sprite.name];
    atlas.name = sprite.name;
    atlas.isPicture = true;
    Add(std::move(sprite), atlas, report);
}

}  // namespace

// Takes "Atlas[Name]" for a sprite of an atlas and a bare "Name" for a picture; mixing the two
// forms finds nothing. The result points into the book, so it must not be kept while sprites are
// still being added.
const SpriteRecipe* FindSprite(const SpriteBook& book, std::string_view address) {
    const auto open = address.find('[');
    const auto atlas = book.find(std::string(address.substr(0, open)));
    if (atlas == book.end() || atlas->second.isPicture != (open == address.npos)) return nullptr;
    const auto& sprites = atlas->second.sprites;
    if (atlas->second.isPicture) return &sprites.front();
    const auto found = std::ranges::find(
        sprites, address.substr(open + 1, address.size() - open - 2), &SpriteRecipe::name);
    return found == sprites.end() ? nullptr : &*found;
}

Fingerprint FingerprintOf(const AtlasRecipe& atlas, const SpriteBook& book) {
    Fingerprint fingerprint;
    std::set<const SpriteRecipe*> met;
    for (const SpriteRecipe& sprite : atlas.sprites) AddSprite(sprite, book, met, fingerprint);
    return fingerprint;
}

void ReadArt(const std::string& file, const std::string& text, SpriteBook& book, Report& report) {
    // Defaults start afresh with each call, so every text needs its own atlas line before its
    // first sprite.
    AtlasDefaults defaults;
    for (const SourceLine& line : ReadRecipeLines(file, text)) {
        if (line.text.starts_with("atlas ")) {
            Phrase phrase(line.place, line.text, report);
            phrase.Word();
            defaults.atlas = phrase.Word();
            if (!IsAssetName(defaults.atlas)) {
                phrase.Error("\"" + defaults.atlas + "\" is no name for an atlas");
            }
            // Options missing here fall back to the built-in values, not to those of the atlas
            // before.
            defaults.size = phrase.Two("size", {96, 96});
            defaults.scale = phrase.Number("scale", 1);
            defaults.shadow = phrase.Number("shadow", 0);
            defaults.outline = phrase.Number("outline", 0);
            defaults.relief = phrase.Number("relief", 0);
            AtlasRecipe& atlas = book[defaults.atlas];
            atlas.name = defaults.atlas;
            // An atlas may be opened more than once; once it is marked as parts, a later line
            // without the switch does not undo that.
            atlas.isParts |= phrase.Switch("parts");
            phrase.Finish();
            continue;
        }
        if (line.text.starts_with("picture ")) {
            SourceLine alone = line;
            alone.text = Trim(std::string_view(line.text).substr(7));
            // The empty defaults keep the values of the current atlas away from the picture.
            SpriteRecipe sprite = ReadSprite(alone, {}, report);
            if (sprite.scale != 1 || sprite.left + sprite.right + sprite.top + sprite.bottom > 0) {
                report.Error(line.place, "only sprites of an atlas have a scale or a border");
            }
            // A picture of 3 steps yields _After0, _After1 and _After2; with all steps done it is
            // the picture itself, added last under its own name.
            for (int done = 0; done < sprite.steps; ++done) {
                AddPicture(AfterSteps(sprite, done), book, report);
            }
            AddPicture(std::move(sprite), book, report);
            continue;
        }
        if (defaults.atlas.empty()) {
            report.Error(line.place, "a line \"atlas NAME\" must come before the first sprite");
            // Gives up on the whole text, since each further sprite would only repeat this error.
            return;
        }
        const bool isChain = line.text.starts_with("chain ");
        for (const SourceLine& sprite :
             isChain ? LinksOfChain(line, report) : std::vector<SourceLine>{line}) {
            Add(ReadSprite(sprite, defaults, report), book[defaults.atlas], report);
        }
    }
}

}  // namespace content
