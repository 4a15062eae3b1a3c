// Asks whether to buy a bubble, or whether to pop it. The bubble does not burst meanwhile.
#pragma once

#include "ui/popups/PopupMenuForm.h"

class DelayButton;
class PropIcon;
class PropLogic;
class Skeleton;
class Text;

class BubbleInfoMenu : public PopupMenuForm, public ICustomOnEscapeBtnClicked {
public:
    Ref<DelayButton> closeButton;
    Ref<PropIcon> propImage;
    Ref<Skeleton> bubbleSpine;
    Ref<Text> countDownText;

    Ref<SceneObject> breakTheBubbleRoot;
    Ref<DelayButton> breakTheBubbleButton, cancelButton;

    Ref<SceneObject> buyTheBubbleRoot;
    Ref<DelayButton> buyTheBubbleButton, buyTheBubbleButton_Discount, buyTheBubbleButton_Free;
    Ref<Text> priceText, discountOriginalPriceText, discountPriceText;
    HAS_FIELDS

    // Holds the bubble and shows the popup for it.
    static void Open(PropLogic& bubble, bool inBreakMode);
    void SetTargetPropLogic(PropLogic* bubble, bool inBreakMode);

    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnRelease() override;
    void OnClose() override { HideThisForm(); }
    void OnEscapeBtnClicked() override { OnClose(); }

private:
    void ShowCountDown();
    void OnBuyTheBubbleButtonClicked();
    // Closes, and lets the player watch what becomes of the bubble.
    void CloseAnd(void (*deal)(PropLogic&));

    Ref<PropLogic> propLogicCache;
};
