// 500 turned pictures that move in every frame: through the scene, and straight through the
// graphics library. What the engine adds for its trees, masks and tints must stay small beside the
// drawing.
#include <SDL2/SDL.h>

#include "bench/Bench.h"
#include "engine/draw/Image.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/output/Texture.h"
#include "engine/frame/Engine.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"

namespace {
constexpr int pictures = 500, pageSide = 512, pictureSide = 109;
constexpr Vector2Int screen{1080, 1920};

struct Place {
    Vector2 middle;  // pixels from the upper left
    float turn;      // degrees
};
// Both drawers take their places from this, so they draw the same picture in the same frame.
// Picture 1 in frame 1 has step 7932: its middle is at (372, 724) and it is turned by 12 degrees.
// One frame later step is 7945, which gives (385, 728) and 25 degrees.
Place PlaceOf(int picture, int frame) {
    const int step = picture * 7919 + frame * 13;
    return {{static_cast<float>(step % screen.x), static_cast<float>(step / 3 % screen.y)},
            static_cast<float>(step % 360)};
}

// The pattern runs through all four channels, so alpha varies from pixel to pixel and blending has
// real work to do.
Pixels DrawPage() {
    Pixels page(pageSide, pageSide);
    for (std::size_t i = 0; i < page.bytes.size(); ++i)
        page.bytes[i] = static_cast<std::uint8_t>(i * 37);
    return page;
}

class ThroughTheScene {
public:
    ThroughTheScene() {
        Scene::Start();
        Renderer::Open("", Display::Offscreen, screen);
        Scene::RunFrameHooks();
        // One picture and one texture serve all 500 images, as one texture serves all copies on
        // the library's side.
        auto picture = std::make_shared<Picture>();
        picture->texture = std::make_shared<Texture>(Vector2Int{pageSide, pageSide}, DrawPage);
        picture->part = {0, 0, pictureSide, pictureSide};
        for (int i = 0; i < pictures; ++i) {
            auto& image = SceneObject::Create("picture").Add<Image>();
            image.SetPicture(picture);
            image.GetTransform().SetSize({pictureSide, pictureSide});
            places.push_back(&image.GetTransform());
        }
    }
    ~ThroughTheScene() {
        Scene::Stop();
        Renderer::Close();
    }
    void Draw(int frame) {
        for (int i = 0; i < pictures; ++i) {
            const Place place = PlaceOf(i, frame);
            // The scene counts from the middle of the screen with y upwards, PlaceOf from the
            // upper left with y downwards. The middle (372, 724) becomes (-168, 236), and the turn
            // changes its sign for the same reason.
            places[i]->SetAnchoredPosition(
                {place.middle.x - screen.x / 2.0f, screen.y / 2.0f - place.middle.y});
            places[i]->SetRotation(-place.turn);
        }
        Renderer::DrawFrame();
        // Without this wait the clock could stop before the frame is painted, while the library's
        // side is timed to its finished frame.
        Renderer::WaitUntilPainted();
    }

private:
    std::vector<Transform*> places;
};

class ThroughTheLibrary {
public:
    ThroughTheLibrary() {
        window = SDL_CreateWindow("", 0, 0, screen.x, screen.y, SDL_WINDOW_OPENGL);
        renderer = SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED);
        if (!renderer) throw std::runtime_error(SDL_GetError());
        texture = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC,
                                    pageSide, pageSide);
        // Blending and linear filtering are set by hand, since SDL would otherwise scale by the
        // nearest pixel.
        SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_BLEND);
        SDL_SetTextureScaleMode(texture, SDL_ScaleModeLinear);
        SDL_UpdateTexture(texture, nullptr, DrawPage().bytes.data(), pageSide * 4);
    }
    // Destroying the renderer also frees its texture, so the texture needs no call of its own.
    ~ThroughTheLibrary() {
        SDL_DestroyRenderer(renderer);
        SDL_DestroyWindow(window);
    }
    void Draw(int frame) {
        const SDL_Rect part{0, 0, pictureSide, pictureSide};
        SDL_RenderClear(renderer);
        for (int i = 0; i < pictures; ++i) {
            const Place place = PlaceOf(i, frame);
            // SDL wants the upper left corner, so half a side is taken off: (372, 724) becomes
            // (317.5, 669.5). The null centre below turns the picture about its middle.
            const SDL_FRect to{place.middle.x - pictureSide / 2.0f,
                               place.middle.y - pictureSide / 2.0f, pictureSide, pictureSide};
            SDL_RenderCopyExF(renderer, texture, &part, &to, place.turn, nullptr, SDL_FLIP_NONE);
        }
        SDL_RenderPresent(renderer);
        const SDL_Rect corner{0, 0, 1, 1};
        std::uint32_t pixel;  // reading it makes the driver finish the frame
        SDL_RenderReadPixels(renderer, &corner, SDL_PIXELFORMAT_RGBA32, &pixel, sizeof pixel);
    }

private:
    SDL_Window* window;
    SDL_Renderer* renderer;
    SDL_Texture* texture;
};
}  // namespace

double DrawPictures() {
    ThroughTheScene scene;
    ThroughTheLibrary library;
    // Turn by turn, so that whatever else the machine does slows both alike.
    std::vector<double> ratios;
    for (int round = 0; round < 15; ++round) {
        // The two drawers share no base class, hence the auto parameter. Each call draws frames 1
        // to 6, the first of them untimed, so even the next round's frame 1 differs from the frame
        // 6 before it.
        const auto frames = [](auto& drawer) {
            int frame = 0;  // each differs from the last, or the scene would not paint it
            return Milliseconds([&] { drawer.Draw(++frame); }, 5, RealSeconds);
        };
        ratios.push_back(frames(scene) / frames(library));
    }
    // The middle of the 15 ratios, at index 7, is not moved by a few disturbed rounds.
    std::sort(ratios.begin(), ratios.end());
    return ratios[ratios.size() / 2];
}
