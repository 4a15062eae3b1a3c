// gallery ASSET_DIR FILE.png [WIDTH HEIGHT]: draws every way of drawing into one picture.
#include <cstdio>
#include <cstdlib>
#include <string>

#include "engine/draw/DimmingImage.h"
#include "engine/draw/Groups.h"
#include "engine/draw/Image.h"
#include "engine/draw/Pictures.h"
#include "engine/draw/Renderer.h"
#include "engine/frame/Engine.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"

namespace {
Image& AddImage(SceneObject& parent, const std::string& address, float x, float y, Vector2 size = {}) {
    auto& image = SceneObject::Create(address, &parent).Add<Image>();
    image.SetPicture(Pictures::Find(address));
    image.GetTransform().SetAnchoredPosition({x, y});
    size.x > 0 ? image.GetTransform().SetSize(size) : image.SetNativeSize();
    return image;
}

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
        AddImage(page, "GeneralAtlas[bar]", x, 690, {220, 36});
        auto& bar = AddImage(page, "GeneralAtlas[bar-fill]", x, 690, {220, 36});
        bar.mode = ImageMode::Filled;
        bar.SetFill(fill);
        auto& pie = AddImage(page, "PropAtlas[Bread_5]", x, 570, {150, 150});
        pie.mode = ImageMode::Filled;
        pie.fillWay = FillWay::Radial;
        pie.fillFrom = fill < 0.5f ? FillFrom::Start : FillFrom::End;
        pie.SetFill(fill);
        AddImage(page, "PropAtlas[Bread_6]", x, 420, {150, 150}).SetReveal(fill, 30, 0.3f);
        AddImage(page, "PropAtlas[Bread_7]", x, 270, {150, 150})
            .SetBrushReveal(fill, {{{0.22f, 0.95f}, {0.05f, 0.68f}, {0.55f, 0.89f}, {0.08f, 0.29f},
                                    {0.95f, 0.74f}, {0.38f, 0.06f}, {0.94f, 0.31f}}});
        x += 250;
    }
    // Turned, mirrored, tinted, grey, small, missing.
    AddImage(page, "PropAtlas[Bread_8]", -400, 120, {130, 130}).GetTransform().SetRotation(25);
    AddImage(page, "PropAtlas[Bread_8]", -250, 120, {130, 130}).GetTransform().SetScale({-1, 1});
    AddImage(page, "PropAtlas[Bread_8]", -100, 120, {130, 130}).SetColour({1, 0.6f, 0.6f, 1});
    AddImage(page, "PropAtlas[Bread_8]", 50, 120, {130, 130}).grey = true;
    AddImage(page, "PropAtlas[Bread_8]", 160, 120, {60, 60});
    AddImage(page, "PropAtlas[Bread_8]", 220, 120, {30, 30});
    AddImage(page, "PropAtlas[Missing Thing]", 330, 120, {130, 130});
    // A puzzle of 3 by 3 with two pieces pulled out.
    const int across[3][4] = {{0, 1, -1, 0}, {0, -1, 1, 0}, {0, 1, 1, 0}};
    const int upward[3][4] = {{0, 1, -1, 0}, {0, 1, 1, 0}, {0, -1, -1, 0}};
    for (int row = 0; row < 3; ++row) {
        for (int column = 0; column < 3; ++column) {
            const float cell = 130;
            auto& piece = AddImage(page, "GeneralAtlas[hill]", -360 + column * (cell + 12),
                                   -250 + row * (cell + 12), {cell, cell});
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
        window.Add<RectMask>();
        window.Add<Image>().SetColour(Colour::Hex(0xfbeccd));
        AddImage(window, "PropAtlas[Bread_9]", 40, 50, {160, 160});
        AddImage(window, "GeneralAtlas[plate]", -50, -60, {120, 120}).GetTransform().SetRotation(-turn);
    }
}
}  // namespace

int main(int count, char** words) {
    if (count < 3) {
        std::puts("gallery ASSET_DIR FILE.png [WIDTH HEIGHT]");
        return 2;
    }
    const Vector2Int size = count > 4 ? Vector2Int{std::atoi(words[3]), std::atoi(words[4])}
                                      : Vector2Int{1080, 1920};
    Scene::Start();
    Pictures::Open({words[1]});
    Renderer::Open("", Display::Offscreen, size);
    Scene::RunFrameHooks();
    ShowImages(SceneObject::Create("images"));
    Renderer::DrawFrame();
    const bool saved = Renderer::SavePicture(words[2]);
    std::printf("%s %s\n", Renderer::DriverName().c_str(), saved ? words[2] : "not saved");
    Scene::Stop();
    Pictures::Close();
    Renderer::Close();
    return saved ? 0 : 1;
}
