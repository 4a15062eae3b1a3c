/*
 * Darkens its rectangle except for the holes. The surroundings of the holes are painted once into
 * a small mask texture, which Draw stretches over their place while up to four plain quads fill
 * the rest. Whatever changes the holes must drop the mask, as ShowHole and ClearHoles do; the next
 * Draw then makes it anew. Touch holes are a separate list for Covers and leave no mark on the
 * picture.
 */
#include "engine/draw/DimmingImage.h"

#include "engine/draw/Painter.h"
#include "engine/draw/output/Texture.h"
#include "engine/scene/Transform.h"

namespace {
constexpr float softEdge = 5;  // units
}

// Positive inside, 0 on the edge, negative outside. For an ellipse it is an estimate, exact only
// for a circle: with half sizes 40 and 20, a point 20 to the right of the centre gets (1 - 0.5) *
// 20 = 10, though the edge that way is 20 off.
float DimmingImage::Hole::DepthOf(Vector2 point) const {
    const Vector2 half = place.Size() / 2, way = point - place.Center();
    if (half.x <= 0 || half.y <= 0) return -1e9f;
    if (shape == Shape::Round) {
        return (1 - std::hypot(way.x / half.x, way.y / half.y)) * std::min(half.x, half.y);
    }
    const float round = std::min({corner, half.x, half.y});
    // Measured from the inner box on which the round corners are centred. With half sizes 100 and
    // 50 and corner 40, the centre has over = (-60, -10) and depth 40 - 0 + 10 = 50; the box's
    // very corner gets 40 - 56.6 = -16.6 and is outside.
    const Vector2 over{std::abs(way.x) - half.x + round, std::abs(way.y) - half.y + round};
    return round - std::hypot(std::max(over.x, 0.0f), std::max(over.y, 0.0f)) -
           std::min(std::max(over.x, over.y), 0.0f);
}

void DimmingImage::ShowHole(Rect place, Shape shape, float corner) {
    holes.push_back({place, shape, corner});
    mask = nullptr;
}

void DimmingImage::ClearHoles() {
    holes.clear();
    mask = nullptr;
}

bool DimmingImage::Covers(Vector2 local) const {
    return Graphic::Covers(local) &&
           std::none_of(touchHoles.begin(), touchHoles.end(),
                        [&](const Rect& hole) { return hole.Contains(local); });
}

void DimmingImage::WhenCopied(const Component& sample) {
    Graphic::WhenCopied(sample);
    auto& from = static_cast<const DimmingImage&>(sample);
    holes = from.holes;
    touchHoles = from.touchHoles;
    mask = nullptr;
}

// Needs at least one hole, because the box starts inside out; Draw sees to that.
void DimmingImage::PaintMask() {
    Vector2 least{1e9f, 1e9f}, most{-1e9f, -1e9f};
    for (auto& hole : holes) {
        least = {std::min(least.x, hole.place.x), std::min(least.y, hole.place.y)};
        most = {std::max(most.x, hole.place.Right()), std::max(most.y, hole.place.Top())};
    }
    least -= {softEdge, softEdge};
    most += {softEdge, softEdge};
    maskPlace = {least.x, least.y, most.x - least.x, most.y - least.y};

    constexpr float finest = 2, mostCells = 500;
    // Cells are 2 units wide, or wider where a side would need more than 500: a box of 2000 by 400
    // gets cells of 4 and a mask of 501 by 101 pixels.
    const float cell =
        std::max({finest, maskPlace.width / mostCells, maskPlace.height / mostCells});
    const int width = static_cast<int>(std::ceil(maskPlace.width / cell)) + 1;
    const int height = static_cast<int>(std::ceil(maskPlace.height / cell)) + 1;
    Pixels pixels(width, height);
    pixels.Fill({1, 1, 1, 1});
    const Vector2 step{maskPlace.width / static_cast<float>(width - 1),
                       maskPlace.height / static_cast<float>(height - 1)};
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            const Vector2 point{maskPlace.x + step.x * static_cast<float>(x),
                                maskPlace.Top() - step.y * static_cast<float>(y)};
            float depth = -softEdge;
            for (auto& hole : holes) depth = std::max(depth, hole.DepthOf(point));
            // Half dark on the edge, clear from 2.5 units inside and fully dark from 2.5 outside.
            // The margin of 5 therefore ends in full darkness and meets the plain quads without a
            // step.
            const float dark = std::clamp(0.5f - depth / softEdge, 0.0f, 1.0f);
            pixels.At(x, y)[3] = static_cast<std::uint8_t>(dark * 255 + 0.5f);
        }
    }
    constexpr int roomForWhiteSpot = 8;
    mask = std::make_shared<Texture>(Vector2Int{width, height + roomForWhiteSpot});
    mask->Write(pixels, 0, 0);
    // From the middle of the first pixel to that of the last.
    maskPart = {0.5f, 0.5f, static_cast<float>(width - 1), static_cast<float>(height - 1)};
}

void DimmingImage::Draw(Painter& painter, const PaintState& state) {
    const Rect all = GetTransform().GetRect();
    if (holes.empty()) return painter.Quad(state, all, nullptr, {}, GetColour());
    if (!mask) PaintMask();
    const float left = std::clamp(maskPlace.x, all.x, all.Right());
    const float right = std::clamp(maskPlace.Right(), all.x, all.Right());
    const float low = std::clamp(maskPlace.y, all.y, all.Top());
    const float high = std::clamp(maskPlace.Top(), all.y, all.Top());
    for (const Rect& beside : {Rect{all.x, all.y, all.width, low - all.y},
                               Rect{all.x, high, all.width, all.Top() - high},
                               Rect{all.x, low, left - all.x, high - low},
                               Rect{right, low, all.Right() - right, high - low}}) {
        if (beside.width > 0 && beside.height > 0) {
            painter.Quad(state, beside, nullptr, {}, GetColour());
        }
    }
    if (right <= left || high <= low) return;
    // The mask's box may reach beyond this image, so only the matching part of the texture is
    // drawn. Its rows run downwards, hence the offset from the top.
    const Vector2 scale = maskPart.Size() * Vector2(1 / maskPlace.width, 1 / maskPlace.height);
    painter.Quad(state, {left, low, right - left, high - low}, mask,
                 {maskPart.x + (left - maskPlace.x) * scale.x,
                  maskPart.y + (maskPlace.Top() - high) * scale.y, (right - left) * scale.x,
                  (high - low) * scale.y},
                 GetColour());
}
