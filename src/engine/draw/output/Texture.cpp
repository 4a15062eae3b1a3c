#include "engine/draw/output/Texture.h"

#include <SDL2/SDL.h>

#include "engine/base/EngineLog.h"
#include "engine/base/Guard.h"
#include "engine/frame/Clock.h"

namespace {
constexpr int whiteSide = 4;
// Long enough for a look at the map and back, without reading the board's pages again.
constexpr double UnusedSeconds = 45;
std::uint64_t changes = 0;

// Those in the graphics memory. Never destroyed: a page may outlive this file's variables.
std::vector<Texture*>& Opened() {
    static auto* const all = new std::vector<Texture*>;
    return *all;
}

int Half(int length) {
    return (length + 1) / 2;
}

// For a page that cannot be read: every sprite on it shows as a chequered plate, not as nothing.
Pixels StandIn(Vector2Int size) {
    constexpr int Square = 16;
    constexpr std::uint8_t Tones[2][4] = {{233, 196, 143, 200}, {216, 168, 104, 200}};
    Pixels page(size.x, size.y);
    for (int y = 0; y < size.y; ++y)
        for (int x = 0; x < size.x; ++x)
            std::copy_n(Tones[(x / Square + y / Square) % 2], 4, page.At(x, y));
    return page;
}
}  // namespace

Texture::Texture(Vector2Int size, std::function<Pixels()> read)
    : size(size), read(std::move(read)) {
    Arrange(true);
}

Texture::Texture(Vector2Int size) : size(size), kept(size.x, size.y) {
    Arrange(false);
    // Clear white, so that soft edges do not darken.
    kept.Fill({1, 1, 1, 0});
    for (int y = size.y - whiteSide; y < size.y; ++y) {
        for (int x = size.x - whiteSide; x < size.x; ++x) kept.At(x, y)[3] = 255;
    }
    changedTo = size.y;
}

Texture::~Texture() {
    Close();
}

void Texture::Close() {
    if (!texture) return;
    SDL_DestroyTexture(std::exchange(texture, nullptr));
    std::erase(Opened(), this);
}

void Texture::Arrange(bool smallerCopies) {
    whole = size;
    if (smallerCopies) {
        // The copies stand below each other in a column to the right, the white spot under them.
        int y = 0;
        Vector2Int copy = size;
        for (levels = 1; levels < 4 && copy.x > 8 && copy.y > 8; ++levels) {
            copy = {Half(copy.x), Half(copy.y)};
            levelAt[levels] = {size.x, y};
            y += copy.y;
        }
        whole = {size.x + std::max(Half(size.x), whiteSide), std::max(size.y, y + whiteSide)};
    }
    whiteSpot = {1 - whiteSide * 0.5f / static_cast<float>(whole.x),
                 1 - whiteSide * 0.5f / static_cast<float>(whole.y)};
}

Texture::Place Texture::PlaceFor(float pixelsPerPixel) const {
    // Linear filtering is good down to two thirds of the size.
    int level = 0;
    for (float ratio = 1.5f; level + 1 < levels && pixelsPerPixel > ratio; ratio *= 2) ++level;
    const float shrink = 1.0f / static_cast<float>(1 << level);
    const Vector2 pixel{1 / static_cast<float>(whole.x), 1 / static_cast<float>(whole.y)};
    return {
        Vector2(static_cast<float>(levelAt[level].x), static_cast<float>(levelAt[level].y)) * pixel,
        pixel * shrink};
}

void Texture::Write(const Pixels& part, int x, int y) {
    ++changes;
    kept.Put(part, x, y);
    changedFrom = std::min(changedFrom, y);
    changedTo = std::max(changedTo, y + part.height);
}

const std::shared_ptr<Texture>& Texture::GreyTwin(const std::shared_ptr<Texture>& of) {
    if (!of->read) return of;  // white shapes: their colours are made grey instead
    if (!of->grey) {
        of->grey = std::make_shared<Texture>(of->size, [read = of->read] {
            Pixels pixels = read();
            pixels.RemoveColour();
            return pixels;
        });
    }
    return of->grey;
}

SDL_Texture* Texture::Open(SDL_Renderer* renderer) {
    drawnAt = Clock::RealTime();
    if (!texture) {
        texture = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC,
                                    whole.x, whole.y);
        if (!texture) {
            EngineLog::Error("No graphics memory for a page of {0} x {1}: {2}", whole.x, whole.y,
                             SDL_GetError());
            return nullptr;
        }
        Opened().push_back(this);
        SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_BLEND);
        SDL_SetTextureScaleMode(texture, SDL_ScaleModeLinear);
        changedFrom = 0;
        changedTo = size.y;
    }
    if (changedFrom < changedTo) Upload();
    return texture;
}

void Texture::Upload() {
    const int from = std::exchange(changedFrom, size.y), to = std::exchange(changedTo, 0);
    if (!read) {
        const SDL_Rect rows{0, from, size.x, to - from};
        SDL_UpdateTexture(texture, &rows, kept.At(0, from), size.x * 4);
        return;
    }
    SDL_UpdateTexture(texture, nullptr, Compose().bytes.data(), whole.x * 4);
}

Pixels Texture::Compose() const {
    Pixels all(whole.x, whole.y);
    for (int y = whole.y - whiteSide; y < whole.y; ++y) {
        for (int x = whole.x - whiteSide; x < whole.x; ++x) {
            std::fill_n(all.At(x, y), 4, std::uint8_t{255});
        }
    }
    Pixels copy;
    if (!Safely("texture", [&] { copy = read(); })) {
        copy = StandIn(size);
    } else if (copy.width != size.x || copy.height != size.y) {
        EngineLog::Error("A page of {0} x {1} cannot be shown: it came as {2} x {3}", size.x,
                         size.y, copy.width, copy.height);
        copy = StandIn(size);
    }
    all.Put(copy, 0, 0);
    for (int level = 1; level < levels; ++level) {
        copy = copy.Halved();
        all.Put(copy, levelAt[level].x, levelAt[level].y);
    }
    return all;
}

const Pixels& Texture::InMemory() {
    if (kept.bytes.empty()) kept = Compose();
    return kept;
}

void Texture::ForgetAll() {
    for (Texture* page : std::exchange(Opened(), {})) page->texture = nullptr;
    ++changes;
}

void Texture::CloseUnused() {
    for (Texture* page : std::vector(Opened()))
        if (Clock::RealTime() - page->drawnAt > UnusedSeconds) page->Close();
}

std::size_t Texture::GraphicsBytes() {
    std::size_t bytes = 0;
    for (const Texture* page : Opened()) bytes += std::size_t{4} * page->whole.x * page->whole.y;
    return bytes;
}

std::uint64_t Texture::ChangeCount() {
    return changes;
}
