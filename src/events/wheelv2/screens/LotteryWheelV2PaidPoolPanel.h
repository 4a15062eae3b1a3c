// The paid rewards that spins have collected, and the offer that pays them out. The main panel
// passes a Ref to itself as user data.
#pragma once

#include "ui/popups/Popup.h"

class DelayButton;
class LotteryWheelV2Panel;
class SceneObject;
class ScrollView;
class Text;
class Transform;

class LotteryWheelV2PaidPoolPanel : public Popup {
public:
    Ref<DelayButton> purchaseButton;
    Ref<Text> priceText;
    Ref<SceneObject> contentRoot;  // its first child is the item template
    Ref<ScrollView> scrollView;
    Ref<SceneObject> emptyMark, normalRoot, lastChanceRoot;
    Ref<Transform> guide3RewardsRef, guide3PurchaseRef;
    HAS_FIELDS

    void OnPopUpAnimCompleted() override;
    void OnRelease() override;

protected:
    void OnOpen(const Value& userData) override;

private:
    void Refresh();
    void OnGranted();

    Ref<LotteryWheelV2Panel> mainPanel;
};
