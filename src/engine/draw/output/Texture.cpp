/*
 * Holds pages of pixels and brings them to the graphics memory when they are drawn. Open makes the
 * texture and sends the rows marked as changed; CloseUnused, run after each frame, gives back what
 * was not drawn for a while. Pages with `read` fetch their pixels anew each time, while pages of
 * shapes keep theirs in `kept`, where Write changes them. The list of opened pages lets the static
 * methods reach all that hold a texture.
 */
#include "engine/draw/output/Texture.h"

#include <SDL2/SDL.h>

#include "engine/base/EngineLog.h"
#include "engine/base/Guard.h"
#include "engine/frame/Clock.h"

namespace {
constexpr int whiteSide = 4, smallestSide = 64;
// Long enough for a look at the map and back, without reading the board's pages again.
constexpr double UnusedSeconds = 45;
std::uint64_t changes = 0;

// Those in the graphics memory. Never destroyed: a page may outlive this file's variables.
std::vector<Texture*>& Opened() {
    static auto* const all = new std::vector<Texture*>;
    return *all;
}

// The halves of pages that were made for this frame: a quarter is made of the half, since reading the
// whole page again takes far longer.
std::vector<std::shared_ptr<Pixels>>& FreshHalves() {
    static std::vector<std::shared_ptr<Pixels>> all;
    return all;
}

int Half(int length) {
    return (length + 1) / 2;
}

// Takes the last 4 x 4 pixels at the lower right. On a page of shapes they belong to the page
// itself, so Write must leave them alone.
void PaintWhiteSpot(Pixels& page) {
    for (int y = page.height - whiteSide; y < page.height; ++y)
        for (int x = page.width - whiteSide; x < page.width; ++x)
            std::fill_n(page.At(x, y), 4, std::uint8_t{255});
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
    : size(size), whole{size.x, size.y + whiteSide}, read(std::move(read)) {}

Texture::Texture(Vector2Int size) : size(size), whole(size), kept(size.x, size.y) {
    // Clear white, so that soft edges do not darken.
    kept.Fill({1, 1, 1, 0});
    PaintWhiteSpot(kept);
    changedTo = size.y;
}

Texture::~Texture() {
    Close();
}

// Does nothing without a texture, so a page that ForgetAll has cleared can still be destroyed.
void Texture::Close() {
    if (!texture) return;
    SDL_DestroyTexture(std::exchange(texture, nullptr));
    std::erase(Opened(), this);
}

Vector2 Texture::WhiteSpot() const {
    // Points to the middle of the spot, two pixels from its edges, so that filtering mixes in
    // nothing else. On a page 256 wide that is 1 - 2 / 256, or pixel 254.
    return {1 - whiteSide * 0.5f / static_cast<float>(whole.x),
            1 - whiteSide * 0.5f / static_cast<float>(whole.y)};
}

Texture::Copy Texture::CopyFor(const std::shared_ptr<Texture>& page, float pixelsPerPixel) {
    // Linear filtering is good down to two thirds of the size.
    if (pixelsPerPixel > 1.5f && page->read &&
        std::min(page->size.x, page->size.y) > smallestSide) {
        // Halves are made on demand and can have halves of their own. A page of 1024 at 4 pixels
        // per pixel goes on to 512 at 2 and 256 at 1; each step back halves the factor, so pixel
        // 1024 still lands on 1.
        if (!page->half) {
            // Captures only the reading function: holding the page itself would make a ring of
            // shared pointers that is never freed.
            const auto makeHalf = [read = page->read, half = std::make_shared<Pixels>()] {
                if (half->bytes.empty()) {
                    *half = read().Halved();
                    FreshHalves().push_back(half);
                }
                return *half;
            };
            page->half = std::make_shared<Texture>(
                Vector2Int{Half(page->size.x), Half(page->size.y)}, makeHalf);
        }
        Copy copy = CopyFor(page->half, pixelsPerPixel / 2);
        copy.factor = copy.factor * 0.5f;
        return copy;
    }
    return {page, {1 / static_cast<float>(page->whole.x), 1 / static_cast<float>(page->whole.y)}};
}

void Texture::Write(const Pixels& part, int x, int y) {
    ++changes;
    kept.Put(part, x, y);
    // One band of rows covers all writes since the last upload: rows 10 to 20 and 40 to 50 send 10
    // to 50.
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
    // The reference points into `of` and is good only as long as that page lives.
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
        // A new texture holds nothing yet, so all rows must be sent, whatever was sent to an
        // earlier one.
        changedFrom = 0;
        changedTo = size.y;
    }
    if (changedFrom < changedTo) Upload();
    return texture;
}

void Texture::Upload() {
    // Leaves an empty range that starts at the far ends, so the next Write can narrow it with min
    // and max.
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
    PaintWhiteSpot(all);
    Pixels page;
    // A failed read or a wrong size still gives a full page, so that drawing goes on.
    if (!Safely("texture", [&] { page = read(); })) {
        page = StandIn(size);
    } else if (page.width != size.x || page.height != size.y) {
        EngineLog::Error("A page of {0} x {1} cannot be shown: it came as {2} x {3}", size.x,
                         size.y, page.width, page.height);
        page = StandIn(size);
    }
    all.Put(page, 0, 0);
    return all;
}

const Pixels& Texture::InMemory() {
    // Composed once and then kept as long as the page lives; CloseUnused does not free it.
    if (kept.bytes.empty()) kept = Compose();
    return kept;
}

void Texture::ForgetAll() {
    // The textures are not destroyed here, as they go with their renderer. Open makes new ones.
    for (Texture* page : std::exchange(Opened(), {})) page->texture = nullptr;
    ++changes;
}

void Texture::CloseUnused() {
    // Empties the pixels but not the pointers: the reading functions share them and read again
    // when they find them empty.
    for (const auto& half : std::exchange(FreshHalves(), {})) *half = {};
    // Walks over a copy, because Close takes pages out of the list.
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
