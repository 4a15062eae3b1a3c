// A page of pictures in the graphics memory. It is made when it is first drawn, gives the memory back
// when it was not drawn for a while, and is then made anew, as when the graphics memory was lost.
//
// Pictures that are drawn much smaller than they are come from a page of half the size, or they would
// shimmer. Only the pages that are drawn take memory: most popups show their pictures in one size.
// On each page lies a white spot, so that plain colours can be drawn with any of them.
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

    // What to draw with when one screen pixel shows `pixelsPerPixel` of `page`: a texture, and where
    // a pixel of the page lies on it, from 0 to 1.
    struct Copy {
        std::shared_ptr<Texture> texture;
        Vector2 factor;
        Vector2 operator()(Vector2 pixel) const { return factor * pixel; }
    };
    static Copy CopyFor(const std::shared_ptr<Texture>& page, float pixelsPerPixel);
    Vector2 WhiteSpot() const;

    // For the renderer. Whoever closes it calls ForgetAll: its textures die with it.
    SDL_Texture* Open(SDL_Renderer* renderer);
    static void ForgetAll();
    static void CloseUnused();           // after a frame was painted
    static std::size_t GraphicsBytes();  // that all textures take together
    static std::uint64_t ChangeCount();  // rises whenever any page gets other pixels
    // The page and its white spot, where there is no graphics memory.
    const Pixels& InMemory();

private:
    void Upload();
    void Close();
    Pixels Compose() const;

    Vector2Int size, whole;  // the page; with the white spot below it
    std::function<Pixels()> read;
    Pixels kept;                         // a page of shapes, or all that is drawn in plain memory
    int changedFrom = 0, changedTo = 0;  // its rows that are not yet in the graphics memory
    std::shared_ptr<Texture> grey, half;
    SDL_Texture* texture = nullptr;
    double drawnAt = 0;  // real time
};
