/*
 * Paints frames into a plain block of pixels and copies them to the window's surface. Paint fills
 * the block and remembers the view, Show puts the block at that place, and Read hands out a copy
 * of it. Without a window Show does nothing, and the size given at the start counts.
 */
#include <SDL2/SDL.h>

#include "engine/draw/output/MemoryPainter.h"
#include "engine/draw/output/Target.h"
#include "engine/draw/output/Texture.h"

namespace {
class MemoryTarget : public Target {
public:
    MemoryTarget(SDL_Window* window, Vector2Int size) : window(window), size(size) {}

    std::string Name() const override { return "memory"; }

    Vector2Int Size() const override {
        Vector2Int now = size;
        if (window) SDL_GetWindowSize(window, &now.x, &now.y);
        return now;
    }

    void Paint(std::span<const Batch> batches, const View& view) override {
        // The block is kept from frame to frame and made anew only when the view changes its size.
        if (painted.width != view.width || painted.height != view.height) {
            painted = Pixels(view.width, view.height);
        }
        painted.Fill(AroundTheGame);
        PaintInMemory(batches, painted);
        place = view;
        Texture::CloseUnused();
    }

    void Show() override {
        SDL_Surface* shown = window ? SDL_GetWindowSurface(window) : nullptr;
        if (!shown) return;
        // The surface borrows the bytes of `painted`, which must stay as they are until it is
        // freed.
        SDL_Surface* from =
            SDL_CreateRGBSurfaceWithFormatFrom(painted.bytes.data(), painted.width, painted.height,
                                               32, painted.width * 4, SDL_PIXELFORMAT_RGBA32);
        SDL_Rect to{place.x, place.y, place.width, place.height};
        SDL_FillRect(shown, nullptr, 0);
        // Copies the pixels as they are, without blending them over the black.
        SDL_SetSurfaceBlendMode(from, SDL_BLENDMODE_NONE);
        SDL_BlitSurface(from, nullptr, shown, &to);
        SDL_FreeSurface(from);
        SDL_UpdateWindowSurface(window);
    }

    Pixels Read(const View&) override { return painted; }

private:
    SDL_Window* window;
    Vector2Int size;
    Pixels painted;
    View place;
};
}  // namespace

std::unique_ptr<Target> Target::InMemory(SDL_Window* window, Vector2Int size) {
    return std::make_unique<MemoryTarget>(window, size);
}
