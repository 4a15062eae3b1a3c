/*
 * Blurs, shades and encodes pictures whose colours are premultiplied with alpha. Shadow, Emboss
 * and Blurred take smoothed channels from BlurChannel, write pixels through Row and then call
 * Changed, so that cairo notices what was altered behind its back. EncodePng works on a copy of
 * the pixels: it divides the alpha out, spreads colour under the transparent ones and has libpng
 * append the result to a string.
 */
#include "Drawing.h"

#include <png.h>

#include <algorithm>
#include <cstring>
#include <stdexcept>
#include <vector>

namespace content {

Drawing::Drawing(int width, int height)
    : surface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height),
              cairo_surface_destroy) {
    // For a size it cannot make, cairo returns a surface in an error state and not null, so the
    // status has to be asked.
    if (cairo_surface_status(surface.get()) != CAIRO_STATUS_SUCCESS) {
        throw std::runtime_error("no picture can be " + std::to_string(width) + "x" +
                                 std::to_string(height));
    }
}

// The flush completes pending drawing before the bytes are touched. The stride counts bytes, so it
// is added before the cast. A pixel read as a number has alpha in its top 8 bits, then red, green
// and blue.
std::uint32_t* Drawing::Row(int y) const {
    cairo_surface_flush(surface.get());
    return reinterpret_cast<std::uint32_t*>(cairo_image_surface_get_data(surface.get()) +
                                            std::ptrdiff_t(y) *
                                                cairo_image_surface_get_stride(surface.get()));
}

namespace {

// What a blur finds outside the picture: zero, or the outermost pixel repeated.
enum class Beyond { Nothing, GoesOn };

// A running mean along a line; three of them look like a bell curve.
void BlurLine(std::vector<float>& line, std::vector<float>& spare, int radius, Beyond beyond) {
    const int size = static_cast<int>(line.size());
    const auto at = [&](int i) {
        if (i >= 0 && i < size) return line[i];
        return beyond == Beyond::Nothing ? 0.0f : line[i < 0 ? 0 : size - 1];
    };
    for (int pass = 0; pass < 3; ++pass) {
        double sum = 0;
        // The sum starts with the window of pixel 0 but for its right end. Each step then adds the
        // right end, stores the mean and takes off the left end, so the cost does not grow with
        // the radius. With radius 1 and Nothing beyond, 0 0 9 0 0 becomes 0 3 3 3 0, then 1 2 3 2
        // 1.
        for (int i = -radius; i < radius; ++i) sum += at(i);
        for (int i = 0; i < size; ++i) {
            sum += at(i + radius);
            spare[i] = static_cast<float>(sum / (2 * radius + 1));
            sum -= at(i - radius);
        }
        // The result of each pass is the input of the next, and the last one ends up in `line`.
        // Both vectors must have the same length.
        line.swap(spare);
    }
}

// One channel of a drawing (its place in the pixel by `shift`), blurred both ways.
std::vector<float> BlurChannel(const Drawing& drawing, int shift, int radius, Beyond beyond) {
    const int width = drawing.Width(), height = drawing.Height();
    std::vector<float> plane(std::size_t(width) * height);
    std::vector<float> line(width), spare(width);
    for (int y = 0; y < height; ++y) {
        const std::uint32_t* row = drawing.Row(y);
        for (int x = 0; x < width; ++x) line[x] = static_cast<float>(row[x] >> shift & 255);
        BlurLine(line, spare, radius, beyond);
        std::ranges::copy(line, plane.begin() + std::ptrdiff_t(y) * width);
    }
    // The same two buffers now serve for columns, which read the plane that the rows have already
    // blurred.
    line.resize(height);
    spare.resize(height);
    for (int x = 0; x < width; ++x) {
        for (int y = 0; y < height; ++y) line[y] = plane[std::size_t(y) * width + x];
        BlurLine(line, spare, radius, beyond);
        for (int y = 0; y < height; ++y) plane[std::size_t(y) * width + x] = line[y];
    }
    return plane;
}

}  // namespace

Drawing Shadow(const Drawing& drawing, int radius, double r, double g, double b, double alpha) {
    const int width = drawing.Width(), height = drawing.Height();
    // Each of the three passes spreads by the radius given here, so half is asked for: radius 8
    // gives 4, and the shadow reaches 12 pixels out.
    const auto cover = BlurChannel(drawing, 24, std::max(1, radius / 2), Beyond::Nothing);
    Drawing shadow(width, height);
    for (int y = 0; y < height; ++y) {
        std::uint32_t* row = shadow.Row(y);
        for (int x = 0; x < width; ++x) {
            const double a = std::clamp(cover[std::size_t(y) * width + x] * alpha, 0.0, 255.0);
            // Colours are scaled by the pixel's alpha to stay premultiplied, so r, g and b must
            // lie within 0 to 1: for a = 100, red 0.5 is stored as 50. channel(1) is the alpha
            // itself.
            const auto channel = [a](double c) { return std::uint32_t(c * a + 0.5); };
            row[x] = channel(1) << 24 | channel(r) << 16 | channel(g) << 8 | channel(b);
        }
    }
    shadow.Changed();
    return shadow;
}

// Changes the drawing's own pixels, although the reference is const: Row hands them out for
// writing. The slopes come from `cover`, taken beforehand, so pixels already lit do not affect
// later ones.
void Emboss(const Drawing& drawing, int reach, double strength) {
    const int width = drawing.Width(), height = drawing.Height();
    const int step = std::max(1, reach / 2);
    const auto cover = BlurChannel(drawing, 24, step, Beyond::GoesOn);
    const auto at = [&](int x, int y) {
        x = std::clamp(x, 0, width - 1);
        y = std::clamp(y, 0, height - 1);
        return cover[std::size_t(y) * width + x] / 255.0;
    };
    for (int y = 0; y < height; ++y) {
        std::uint32_t* row = drawing.Row(y);
        for (int x = 0; x < width; ++x) {
            const double alpha = row[x] >> 24;
            if (alpha == 0) continue;
            // Cover to the lower right less cover to the upper left: positive on edges that face
            // the light, negative on those turned away, near zero inside. The sideways distance is
            // half the downward one, so the light falls mostly from above.
            const double slope = at(x + step / 2, y + step) - at(x - step / 2, y - step);
            const double part = std::clamp(slope * strength, -0.6, 0.6);
            const auto lit = [&](int shift) {
                const double own = row[x] >> shift & 255;
                // In premultiplied colour white equals alpha, so lighting moves towards alpha and
                // never past it. With own 100 and alpha 200, part 0.5 gives 150 and part -0.5
                // gives 50.
                const double shone = part > 0 ? own + (alpha - own) * part : own * (1 + part);
                return std::uint32_t(shone + 0.5) << shift;
            };
            row[x] = (row[x] & 0xFF000000) | lit(16) | lit(8) | lit(0);
        }
    }
    drawing.Changed();
}

Drawing Blurred(const Drawing& drawing, int radius) {
    // This result shares its pixels with `drawing`, as copies of a Drawing do; a change to one
    // shows in the other.
    if (radius < 1) return drawing;
    const int width = drawing.Width(), height = drawing.Height();
    Drawing blurred(width, height);
    for (int shift : {0, 8, 16, 24}) {
        const auto plane = BlurChannel(drawing, shift, std::max(1, radius / 2), Beyond::GoesOn);
        for (int y = 0; y < height; ++y) {
            std::uint32_t* row = blurred.Row(y);
            for (int x = 0; x < width; ++x) {
                // Channels are merged with |=, which relies on cairo handing out a new surface
                // filled with zeros.
                row[x] |= std::uint32_t(plane[std::size_t(y) * width + x] + 0.5f) << shift;
            }
        }
    }
    blurred.Changed();
    return blurred;
}

namespace {

// EncodePng passes these to libpng as raw bytes, so the fields must stay in this order, one byte
// each.
struct Rgba {
    std::uint8_t r, g, b, a;
};

std::vector<Rgba> PlainPixels(const Drawing& drawing) {
    std::vector<Rgba> pixels;
    pixels.reserve(std::size_t(drawing.Width()) * drawing.Height());
    for (int y = 0; y < drawing.Height(); ++y) {
        const std::uint32_t* row = drawing.Row(y);
        for (int x = 0; x < drawing.Width(); ++x) {
            const std::uint32_t a = row[x] >> 24;
            const auto plain = [&](int shift) {
                if (a == 0) return std::uint8_t(0);
                // Divides alpha out, rounding to nearest: 64 at alpha 128 gives (16320 + 64) / 128
                // = 128. The limit below catches a channel larger than its alpha.
                const std::uint32_t value = ((row[x] >> shift & 255) * 255 + a / 2) / a;
                return static_cast<std::uint8_t>(std::min(255u, value));
            };
            pixels.push_back({plain(16), plain(8), plain(0), static_cast<std::uint8_t>(a)});
        }
    }
    return pixels;
}

// Gives transparent pixels the mean colour of their coloured neighbours, ring by ring.
void BleedColours(std::vector<Rgba>& pixels, int width, int height, int rings) {
    // 0 is without colour, 1 has colour, and 2 is already queued for the next ring.
    std::vector<std::uint8_t> coloured(pixels.size());
    std::vector<int> border;
    const auto forNeighbours = [&](int at, auto&& each) {
        const int x = at % width, y = at / width;
        for (int ny = std::max(0, y - 1); ny <= std::min(height - 1, y + 1); ++ny) {
            for (int nx = std::max(0, x - 1); nx <= std::min(width - 1, x + 1); ++nx) {
                each(ny * width + nx);
            }
        }
    };
    for (std::size_t i = 0; i < pixels.size(); ++i) coloured[i] = pixels[i].a > 0;
    for (int i = 0; i < static_cast<int>(pixels.size()); ++i) {
        if (coloured[i]) continue;
        bool touches = false;
        forNeighbours(i, [&](int n) { touches |= coloured[n] == 1; });
        if (touches) border.push_back(i);
    }
    for (int ring = 0; ring < rings && !border.empty(); ++ring) {
        for (int i : border) {
            int r = 0, g = 0, b = 0, count = 0;
            forNeighbours(i, [&](int n) {
                if (coloured[n] != 1) return;
                r += pixels[n].r, g += pixels[n].g, b += pixels[n].b, ++count;
            });
            if (count == 0) continue;
            // Alpha stays 0, so the picture itself looks the same; the colour only matters where
            // scaling mixes neighbouring pixels.
            pixels[i] = {std::uint8_t(r / count), std::uint8_t(g / count), std::uint8_t(b / count),
                         0};
        }
        // Marked only once the whole ring is done, so a pixel takes its mean from earlier rings
        // alone and the order within a ring makes no difference.
        for (int i : border) coloured[i] = 1;
        std::vector<int> next;
        for (int i : border) {
            forNeighbours(i, [&](int n) {
                if (coloured[n]) return;
                // Keeps a pixel that touches several of the border from being queued twice.
                coloured[n] = 2;
                next.push_back(n);
            });
        }
        for (int i : next) coloured[i] = 0;
        border.swap(next);
    }
}

}  // namespace

std::string EncodePng(const Drawing& drawing) {
    const int width = drawing.Width(), height = drawing.Height();
    std::vector<Rgba> pixels = PlainPixels(drawing);
    BleedColours(pixels, width, height, 4);

    // Like `pixels`, created before the setjmp below, so that a jump back passes over no
    // constructor or destructor.
    std::string bytes;
    png_structp png = png_create_write_struct(PNG_LIBPNG_VER_STRING, nullptr, nullptr, nullptr);
    png_infop info = png_create_info_struct(png);
    // Writing to memory cannot fail; libpng still wants a place to jump to.
    if (setjmp(png_jmpbuf(png))) {
        png_destroy_write_struct(&png, &info);
        throw std::runtime_error("a picture could not be encoded");
    }
    // libpng hands back the pointer given to png_set_write_fn, here the string that grows with
    // each call.
    const auto append = [](png_structp self, png_bytep data, size_t size) {
        static_cast<std::string*>(png_get_io_ptr(self))
            ->append(reinterpret_cast<char*>(data), size);
    };
    png_set_write_fn(png, &bytes, append, nullptr);
    png_set_compression_level(png, 6);
    // The Paeth filter saves nothing on these pictures, and takes half as long again to read.
    png_set_filter(png, 0, PNG_FILTER_SUB | PNG_FILTER_UP);
    png_set_IHDR(png, info, width, height, 8, PNG_COLOR_TYPE_RGBA, PNG_INTERLACE_NONE,
                 PNG_COMPRESSION_TYPE_DEFAULT, PNG_FILTER_TYPE_DEFAULT);
    png_write_info(png, info);
    for (int y = 0; y < height; ++y) {
        png_write_row(png, reinterpret_cast<png_bytep>(&pixels[std::size_t(y) * width]));
    }
    png_write_end(png, info);
    png_destroy_write_struct(&png, &info);
    return bytes;
}

}  // namespace content
