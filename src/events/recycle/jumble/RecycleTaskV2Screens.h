// The screens of the jumble sale.
#pragma once

#include <string>

#include "events/kit/draws/PropGift.h"
#include "tables/items/MergeItemData.h"
#include "ui/forms/UIForm.h"
#include "ui/popups/Popup.h"
#include "ui/tutorials/ActivityTutorialBase.h"

class CountdownTimer;
class DelayButton;
class EasyProgressBar;
class LocalizedText;
class SceneObject;
class Skeleton;
class Text;
class Transform;
class UIGroup;
class UISingleItem;

class RecycleTaskV2Tutorial : public ActivityTutorialBase {};

// Opened by a tap when its data is true; otherwise it announces the sale, and flies into the button.
class RecycleTaskV2MainPanel : public Popup {
public:
    Ref<EasyProgressBar> progressBar;
    Ref<Text> progressText;
    Ref<DelayButton> okButton;
    Ref<CountdownTimer> rewardPart2TimeTimer;
    Ref<LocalizedText> descLocalize;
    HAS_FIELDS

protected:
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;
    void OnTimeOver() override;

private:
    void Refresh();

    bool openByClick = false, isClosing = false;
};

// The tags are over, but the stall is still open.
class RecycleTaskV2NotEndPanel : public Popup {
public:
    Ref<DelayButton> okButton;
    HAS_FIELDS

protected:
    void OnOpen(const Value& userData) override;
};

// What the reward panel is given.
struct RecycleTaskV2Reward {
    MergeItemData item;  // energy, or the gift's prop
    PropGift gift;
    Vector2 chestPosition;
    std::string chestSkin = "default";
};

// The stall's chest flies up and opens.
class RecycleTaskV2RewardPanel : public UIForm {
public:
    Ref<Skeleton> giftSkeleton;
    Ref<Transform> giftTargetPos, rewardFlyerDisplayPos;
    Ref<UISingleItem> flyer;
    Ref<SceneObject> giftBoomEffect;
    HAS_FIELDS

    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
    void OnShowInit() override;

private:
    void ReleaseReward();

    RecycleTaskV2Reward reward;
};
