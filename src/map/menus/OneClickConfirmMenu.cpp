/*
 * Asks whether to buy a run of decoration steps in one go, showing its cost, its number of steps
 * and its rewards. All three are worked out by DecorationOneClickHelper from the first step, once
 * for display and again for analytics on confirming. Only after the popup has been hidden is the
 * purchase attempted.
 */
#include "map/menus/OneClickConfirmMenu.h"

#include "map/decoration/Decorating.h"
#include "map/decoration/DecorationOneClickHelper.h"
#include "map/decoration/DecorationTables.h"
#include "player/PlayerDataComponent.h"
#include "services/language/LocalizedText.h"
#include "services/remote/FirebaseComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/items/FillSlots.h"
#include "ui/widgets/items/ItemSlot.h"

FIELDS_OF_AFTER(OneClickConfirmMenu, Popup, giveUpButton, confirmButton, contentText, itemSlots)

using namespace DecorationOneClickHelper;

Json::Object OneClickConfirmMenu::AnalyticsOf(const DecorateItem& step) {
    return {{"DecorateItemID", step.ID},
            {"SingleWave", GameManager::PlayerData->GetOrderSingleWaveRewardIndex()},
            {"PlayerLevel", GameManager::PlayerData->GetAnimLevel()}};
}

void OneClickConfirmMenu::OnOpen(const Value& userData) {
    decorateItemCache = userData.Or<const DecorateItem*>(nullptr);
    Bind(giveUpButton, &OneClickConfirmMenu::OnCloseClicked);
    Bind(confirmButton, &OneClickConfirmMenu::OnConfirmClicked);

    // Without a row a default step stands in, so that the texts and slots can still be filled.
    // Confirming then does nothing.
    const DecorateItem step = decorateItemCache ? *decorateItemCache : DecorateItem();
    contentText->SetTerm("UI.OneClick.ShowMessage");
    // The braces are part of the parameter names.
    contentText->SetParameterValue("{0}", std::to_string(GetOneClickCost(step)));
    contentText->SetParameterValue("{1}", std::to_string(CollectAffordableStepsFrom(step).size()));
    FillSlots(itemSlots, CollectPreviewRewardsFrom(step));
}

void OneClickConfirmMenu::OnRelease() {
    for (auto& slot : itemSlots) slot->OnRelease();
    Popup::OnRelease();
}

void OneClickConfirmMenu::OnCloseClicked() {
    Decorating::GiveUp();
    HideThisForm();
}

void OneClickConfirmMenu::OnConfirmClicked() {
    if (!decorateItemCache) return;
    const DecorateItem& step = *decorateItemCache;
    std::string rewards;
    // The separator goes before each item but the first, so two items give "a;b" with none at the
    // end.
    for (const MergeItemData& item : CollectPreviewRewardsFrom(step))
        rewards += (rewards.empty() ? "" : ";") + item.ToString();

    Json::Object parameters = AnalyticsOf(step);
    parameters.emplace_back("DecorateReward", rewards);
    parameters.emplace_back("CoinConsume", GetOneClickCost(step));
    parameters.emplace_back("DecorateSteps",
                            static_cast<int>(CollectAffordableStepsFrom(step).size()));
    // The event is recorded before the purchase is tried, so it tells of a confirmation and not of
    // a success.
    GameManager::Firebase->RecordMessageByEvent("DecorateItem_AllCompletedConfirm", parameters);
    // The reference leads to the row itself and not to a member of this menu, so it is the row
    // that must outlast the hide.
    HideThisForm(Always([&step] { TryOneClickDecorate(step); }));
}
