// A scene that is really drawn, without a display. Points are layout units from the middle.
#pragma once

#include <gtest/gtest.h>

#include "engine/base/EngineLog.h"
#include "engine/draw/Image.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/output/Pixels.h"
#include "engine/draw/output/Texture.h"
#include "engine/frame/Engine.h"
#include "engine/frame/Screen.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"

// Each test gets a fresh scene, while an open renderer of the right size is kept. A test builds
// objects, calls Draw and then reads colours with At, which sees only the picture of the last
// Draw.
class Canvas : public ::testing::Test {
protected:
    Canvas() {
        EngineLog::PrintFrom(LogLevel::Error);
        Scene::Start();
        const Vector2Int size{540, 960};
        // Opens again only if a former test closed the renderer or left it with another size.
        if (!Renderer::IsOpen() || Screen::Pixels() != size) {
            Renderer::Open("", Display::Offscreen, size);
        }
        Scene::RunFrameHooks();
    }
    ~Canvas() override { Scene::Stop(); }
    // Opening takes longer than most tests, so those of a suite share it.
    static void TearDownTestSuite() { Renderer::Close(); }

    static Image& AddImage(Vector2 at, Vector2 size, SceneObject* parent = nullptr) {
        auto& image = SceneObject::Create("image", parent).Add<Image>();
        image.GetTransform().SetAnchoredPosition(at);
        image.GetTransform().SetSize(size);
        return image;
    }

    // A picture of these colours, a block of pixels each; rows from the top.
    static std::shared_ptr<Picture> Paint(std::vector<std::vector<Colour>> rows, int block = 8) {
        // The first row sets the width, so there must be at least one row and no other may be
        // shorter.
        const int width = static_cast<int>(rows[0].size()) * block;
        const int height = static_cast<int>(rows.size()) * block;
        auto picture = std::make_shared<Picture>();
        picture->part = {0, 0, static_cast<float>(width), static_cast<float>(height)};
        picture->size = picture->part.Size();
        // The function holds copies of rows and block, since it can be run after Paint has
        // returned.
        picture->texture = std::make_shared<Texture>(Vector2Int{width, height}, [=] {
            Pixels pixels(width, height);
            for (int y = 0; y < height; ++y) {
                for (int x = 0; x < width; ++x) {
                    Pixels one(1, 1);
                    // Whole division picks the colour: with blocks of 8, x from 0 to 7 takes the
                    // first one of the row.
                    one.Fill(rows[y / block][x / block]);
                    pixels.Put(one, x, y);
                }
            }
            return pixels;
        });
        return picture;
    }

    void Draw() {
        Renderer::DrawFrame();
        shown = Renderer::TakePicture();
    }
    Colour At(float x, float y) const {
        const Vector2 pixel = Screen::FromWorld(Vector2(x, y) / Screen::UnitsPerWorldUnit);
        // Screen heights count from the bottom and picture rows from the top: in a picture 960
        // high, y 0 reads row 959.
        const auto* p =
            shown.At(static_cast<int>(pixel.x), shown.height - 1 - static_cast<int>(pixel.y));
        return {p[0] / 255.0f, p[1] / 255.0f, p[2] / 255.0f, 1};
    }

    // Filled by Draw, so At must not be called before it.
    Pixels shown;
};

inline constexpr Colour Red{1, 0, 0, 1}, Green{0, 1, 0, 1}, Blue{0, 0, 1, 1}, White{1, 1, 1, 1};
// The colour expected at points where nothing is drawn.
inline constexpr Colour Ground = Colour::Hex(0x3e2618);

// The same colour but for rounding.
inline ::testing::AssertionResult Near(Colour a, Colour b, float tolerance = 0.03f) {
    // The channel that differs most decides, and alpha is not compared. The usual tolerance of
    // 0.03 allows 7 of 255 steps.
    const float most = std::max({std::abs(a.r - b.r), std::abs(a.g - b.g), std::abs(a.b - b.b)});
    if (most <= tolerance) return ::testing::AssertionSuccess();
    return ::testing::AssertionFailure() << "(" << a.r << " " << a.g << " " << a.b << ") is not ("
                                         << b.r << " " << b.g << " " << b.b << ")";
}
