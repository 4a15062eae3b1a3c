// Where frames are drawn: a window or a picture without one, by the graphics card or in plain
// memory.
#pragma once

#include <memory>
#include <span>
#include <string>

#include "engine/draw/output/Batches.h"
#include "engine/draw/output/Pixels.h"

struct SDL_Window;

// The game's part of the window in pixels, from the upper left.
struct View {
    int x = 0, y = 0, width = 0, height = 0;
};

class Target {
public:
    virtual ~Target() = default;
    virtual std::string Name() const = 0;
    virtual Vector2Int Size() const = 0;  // of the whole window, in pixels
    virtual void Paint(std::span<const Batch> batches, const View& view) = 0;
    virtual void Show() = 0;
    virtual void Finish() {}  // returns when all that was asked for is really painted
    // What was painted last and not yet shown.
    virtual Pixels Read(const View& view) = 0;

    // None without a graphics library that can draw on this window.
    static std::unique_ptr<Target> OnCard(SDL_Window* window);
    // Works everywhere, but slowly; `window` may be none.
    static std::unique_ptr<Target> InMemory(SDL_Window* window, Vector2Int size);
};
inline constexpr Colour AroundTheGame = Colour::Hex(0x3e2618);
