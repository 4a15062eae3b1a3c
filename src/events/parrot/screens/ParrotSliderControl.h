// The bars of the main panel: one over all ten stages, blue where they are claimed and yellow as far
// as the score reaches, and one for the current stage alone.
#pragma once

#include "engine/data/Fields.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/Component.h"

class RectMaskSlider;

class ParrotSliderControl : public Component {
public:
    Ref<RectMaskSlider> topSliderRectMask;
    Ref<Transform> blueRectMask, yellowRectMask;  // both grow from the left; blue lies on top
    Ref<Transform> splitterRoot;  // as wide as the bar; its children part the stages
    HAS_FIELDS

    // Shows the claimed stages, and returns the motion up to the score.
    Sequence SliderAnim();
    void RefreshTopSlider();
    // How far along the bar the middle of a stage lies, by its index.
    float MiddleOf(int stage) const { return (CheckPoint(stage) + CheckPoint(stage + 1)) / 2; }

private:
    // The width of the bar up to the begin of a stage, by its index; the whole beyond the last.
    float CheckPoint(int stage) const;
};
