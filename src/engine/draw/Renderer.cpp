#include "engine/draw/Renderer.h"

#include <SDL2/SDL.h>

#include "engine/base/EngineLog.h"
#include "engine/base/Guard.h"
#include "engine/draw/Graphic.h"
#include "engine/draw/output/Batches.h"
#include "engine/draw/output/DrawList.h"
#include "engine/draw/output/Target.h"
#include "engine/draw/output/Texture.h"
#include "engine/draw/text/GlyphPages.h"
#include "engine/frame/Device.h"
#include "engine/frame/Engine.h"
#include "engine/frame/Input.h"
#include "engine/frame/Screen.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"

namespace {
constexpr float widest = 3.0f / 4;  // of a screen: width by height

// Idle motions, such as a floating prop or a twinkle, look the same at 20 frames a second. A frame
// that differs by less than this from what is shown is left out, but not more than two in a row.
constexpr float smallWay = 3;  // pixels
constexpr int smallTint = 24;  // of 255
constexpr int mostLeftOut = 2;

struct Opened {
    SDL_Window* window = nullptr;
    std::unique_ptr<Target> target;
    View view;
    Batches batches;
    DrawList list;
    // What the window shows; none when it must be painted whatever the next frame holds.
    std::optional<std::vector<Batch>> shown;
    std::uint64_t shownTextures = 0;  // Texture::ChangeCount() at that time
    int leftOut = 0;                  // frames since then that differed a little
    int paintedFrames = 0;
};
std::unique_ptr<Opened> opened;

bool IsNear(const BatchVertex& one, const BatchVertex& other) {
    const auto isLike = [](int tint, int otherTint) {
        return std::abs(tint - otherTint) < smallTint;
    };
    return std::abs(one.x - other.x) < smallWay && std::abs(one.y - other.y) < smallWay &&
           isLike(one.r, other.r) && isLike(one.g, other.g) && isLike(one.b, other.b) &&
           isLike(one.a, other.a) && one.u == other.u && one.v == other.v;
}

bool DiffersLittle(const Batch& now, const Batch& shown) {
    return now.texture == shown.texture && now.indices == shown.indices &&
           std::ranges::equal(now.vertices, shown.vertices, IsNear);
}

void FitView() {
    const Vector2Int size = opened->target->Size();
    const int width =
        std::min(size.x, std::max(1, static_cast<int>(static_cast<float>(size.y) * widest)));
    opened->view = {(size.x - width) / 2, 0, width, size.y};
    Screen::Resize({width, size.y});
}

int SDLCALL HearSystem(void*, SDL_Event* event) {
    if (!opened || !opened->target) return 0;
    if (event->type == SDL_WINDOWEVENT) opened->shown.reset();
    if (event->type == SDL_RENDER_DEVICE_RESET) Texture::ForgetAll();
    if (event->type == SDL_WINDOWEVENT && event->window.event == SDL_WINDOWEVENT_SIZE_CHANGED) {
        FitView();
    }
    return 0;
}

// The largest window of that shape that fits beside the system's own bars, in the middle of the room
// that they leave. Its place is that of the title bar, for which some room is kept.
SDL_Rect FitDesktop(Vector2Int pixels) {
    SDL_Rect room{};
    if (SDL_GetDisplayUsableBounds(0, &room) != 0)
        return {SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, pixels.x, pixels.y};
    const int titleBar = 40;
    room.h -= titleBar;
    const float scale = std::min({1.0f, static_cast<float>(room.w) / static_cast<float>(pixels.x),
                                  static_cast<float>(room.h) / static_cast<float>(pixels.y)});
    const int width = static_cast<int>(static_cast<float>(pixels.x) * scale);
    const int height = static_cast<int>(static_cast<float>(pixels.y) * scale);
    return {room.x + (room.w - width) / 2, room.y + (room.h - height) / 2, width, height};
}

// Where no display answers, SDL falls back on a driver without a screen, and nobody would see the
// game. Only who asks for such a driver gets it.
bool IsUnseen() {
    const char* wanted = SDL_GetHint(SDL_HINT_VIDEODRIVER);
    return (!wanted || !*wanted) && !Device::HasDisplay();
}

void OpenWindow(const std::string& title, Vector2Int pixels) {
    SDL_ResetHint(SDL_HINT_VIDEODRIVER);
    const bool failed = SDL_InitSubSystem(SDL_INIT_VIDEO) != 0;
    if (failed || IsUnseen()) {
        throw std::runtime_error(std::string("There is no display to open a window on: ") +
                                 (failed ? SDL_GetError() : "x11 and wayland do not answer"));
    }
    const SDL_Rect place = FitDesktop(pixels);
    opened->window = SDL_CreateWindow(title.c_str(), place.x, place.y, place.w, place.h,
                                      SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (!opened->window) throw std::runtime_error(std::string("No window: ") + SDL_GetError());
    SDL_SetWindowMinimumSize(opened->window, 270, 480);
    opened->target = Target::OnCard(opened->window);
    if (!opened->target) opened->target = Target::InMemory(opened->window, {place.w, place.h});
    FitView();
}

void OpenOffscreen(Vector2Int pixels) {
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    // Else Ctrl-C would only ask the game to quit, which a program without a window may not hear.
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) == 0) {
        opened->window = SDL_CreateWindow("", 0, 0, pixels.x, pixels.y, SDL_WINDOW_OPENGL);
        if (opened->window) opened->target = Target::OnCard(opened->window);
    }
    if (!opened->target) opened->target = Target::InMemory(nullptr, pixels);
    opened->view = {0, 0, pixels.x, pixels.y};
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
    SDL_AddEventWatch(HearSystem, nullptr);
}

void Close() {
    if (!opened) return;
    SDL_DelEventWatch(HearSystem, nullptr);
    opened->batches.Clear({});
    opened->target = nullptr;
    if (opened->window) SDL_DestroyWindow(opened->window);
    opened = nullptr;
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

bool IsOpen() {
    return opened != nullptr;
}

std::string DriverName() {
    return opened ? opened->target->Name() : "";
}

Vector2 FromWindow(Vector2 point) {
    if (!opened || !opened->window) return point;
    // A window's own points may be coarser than its pixels.
    Vector2Int points{1, 1};
    SDL_GetWindowSize(opened->window, &points.x, &points.y);
    const Vector2Int pixels = opened->target->Size();
    const float x =
        point.x * static_cast<float>(pixels.x) / static_cast<float>(std::max(points.x, 1));
    const float y =
        point.y * static_cast<float>(pixels.y) / static_cast<float>(std::max(points.y, 1));
    return {x - static_cast<float>(opened->view.x), static_cast<float>(pixels.y) - y};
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
    const auto batches = opened->batches.All();
    if (opened->shown && opened->shownTextures == Texture::ChangeCount()) {
        if (std::ranges::equal(batches, *opened->shown)) return;
        // What follows a finger must not lag behind it.
        if (Input::TouchCount() == 0 && opened->leftOut < mostLeftOut &&
            std::ranges::equal(batches, *opened->shown, DiffersLittle)) {
            ++opened->leftOut;
            return;
        }
    }
    opened->leftOut = 0;
    if (!opened->shown) opened->shown.emplace();
    opened->shown->assign(batches.begin(), batches.end());
    opened->shownTextures = Texture::ChangeCount();
    ++opened->paintedFrames;
    opened->target->Paint(batches, opened->view);
    opened->target->Show();
}

int PaintedFrames() {
    return opened ? opened->paintedFrames : 0;
}

void WaitUntilPainted() {
    if (opened) opened->target->Finish();
}

Pixels TakePicture() {
    if (!opened) return {};
    // What was shown is gone from the graphics memory, but it can be painted again as it was.
    opened->target->Paint(opened->batches.All(), opened->view);
    return opened->target->Read(opened->view);
}

bool SavePicture(const std::string& file) {
    return TakePicture().Write(file);
}

}  // namespace Renderer
