// The view of one chapter, the layout "DressUpArea_N": a figure with a pose "idleN" for each outfit,
// and a clip "activeN" that leads from one to the next.
#pragma once

#include <vector>

#include "engine/scene/Component.h"

class SceneObject;
class Skeleton;
struct DressUpStepData;

class UIDressUpStepInfo : public Component {
public:
    bool isStoryStep = false;  // it changes nothing on the figure
    Vector2 scalePositionOffset;
    float scaleFactor = 1;
    Ref<SceneObject> extraParticle;            // during the change; optional
    std::vector<Ref<SceneObject>> highlights;  // after it: particles over what has changed
    HAS_FIELDS
};

class UIDressUpArea : public Component {
public:
    Ref<Skeleton> figure;
    std::vector<Ref<UIDressUpStepInfo>> steps;
    HAS_FIELDS

    void Pose(int animID);
    // Zooms in, changes the outfit, lets it shine and zooms out.
    void DressUp(const DressUpStepData& step, Action<> done);

private:
    void SkeletonAnimToNewStep(const DressUpStepData& step, Action<> changed);
    void ShineAndZoomOut(UIDressUpStepInfo& view, Action<> done);
};
