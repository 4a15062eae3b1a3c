// One boat on the river of JungleActivityMainMenu. It carries the reward of one stage, and sails
// off when that stage is paid.
#pragma once

#include "engine/base/Action.h"
#include "engine/scene/Component.h"

class DelayButton;
class Image;
class Particles;
class Skeleton;
class UISingleItem;
struct LadderStage;

class JungleActivityBoatUnit : public Component {
public:
    Ref<Transform> flipRoot;  // mirrored from stage to stage
    Ref<Skeleton> boatImg;    // a skin has a rocking boat, a still one, or both
    Ref<Image> boatImg2;
    Ref<SceneObject> woodBehindObj;  // the planks that trail toward the next boat
    Ref<Image> wood1Img, wood2Img;
    Ref<UISingleItem> rewardItem;
    Ref<DelayButton> rewardInfoButton;               // the menu decides whether it is shown
    Ref<Transform> rewardRefIdle, rewardRefDisplay;  // where it rests, and where it is held up
    Ref<Particles> rewardEffect;
    Ref<Particles> idleEffect;  // marks the front boat
    std::string rewardBone;     // the part of `boatImg` that the reward rocks with
    HAS_FIELDS

    void ApplyInfo(const LadderStage& stage);
    // An anchor gives both place and scale.
    void AlignWith(const Transform& anchor);
    void MoveTowards(const Transform& anchor, float seconds, bool linear);

    void Appear();  // at once, without planks
    // Holds the reward up and lets it pop, while the boat fades.
    void Disappear(float seconds);
    void ShowWood(bool isShown);
    // A random phase keeps neighbours from rocking in step.
    void PlayAnimation(bool randomPhase);
    void StopAnimation();
    void ShowIdleEffect(bool isShown);
    void OnRelease();

    void LateInFrame() override;

private:
    Vector2 UnmirroredScale(float scale) const;
    void Hide();

    bool isLeaving = false;
};
