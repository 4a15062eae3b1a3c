/*
 * Draws the batches with SDL's accelerated renderer, which this target owns. Paint clears the
 * whole window, then limits drawing to the view and sends one call for each batch whose page can
 * be opened. Read comes after Paint and before Show, since SDL does not promise the picture's
 * contents once it was presented.
 */
#include <SDL2/SDL.h>

#include "engine/base/EngineLog.h"
#include "engine/draw/output/Target.h"
#include "engine/draw/output/Texture.h"

namespace {
class CardTarget : public Target {
public:
    explicit CardTarget(SDL_Renderer* renderer) : renderer(renderer) {}
    ~CardTarget() override {
        // The pages must drop their pointers first: the textures die with the renderer, and a page
        // that closed its own later would destroy it twice.
        Texture::ForgetAll();
        SDL_DestroyRenderer(renderer);
    }

    std::string Name() const override {
        SDL_RendererInfo info{};
        return SDL_GetRendererInfo(renderer, &info) == 0 ? info.name : "";
    }

    Vector2Int Size() const override {
        Vector2Int size;
        SDL_GetRendererOutputSize(renderer, &size.x, &size.y);
        return size;
    }

    void Paint(std::span<const Batch> batches, const View& view) override {
        // Rounds to the nearest step: 0.5 becomes 127.5, and with the added half 128.
        const auto byte = [](float part) { return static_cast<std::uint8_t>(part * 255 + 0.5f); };
        SDL_RenderSetViewport(renderer, nullptr);
        SDL_SetRenderDrawColor(renderer, byte(AroundTheGame.r), byte(AroundTheGame.g),
                               byte(AroundTheGame.b), 255);
        SDL_RenderClear(renderer);
        const SDL_Rect part{view.x, view.y, view.width, view.height};
        SDL_RenderSetViewport(renderer, &part);
        for (const Batch& batch : batches) {
            // A batch needs at least one vertex, as front() has no meaning on an empty list.
            const BatchVertex& first = batch.vertices.front();
            SDL_Texture* texture = batch.texture->Open(renderer);
            if (!texture) continue;
            // Place, colour and texture point lie side by side in each vertex, so all three are
            // read with the same stride.
            SDL_RenderGeometryRaw(renderer, texture, &first.x, sizeof(BatchVertex),
                                  reinterpret_cast<const SDL_Color*>(&first.r), sizeof(BatchVertex),
                                  &first.u, sizeof(BatchVertex),
                                  static_cast<int>(batch.vertices.size()), batch.indices.data(),
                                  static_cast<int>(batch.indices.size()), sizeof(int));
        }
        Texture::CloseUnused();
    }

    void Show() override { SDL_RenderPresent(renderer); }

    void Finish() override {
        const SDL_Rect corner{0, 0, 1, 1};
        std::uint32_t pixel;
        // The pixel itself is not used: to read it back, the renderer must first carry out what is
        // queued.
        SDL_RenderReadPixels(renderer, &corner, SDL_PIXELFORMAT_RGBA32, &pixel, sizeof pixel);
    }

    Pixels Read(const View& view) override {
        Pixels pixels(view.width, view.height);
        if (SDL_RenderReadPixels(renderer, nullptr, SDL_PIXELFORMAT_RGBA32, pixels.bytes.data(),
                                 pixels.width * 4) != 0) {
            EngineLog::Error("The picture cannot be read back: {0}", SDL_GetError());
            return {};
        }
        // Blending leaves any opacity behind, so the fourth byte of each pixel is made opaque.
        for (std::size_t i = 3; i < pixels.bytes.size(); i += 4) pixels.bytes[i] = 255;
        return pixels;
    }

private:
    SDL_Renderer* renderer;
};
}  // namespace

std::unique_ptr<Target> Target::OnCard(SDL_Window* window) {
    SDL_Renderer* renderer =
        SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED | SDL_RENDERER_PRESENTVSYNC);
    return renderer ? std::make_unique<CardTarget>(renderer) : nullptr;
}
