/*
 * Draws a picture or a plain rectangle in the simplest way that will do. Draw chooses between a
 * jigsaw piece, a single quad when nothing is cut, faded, sliced or tiled, and a PictureMesh that
 * is filled and faded before it is drawn. The setters only store what Draw reads later, so their
 * order does not matter. `reveal` and `brush` are set together, which is why Draw may use the
 * brush unchecked once reveal is below 1.
 */
#include "engine/draw/Image.h"

#include "engine/draw/shapes/JigsawShape.h"
#include "engine/draw/shapes/PictureMesh.h"
#include "engine/scene/Transform.h"

namespace {
// How opaque a point is when the brush has gone `part` of its way.
float Painted(const Image::Brush& brush, float part, Vector2 point) {
    float length = 0;
    for (std::size_t i = 1; i < brush.line.size(); ++i)
        length += (brush.line[i] - brush.line[i - 1]).Length();
    // Counts only the way already gone: with pieces 3 and 1 long and part 0.5, `left` is 2, so the
    // first piece is painted to two thirds and the second not at all. At part 0 `nearest` stays
    // huge and there is no stroke.
    float left = length * part, nearest = 1e9f;
    for (std::size_t i = 1; i < brush.line.size() && left > 0; ++i) {
        const Vector2 from = brush.line[i - 1], way = brush.line[i] - from, to = point - from;
        const float step = way.Length();
        // Two equal points in a row would divide by zero below.
        if (step <= 0) continue;
        const float along = (to.x * way.x + to.y * way.y) / (step * step);
        const Vector2 closest = way * std::clamp(along, 0.0f, std::min(1.0f, left / step));
        nearest = std::min(nearest, (to - closest).Length());
        left -= step;
    }
    // With radius 0.12 and softness 0.06 a point is opaque up to 0.09 from the line, half so at
    // 0.12 and clear from 0.15.
    const float stroke =
        std::clamp((brush.radius - nearest) / std::max(brush.softness, 0.001f) + 0.5f, 0.0f, 1.0f);
    // The rest fades in evenly: with blendFrom 0.85, a part of 0.925 gives 0.5. A blendFrom of 1
    // leaves no span to divide by, so nothing is blended in.
    const float rest = brush.blendFrom < 1 ? (part - brush.blendFrom) / (1 - brush.blendFrom) : 0;
    return std::max(stroke, std::clamp(rest, 0.0f, 1.0f));
}
}  // namespace

void Image::SetNativeSize() {
    if (auto& shown = GetPicture()) GetTransform().SetSize(shown->size);
}

Vector2 Image::GetPreferredSize() const {
    auto& shown = GetPicture();
    return shown ? shown->size : Vector2();
}

void Image::SetFill(float part) {
    fill = std::clamp(part, 0.0f, 1.0f);
}

void Image::SetBrushReveal(float part, Brush with) {
    reveal = std::clamp(part, 0.0f, 1.0f);
    brush = std::move(with);
}

void Image::SetJigsaw(Rect cell, int left, int top, int right, int bottom) {
    jigsaw = {cell, {left, top, right, bottom}};
}

void Image::WhenCopied(const Component& sample) {
    auto& from = static_cast<const Image&>(sample);
    Graphic::WhenCopied(sample);
    picture = from.picture;
    fill = from.fill;
    reveal = from.reveal;
    brush = from.brush;
    jigsaw = from.jigsaw;
}

// With keepAspect, the largest centred rectangle of the picture's proportions: a picture of 50 by
// 50 in a place of 200 by 100 gets 100 by 100.
Rect Image::GetPlace() const {
    const Rect rect = GetTransform().GetRect();
    auto& shown = GetPicture();
    if (!keepAspect || !shown || shown->size.x <= 0 || shown->size.y <= 0) return rect;
    const float scale = std::min(rect.width / shown->size.x, rect.height / shown->size.y);
    const Vector2 size = shown->size * scale, corner = rect.Center() - size / 2;
    return {corner.x, corner.y, size.x, size.y};
}

// A bar is not cut off but grows, so that its end stays round; only one shorter than its ends is
// cut.
Rect Image::GetFilledBar(Rect place) const {
    const Picture& shown = *GetPicture();
    const Rect whole = place;
    if (fillWay == FillWay::Horizontal) {
        const float ends = (shown.borderLeft + shown.borderRight) / shown.pixelsPerUnit;
        // For a bar of 200 by 40 whose borders take 60 units, the least width is min(60, 40) = 40:
        // a fill of 0.5 gives 100, but 0.1 gives 40 and not 20.
        place.width =
            std::min(whole.width, std::max(whole.width * fill, std::min(ends, whole.height)));
        if (fillFrom == FillFrom::End) place.x = whole.Right() - place.width;
    } else {
        const float ends = (shown.borderTop + shown.borderBottom) / shown.pixelsPerUnit;
        place.height =
            std::min(whole.height, std::max(whole.height * fill, std::min(ends, whole.width)));
        if (fillFrom == FillFrom::End) place.y = whole.Top() - place.height;
    }
    return place;
}

void Image::Draw(Painter& painter, const PaintState& state) {
    if (GetColour().a <= 0) return;
    const Picture* shown = GetPicture().get();
    // A jigsaw piece takes the whole rectangle and heeds neither fill, reveal nor keepAspect.
    if (jigsaw && shown) return DrawJigsaw(painter, state);
    const Rect place = GetPlace();
    const bool whole = reveal >= 1 && (mode != ImageMode::Filled || fill >= 1);
    const bool plain = !shown || (!shown->HasBorder() && mode != ImageMode::Tiled);
    const bool turned = state.toScreen.b != 0 || state.toScreen.c != 0;
    // A turned rectangle without a picture takes the longer way through the mesh, where its edges
    // are softened.
    if (whole && plain && (shown || !turned)) {
        return painter.Quad(state, place, shown ? shown->texture : nullptr,
                            shown ? shown->part : Rect(), GetColour());
    }
    const bool bar = mode == ImageMode::Filled && fillWay != FillWay::Radial && !plain;
    PictureMesh mesh(shown, bar ? GetFilledBar(place) : place, mode);
    // Turned plates and panels would have jagged edges. Upright ones end sharply, so that those
    // which stand side by side show no seam; icons are clear around their edges anyway.
    if (turned) mesh.SoftenEdges(1 / std::max(state.PixelsPerUnit(), 0.001f));
    // Gets the whole place and not the grown bar, since the fill is a part of the whole.
    if (mode == ImageMode::Filled) mesh.Fill(fill, fillWay, fillFrom, place);
    if (reveal < 1) mesh.Fade([this](Vector2 point) { return Painted(*brush, reveal, point); });
    mesh.Draw(painter, state, shown ? shown->texture : nullptr, GetColour());
}

void Image::DrawJigsaw(Painter& painter, const PaintState& state) const {
    const JigsawShape& shape = JigsawShape::Of(jigsaw->sides);
    const Rect place = GetTransform().GetRect();
    const Picture& shown = *GetPicture();
    // The outline twice: the second time a pixel further out and clear, for a smooth edge.
    const float pixel = 1 / std::max(state.PixelsPerUnit(), 0.001f);
    const int count = static_cast<int>(shape.outline.size());
    // The first half holds the outline, the second its clear rim, so that point i has its partner
    // at count + i.
    std::vector<Vertex> vertices(shape.outline.size() * 2);
    std::vector<int> indices = shape.triangles;
    for (int i = 0; i < count; ++i) {
        const Vector2 point = shape.outline[i];
        // Knobs may reach past the picture's border; clamping keeps them from showing whatever
        // lies beside it on the page.
        const Vector2 seen{std::clamp(jigsaw->cell.x + point.x * jigsaw->cell.width, 0.0f, 1.0f),
                           std::clamp(jigsaw->cell.y + point.y * jigsaw->cell.height, 0.0f, 1.0f)};
        Vertex& vertex = vertices[i];
        vertex.place = Vector2(place.x, place.y) + point * place.Size();
        vertex.texture = {shown.part.x + seen.x * shown.part.width,
                          shown.part.y + (1 - seen.y) * shown.part.height};
        vertex.colour = GetColour();
        Vertex& edge = vertices[count + i];
        edge = vertex;
        edge.place += shape.outward[i] * pixel;
        edge.colour.a = 0;
        const int next = (i + 1) % count;
        // Two triangles join each stretch of the outline to the rim. Of 100 points the last closes
        // the ring with 99, 199, 0 and 0, 199, 100.
        indices.insert(indices.end(), {i, count + i, next, next, count + i, count + next});
    }
    painter.Triangles(state, shown.texture, vertices, indices);
}
