// A page of pictures in the graphics memory. It is made when it is first drawn, gives the memory back
// when it was not drawn for a while, and is then made anew, as when the graphics memory was lost.
//
// Beside the page lie smaller copies of it, so that pictures which are drawn much smaller than they
// are do not shimmer, and a white spot, so that plain colours can be drawn with any page.
#pragma once

#include <functional>
#include <memory>

#include "engine/base/Geometry.h"
#include "engine/draw/output/Pixels.h"

struct SDL_Renderer;
struct SDL_Texture;

class Texture {
public:
    // `read` gives the page's pixels whenever they are needed; they are not kept.
    Texture(Vector2Int size, std::function<Pixels()> read);
    // A page of white shapes that take their colour when they are drawn; `Write` fills it by and
    // by.
    explicit Texture(Vector2Int size);
    ~Texture();
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;

    Vector2Int GetSize() const { return size; }
    void Write(const Pixels& part, int x, int y);

    // The same page without colour.
    static const std::shared_ptr<Texture>& GreyTwin(const std::shared_ptr<Texture>& of);

    // Where a point of the page lies in the copy that suits when one screen pixel shows
    // `pixelsPerPixel` of the page; from 0 to 1.
    struct Place {
        Vector2 offset, factor;
        Vector2 operator()(Vector2 pixel) const { return offset + factor * pixel; }
    };
    Place PlaceFor(float pixelsPerPixel) const;
    Vector2 WhiteSpot() const { return whiteSpot; }

    // For the renderer. Whoever closes it calls ForgetAll: its textures die with it.
    SDL_Texture* Open(SDL_Renderer* renderer);
    static void ForgetAll();
    static void CloseUnused();           // after a frame was painted
    static std::size_t GraphicsBytes();  // that all textures take together
    static std::uint64_t ChangeCount();  // rises whenever any page gets other pixels
    // The page and all beside it, where there is no graphics memory.
    const Pixels& InMemory();

private:
    void Arrange(bool smallerCopies);
    void Upload();
    void Close();
    Pixels Compose() const;

    Vector2Int size, whole;  // the page; with everything beside it
    int levels = 1;
    Vector2Int levelAt[4] = {};
    Vector2 whiteSpot;
    std::function<Pixels()> read;
    Pixels kept;                         // a page of shapes, or all that is drawn in plain memory
    int changedFrom = 0, changedTo = 0;  // its rows that are not yet in the graphics memory
    std::shared_ptr<Texture> grey;
    SDL_Texture* texture = nullptr;
    double drawnAt = 0;  // real time
};
