// What the skins of the farm's stage bar share. Each merge's score rises from its square and flies
// to the statue in small icons; a completed stage lets the statue celebrate and release its props
// before the chest, and begin the next building after it.
#pragma once

#include "engine/base/Action.h"
#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"
#include "engine/data/Fields.h"
#include "engine/motion/Tween.h"
#include "events/kit/scene/StageBar.h"

class FarmActivityStatueBase;
class FlyReward;
class SceneObject;
class Transform;
struct CommonEventArgs;

class FarmStageBar : public StageBar {
public:
    Ref<SceneObject> itemRoot;  // its children are the score labels, used in turn
    Ref<Transform> hitTrans;    // where the icons land
    HAS_FIELDS

    static int IconCount(int score);
    static float SecondsOfIcons(int score) {
        return IconInterval * static_cast<float>(IconCount(score));
    }

    void OnInit() override;
    void OnCommonEvent(const CommonEventArgs& event) override;

protected:
    static constexpr float IconInterval = 0.2f;
    static constexpr float IconSeconds = 0.5f;

    // How the label appears; returns its rise.
    virtual Tween RaiseLabel(Transform& label) const;
    // One icon flies; it ends in Hit and GiveBack.
    virtual void FlyIcon(FlyReward& icon);
    // Seconds that the statue gets after its release, and for its next building.
    virtual float PauseBeforeChest() const { return 1; }
    virtual float GetAnim2Time() const { return 3; }
    virtual void OnUpgradeFinish() {}

    void OnClaimed() override;
    void Celebrate(Action<> next) override;
    void AfterChest(Action<> next) override;

    FarmActivityStatueBase& Statue() const;
    // `ready` gets an icon of one point; without one `failed` runs.
    void SpawnIcon(Vector2 at, Action<FlyReward&> ready, Action<> failed);
    static void GiveBack(FlyReward& icon);
    void Hit() const;

private:
    void OnGetScore(Vector2 square, int score);

    float delayTimeForFlyObj = 0;  // until the icons of the last merge have left
};
