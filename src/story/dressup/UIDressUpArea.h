// The view of one chapter, the layout "DressUpArea_N": a figure with a pose "idleN" for each outfit,
// and a clip "activeN" that leads from one to the next.
#pragma once

#include <vector>

#include "engine/scene/Component.h"

class Particles;
class SceneObject;
class Skeleton;
struct DressUpStepData;

// What changes on the figure, between two opposite corners.
class UIDressUpStepRectInfo : public Component {
public:
    Ref<Transform> point1GO, point2GO;
    HAS_FIELDS

    Vector2 GetCenterPosition() const;  // world units
    Vector2 GetRectSize() const;        // layout units
};

// Lights up such a spot: an outline of its shape, and stars that fly out of it.
class UIDressUpParticle : public Component {
public:
    Ref<Transform> circleShapeTrans;  // 1000 units wide and high
    Ref<Particles> starParticleSystem;
    HAS_FIELDS

    // Stars are of one size on every spot, but a small one has fewer.
    void SetScale3D(float width, float height);
    void Play();
};

class UIDressUpStepInfo : public Component {
public:
    bool isStoryStep = false;  // it changes nothing on the figure
    Vector2 scalePositionOffset;
    float scaleFactor = 1;
    Ref<SceneObject> extraParticle;  // during the change; optional
    std::vector<Ref<UIDressUpStepRectInfo>> rectInfos;
    HAS_FIELDS

    // The first effect lights up the first spot, and so on.
    void PlayParticle(const std::vector<Ref<UIDressUpParticle>>& effects) const;
};

class UIDressUpArea : public Component {
public:
    Ref<Skeleton> figure;
    std::vector<Ref<UIDressUpStepInfo>> steps;
    std::vector<Ref<UIDressUpParticle>> decorateHighlightEffects;  // enough for every step's spots
    HAS_FIELDS

    void Pose(int animID);
    // Zooms in, changes the outfit, lets it shine and zooms out.
    void DressUp(const DressUpStepData& step, Action<> done);

private:
    void SkeletonAnimToNewStep(const DressUpStepData& step, Action<> changed);
    void ShineAndZoomOut(const UIDressUpStepInfo& view, Action<> done);
};
