// gallery ASSET_DIR FILE.png [WIDTH HEIGHT]: draws every way of drawing into one picture.
// gallery ASSET_DIR FILE.png WIDTH HEIGHT ATLAS [grey]: draws all chains of an atlas, such as
// PropAtlas or FBAtlas. Seen side by side, no two things may be taken for each other.
#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <map>
#include <string>

#include "engine/draw/Image.h"
#include "engine/draw/Pictures.h"
#include "engine/draw/RectMask.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Text.h"
#include "engine/draw/text/Fonts.h"
#include "engine/frame/Engine.h"
#include "engine/frame/Screen.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"

namespace {
// Finds the picture by its address, which also becomes the object's name. A size whose x is 0, as
// by default, means the picture's native size. The image is returned so that callers can go on to
// turn, tint or fill it.
Image& AddImage(SceneObject& parent, const std::string& address, float x, float y,
                Vector2 size = {}) {
    auto& image = SceneObject::Create(address, &parent).Add<Image>();
    image.SetPicture(Pictures::Find(address));
    image.GetTransform().SetAnchoredPosition({x, y});
    if (size.x > 0) {
        image.GetTransform().SetSize(size);
    } else {
        image.SetNativeSize();
    }
    return image;
}

// Places are layout units from the middle of the page, with y upward. The panel is added first, as
// the ground on which the rest is laid.
void ShowImages(SceneObject& page) {
    AddImage(page, "GeneralAtlas[panel]", 0, 0, {1000, 1800});
    // Sliced, filled, reveal.
    float x = -400;
    for (auto* name : {"button-do-it", "button", "button-ribbon", "button-second"}) {
        AddImage(page, std::string("GeneralAtlas[") + name + "]", x + 20, 800, {220, 96});
        x += 250;
    }
    x = -380;
    for (const float fill : {0.1f, 0.35f, 0.7f, 1.0f}) {
        // The empty bar goes below its filling at the same place and size, so the part that is not
        // filled can be told from the part that is.
        AddImage(page, "GeneralAtlas[bar]", x, 690, {220, 36});
        auto& bar = AddImage(page, "GeneralAtlas[bar-fill]", x, 690, {220, 36});
        bar.mode = ImageMode::Filled;
        bar.SetFill(fill);
        auto& pie = AddImage(page, "PropAtlas[Bread_5]", x, 570, {150, 150});
        pie.mode = ImageMode::Filled;
        pie.fillWay = FillWay::Radial;
        // Both directions come into the picture: 0.1 and 0.35 grow from the start, 0.7 and 1.0
        // from the end.
        pie.fillFrom = fill < 0.5f ? FillFrom::Start : FillFrom::End;
        pie.SetFill(fill);
        AddImage(page, "PropAtlas[Bread_7]", x, 345, {150, 150})
            .SetBrushReveal(fill, {{{0.22f, 0.95f},
                                    {0.05f, 0.68f},
                                    {0.55f, 0.89f},
                                    {0.08f, 0.29f},
                                    {0.95f, 0.74f},
                                    {0.38f, 0.06f},
                                    {0.94f, 0.31f}}});
        x += 250;
    }
    // Turned, mirrored, tinted, grey, small, missing.
    AddImage(page, "PropAtlas[Bread_8]", -400, 120, {130, 130}).GetTransform().SetRotation(25);
    // A scale of -1 in x mirrors the picture and keeps its size.
    AddImage(page, "PropAtlas[Bread_8]", -250, 120, {130, 130}).GetTransform().SetScale({-1, 1});
    AddImage(page, "PropAtlas[Bread_8]", -100, 120, {130, 130}).SetColour({1, 0.6f, 0.6f, 1});
    AddImage(page, "PropAtlas[Bread_8]", 50, 120, {130, 130}).grey = true;
    AddImage(page, "PropAtlas[Bread_8]", 160, 120, {60, 60});
    AddImage(page, "PropAtlas[Bread_8]", 220, 120, {30, 30});
    // An address meant to find no picture, so that the sheet shows what is drawn in such a case.
    AddImage(page, "PropAtlas[Missing Thing]", 330, 120, {130, 130});
    AddImage(page, "GeneralAtlas[button]", -250, -440, {300, 110}).GetTransform().SetRotation(7);
    AddImage(page, "GeneralAtlas[square-dark]", 80, -440, {110, 110})
        .GetTransform()
        .SetRotation(-13);
    // Squares 109 wide stand 109 apart (230 and 339, -390 and -499), so their edges meet exactly
    // and a seam between them would show.
    for (const float x : {230.0f, 339.0f}) {
        for (const float y : {-390.0f, -499.0f}) {
            AddImage(page, "GeneralAtlas[square]", x, y, {109, 109});
        }
    }
    // A puzzle of 3 by 3 with two pieces pulled out.
    const int across[3][4] = {{0, 1, -1, 0}, {0, -1, 1, 0}, {0, 1, 1, 0}};
    // Each number is one edge, read by the two pieces that share it. across[row][k] lies left of
    // column k, upward[column][k] below row k. The zeros at both ends are the straight rim of the
    // puzzle.
    const int upward[3][4] = {{0, 1, -1, 0}, {0, 1, 1, 0}, {0, -1, -1, 0}};
    for (int row = 0; row < 3; ++row) {
        for (int column = 0; column < 3; ++column) {
            const float cell = 130;
            auto& piece = AddImage(page, "GeneralAtlas[hill]", -360 + column * (cell + 12),
                                   -250 + row * (cell + 12), {cell, cell});
            // The cell is given in thirds of the picture, then the edges left, top, right and
            // bottom. Left and bottom are negated so that neighbours fit: the first piece of the
            // lowest row has across[0][1] = 1 on its right, the next one has -1 on its left.
            piece.SetJigsaw({column / 3.0f, row / 3.0f, 1 / 3.0f, 1 / 3.0f}, -across[row][column],
                            upward[column][row + 1], across[row][column + 1], -upward[column][row]);
        }
    }
    // Masks, one within a turned parent.
    for (const float turn : {0.0f, 20.0f}) {
        auto& window = SceneObject::Create("mask", &page);
        window.GetTransform().SetAnchoredPosition({turn > 0 ? 330.0f : 130.0f, -100});
        window.GetTransform().SetSize({150, 200});
        window.GetTransform().SetRotation(turn);
        // The pictures below reach beyond the window on purpose: the bread, 160 wide at x 40, ends
        // at 120, while the window ends at 75.
        window.Add<RectMask>();
        window.Add<Image>().SetColour(Colour::Hex(0xfbeccd));
        AddImage(window, "PropAtlas[Bread_9]", 40, 50, {160, 160});
        // Turned back by the window's own angle, so the plate stands upright while the mask around
        // it is turned.
        AddImage(window, "GeneralAtlas[plate]", -50, -60, {120, 120})
            .GetTransform()
            .SetRotation(-turn);
    }
}

// The place is given by its lower left corner and its size, and becomes a centre for the
// transform: {-300, 790, 600, 130} is centred at (0, 855). Whatever differs from the plain brown
// text is set by the caller on the returned text.
Text& AddText(SceneObject& parent, const std::string& words, Rect place, float size) {
    auto& text = SceneObject::Create("text", &parent).Add<Text>();
    text.GetTransform().SetAnchoredPosition(place.Center());
    text.GetTransform().SetSize(place.Size());
    text.SetFontSize(size);
    text.SetText(words);
    text.SetColour(Colour::Hex(0x5b3a29));
    return text;
}

void ShowTexts(SceneObject& page) {
    AddImage(page, "GeneralAtlas[panel]", 0, 0, {1000, 1700});
    AddImage(page, "GeneralAtlas[title]", 0, 850, {700, 140});
    auto& title = AddText(page, "Wave complete!", {-300, 790, 600, 130}, 66);
    title.SetColour({1, 1, 1, 1});
    title.weight = TextWeight::ExtraBold;
    title.shadow = Colour::Hex(0x9c3324, 0.7f);
    auto& soft = AddText(page, "Your guests loved it. This is for you:", {-450, 700, 900, 60}, 36);
    soft.SetColour(Colour::Hex(0x9b7350));
    soft.weight = TextWeight::SemiBold;

    auto& rim = AddText(page, "+250", {-450, 590, 300, 100}, 80);
    rim.SetColour(Colour::Hex(0xffd23f));
    rim.outline = Colour::Hex(0x7a3d12);
    rim.outlineWidth = 6;
    rim.shadow = Colour::Hex(0x3e2618, 0.5f);
    // Markup within one line: a coloured run, a sprite by name, a bold run and a sprite by number.
    // The list given to the text holds one picture, so its number is 0.
    AddText(page, "Win <color=#6cc04a>250</color> <sprite name=\"coin\"> and <b>3</b> <sprite=0>",
            {-150, 590, 600, 100}, 44)
        .SetSprites({Pictures::Find("PropAtlas[Bread_5]")});

    float y = 500;
    // Accented Latin, Cyrillic, Chinese, Japanese, Korean, Thai and Arabic, the last read from
    // right to left with a number in brackets. Every sentence takes a row of its own, 125 below
    // the one before.
    for (auto* words :
         {"Der Bäcker backt süße Brötchen — Größe, Öfen, Übermut.",
          "Привет! Соедините два одинаковых предмета.",
          "合并两个相同的物品，就能得到更好的东西。试试看！",
          "同じアイテムを２つ合わせると、もっと素敵なものになります。",
          "같은 물건 두 개를 합치면 더 좋은 물건이 됩니다.", "รวมของสองชิ้นที่เหมือนกันเพื่อรับของที่ดีกว่าเดิม",
          "ادمج عنصرين متطابقين (2) للحصول على شيء أفضل"}) {
        AddText(page, words, {-450, y - 100, 420, 110}, 32).align = TextAlign::Left;
        // The same words at size 60 in a box of 420 by 80, beside the plain text at 32, show what
        // `fits` makes of words that are too large for their box.
        auto& fitted = AddText(page, words, {20, y - 90, 420, 80}, 60);
        fitted.fits = true;
        y -= 125;
    }
    // Sizes, turned and moved letters.
    float x = -450;
    for (const float size : {20.0f, 28.0f, 34.0f, 44.0f, 58.0f}) {
        // Box and step both grow with the letters, so the samples do not run into each other: they
        // begin at -450, -358, -229.2, -72.8 and 129.6.
        AddText(page, "Level 12", {x, -490, size * 5, 80}, size).align = TextAlign::Left;
        x += size * 4.6f;
    }
    AddText(page, "Turned text", {-440, -620, 300, 60}, 40).GetTransform().SetRotation(12);
    auto& wave = AddText(page, "Letters that dance", {-60, -640, 500, 80}, 52);
    std::vector<Matrix> wavy;
    // One matrix for each character, so the count must be asked after the text is set. The
    // matrices keep the letters' form and only lift them, by 0, 9.4, 11.7, 5.1 and so on.
    for (int i = 0; i < wave.GetCharacterCount(); ++i) {
        wavy.push_back({1, 0, 0, 1, 0, 12 * std::sin(static_cast<float>(i) * 0.9f)});
    }
    wave.SetCharacterShapes(wavy);
    AddText(page, "Typed out letter by letter", {-450, -720, 600, 60}, 36).SetVisibleCharacters(14);
}

// Chain after chain, as words in a text, on the squares of the board. Sprites are called Chain_Level.
void ShowChains(SceneObject& page, const std::string& assets, const std::string& atlas, bool grey) {
    // Levels are kept as numbers, so that 10 follows 9 and does not come before 2 as it would
    // among names. A later line with the same chain and level replaces the earlier one.
    std::map<std::string, std::map<int, std::string>> chains;
    std::ifstream index(assets + "/atlas/" + atlas + ".txt");
    for (std::string line; std::getline(index, line);) {
        // The sprite's name is the first word of a line; a line without a blank is taken whole.
        const std::string name = line.substr(0, line.find(' '));
        const auto cut = name.rfind('_');
        if (cut == name.npos) continue;
        // The last underscore divides the name: Bread_5 is level 5 of Bread. atoi gives 0 where no
        // number follows, so such sprites are left out, like names without an underscore.
        if (const int level = std::atoi(name.c_str() + cut + 1); level > 0)
            chains[name.substr(0, cut)][level] = name;
    }
    constexpr float Cell = 60, Left = -510;
    const float top = Screen::Size().y / 2 - Cell;
    float x = Left, y = top;
    for (const auto& [chain, links] : chains) {
        // A chain that does not fit begins a new row. Ten links starting at x = -30 end at 570 and
        // still fit, the last centred on 510. A chain longer than a whole row stays where it is at
        // Left, as a new row would not help it.
        if (x > Left && x + Cell * static_cast<float>(links.size()) > -Left + Cell) {
            x = Left;
            y -= Cell * 1.1f;
        }
        for (const auto& [level, name] : links) {
            // The square comes first so that the item lies on it. Odd and even levels take the two
            // kinds of square in turn, as on the board.
            for (const std::string& address :
                 {std::string(level % 2 ? "UIMainBoardAA_Day[Odd]" : "UIMainBoardAA_Day[Even]"),
                  atlas + "[" + name + "]"}) {
                AddImage(page, address, x, y, {Cell, Cell}).grey = grey;
            }
            x += Cell;
        }
        // A third of a cell keeps neighbouring chains apart.
        x += Cell / 3;
    }
}
}  // namespace

int main(int count, char** words) {
    if (count < 3) {
        std::puts("gallery ASSET_DIR FILE.png [WIDTH HEIGHT [ATLAS [grey]]]");
        return 2;
    }
    // Width and height count only together; with one of them missing the picture is 1080 by 1920.
    const Vector2Int size =
        count > 4 ? Vector2Int{std::atoi(words[3]), std::atoi(words[4])} : Vector2Int{1080, 1920};
    Scene::Start();
    Pictures::Open({words[1]});
    Fonts::Open({words[1]});
    Renderer::Open("", Display::Offscreen, size);
    Scene::RunFrameHooks();
    auto& page = SceneObject::Create("page");
    const std::string file = words[2];
    // An atlas decides before the file name does. Without one, a path with "text" in it gets the
    // page of texts and any other path the page of images.
    if (count > 5) {
        // A further word after the atlas turns grey on, whatever that word is.
        ShowChains(page, words[1], words[5], count > 6);
    } else if (file.find("text") == std::string::npos) {
        ShowImages(page);
    } else {
        ShowTexts(page);
    }
    Renderer::DrawFrame();
    const bool saved = Renderer::SavePicture(file);
    // The driver's name is printed with the file, as pictures may differ from one driver to
    // another.
    std::printf("%s %s\n", Renderer::DriverName().c_str(), saved ? words[2] : "not saved");
    Scene::Stop();
    Pictures::Close();
    Renderer::Close();
    return saved ? 0 : 1;
}
