// What the waves of orders pay: the silver dish of this wave with its rewards in a bubble, and the
// gold dish for five of them.
#pragma once

#include <vector>

#include "engine/motion/Tween.h"
#include "ui/popups/PopupMenuForm.h"
#include "ui/tutorials/ActivityTutorialBase.h"

class DelayButton;
class GoldDishSlider;
class ItemPromptBox;
class RectMaskSlider;
class ScrollView;
class Text;
class UISingleItem;

class MultiWaveTutorial : public ActivityTutorialBase {
protected:
    float StepTime() const override { return 0.06f; }
};

class OrderSingleWaveV2Panel : public PopupMenuForm, public ICustomOnEscapeBtnClicked {
public:
    Ref<DelayButton> closeButton, questionMarkButton;

    Ref<DelayButton> silverDishBubbleButton;
    Ref<RectMaskSlider> progressSlider;
    Ref<Text> progressText;
    Ref<Transform> singleRewardBubbleTrans;  // grows from its tip
    Ref<Transform> bubbleRectTrans;
    Ref<ScrollView> scrollRect;
    std::vector<Ref<UISingleItem>> singleItemsList;

    Ref<DelayButton> goldDishPrompBoxButton;
    Ref<GoldDishSlider> goldDishSlider;
    Ref<Text> goldDishProgressText;
    Ref<ItemPromptBox> itemPromptBox;
    Ref<SceneObject> stageCompRoot;  // below the panel
    HAS_FIELDS

    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
    void OnShowInit() override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnRelease() override;
    void OnEscapeBtnClicked() override;

private:
    void FillBubble();
    void ShowSingleRewardBubble();
    void HideSingleRewardBubble();
    void OnGoldDishClicked();
    void OnQuestionMarkButtonClicked();

    float bubbleSecondsLeft = 0;
    Ref<MultiWaveTutorial> tutorial;
    AssetRequest tutorialAsset;
};
