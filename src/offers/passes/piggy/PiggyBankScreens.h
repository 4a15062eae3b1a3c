// The piggy bank as the player sees it.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/motion/Tween.h"
#include "offers/kit/OfferEntrance.h"
#include "plugins/entrances/GeneralBehaviourControl.h"
#include "rewards/panels/ChestScreens.h"
#include "ui/popups/FlowForms.h"
#include "ui/popups/Popup.h"
#include "ui/tutorials/ActivityTutorialBase.h"

class DelayButton;
class LocalizedText;
class RectMaskSlider;
class SceneObject;
class Skeleton;
class Text;
class Transform;

class PiggyBankEntrance : public OfferEntrance {
public:
    Ref<Skeleton> piggySkeleton;
    Ref<SceneObject> diamondFullGO;
    Ref<Text> diamondAmountText;
    HAS_FIELDS

    void OnInit() override;
    std::int64_t EndTime() const override;
    void OnButtonClicked() override;
    void UpdateObj() override;
};

// User data: true when it was opened from the entrance.
class PiggyBankPopUp : public Popup, public IPiggyBankForm {
public:
    Ref<DelayButton> buyButton, goButton;
    Ref<Skeleton> piggySkeleton;
    Ref<SceneObject> backLightParticle_OnlyForIdle2;  // once the bank can be taken
    Ref<Transform> bubbleRoot, bubbleRootPositionRef_Idle1, bubbleRootPositionRef_Idle2;
    Ref<SceneObject> diamondNumRoot_OnBubble, fullRoot_OnBubble;
    Ref<SceneObject> info_NotEnough, info_Threshold2;
    Ref<LocalizedText> info_Threshold1;  // what comes out now, and what if it is filled
    Ref<Text> diamondNumText, moreText, thresholdText1, thresholdText2, priceText;
    Ref<RectMaskSlider> progressRectSlider;
    HAS_FIELDS

    // How far the bar is filled; the first threshold's mark stands in its middle.
    static float RemapSliderValue(int stored, int threshold1, int threshold2);
    void SetFromDiaNotEnough(ShowAction shopShown) override;

protected:
    bool CanOpen() override;
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;

private:
    void Go();

    bool fromManualClickCache = false, fromDiaNotEnough = false;
    ShowAction actionCache;
};

class PiggyBankTutorial : public ActivityTutorialBase {};

// The two popups of a bank whose time is up show what taking it would give.
class PiggyBankEndPopup : public Popup {
public:
    Ref<SceneObject> moreRoot;
    Ref<Text> moreValueText, diamondStorageText;
    Ref<Skeleton> piggySkeleton;
    HAS_FIELDS

protected:
    bool CanOpen() override;
    void ShowBank(const std::string& clip);
};

class PiggyBankLastChanceMenu : public PiggyBankEndPopup {
public:
    Ref<DelayButton> buyButton;
    Ref<Text> priceText;
    HAS_FIELDS

    void OnEscapeBtnClicked() override {}

protected:
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;
};

class PiggyBankLastChanceConfirmMenu : public PiggyBankEndPopup {
public:
    Ref<DelayButton> giveUpButton, thinkTwiceButton;
    HAS_FIELDS

protected:
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;  // gives up
};

// The pig jumps in and bursts.
class PiggyBankRewardPanel : public JumpingChestPanel {
public:
    PiggyBankRewardPanel();
};

// The badge that slides into the board's screen when the bank passes a notice point.
class PiggyBankProgressManager : public GeneralBehaviourControl {
public:
    Ref<Transform> prop, startTransRef, endTransRef;
    Ref<Text> progressValueText;
    HAS_FIELDS

    void OnInit() override;
    void ShowProp(int value);

private:
    void CheckPending();

    std::vector<int> pendingValueQueue;
    Tween slide;
};
