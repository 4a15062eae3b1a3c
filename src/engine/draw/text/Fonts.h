// The typefaces: the game's own in its weights, and others behind it for letters that it lacks.
//
// font/fonts.txt in the asset folder lists them in the order in which they are asked, one a line:
// family, weight (100 to 900) and file; faces of one family stand for each other's weights. Without
// that list Debian's Noto and DejaVu are used.
#pragma once

#include <string>
#include <vector>

struct hb_font_t;
struct FT_FaceRec_;

// One opened font file. All measures are parts of the font size.
struct Face {
    int number = 0;
    hb_font_t* shaper = nullptr;  // in font units
    FT_FaceRec_* drawer = nullptr;
    float unit = 0.001f;  // one font unit
    float capHeight = 0.7f;
    bool Has(char32_t letter) const;
};

namespace Fonts {
// Fonts are opened when a letter first needs them.
void Open(const std::vector<std::string>& assetFolders);
void Close();
// Han letters look different in Chinese, Japanese and Korean; "zh-Hans", "ja" ...
void SetLanguage(const std::string& code);
const std::string& GetLanguage();
// Rises when text that was laid out before is no longer right.
int Version();

// The face that draws this letter at that weight; the first family's when none has it.
const Face& For(char32_t letter, int weight);
}  // namespace Fonts
