// The tombola's main screen: the wheel, its tasks and the draw. After a prize it goes on to the next
// wheel, to the pack or to the period's end. The motion is in LotteryWheelPanelSpin.cpp.
#pragma once

#include <vector>

#include "engine/motion/Course.h"
#include "engine/motion/Sequence.h"
#include "events/kit/draws/LingeringPopup.h"
#include "events/wheel/LotteryWheelModel.h"

class CountdownTimer;
class DelayButton;
class GroupAlpha;
class LotteryWheelSlot;
class LotteryWheelTaskProp;
class Particles;
class SceneObject;
class Skeleton;
class Text;
class Transform;
class WheelSpinner;

class LotteryWheelPanel : public LingeringPopup {
public:
    Ref<DelayButton> gachaButton, packEntrance;
    Ref<CountdownTimer> packCountdown;
    std::vector<Ref<Transform>> levelIcon;     // lit up to the present level
    std::vector<Ref<SceneObject>> wheelSkins;  // one rim for each level
    Ref<GroupAlpha> lotteryWheelCG, gachaButtonCG, btnGrayBodyCg;
    Ref<Transform> guideRef, shakeRoot, spinningTokenTrans;
    Ref<WheelSpinner> spinner;
    Ref<Skeleton> wheelMid, wheelLight;
    std::vector<Ref<LotteryWheelSlot>> lotteryWheelSlots;
    std::vector<Ref<LotteryWheelTaskProp>> taskProps;
    Ref<Text> tokenNumText;
    Ref<Particles> selectedParticle, selectedParticle2, levelIconParticle;
    Ref<Particles> upgradeParticle_foreground, upgradeParticle_background, upgradeParticle_refresh;
    Ref<Particles> tokenGetParticle, tokenUseParticle;
    Ref<GroupAlpha> weakHintUpgrade, weakHintNotEnough;
    HAS_FIELDS

    // Ends the period and says so; this screen closes with the end screen.
    void ActivityEnd();

    void OnShowInit() override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnRelease() override;

protected:
    bool CanOpen() override;
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;

private:
    void ShowWheel();
    void ShowPackEntrance();
    void RefreshTokenNum();
    void PlayTaskAnim();
    void OnEntered();
    void OnTokenHit();
    void OnGachaButtonClicked();
    void OnPrizeCollected(bool isCrit);
    // Without tokens: ends a period that is over, or offers the pack.
    void FollowUp(float delay);
    void MaskedUntil(float delay, Action<> then);

    void PlaySpinningAnim(const LotteryWheelModel::Draw& draw);
    void InsertTokenJump(Sequence& show);
    void ShowPrize(bool isCrit);
    void PlayUpgradeAnim();
    void OnUpgraded();
    Sequence Shake();
    void ShowUpgradeHint();
    void ShowNotEnoughHint();

    int tmpTokenUnClaimed = 0;  // earned, and still to fly to the counter
};
