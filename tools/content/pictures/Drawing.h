// A picture in memory: 32 bits a pixel, alpha premultiplied, as cairo draws them.
#pragma once

#include <cairo.h>

#include <cstdint>
#include <memory>
#include <string>

namespace content {

class Drawing {
public:
    Drawing() = default;
    Drawing(int width, int height);

    explicit operator bool() const { return surface != nullptr; }
    int Width() const { return cairo_image_surface_get_width(surface.get()); }
    int Height() const { return cairo_image_surface_get_height(surface.get()); }
    cairo_surface_t* Surface() const { return surface.get(); }
    // The pixels of one line, to read and change; call Changed() afterwards.
    std::uint32_t* Row(int y) const;
    void Changed() const { cairo_surface_mark_dirty(surface.get()); }

private:
    std::shared_ptr<cairo_surface_t> surface;
};

// What draws into a picture.
class Brush {
public:
    explicit Brush(const Drawing& drawing) : context(cairo_create(drawing.Surface())) {}
    ~Brush() { cairo_destroy(context); }
    Brush(const Brush&) = delete;
    Brush& operator=(const Brush&) = delete;
    operator cairo_t*() const { return context; }

private:
    cairo_t* context;
};

// A soft shadow: the drawing's outline, blurred and in one colour (alpha 0 to 1).
Drawing Shadow(const Drawing& drawing, int radius, double r, double g, double b, double alpha);

// Gives a flat drawing volume: light from the upper left falls on its edges, within `reach` pixels.
// What is cut off by the sides goes on beyond them, and has no edge there.
void Emboss(const Drawing& drawing, int reach, double strength);

// Out of focus. What lies at the sides is taken to go on beyond them.
Drawing Blurred(const Drawing& drawing, int radius);

// As PNG with plain (not premultiplied) alpha. Colour runs on beneath the transparent pixels, so
// that a picture drawn larger or smaller has no dark seam.
std::string EncodePng(const Drawing& drawing);

}  // namespace content
