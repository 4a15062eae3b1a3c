// The ticket shop: shelves that open one after another, and a gift for reaching the last. After the
// period's end it comes once more, and asks before the player leaves tickets behind.
#pragma once

#include <vector>

#include "events/kit/draws/LingeringPopup.h"
#include "ui/forms/UIForm.h"
#include "ui/popups/Popup.h"

class DelayButton;
class EasyProgressBar;
class LotteryWheelV2ShopStage;
class RewardPreviewer;
class SceneObject;
class ScrollView;
class Text;
struct LotteryWheelV2Shop;

class LotteryWheelV2ShopPanel : public LingeringPopup {
public:
    Ref<Text> ticketText, progressText;
    Ref<EasyProgressBar> progressBar;
    Ref<SceneObject> contentRoot;  // its first child is the stage template
    Ref<ScrollView> scrollView;
    Ref<RewardPreviewer> finalRewardPreviewer;
    Ref<SceneObject> finalRewardClaimedMark, normalRoot, lastChanceRoot;
    HAS_FIELDS

    void OnShowInit() override;
    void OnRelease() override;
    void OnEscapeBtnClicked() override;

protected:
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;

private:
    void FillStages(const LotteryWheelV2Shop& shop);
    void Refresh();
    void ScrollToCurrentStage();

    std::vector<Ref<LotteryWheelV2ShopStage>> stages;
    std::vector<int> finalRewardGoods;
    bool isLastChance = false;
};

// Its user data is the Action<> that leaves the shop.
class LotteryWheelV2ShopExitConfirmPanel : public Popup {
public:
    Ref<DelayButton> continueButton, exitButton;
    HAS_FIELDS

protected:
    void OnOpen(const Value& userData) override;
};
