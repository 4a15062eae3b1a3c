// The barn dance's screen: twelve prizes, the final chest, and one button that draws or takes the
// offer for the next draw. Opened after the period, it serves the one draw that is still owed.
#pragma once

#include <vector>

#include "events/kit/draws/LingeringPopup.h"
#include "events/kit/draws/PrizeOddsPanel.h"
#include "events/rockparty/RockPartyModel.h"
#include "rewards/panels/ChestScreens.h"

class DelayButton;
class GroupAlpha;
class Particles;
class RectMaskSlider;
class RewardPreviewer;
class RockPartyRewardPoolSlot;
class SceneObject;
class Skeleton;
class Text;
class Transform;
class UIBreatheEffect;

// The menu holds almost no state of its own: progress, price and the held draw are read from
// RockPartyModel at each refresh. Changes to the model therefore need UpdateReadyState or
// UpdateProgress to become visible.
class RockPartyMainMenu : public LingeringPopup {
public:
    Ref<Skeleton> topSkeleton, characterSkeleton;
    Ref<Transform> noteTransform, discountParent;
    Ref<DelayButton> buyButton, endButton;
    // grayButton is also the flag for a running draw or a coming chest: OnBuyButtonClick and
    // OnTimeOver test whether it is active.
    Ref<SceneObject> grayButton, buyText, gachaText, firstTimeHint, infoRoot;
    Ref<Text> priceText, descText, progressSliderText;
    Ref<RectMaskSlider> progressSlider;
    Ref<GroupAlpha> progressGroup;
    Ref<RewardPreviewer> chestPreviewer;
    // In screen order, not by reward ID; OnOpen needs one for each prize.
    std::vector<Ref<RockPartyRewardPoolSlot>> rockPartyRewardPoolSlots;
    Ref<Transform> selectedBorder;
    Ref<Particles> clickEffect;
    Ref<UIBreatheEffect> playButtonBreatheEffect;
    HAS_FIELDS

    void OnRelease() override;

protected:
    void OnOpen(const Value& userData) override;
    void OnTimeOver() override;

private:
    void UpdateReadyState();
    void UpdateProgress(bool animated);
    void PlayEnterAnim();
    // Pops a target up after a delay, with a slight overshoot.
    void Appear(Transform& target, float delay, float startScale = 0.4f, float growSeconds = 0.2f,
                float settleSeconds = 0.3f);
    void OnBuyButtonClick();
    void OnDrawBought();
    void Gacha();
    void PlayGaChaAnim(const RockPartyModel::Prize& prize, bool isFast);
    void MoveFrameTo(int slot);
    void ShowPrize(int jokerCardStar);
    void AfterPrize();
    // Must follow each prize, since it alone claims the final chest from the menu.
    void TryEnd();
    void ShowEndButton();

    // Set in OnOpen when the recent schedule is not the current one; TryEnd then ends the dance
    // instead of waiting for more purchases.
    bool lastChance = false;
};

class RockPartyProbabilityPanel : public PrizeOddsPanel {
protected:
    void OnOpen(const Value& userData) override;
};

class RockPartyFinalChestRewardPanel : public ClaimChestPanel {
public:
    RockPartyFinalChestRewardPanel();

private:
    void Enter() override;
};
