/*
 * Turns addresses into pictures and remembers them. Search sends "atlas[sprite]" to an atlas,
 * which is read whole from its index at the first request, and other addresses to single files.
 * Has reports the plain result, while Find puts a placeholder where nothing was found. The caches
 * are shared by all these functions and belong to the folders given to Open, which therefore
 * empties them first. Pictures already handed out live on after Close for as long as someone holds
 * them.
 */
#include "engine/draw/Pictures.h"

#include <filesystem>
#include <fstream>
#include <sstream>

#include "engine/base/EngineLog.h"
#include "engine/base/Guard.h"
#include "engine/draw/AtlasUse.h"
#include "engine/draw/Placeholder.h"
#include "engine/draw/output/Texture.h"

namespace {
using Atlas = std::unordered_map<std::string, PicturePtr>;

std::vector<std::string> folders;
std::unordered_map<std::string, Atlas> atlases;     // an empty one was not found
std::unordered_map<std::string, PicturePtr> alone;  // pictures outside the atlases
std::unordered_map<std::string, PicturePtr> placeholders;

struct Address {
    std::string atlas, sprite;
};

// "GeneralAtlas[plate]" becomes "GeneralAtlas" and "plate". An empty address has no bracket and
// returns before back() is called, which needs at least one character.
std::optional<Address> Split(const std::string& address) {
    const auto open = address.find('[');
    if (open == std::string::npos || open == 0 || address.back() != ']') return std::nullopt;
    Address split{address.substr(0, open), address.substr(open + 1, address.size() - open - 2)};
    // The atlas name becomes part of a file path, so names that could lead out of the asset folder
    // are refused.
    const bool leadsOut = split.atlas.find("..") != std::string::npos ||
                          split.atlas.front() == '/' ||
                          split.atlas.find_first_of(":\\") != std::string::npos;
    if (leadsOut || split.sprite.empty()) return std::nullopt;
    return split;
}

std::shared_ptr<Texture> OpenPage(const std::string& file) {
    // Only the size is read now; the pixels wait until the texture calls the function. That may be
    // after this call has ended, so the function holds its own copy of the file name.
    return std::make_shared<Texture>(Pixels::SizeOf(file), [file] { return Pixels::Read(file); });
}

Atlas ReadAtlas(const std::string& name, const std::string& stem) {
    Atlas atlas;
    std::vector<std::shared_ptr<Texture>> pages;
    std::ifstream index(stem + ".txt");
    std::string line;
    for (int number = 1; std::getline(index, line); ++number) {
        if (line.empty()) continue;
        std::istringstream words(line);
        auto picture = std::make_shared<Picture>();
        std::string sprite;
        int page = -1;
        // A line "plate 0 10 20 64 32 8 8 8 8 2" is a sprite of 64 by 32 pixels at (10, 20) on
        // page 0, with borders of 8 and a size of 32 by 16 units. Blanks part the words, so a name
        // cannot contain one.
        words >> sprite >> page >> picture->part.x >> picture->part.y >> picture->part.width >>
            picture->part.height >> picture->borderLeft >> picture->borderRight >>
            picture->borderTop >> picture->borderBottom >> picture->pixelsPerUnit;
        const Rect& part = picture->part;
        if (!words || page < 0 || page > 99 || part.width <= 0 || part.height <= 0 ||
            picture->pixelsPerUnit <= 0) {
            EngineLog::Error("{0}.txt:{1}: not a sprite: {2}", stem, number, line);
            continue;
        }
        // Opens all pages up to the one named, as their place in the list is their number. The
        // limit of 99 above keeps a wrong number from opening files without end.
        while (static_cast<int>(pages.size()) <= page) {
            pages.push_back(OpenPage(stem + "-" + std::to_string(pages.size()) + ".png"));
        }
        const Vector2Int size = pages[page]->GetSize();
        if (part.x < 0 || part.y < 0 || part.Right() > static_cast<float>(size.x) ||
            part.Top() > static_cast<float>(size.y)) {
            EngineLog::Error("{0}.txt:{1}: outside its page: {2}", stem, number, line);
            continue;
        }
        picture->address = name + "[" + sprite + "]";
        picture->texture = pages[page];
        picture->size = part.Size() / picture->pixelsPerUnit;
        // Of two sprites with the same name the first one stays.
        atlas.emplace(sprite, std::move(picture));
    }
    return atlas;
}

const Atlas& AtlasOf(const std::string& name) {
    if (const auto known = atlases.find(name); known != atlases.end()) return known->second;
    Atlas found;
    for (auto& folder : folders) {
        const std::string stem = folder + "/atlas/" + name;
        if (!std::filesystem::exists(stem + ".txt")) continue;
        // The first folder with an index decides, even if reading it fails. `found` is assigned
        // only when ReadAtlas has returned, so it is not left half filled.
        Safely("atlas " + name, [&] { found = ReadAtlas(name, stem); });
        break;
    }
    // An empty result is kept too, so a missing atlas is not searched for again until LookAgain.
    // The reference holds until then or until Close; further atlases do not move it.
    return atlases.emplace(name, std::move(found)).first->second;
}

// "Normal_Logo" is the file picture/Normal_Logo.png.
PicturePtr SearchAlone(const std::string& address) {
    if (const auto known = alone.find(address); known != alone.end()) return known->second;
    if (address.find_first_of("[]:\\") != std::string::npos ||
        address.find("..") != std::string::npos) {
        return nullptr;
    }
    for (auto& folder : folders) {
        const std::string file = folder + "/picture/" + address + ".png";
        if (!std::filesystem::is_regular_file(file)) continue;
        // FromFile gives a constant picture named after its file, so a copy takes the address that
        // was asked for. A miss is not remembered, and the next call looks in the folders again.
        auto picture = std::make_shared<Picture>(*Pictures::FromFile(file));
        picture->address = address;
        return alone[address] = std::move(picture);
    }
    return nullptr;
}

PicturePtr Search(const std::string& address) {
    const auto split = Split(address);
    if (!split) return SearchAlone(address);
    const Atlas& atlas = AtlasOf(split->atlas);
    const auto found = atlas.find(split->sprite);
    return found == atlas.end() ? nullptr : found->second;
}
}  // namespace

namespace Pictures {

void Open(std::vector<std::string> assetFolders) {
    Close();
    folders = std::move(assetFolders);
}

void LookAgain() {
    // Atlases that were read stay as they are; only the failed ones get another try. Whoever holds
    // a placeholder keeps it until they call Find again.
    std::erase_if(atlases, [](const auto& each) { return each.second.empty(); });
    placeholders.clear();
}

void Close() {
    folders.clear();
    atlases.clear();
    alone.clear();
    placeholders.clear();
}

std::set<std::string> AtlasesInUse() {
    std::set<std::string> names;
    for (const auto& [name, sprites] : atlases)
        if (!sprites.empty()) names.insert(name);
    return names;
}

bool Has(const std::string& address) {
    return Search(address) != nullptr;
}

PicturePtr Find(const std::string& address) {
    if (auto found = Search(address)) return found;
    // Kept for each address, so that the warning comes once and not at every Find. Search still
    // goes first, so a picture that has turned up since wins over its placeholder.
    PicturePtr& stand = placeholders[address];
    if (!stand) {
        EngineLog::Warning("There is no picture {0}", address);
        const auto split = Split(address);
        stand = Placeholder::Make(address, split ? split->sprite : address);
    }
    return stand;
}

// Not remembered here: each call makes a new picture and texture. One pixel counts as one unit,
// and there are no borders.
PicturePtr FromFile(const std::string& file) {
    auto picture = std::make_shared<Picture>();
    picture->address = file;
    picture->texture = OpenPage(file);
    const Vector2Int size = picture->texture->GetSize();
    picture->size = {static_cast<float>(size.x), static_cast<float>(size.y)};
    picture->part = {0, 0, picture->size.x, picture->size.y};
    return picture;
}

}  // namespace Pictures
