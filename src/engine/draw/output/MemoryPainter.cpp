/*
 * Fills triangles pixel by pixel, with texture, tint and alpha. For each triangle Paint sets up
 * slopes for the texture place and the tint, asks Rows and Row which pixels are covered, and reads
 * the texture through Sample. Batches and their triangles are painted in the order given, each
 * over what is already there. The alpha of the target is left as it was.
 */
#include "engine/draw/output/MemoryPainter.h"

#include "engine/draw/output/Texture.h"

namespace {
// A number that changes evenly across a triangle.
struct Slope {
    float start, perX, perY;
    float At(float x, float y) const { return start + perX * x + perY * y; }
};

class Triangle {
public:
    // `area` is twice the true area, and its sign follows the winding. SlopeOf divides by it, so
    // both windings give the same slopes.
    Triangle(const BatchVertex& a, const BatchVertex& b, const BatchVertex& c)
        : corners{&a, &b, &c}, area((b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x)) {}

    // Written with a negation so that an area that is not a number counts as empty too.
    bool IsEmpty() const { return !(std::abs(area) > 1e-6f); }

    template <class Part>
    Slope SlopeOf(Part part) const {
        const BatchVertex &a = *corners[0], &b = *corners[1], &c = *corners[2];
        const float ab = part(b) - part(a), ac = part(c) - part(a);
        // For corners (0, 0), (10, 0), (0, 10) with values 0, 20, 0 the area is 100, so perX is 20
        // * 10 / 100 = 2 and perY is 0.
        const float perX = (ab * (c.y - a.y) - ac * (b.y - a.y)) / area;
        const float perY = (ac * (b.x - a.x) - ab * (c.x - a.x)) / area;
        return {part(a) - perX * a.x - perY * a.y, perX, perY};
    }

    // The pixels of a row whose middles lie inside. A pixel on an edge that two triangles share
    // belongs to just one of them.
    std::pair<int, int> Row(int y, int width) const {
        const float middle = static_cast<float>(y) + 0.5f;
        float from = 1e9f, to = -1e9f;
        for (int i = 0; i < 3; ++i) {
            const BatchVertex *upper = corners[i], *lower = corners[(i + 1) % 3];
            // Two triangles that share an edge now compute the same x for it, whichever way each
            // runs along it.
            if (upper->y > lower->y) std::swap(upper, lower);
            // The upper end counts and the lower does not, so a corner between two edges is met
            // once. Level edges always drop out here, which keeps the division below from zero.
            if (middle < upper->y || middle >= lower->y) continue;
            const float x =
                upper->x + (lower->x - upper->x) * ((middle - upper->y) / (lower->y - upper->y));
            from = std::min(from, x);
            to = std::max(to, x);
        }
        // Gives the first pixel whose middle is at or after x: 2.5 gives 2, but 2.6 gives 3. With
        // the same rule for both ends, neighbours leave no gap and no overlap.
        const auto pixel = [width](float x) {
            return static_cast<int>(
                std::ceil(std::clamp(x, 0.0f, static_cast<float>(width)) - 0.5f));
        };
        return {pixel(from), to < from ? 0 : pixel(to)};
    }

    // Outer bounds only: from 2.7 to 5.2 gives rows 2 to 5, and Row finds 2 and 5 empty as their
    // middles lie outside.
    std::pair<int, int> Rows(int height) const {
        const auto [least, most] = std::minmax({corners[0]->y, corners[1]->y, corners[2]->y});
        const float last = static_cast<float>(height);
        return {static_cast<int>(std::clamp(least, 0.0f, last)),
                static_cast<int>(std::ceil(std::clamp(most, 0.0f, last)))};
    }

private:
    const BatchVertex* corners[3];
    float area;
};

// A colour between the four pixels around a point, as graphics cards mix it. In 256ths.
void Sample(const Pixels& page, float x, float y, int (&colour)[4]) {
    x = std::clamp(x, 0.0f, static_cast<float>(page.width - 1));
    y = std::clamp(y, 0.0f, static_cast<float>(page.height - 1));
    const int left = static_cast<int>(x), top = static_cast<int>(y);
    const int right = static_cast<int>((x - static_cast<float>(left)) * 256);
    const int down = static_cast<int>((y - static_cast<float>(top)) * 256);
    const std::ptrdiff_t next = left + 1 < page.width ? 4 : 0;
    const std::uint8_t* a = page.At(left, top);
    const std::uint8_t* c = page.At(left, std::min(top + 1, page.height - 1));
    const std::uint8_t *b = a + next, *d = c + next;
    for (int i = 0; i < 4; ++i) {
        // Each of the two steps scales by 256, which the shift by 16 takes back: halfway between
        // 100 and 200 gives 38400, then 150.
        const int upper = a[i] * 256 + (b[i] - a[i]) * right,
                  lower = c[i] * 256 + (d[i] - c[i]) * right;
        colour[i] = (upper * 256 + (lower - upper) * down) >> 16;
    }
}

void Paint(const Triangle& triangle, const Pixels& page, Pixels& onto) {
    const float width = static_cast<float>(page.width), height = static_cast<float>(page.height);
    // Moves the place by half a pixel, so that whole numbers are the middles of pixels, as Sample
    // expects.
    const Slope u = triangle.SlopeOf([=](const BatchVertex& v) { return v.u * width - 0.5f; });
    const Slope v = triangle.SlopeOf([=](const BatchVertex& v) { return v.v * height - 0.5f; });
    const Slope tints[4] = {
        triangle.SlopeOf([](const BatchVertex& v) { return static_cast<float>(v.r); }),
        triangle.SlopeOf([](const BatchVertex& v) { return static_cast<float>(v.g); }),
        triangle.SlopeOf([](const BatchVertex& v) { return static_cast<float>(v.b); }),
        triangle.SlopeOf([](const BatchVertex& v) { return static_cast<float>(v.a); })};
    const auto [top, bottom] = triangle.Rows(onto.height);
    for (int y = top; y < bottom; ++y) {
        const auto [from, to] = triangle.Row(y, onto.width);
        const float middle = static_cast<float>(y) + 0.5f;
        for (int x = from; x < to; ++x) {
            const float across = static_cast<float>(x) + 0.5f;
            int colour[4];
            Sample(page, u.At(across, middle), v.At(across, middle), colour);
            for (int i = 0; i < 4; ++i) {
                // Rounding in the slopes can lead slightly past the corner values, hence the
                // clamp.
                const int tint = static_cast<int>(tints[i].At(across, middle) + 0.5f);
                colour[i] = colour[i] * std::clamp(tint, 0, 255) / 255;
            }
            std::uint8_t* pixel = onto.At(x, y);
            for (int i = 0; i < 3; ++i) {
                pixel[i] = static_cast<std::uint8_t>(
                    (colour[i] * colour[3] + pixel[i] * (255 - colour[3]) + 127) / 255);
            }
        }
    }
}
}  // namespace

void PaintInMemory(std::span<const Batch> batches, Pixels& onto) {
    for (const Batch& batch : batches) {
        const Pixels& page = batch.texture->InMemory();
        for (std::size_t i = 0; i + 2 < batch.indices.size(); i += 3) {
            const auto corner = [&](std::size_t c) -> const BatchVertex& {
                return batch.vertices[batch.indices[i + c]];
            };
            const Triangle triangle(corner(0), corner(1), corner(2));
            if (!triangle.IsEmpty()) Paint(triangle, page, onto);
        }
    }
}
