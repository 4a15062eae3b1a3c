/*
 * Draws a dark mask with up to two soft-edged holes, and decides which touches fall through it.
 * Input holes govern touches and focus holes only the picture, so the two kinds can differ. Holes
 * are worked out from their target areas on demand; a focus hole blends from a start rectangle to
 * its target's bounds by `progress`. Draw rebuilds the mesh only when the resulting shape has
 * changed.
 */
#include "guide/layer/MergeGuideBg.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Format.h"
#include "engine/frame/Screen.h"

namespace {
constexpr float FocusEffectReach = 500;
constexpr float RoundHoleEdge = 15;
constexpr float ScaleOutSeconds = 0.3f;
constexpr int LinesPerEdge = 9;

Rect Around(Vector2 center, Vector2 half) {
    return {center.x - half.x, center.y - half.y, 2 * half.x, 2 * half.y};
}

bool IsOpen(const Rect& hole) {
    return hole.width > 0 && hole.height > 0;
}

// How far a point lies outside a rounded rectangle; negative inside.
float DistanceOutside(const Rect& hole, float radius, Vector2 point) {
    const float halfX = hole.width / 2, halfY = hole.height / 2;
    // The point is measured against the rectangle shrunk by the rounding. For a hole of 200 by 100
    // at the origin with radius 20, the corner (200, 100) gives x = y = 20, so it lies about 28.3
    // - 20 = 8.3 outside.
    const float round = std::min(radius, std::min(halfX, halfY));
    const float x = std::abs(point.x - hole.x - halfX) - halfX + round;
    const float y = std::abs(point.y - hole.y - halfY) - halfY + round;
    return (x > 0 && y > 0 ? std::sqrt(x * x + y * y) : std::max(x, y)) - round;
}

// The grid lines that a hole needs along one axis: through its soft edge and its corners.
void AddLines(std::vector<float>& lines, float low, float high, float radius, float edge) {
    // The lines run from half the edge outside to the end of the rounding, but not past the hole's
    // middle. With radius 30, edge 15 and a span of 200 they go from -7.5 to 30.
    const float depth = std::min(std::max(radius, edge / 2), (high - low) / 2);
    for (int i = 0; i < LinesPerEdge; ++i) {
        const float part = static_cast<float>(i) / (LinesPerEdge - 1);
        const float inward = -edge / 2 + (depth + edge / 2) * part;
        lines.push_back(low + inward);
        lines.push_back(high - inward);
    }
}

void KeepWithin(std::vector<float>& lines, float low, float high) {
    // Lines on the border go too, since both borders are added below. The result must be sorted,
    // as BuildMesh makes its quads from neighbours.
    std::erase_if(lines, [=](float line) { return line <= low || line >= high; });
    lines.push_back(low);
    lines.push_back(high);
    std::sort(lines.begin(), lines.end());
}

std::string Describe(const char* name, const Rect& hole) {
    return Format("{0}CenterV2 ({1},{2})\n{0}SliderX = {3}\n{0}SliderY = {4}", name,
                  hole.Center().x, hole.Center().y, hole.width / 2, hole.height / 2);
}
}  // namespace

// ---- Input holes

void MergeGuideBg::SetLogicTargetArea(GuideTargetArea area) {
    // Also empties the second hole, so the second area has to be set after this one.
    input = {std::move(area), {}};
}

void MergeGuideBg::SetSecondLogicTargetArea(GuideTargetArea area) {
    input[1] = std::move(area);
}

std::optional<Rect> MergeGuideBg::GetInputHole(int index) const {
    const auto hole = input.at(index).TryGetBounds(GetTransform());
    return hole && IsOpen(*hole) ? hole : std::nullopt;
}

bool MergeGuideBg::IsInInputHole(Vector2 local) const {
    for (const int index : {0, 1})
        if (const auto hole = GetInputHole(index); hole && hole->Contains(local)) return true;
    return false;
}

bool MergeGuideBg::IsRaycastLocationIgnoredByGuide(Vector2 screenPoint) const {
    return !IsInInputHole(GetTransform().ToLocal(Screen::ToWorld(screenPoint)));
}

bool MergeGuideBg::Covers(Vector2 local) const {
    return Graphic::Covers(local) && !IsInInputHole(local);
}

// ---- Focus holes

bool MergeGuideBg::SetVisualTargetArea(GuideTargetArea area, Effect effect, float cornerRadius) {
    if (effect != Effect::Move) ResetSecondVisualFocusTarget();
    // Both holes share the radius and edge, so the second one takes its look from here.
    radius = cornerRadius;
    edge = radius > 0 ? RoundHoleEdge : 0;
    return Bind(focus[0], std::move(area), effect);
}

bool MergeGuideBg::SetSecondVisualTargetArea(GuideTargetArea area, Effect effect) {
    return Bind(focus[1], std::move(area), effect);
}

bool MergeGuideBg::Bind(FocusHole& hole, GuideTargetArea area, Effect effect) {
    Freeze(hole);
    const auto bounds = area.TryGetBounds(GetTransform());
    if (!bounds) {
        hole.start = {};
        return false;
    }
    hole.area = std::move(area);
    if (effect == Effect::None) return true;
    if (effect == Effect::Focus) {
        // Starts 500 beyond the target on every side: a hole of 200 by 100 closes in from 1200 by
        // 1100. Move keeps the place that Freeze left in `start`.
        const Vector2 reach(FocusEffectReach, FocusEffectReach);
        hole.start = Around(bounds->Center(), bounds->Size() / 2 + reach);
    }
    hole.progress = 0;
    // The callback holds a reference to the hole, which must therefore stay at its address while
    // the tween runs.
    hole.tween = Motion::Number(*this, 0, 1, EffectSeconds,
                                On(this, [&hole](float progress) { hole.progress = progress; }));
    return true;
}

void MergeGuideBg::Freeze(FocusHole& hole) {
    hole.tween.Kill();
    // PlaceOf reads the hole before the assignment replaces it, so the hole stays where it was but
    // no longer follows its target.
    hole = {.start = PlaceOf(hole)};
}

void MergeGuideBg::ScaleOut(FocusHole& hole) {
    Freeze(hole);
    const auto shrink = [&hole, from = hole.start](float scale) {
        // Around takes half sizes, hence the division. InBack first carries the scale a little
        // above 1, so the hole widens before it shrinks.
        hole.start = Around(from.Center(), from.Size() * (scale / 2));
    };
    hole.tween = Motion::Number(*this, 1, 0, ScaleOutSeconds, On(this, shrink)).Ease(Ease::InBack);
}

void MergeGuideBg::ClearTargetAreaBindings() {
    input = {};
    for (FocusHole& hole : focus) Freeze(hole);
}

Rect MergeGuideBg::PlaceOf(const FocusHole& hole) const {
    if (hole.area.regions.empty()) return hole.start;
    const auto bounds = hole.area.TryGetBounds(GetTransform());
    if (!bounds) return {};
    // At progress 0.5 a start width of 1200 and a target width of 200 give 700.
    return Around(Between(hole.start.Center(), bounds->Center(), hole.progress),
                  Between(hole.start.Size(), bounds->Size(), hole.progress) / 2);
}

Rect MergeGuideBg::GetFocusHole(int index) const {
    return PlaceOf(focus.at(index));
}

std::string MergeGuideBg::GetDebugString() const {
    return Describe("logic", GetInputHole(0).value_or(Rect())) + "\n\n" +
           Describe("secondLogic", GetInputHole(1).value_or(Rect()));
}

std::string MergeGuideBg::GetDebugString2() const {
    return Describe("visual", GetFocusHole(0)) + "\n\n" + Describe("secondVisual", GetFocusHole(1));
}

// ---- Drawing

// The holes are placed here, after all motion and layout, so that they never lag their targets.
void MergeGuideBg::Draw(Painter& painter, const PaintState& state) {
    if (colour.a <= 0) return;
    const Shape shape{
        GetTransform().GetRect(), GetFocusHole(0), GetFocusHole(1), radius, edge, colour};
    if (std::exchange(meshShape, shape) != shape) BuildMesh();
    painter.Triangles(state, nullptr, vertices, indices);
}

void MergeGuideBg::BuildMesh() {
    // A hard edge still gets a softness of 1, as the darkness below is divided by it.
    const float softness = std::max(edge, 1.0f);
    std::vector<Rect> holes;
    std::vector<float> columns, rows;
    for (const Rect& hole : {meshShape.first, meshShape.second}) {
        if (!IsOpen(hole)) continue;
        holes.push_back(hole);
        AddLines(columns, hole.x, hole.Right(), radius, softness);
        AddLines(rows, hole.y, hole.Top(), radius, softness);
    }
    KeepWithin(columns, meshShape.screen.x, meshShape.screen.Right());
    KeepWithin(rows, meshShape.screen.y, meshShape.screen.Top());

    vertices.clear();
    for (const float y : rows) {
        for (const float x : columns) {
            float dark = 1;
            // Darkness is half on a hole's border; with softness 15 it is full 7.5 outside and
            // none 7.5 inside. The smallest value wins, so overlapping holes join.
            for (const Rect& hole : holes)
                dark = std::min(dark, 0.5f + DistanceOutside(hole, radius, {x, y}) / softness);
            vertices.push_back({{x, y}, {}, colour.WithAlpha(colour.a * std::max(dark, 0.0f))});
        }
    }

    indices.clear();
    const int width = static_cast<int>(columns.size());
    for (int row = 0; row + 1 < std::ssize(rows); ++row) {
        for (int column = 0; column + 1 < width; ++column) {
            // With four columns, row 1 and column 2 give low 6 and high 10, so the triangles are
            // 6, 7, 10 and 7, 11, 10.
            const int low = row * width + column, high = low + width;
            indices.insert(indices.end(), {low, low + 1, high, low + 1, high + 1, high});
        }
    }
}
