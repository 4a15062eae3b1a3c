/*
 * Passes a brush line and a progress to the Image beside it, and computes where the tip of that
 * line is. Both use the same effective line, so a crayon placed at the tip follows the edge of the
 * uncovered part.
 */
#include "events/crayon/UICrayonPathReveal.h"

#include "engine/draw/Image.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "framework/core/Log.h"

namespace {
constexpr Vector2 DefaultSerpentinePathUv[] = {{0.22f, 0.95f}, {0.05f, 0.68f}, {0.55f, 0.89f},
                                               {0.08f, 0.29f}, {0.95f, 0.74f}, {0.38f, 0.06f},
                                               {0.94f, 0.31f}};
}

// Too many points only bring a warning, as the line is cut later; a missing Image disables the
// component.
void UICrayonPathReveal::WhenCreated() {
    if (pathUv.size() > MaxPathPoints)
        Log::Warning("{0}: path has {1} points; only first {2} are used.", "UICrayonPathReveal",
                     pathUv.size(), MaxPathPoints);
    if (GetObject().Find<Image>()) return;
    Log::Error("UICrayonPathReveal requires Image.");
    SetEnabled(false);
}

std::vector<Vector2> UICrayonPathReveal::GetEffectivePathUv() const {
    if (pathUv.size() < 2)
        return {std::begin(DefaultSerpentinePathUv), std::end(DefaultSerpentinePathUv)};
    std::vector<Vector2> line = pathUv;
    line.resize(std::min(line.size(), MaxPathPoints));
    return line;
}

void UICrayonPathReveal::SetRevealProgress(float progress) {
    if (auto* image = GetObject().Find<Image>())
        image->SetBrushReveal(
            std::clamp(progress, 0.0f, 1.0f),
            {GetEffectivePathUv(), brushRadiusUv, brushSoftnessUv, fillBlendStart});
}

Vector2 UICrayonPathReveal::GetTipUv(float progress) const {
    const std::vector<Vector2> line = GetEffectivePathUv();
    float length = 0;
    for (std::size_t i = 1; i < line.size(); ++i) length += (line[i] - line[i - 1]).Length();

    float left = std::clamp(progress, 0.0f, 1.0f) * length;
    for (std::size_t i = 1; i < line.size(); ++i) {
        const Vector2 stroke = line[i] - line[i - 1];
        // The strict comparison passes over strokes of no length, so they are never normalized. At
        // progress 1 the walk runs out and the last point is the answer.
        if (left < stroke.Length()) return line[i - 1] + stroke.Normalized() * left;
        left -= stroke.Length();
    }
    return line.back();
}

Vector2 UICrayonPathReveal::GetTipPosition(float progress) const {
    const Transform& picture = GetTransform();
    // Local positions count from the pivot: with pivot (0.5, 0.5) and size 200 by 100, the tip (1,
    // 0.5) lies at (100, 0).
    return picture.ToWorld((GetTipUv(progress) - picture.GetPivot()) * picture.GetSize());
}
