#include "engine/draw/Renderer.h"

#include <SDL2/SDL.h>

#include "engine/base/EngineLog.h"
#include "engine/base/Guard.h"
#include "engine/draw/Graphic.h"
#include "engine/draw/output/Batches.h"
#include "engine/draw/output/DrawList.h"
#include "engine/draw/output/Pixels.h"
#include "engine/draw/output/Texture.h"
#include "engine/draw/text/GlyphPages.h"
#include "engine/frame/Engine.h"
#include "engine/frame/Screen.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"

namespace {
constexpr float widest = 3.0f / 4;  // of a screen: width by height

struct Opened {
    SDL_Window* window = nullptr;
    SDL_Surface* surface = nullptr;  // in place of a window when there is no graphics library
    SDL_Renderer* renderer = nullptr;
    SDL_Rect view{};  // the game's part of the window, in pixels
    Batches batches;
    DrawList list;
};
std::unique_ptr<Opened> opened;

void FitView() {
    int width = 0, height = 0;
    SDL_GetRendererOutputSize(opened->renderer, &width, &height);
    const int game =
        std::min(width, std::max(1, static_cast<int>(static_cast<float>(height) * widest)));
    opened->view = {(width - game) / 2, 0, game, height};
    Screen::Resize({game, height});
}

int SDLCALL HearSystem(void*, SDL_Event* event) {
    if (!opened) return 0;
    if (event->type == SDL_RENDER_DEVICE_RESET) Texture::ForgetAll();
    if (event->type == SDL_WINDOWEVENT && event->window.event == SDL_WINDOWEVENT_SIZE_CHANGED)
        FitView();
    return 0;
}

// The largest size of that shape that fits beside the system's own bars.
Vector2Int FitDesktop(Vector2Int pixels) {
    SDL_Rect room{};
    if (SDL_GetDisplayUsableBounds(0, &room) != 0) return pixels;
    const float titleBar = 40;
    const float scale =
        std::min({1.0f, static_cast<float>(room.w) / static_cast<float>(pixels.x),
                  (static_cast<float>(room.h) - titleBar) / static_cast<float>(pixels.y)});
    return {static_cast<int>(static_cast<float>(pixels.x) * scale),
            static_cast<int>(static_cast<float>(pixels.y) * scale)};
}

void OpenWindow(const std::string& title, Vector2Int pixels) {
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) {
        throw std::runtime_error(std::string("There is no display to open a window on: ") +
                                 SDL_GetError());
    }
    const Vector2Int size = FitDesktop(pixels);
    opened->window =
        SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.x,
                         size.y, SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (opened->window) {
        SDL_SetWindowMinimumSize(opened->window, 270, 480);
        opened->renderer = SDL_CreateRenderer(opened->window, -1, SDL_RENDERER_PRESENTVSYNC);
    }
    if (!opened->renderer) throw std::runtime_error(std::string("No window: ") + SDL_GetError());
}

void OpenOffscreen(Vector2Int pixels) {
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) == 0) {
        opened->window = SDL_CreateWindow("", 0, 0, pixels.x, pixels.y, SDL_WINDOW_OPENGL);
        if (opened->window) {
            opened->renderer = SDL_CreateRenderer(opened->window, -1, SDL_RENDERER_ACCELERATED);
        }
    }
    if (!opened->renderer) {
        opened->surface =
            SDL_CreateRGBSurfaceWithFormat(0, pixels.x, pixels.y, 32, SDL_PIXELFORMAT_RGBA32);
        if (opened->surface) opened->renderer = SDL_CreateSoftwareRenderer(opened->surface);
    }
    if (!opened->renderer)
        throw std::runtime_error(std::string("No picture memory: ") + SDL_GetError());
}

void Paint() {
    SDL_Renderer* renderer = opened->renderer;
    SDL_RenderSetViewport(renderer, nullptr);
    SDL_SetRenderDrawColor(renderer, 0x3e, 0x26, 0x18, 255);
    SDL_RenderClear(renderer);
    SDL_RenderSetViewport(renderer, &opened->view);
    for (const Batch& batch : opened->batches.All()) {
        const auto& first = batch.vertices.front();
        SDL_Texture* texture = batch.texture->Open(renderer);
        if (!texture) continue;
        SDL_RenderGeometryRaw(renderer, texture, &first.x, sizeof(BatchVertex),
                              reinterpret_cast<const SDL_Color*>(&first.r), sizeof(BatchVertex),
                              &first.u, sizeof(BatchVertex),
                              static_cast<int>(batch.vertices.size()), batch.indices.data(),
                              static_cast<int>(batch.indices.size()), sizeof(int));
    }
}
}  // namespace

namespace Renderer {

void Open(const std::string& title, Display display, Vector2Int pixels) {
    Close();
    Screen::Resize(pixels);
    if (display == Display::None) return;
    opened = std::make_unique<Opened>();
    try {
        if (display == Display::Window) {
            OpenWindow(title, pixels);
        } else {
            OpenOffscreen(pixels);
        }
    } catch (...) {
        Close();
        throw;
    }
    SDL_SetRenderDrawBlendMode(opened->renderer, SDL_BLENDMODE_BLEND);
    SDL_AddEventWatch(HearSystem, nullptr);
    if (display == Display::Window)
        FitView();
    else
        opened->view = {0, 0, pixels.x, pixels.y};
}

void Close() {
    if (!opened) return;
    SDL_DelEventWatch(HearSystem, nullptr);
    opened->batches.Clear({});
    Texture::ForgetAll();
    if (opened->renderer) SDL_DestroyRenderer(opened->renderer);
    if (opened->window) SDL_DestroyWindow(opened->window);
    if (opened->surface) SDL_FreeSurface(opened->surface);
    opened = nullptr;
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

bool IsOpen() {
    return opened != nullptr;
}

std::string DriverName() {
    SDL_RendererInfo info{};
    if (!opened || SDL_GetRendererInfo(opened->renderer, &info) != 0) return "";
    return info.name;
}

Vector2 FromWindow(Vector2 point) {
    if (!opened || !opened->window) return point;
    int width = 1, height = 1;
    SDL_GetWindowSize(opened->window, &width, &height);
    int pixelsWide = 1, pixelsHigh = 1;
    SDL_GetRendererOutputSize(opened->renderer, &pixelsWide, &pixelsHigh);
    const float x =
        point.x * static_cast<float>(pixelsWide) / static_cast<float>(std::max(width, 1));
    const float y =
        point.y * static_cast<float>(pixelsHigh) / static_cast<float>(std::max(height, 1));
    return {x - static_cast<float>(opened->view.x), static_cast<float>(pixelsHigh) - y};
}

void DrawFrame() {
    if (!opened) return;
    const Vector2Int pixels = Screen::Pixels();
    const float scale = Screen::PixelsPerUnit() * Screen::UnitsPerWorldUnit;
    const Matrix worldToScreen{
        scale, 0, 0, -scale, static_cast<float>(pixels.x) / 2, static_cast<float>(pixels.y) / 2};
    GlyphPages::Tidy();
    opened->list.Clear();
    opened->list.Collect(Scene::Root(), worldToScreen);
    opened->batches.Clear(pixels);
    for (auto& each : opened->list.All()) {
        Safely("draw", [&] { each.graphic->Draw(opened->batches, each.state); });
    }
    Paint();
    SDL_RenderPresent(opened->renderer);
}

Pixels TakePicture() {
    if (!opened) return {};
    // What was shown is gone from the graphics memory, but it can be painted again as it was.
    Paint();
    Pixels pixels(opened->view.w, opened->view.h);
    if (SDL_RenderReadPixels(opened->renderer, nullptr, SDL_PIXELFORMAT_RGBA32, pixels.bytes.data(),
                             pixels.width * 4) != 0) {
        EngineLog::Error("The picture cannot be read back: {0}", SDL_GetError());
        return {};
    }
    for (std::size_t i = 3; i < pixels.bytes.size(); i += 4) pixels.bytes[i] = 255;
    return pixels;
}

bool SavePicture(const std::string& file) {
    return TakePicture().Write(file);
}

}  // namespace Renderer
