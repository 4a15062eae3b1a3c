// The carousel's main screen. The model has paid a spin before the wheel moves; this shows it, and
// holds the player's touches until the wheel rests. The motion is in LotteryWheelV2PanelSpin.cpp.
#pragma once

#include <string>
#include <vector>

#include "engine/motion/Sequence.h"
#include "events/kit/draws/LingeringPopup.h"

class DelayButton;
class FlyReceiverWithPunchAndEffect;
class GroupAlpha;
class LocalizedText;
class LotteryWheelV2Slot;
class Particles;
class SceneObject;
class Skeleton;
class Text;
class Transform;
class UISingleItem;
class WheelSpinner;
struct LotteryWheelV2SpinResult;
struct MergeItemData;

class LotteryWheelV2Panel : public LingeringPopup {
public:
    Ref<DelayButton> gachaButton, shopButton, paidPoolButton;
    Ref<SceneObject> PaidPoolRoot;
    Ref<Text> tokenText, ticketText, costText;
    Ref<LocalizedText> levelText;
    Ref<FlyReceiverWithPunchAndEffect> ticketReceiver;
    Ref<SceneObject> exchangeableGoodsMark;
    Ref<WheelSpinner> spinner;
    std::vector<Ref<LotteryWheelV2Slot>> slots;
    std::vector<Ref<Transform>> rings;      // shrink and grow again at a level-up
    std::vector<Ref<SceneObject>> midObjs;  // the hub, one for every two levels
    std::vector<Ref<Skeleton>> keySkeletons;
    Ref<Transform> guideRef, guide2Ref, guide4Ref;
    Ref<Transform> titleRoot, titleShortRef, titleLongestRef;
    Ref<GroupAlpha> lotteryWheelCG, gachaButtonCG, btnGrayBodyCg;
    Ref<GroupAlpha> weakHintUpgrade, weakHintNotEnough;
    Ref<Transform> selectFrame;
    Ref<Particles> selectedParticle, selectedParticle2, crackParticle;
    Ref<Particles> upgradeParticle_foreground, upgradeParticle_background, upgradeParticle_refresh;
    Ref<UISingleItem> paidPoolFlyItem;
    Ref<Skeleton> paidPoolSkeleton;
    HAS_FIELDS

    // The keys appear when the paid offer is taken, and turn once its rewards were shown.
    void ShowKeys(bool shown = true);
    void PlayKeyAnim();

    void OnShowInit() override;
    void OnRelease() override;

protected:
    void OnOpen(const Value& userData) override;
    // Chest and stall, opened from here, then speak of the last chance.
    void OnTimeOver() override;

private:
    void Refresh();
    void RefreshTicketText();
    void BindWheel();
    void ResetMidObj();
    void UpdateTitleLayout();
    void ResetEffects();
    void OnShopButtonClicked();
    void OnPaidPoolButtonClicked();
    void CheckAndShowGuide();
    // The wheel rests: the player may touch again.
    void EndAnim();

    void Spin();
    void PlaySpinningAnim(const LotteryWheelV2SpinResult& spin);
    void PlayWin(bool critical);
    void FinishSpin(const LotteryWheelV2SpinResult& spin);
    void FlyIntoPaidPool(Sequence& flight, const MergeItemData& reward, Vector2 from);
    void PlayUpgradeAnim();
    std::vector<Transform*> LevelUpParts() const;
    void ShowWeakHint(GroupAlpha& hint, float startScale, float shrinkSeconds);
    static void PlaySound(const std::string& name);
};
