/*
 * Checks the way from shapes to pixels: painting in memory, joining quads into batches, painting a
 * frame only when needed, opening a window, and keeping textures and their smaller copies. Tests
 * on Canvas find the renderer open and the scene started. The plain ones set up what they need and
 * must undo it, because the renderer, the clock and the environment are shared by the whole
 * program.
 */
#include <SDL2/SDL.h>

#include <csignal>
#include <cstdlib>

#include "Canvas.h"
#include "engine/draw/output/MemoryPainter.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Device.h"
#include "engine/frame/Input.h"

TEST(MemoryPainter, AClearRectangleIsEvenAlsoWhereItsTrianglesMeet) {
    Batches batches;
    batches.Clear({64, 64});
    const Matrix turned{0.9f, 0.4f, -0.4f, 0.9f, 30, 28};
    // Half white over black gives about 128. A pixel painted by both triangles along their shared
    // edge would come out near 191.
    batches.Quad({turned}, {-15, -15, 30, 30}, nullptr, {}, White.WithAlpha(0.5f));
    Pixels pixels(64, 64);
    pixels.Fill({0, 0, 0, 1});
    PaintInMemory(batches.All(), pixels);
    int inside = 0;
    for (int i = 0; i < 64 * 64; ++i) {
        const int light = pixels.bytes[i * 4];
        EXPECT_TRUE(light == 0 || std::abs(light - 128) <= 1) << light;
        inside += light > 0;
    }
    // The matrix scales areas by its determinant, 0.81 + 0.16 = 0.97, so about 873 of the 900
    // pixels are expected.
    EXPECT_NEAR(inside, 900 * (0.9f * 0.9f + 0.4f * 0.4f), 15);
}

TEST(Batches, WhatDoesNotOverlapSharesABatch) {
    Batches batches;
    batches.Clear({1000, 1000});
    const auto page = std::make_shared<Texture>(Vector2Int{64, 64});
    const auto letters = std::make_shared<Texture>(Vector2Int{64, 64});
    const PaintState state{{1, 0, 0, 1, 0, 0}};
    // Nine rows of 90, set 100 apart, do not touch, so all plates can be painted first and all
    // texts after them.
    for (float y = 0; y < 900; y += 100) {  // rows of a list: a plate and a text on it
        batches.Quad(state, {0, y, 400, 90}, page, {0, 0, 32, 32}, White);
        batches.Quad(state, {10, y + 10, 300, 50}, letters, {0, 0, 32, 32}, White);
    }
    EXPECT_EQ(batches.All().size(), 2);
    // It uses the plates' texture but must cover the texts, so it cannot join the first batch.
    batches.Quad(state, {0, 0, 900, 900}, page, {0, 0, 32, 32}, White);  // lies over the texts
    ASSERT_EQ(batches.All().size(), 3);
    EXPECT_EQ(batches.All().back().texture, page);
}

TEST_F(Canvas, AFrameInWhichNothingChangedIsNotPaintedAgain) {
    Image& image = AddImage({0, 0}, {100, 100});
    Renderer::DrawFrame();
    const int painted = Renderer::PaintedFrames();
    Renderer::DrawFrame();
    EXPECT_EQ(Renderer::PaintedFrames(), painted);
    image.SetColour({1, 0, 0, 1});
    Renderer::DrawFrame();
    image.GetTransform().SetAnchoredPosition({10, 0});
    Renderer::DrawFrame();
    // The new colour and the new place cost one painting each.
    EXPECT_EQ(Renderer::PaintedFrames(), painted + 2);
}

TEST_F(Canvas, WithoutAWindowSignalsEndTheProgramAsUsual) {
    for (const int signal : {SIGINT, SIGTERM}) {
        struct sigaction now {};
        // Without a new action, sigaction only reads the present one.
        ASSERT_EQ(sigaction(signal, nullptr, &now), 0);
        EXPECT_EQ(now.sa_handler, SIG_DFL) << signal;
    }
}

TEST_F(Canvas, ASlowMotionIsPaintedInEveryThirdFrameUnlessAFingerIsDown) {
    Image& image = AddImage({0, 0}, {100, 100});
    float x = 0;
    const auto paintedOf = [&](int frames) {
        const int before = Renderer::PaintedFrames();
        for (int i = 0; i < frames; ++i) {
            // The place is kept between calls, so each frame moves the image on by another 0.4
            // units.
            image.GetTransform().SetAnchoredPosition({x += 0.4f, 0});
            Renderer::DrawFrame();
        }
        return Renderer::PaintedFrames() - before;
    };
    // Takes the first painting of the new image out of the count.
    paintedOf(1);
    EXPECT_EQ(paintedOf(30), 10);
    // One more step and then rest: of the next 30 frames a single one is painted, and it shows the
    // final place.
    image.GetTransform().SetAnchoredPosition({x += 0.4f, 0});
    const int before = Renderer::PaintedFrames();
    for (int i = 0; i < 30; ++i) Renderer::DrawFrame();
    EXPECT_EQ(Renderer::PaintedFrames(), before + 1) << "where it comes to rest is shown, once";

    // No release follows, so the finger stays down for all 30 frames.
    Input::FeedPress(0, {5, 5});
    Input::BeginFrame();
    EXPECT_EQ(paintedOf(30), 30);
    // Later tests must not start with a finger down.
    Input::Clear();
}

// A variable of the environment, for a while.
class Variable {
public:
    Variable(const char* name, const char* value) : name(name) {
        // The old value is copied, because setenv may change the memory that getenv points to.
        if (const char* found = std::getenv(name)) before = found;
        setenv(name, value, 1);
    }
    // A variable that was not set before is removed again, not left empty.
    ~Variable() { before ? setenv(name, before->c_str(), 1) : unsetenv(name); }

private:
    // Only the pointer is kept, so the text must outlive the object, as literals do.
    const char* name;
    std::optional<std::string> before;
};

TEST(Renderer, NoWindowIsOpenedWhereNoDisplayAnswers) {
    const Variable driver("SDL_VIDEODRIVER", ""), x11("DISPLAY", ":987"),
        wayland("WAYLAND_DISPLAY", "none");
    // Either outcome is right, depending on the machine: a screen that SDL drives directly, or an
    // error that says why there is none.
    try {
        Renderer::Open("test", Display::Window, {800, 600});
        EXPECT_STREQ(SDL_GetCurrentVideoDriver(), "KMSDRM") << "a screen without a desktop";
        Renderer::Close();
    } catch (const std::runtime_error& error) {
        EXPECT_THAT(error.what(), testing::StartsWith("There is no display to open a window on"));
    }
    EXPECT_FALSE(Renderer::IsOpen());
}

TEST(Renderer, AWideWindowShowsTheGameBetweenBars) {
    EngineLog::PrintFrom(LogLevel::Error);
    // This SDL driver opens windows without any screen.
    const Variable driver("SDL_VIDEODRIVER", "dummy");
    Scene::Start();
    Renderer::Open("test", Display::Window, {800, 600});
    EXPECT_FALSE(Device::HasDisplay());
    // The game takes 450 of the 800 pixels, which leaves a bar of 175 on each side. Window x 175
    // is therefore the game's 0 and 625 its 450, and y turns round, since windows count from the
    // top.
    EXPECT_EQ(Screen::Pixels(), (Vector2Int{450, 600}));
    EXPECT_EQ(Renderer::FromWindow({175, 600}), Vector2(0, 0));
    EXPECT_EQ(Renderer::FromWindow({625, 0}), Vector2(450, 600));
    Renderer::DrawFrame();
    EXPECT_EQ(Renderer::TakePicture().width, 450);
    Scene::Stop();
    Renderer::Close();
    EXPECT_FALSE(Renderer::SavePicture("/tmp/none.png"));
}

TEST(Texture, WhatIsDrawnMuchSmallerComesFromASmallerPage) {
    const auto page = std::make_shared<Texture>(Vector2Int{256, 252}, [] {
        Pixels pixels(256, 252);
        pixels.Fill({1, 0, 0, 1});
        return pixels;
    });
    const struct {
        float pixelsPerPixel;
        Vector2Int size;
    } cases[] = {
        {0.5f, {256, 252}}, {1.4f, {256, 252}}, {2, {128, 126}}, {4, {64, 63}}, {99, {64, 63}}};
    for (auto& each : cases) {
        // At 1.4 the full page still serves, at 2 the half, and a quarter is the smallest, even at
        // 99.
        const Texture::Copy copy = Texture::CopyFor(page, each.pixelsPerPixel);
        EXPECT_EQ(copy.texture->GetSize(), each.size) << each.pixelsPerPixel;
        // The page's middle is the copy's middle, whatever lies below it.
        const Pixels& all = copy.texture->InMemory();
        // The copy gives shares of its texture, so the next lines multiply by the size in memory:
        // at a half, the page's (128, 126) lands on (64, 63).
        const Vector2 middle = copy({128, 126});
        EXPECT_FLOAT_EQ(middle.x * static_cast<float>(all.width), each.size.x / 2.0f);
        EXPECT_FLOAT_EQ(middle.y * static_cast<float>(all.height), each.size.y / 2.0f);
        // The copy's last row must still be pure red, with nothing mixed in from beyond its edge.
        EXPECT_EQ(all.At(each.size.x / 2, each.size.y - 1)[0], 255);
        EXPECT_EQ(all.At(each.size.x / 2, each.size.y - 1)[1], 0);
    }
}

TEST(Texture, TheSmallerCopiesThatAFrameNeedsAreMadeFromOneReading) {
    int reads = 0;
    // Counts each reading before it returns the pixels.
    const auto page =
        std::make_shared<Texture>(Vector2Int{512, 512}, [&] { return ++reads, Pixels(512, 512); });
    const auto show = [&](float pixelsPerPixel) {
        EXPECT_FALSE(Texture::CopyFor(page, pixelsPerPixel).texture->InMemory().bytes.empty());
    };
    show(2);
    show(4);
    EXPECT_EQ(reads, 1);
    Texture::CloseUnused();
    // After CloseUnused nothing is left to make this copy from, so the page is read a second time.
    show(8);
    EXPECT_EQ(reads, 2) << "a half is not kept beyond its frame";
}

TEST(Texture, APageThatIsNoLongerDrawnLeavesTheGraphicsMemoryAndComesBack) {
    const auto hand = std::make_shared<HandClock>(DateTime::Of(2026, 3, 1, 12));
    Clock::Start(hand);
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormat(0, 8, 8, 32, SDL_PIXELFORMAT_RGBA32);
    SDL_Renderer* renderer = SDL_CreateSoftwareRenderer(surface);
    {
        // The inner block ends both textures before the renderer goes, as SDL frees a renderer's
        // textures along with it.
        int reads = 0;
        Texture board({64, 64});
        Texture popup({64, 64}, [&] { return ++reads, Pixels(64, 64); });
        board.Open(renderer);
        const std::size_t boardAlone = Texture::GraphicsBytes();
        popup.Open(renderer);

        // The popup is still kept 30 after it was opened and gone at 60, while the board is opened
        // anew in each pass and stays.
        for (const bool isGone : {false, true}) {
            hand->Advance(30);
            board.Open(renderer);
            Texture::CloseUnused();
            EXPECT_EQ(Texture::GraphicsBytes() == boardAlone, isGone);
        }
        EXPECT_NE(popup.Open(renderer), nullptr);
        // The first opening read the pixels once, and coming back needs them again.
        EXPECT_EQ(reads, 2);
    }
    SDL_DestroyRenderer(renderer);
    SDL_FreeSurface(surface);
    Clock::Start(nullptr);
}
