// Elements that go with a figure, and the wobble of a prop.
#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/Component.h"

class Skeleton;
class Text;

namespace SkeletonDragTween {
// A prop wobbles while another one is held over it that it can merge with. The caller binds it to
// whatever ends it; the targets then keep the pose that they have.
Sequence Create(Transform& moveTarget, Transform& scaleTarget, Transform& rotationTarget,
                bool ignoreTimeScale = false);
}  // namespace SkeletonDragTween

// On weak devices the figure stands still, in the first pose of its clip.
class FreezeSkeletonOnLowPerformance : public Component {
public:
    Ref<Skeleton> target;
    HAS_FIELDS
    void WhenStarted() override;
};

// The figure of its object plays its starting clip only once.
class SkeletonGraphicControl : public Component {
public:
    void WhenCreated() override;
};

// As large as a part of a figure.
class BoneWorldScaleFollower : public Component {
public:
    Ref<Skeleton> skeletonGraphic;
    std::string boneName;
    HAS_FIELDS
    void LateInFrame() override;
};

// A text in the colour of a part of a figure.
class SlotColorFollower : public Component {
public:
    Ref<Skeleton> skeletonGraphic;
    std::string boneName;
    Ref<Text> text;
    bool addOriginalColor = false;  // in the text's own colour, which the figure tints
    HAS_FIELDS
    void WhenStarted() override;
    void LateInFrame() override;

private:
    Colour additiveColor;
};
