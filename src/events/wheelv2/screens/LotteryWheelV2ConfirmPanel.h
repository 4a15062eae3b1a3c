// Asks before tickets are spent, makes the exchange and shows what it paid. Its user data is the
// good's id.
#pragma once

#include <vector>

#include "rewards/panels/ChestScreens.h"
#include "tables/items/MergeItemData.h"
#include "ui/popups/Popup.h"

class DelayButton;
class RockPartyItemSlot;
class Text;

class LotteryWheelV2ConfirmPanel : public Popup {
public:
    Ref<DelayButton> continueButton;
    Ref<RockPartyItemSlot> rewardItem;
    Ref<Text> costText;
    HAS_FIELDS

    // Shows rewards that are credited already in the shop's chest.
    static void ShowFinalRewards(const std::vector<MergeItemData>& rewards, Action<> onComplete);

    void OnRelease() override;

protected:
    void OnOpen(const Value& userData) override;

private:
    void OnContinueButtonClicked();

    int goodID = 0;
};

class LotteryWheelV2FinalRewardPanel : public ClaimChestPanel {
public:
    LotteryWheelV2FinalRewardPanel();

private:
    void Enter() override;
};
