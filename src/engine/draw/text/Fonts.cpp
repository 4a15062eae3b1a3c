/*
 * Chooses a typeface for a letter and weight, and opens font files when they are first asked for.
 * Open fills one static book of families from the first asset folder that has a list, or from the
 * system's fonts when that yields nothing. For then asks the families in their listed order, lets
 * Nearest pick and open a file, and remembers the answer by letter and weight. Close frees the
 * opened faces and forgets those answers, so a face from For must not be used past Close or the
 * next Open.
 */
#include "engine/draw/text/Fonts.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_TRUETYPE_TABLES_H
#include <hb-ot.h>
#include <hb.h>

#include <filesystem>
#include <fstream>
#include <sstream>

#include "engine/base/EngineLog.h"

namespace {
struct Listed {
    int weight;
    std::string file;
    std::unique_ptr<Face> face;  // opened when first asked
    bool broken = false;
};
using Family = std::vector<Listed>;

struct Book {
    std::vector<Family> families;
    // Family name and its index in families; an index, because a pointer would go stale when that
    // vector grows.
    std::vector<std::pair<std::string, int>> names;
    // The faces belong to the Listed entries through unique_ptr, so these pointers survive growth
    // of the vectors, but not Close.
    std::unordered_map<std::uint64_t, const Face*> known;  // by letter and weight
    // FreeType reads a font from this memory without copying it, so a blob must outlive the face
    // opened from it.
    std::vector<hb_blob_t*> files;
    FT_Library library = nullptr;
    std::string language = "en";
    int version = 1;
    // Close leaves this count alone, so a face opened later gets a fresh number and is not
    // mistaken for an older one in the glyph cache.
    int faces = 0;
};
Book& Books() {
    static Book book;
    return book;
}

void Add(const std::string& family, int weight, const std::string& file) {
    Book& book = Books();
    auto found = std::find_if(book.names.begin(), book.names.end(),
                              [&](const auto& each) { return each.first == family; });
    if (found == book.names.end()) {
        book.names.emplace_back(family, static_cast<int>(book.families.size()));
        book.families.emplace_back();
        found = std::prev(book.names.end());
    }
    book.families[found->second].push_back({weight, file, nullptr});
}

void AddSystemFonts() {
    const std::string fonts = "/usr/share/fonts/";
    for (auto* name : {"truetype/noto/NotoSans", "truetype/noto/NotoSansArabic",
                       "truetype/noto/NotoSansHebrew", "truetype/noto/NotoSansThai",
                       "truetype/noto/NotoSansDevanagari", "truetype/noto/NotoSansSymbols",
                       "truetype/noto/NotoSansSymbols2", "truetype/noto/NotoSansMath",
                       "opentype/noto/NotoSansCJK", "truetype/dejavu/DejaVuSans"}) {
        // Bold is added first and so wins a tie: weight 550 is 150 away from both 700 and 400, and
        // Nearest keeps the earlier entry.
        for (auto [ending, weight] : {std::pair{"-Bold", 700}, {"-Regular", 400}, {"", 400}}) {
            for (auto* type : {".ttf", ".ttc"}) {
                const std::string file = fonts + name + ending + type;
                if (std::filesystem::exists(file)) Add(name, weight, file);
            }
        }
    }
}

bool ReadList(const std::string& folder) {
    std::ifstream list(folder + "/fonts.txt");
    if (!list) return false;
    std::string line;
    for (int number = 1; std::getline(list, line); ++number) {
        std::istringstream words(line);
        std::string family, file;
        int weight = 0;
        if (line.empty() || line[0] == '#') continue;
        // The file is the rest of the line, so its name may contain blanks.
        if (words >> family >> weight && std::getline(words >> std::ws, file) &&
            std::filesystem::exists(folder + "/" + file)) {
            Add(family, weight, folder + "/" + file);
        } else {
            EngineLog::Error("{0}/fonts.txt:{1}: no font here: {2}", folder, number, line);
        }
    }
    // True even if no line was usable: Open then asks no further asset folder and turns to the
    // system's fonts.
    return true;
}

std::unique_ptr<Face> OpenFace(const std::string& file) {
    Book& book = Books();
    if (!book.library && FT_Init_FreeType(&book.library) != 0) return nullptr;
    hb_blob_t* blob = hb_blob_create_from_file_or_fail(file.c_str());
    if (!blob) return nullptr;
    book.files.push_back(blob);
    auto face = std::make_unique<Face>();
    unsigned length = 0;
    const char* bytes = hb_blob_get_data(blob, &length);
    if (FT_New_Memory_Face(book.library, reinterpret_cast<const FT_Byte*>(bytes),
                           static_cast<FT_Long>(length), 0, &face->drawer) != 0 ||
        !FT_IS_SCALABLE(face->drawer)) {
        return nullptr;
    }
    // The shaper holds its own references to this face and the blob, so the local one can be
    // dropped below.
    hb_face_t* shape = hb_face_create(blob, 0);
    face->shaper = hb_font_create(shape);
    face->unit = 1.0f / static_cast<float>(std::max(hb_face_get_upem(shape), 1u));
    hb_face_destroy(shape);
    face->number = ++book.faces;
    const auto* table = static_cast<TT_OS2*>(FT_Get_Sfnt_Table(face->drawer, FT_SFNT_OS2));
    // The table has sCapHeight from version 2 on; without it the default of 0.7 stays. A height of
    // 1456 at 2048 units gives about 0.71.
    if (table && table->version >= 2 && table->sCapHeight > 0) {
        face->capHeight = static_cast<float>(table->sCapHeight) * face->unit;
    }
    return face;
}

// Of the family's faces the one of the nearest weight that can be opened.
const Face* Nearest(Family& family, int weight) {
    // A round either returns or opens a file or marks it broken, so the loop ends. A broken file
    // is not tried again until the next Open.
    while (true) {
        Listed* best = nullptr;
        for (auto& each : family) {
            if (!each.broken &&
                (!best || std::abs(each.weight - weight) < std::abs(best->weight - weight))) {
                best = &each;
            }
        }
        if (!best || best->face) return best ? best->face.get() : nullptr;
        best->face = OpenFace(best->file);
        best->broken = !best->face;
        if (best->broken) EngineLog::Error("The font {0} cannot be opened", best->file);
    }
}

// A machine without any font can still run the game, though not read it.
const Face& NoFace() {
    // Built once, so the error is logged once. It belongs to no family, so Close leaves it alone,
    // and its null drawer makes Has false.
    static const Face none = [] {
        EngineLog::Error("There is no font to write with: install fonts-noto-core");
        Face face;
        face.shaper = hb_font_get_empty();
        return face;
    }();
    return none;
}
}  // namespace

bool Face::Has(char32_t letter) const {
    return drawer && FT_Get_Char_Index(drawer, letter) != 0;
}

namespace Fonts {

void Open(const std::vector<std::string>& assetFolders) {
    Close();
    for (auto& folder : assetFolders) {
        if (ReadList(folder + "/font")) break;
    }
    if (Books().families.empty()) AddSystemFonts();
}

void Close() {
    Book& book = Books();
    for (auto& family : book.families) {
        for (auto& each : family) {
            if (!each.face) continue;
            hb_font_destroy(each.face->shaper);
            FT_Done_Face(each.face->drawer);
        }
    }
    // After the faces, which read from these bytes until they are done.
    for (hb_blob_t* file : book.files) hb_blob_destroy(file);
    book.families.clear();
    book.names.clear();
    book.known.clear();
    book.files.clear();
    ++book.version;
}

void SetLanguage(const std::string& code) {
    Books().language = code;
    ++Books().version;
}

const std::string& GetLanguage() {
    return Books().language;
}

int Version() {
    return Books().version;
}

const Face& For(char32_t letter, int weight) {
    Book& book = Books();
    // The weight takes the low 16 bits and must fit there: 'A' (0x41) at 400 (0x190) gives
    // 0x410190.
    const std::uint64_t key = std::uint64_t{letter} << 16 | static_cast<std::uint64_t>(weight);
    if (const auto found = book.known.find(key); found != book.known.end()) return *found->second;
    const auto opens = [&](Family& family) { return Nearest(family, weight) != nullptr; };
    if (std::ranges::none_of(book.families, opens)) AddSystemFonts();
    const Face *first = nullptr, *fitting = nullptr;
    for (auto& family : book.families) {
        const Face* face = Nearest(family, weight);
        if (!first) first = face;
        if (face && face->Has(letter)) {
            fitting = face;
            break;
        }
    }
    if (!first) first = &NoFace();
    // The fallback is remembered too, so a letter that no font has is searched for once per
    // weight.
    return *(book.known[key] = fitting ? fitting : first);
}

}  // namespace Fonts
