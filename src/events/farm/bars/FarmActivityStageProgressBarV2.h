// The second skin of the farm's stage bar: during the first pass each stage sends a key into the
// meter of its chest.
#pragma once

#include <vector>

#include "engine/base/Action.h"
#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"
#include "engine/data/Fields.h"
#include "engine/motion/Tween.h"
#include "events/farm/bars/FarmStageBar.h"

class EasyProgressBar;
class FlyReward;
class GroupAlpha;
class Image;
class Particles;
class Skeleton;
class Text;
class Transform;

class FarmActivityStageProgressBarV2 : public FarmStageBar {
public:
    Ref<Text> chestProgressText, chestFinishedText;
    Ref<EasyProgressBar> chestProgressBar;
    Ref<Transform> flyKeyTrans, flyKeyFromRef, flyKeyTargetRef;
    std::vector<Ref<Image>> chestImages;  // one for each stage
    Ref<Image> chestFinishedImage;
    HAS_FIELDS

    Image* CompletedChest() const override { return CompletedOf(chestImages); }

protected:
    void ShowStage() override;
    Tween RaiseLabel(Transform& label) const override;
    void Celebrate(Action<> next) override;
    void OnUpgradeFinish() override;

private:
    void ShowChestFinished(bool isFinished);
};

// The third skin: the icons are shots that a keeper parries, and a completed stage is a goal.
class FarmActivityStageProgressBarV3 : public FarmActivityStageProgressBarV2 {
public:
    std::vector<Ref<Transform>> ballOutPosRefs, goalPosRefs;
    Ref<Transform> defaultItemFlyBornRef;
    Ref<Skeleton> characterSpine;
    Ref<Particles> goalEffect;
    std::vector<Ref<Particles>> hitEffects;
    Ref<GroupAlpha> bannerCG;
    Ref<Transform> bannerCGFromRef, bannerCGTargetRef;
    HAS_FIELDS

    void OnInit() override;

protected:
    void FlyIcon(FlyReward& icon) override;
    float PauseBeforeChest() const override { return 0.2f; }
    float GetAnim2Time() const override { return 0.1f; }
    void Celebrate(Action<> next) override;
    void OnUpgradeFinish() override;

private:
    void Parry(FlyReward& icon);
    void ShootGoal(FlyReward& icon, Action<> next);
    void PlayFor(Particles& effect, float seconds);
    Vector2 AnyOf(const std::vector<Ref<Transform>>& marks) const;

    Vector2 lastItemFlyBornPosition;
};
