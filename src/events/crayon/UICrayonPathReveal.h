// Beside an Image: uncovers the picture along a scribbled line, as a crayon would colour it in.
#pragma once

#include <vector>

#include "engine/base/Geometry.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class UICrayonPathReveal : public Component {
public:
    static constexpr std::size_t MaxPathPoints = 8;

    // In parts of the picture, from its lower left. With fewer than two points the line is a zigzag.
    std::vector<Vector2> pathUv;
    float brushRadiusUv = 0.12f, brushSoftnessUv = 0.06f;
    float fillBlendStart = 0.85f;  // from this progress on the rest of the picture appears too
    FIELDS(UICrayonPathReveal, pathUv, brushRadiusUv, brushSoftnessUv, fillBlendStart)

    void SetRevealProgress(float progress);  // 0 to 1, of the line's length
    std::vector<Vector2> GetEffectivePathUv() const;
    // Where the line has got to at `progress`: in parts of the picture, and in the world.
    Vector2 GetTipUv(float progress) const;
    Vector2 GetTipPosition(float progress) const;

    void WhenCreated() override;
};
