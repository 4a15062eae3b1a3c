/*
 * Shows the goods that tickets buy, in stages, with progress towards a final reward. Opening
 * settles whether this is the last chance after the period has ended, builds the stages and only
 * then refreshes, since Refresh walks through them. Later change events run Refresh alone and
 * don't rebuild. Scrolling waits for OnShowInit, and leaving in the last chance may first ask for
 * confirmation.
 */
#include "events/wheelv2/screens/LotteryWheelV2ShopPanel.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/LayoutGroups.h"
#include "engine/ui/ScrollView.h"
#include "events/wheelv2/DTLotteryWheelV2.h"
#include "events/wheelv2/LotteryWheelV2Behaviours.h"
#include "events/wheelv2/LotteryWheelV2Model.h"
#include "events/wheelv2/screens/LotteryWheelV2ShopStage.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "framework/util/Children.h"
#include "services/language/LocalizedText.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/countdown/CountdownTimer.h"
#include "ui/widgets/countdown/TimeUp.h"
#include "ui/widgets/items/RewardPreviewer.h"
#include "ui/widgets/sliders/EasyProgressBar.h"

FIELDS_OF_AFTER(LotteryWheelV2ShopPanel, Popup, ticketText, progressText, progressBar, contentRoot,
                scrollView, finalRewardPreviewer, finalRewardClaimedMark, normalRoot,
                lastChanceRoot)
FIELDS_OF_AFTER(LotteryWheelV2ShopExitConfirmPanel, Popup, continueButton, exitButton)

void LotteryWheelV2ShopPanel::OnOpen(const Value&) {
    const auto& model = LotteryWheelV2Model::Instance();
    // Read once at opening; OnCloseClicked relies on the same value later.
    isLastChance = model.Data.ended;
    normalRoot->SetActive(!isLastChance);
    lastChanceRoot->SetActive(isLastChance);
    if (isLastChance)
        ShowTimeIsUp(*countdownTimer);
    else
        CountDownTo(model.Data.endTimestamp);

    const LotteryWheelV2Shop* shop = model.GetShop();
    // An empty shop stands in for a missing one, so the code below needs no null checks.
    FillStages(shop ? *shop : LotteryWheelV2Shop{});
    GameManager::Event->Subscribe<LotteryWheelV2ChangedEventArgs>(
        On(Showing(), [this] { Refresh(); }));
    Refresh();
}

void LotteryWheelV2ShopPanel::FillStages(const LotteryWheelV2Shop& shop) {
    const auto groups = shop.Groups();
    const auto shown =
        GameUtility::FillWithFirstChild<LotteryWheelV2ShopStage>(*contentRoot, std::ssize(groups));
    stages.assign(shown.begin(), shown.end());
    for (int i = 0; i < std::ssize(groups); ++i) {
        // The goods without a limit go to the last stage only; the others get an empty list.
        const bool isLast = i + 1 == std::ssize(groups);
        stages[i]->OnInit(i, groups[i], isLast ? shop.InfiniteGoodIDs() : std::vector<int>{});
    }
    finalRewardGoods = shop.FinalRewardGoodIDs();
    finalRewardPreviewer->OnInit();
    finalRewardPreviewer->SetRewards(shop.FinalRewards());
    finalRewardPreviewer->trigger->GetObject().SetActive(
        !LotteryWheelV2Model::Instance().Data.finalRewardClaimed);
}

void LotteryWheelV2ShopPanel::Refresh() {
    const auto& model = LotteryWheelV2Model::Instance();
    // Progress counts the goods that lead to the final reward, not all goods: 2 exchanged out of 5
    // read "2/5" and fill the bar to 0.4. With none listed the bar stays at 0 instead of dividing
    // by zero.
    const auto done =
        std::ranges::count_if(finalRewardGoods, [&](int id) { return model.IsExchanged(id); });
    const auto total = finalRewardGoods.size();
    ticketText->SetText(std::to_string(model.Data.ticketNum));
    progressText->SetText(Format("{0}/{1}", done, total));
    progressBar->SetValue(total ? static_cast<float>(done) / static_cast<float>(total) : 0);
    finalRewardClaimedMark->SetActive(model.Data.finalRewardClaimed);
    normalRoot->FindOrAdd<LocalizedText>().SetTerm(model.Data.finalRewardClaimed
                                                       ? "UI.LotteryWheelV2.Shop.Won"
                                                       : "UI.LotteryWheelV2.Shop.About");
    for (auto& stage : stages) stage->Refresh();
}

void LotteryWheelV2ShopPanel::OnShowInit() {
    LingeringPopup::OnShowInit();
    ScrollToCurrentStage();
}

// Brings the player's current stage to the top of the view, as far as the content allows.
void LotteryWheelV2ShopPanel::ScrollToCurrentStage() {
    if (stages.empty()) return;
    // The heights and positions read below come from the layout, so it has to be up to date first.
    if (auto* group = contentRoot->Find<LayoutGroup>()) group->Rebuild();
    const Transform& content = contentRoot->GetTransform();
    const Transform& stage =
        stages.at(LotteryWheelV2Model::Instance().GetShopStage())->GetTransform();
    // Position 1 is the top of the content and 0 the bottom. With content 3000 high in a view of
    // 1000, 2000 can be scrolled; a stage starting 500 below the top gives 1 - 500 / 2000 = 0.75.
    // Content that fits the view stays at 1.
    const float scrollable = content.GetHeight() - scrollView->GetTransform().GetHeight();
    const float above =
        content.GetRect().Top() - stage.ToSpaceOf(content, {0, stage.GetRect().Top()}).y;
    scrollView->StopMovement();
    scrollView->SetNormalized(
        {0, scrollable > 0 ? 1 - std::clamp(above / scrollable, 0.0f, 1.0f) : 1});
}

void LotteryWheelV2ShopPanel::OnEscapeBtnClicked() {
    // Escape first closes an open reward preview; it takes another press to leave the shop.
    if (finalRewardPreviewer->scaleRoot->GetObject().IsActive())
        return finalRewardPreviewer->Hide();
    OnCloseClicked();
}

void LotteryWheelV2ShopPanel::OnCloseClicked() {
    // Confirmation is asked only when leaving would give up something: in the last chance, with
    // goods the tickets can still buy.
    if (!isLastChance || !LotteryWheelV2Model::Instance().HasExchangeableGoods())
        return HideThisForm();
    const Action<> leave = On(Showing(), [this] { HideThisForm(); });
    GameManager::UI->ShowUIFormWithGlobalMask(
        LotteryWheelV2Behaviours::AssetNameModifier("LotteryWheelV2ShopExitConfirmPanel"), {},
        leave, leave);
}

void LotteryWheelV2ShopPanel::OnRelease() {
    // The member list is emptied before the stages release, so anything that reaches it meanwhile
    // finds no half-released stage.
    for (auto& stage : std::exchange(stages, {})) stage->OnRelease();
    finalRewardPreviewer->OnRelease();
    LingeringPopup::OnRelease();
}

void LotteryWheelV2ShopExitConfirmPanel::OnOpen(const Value& userData) {
    Bind(continueButton, &LotteryWheelV2ShopExitConfirmPanel::OnCloseClicked);
    // Continuing closes just this popup. Exiting hands the received action to HideThisForm, and
    // that action closes the shop; without one, an empty action is passed.
    Bind(exitButton, On(this, [this, leave = userData.Or(Action<>())] { HideThisForm(leave); }));
}
