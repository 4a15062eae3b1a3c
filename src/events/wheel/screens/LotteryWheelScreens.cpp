/*
 * Fills the small popups and wires their buttons to the next screen. The announcement leads to the
 * wheel, the last-chance question either closes or ends the period, and the end screen hands over
 * to a list of paid rewards if there are some. They share no state of their own: what they show is
 * read from LotteryWheelModel on opening.
 */
#include "events/wheel/screens/LotteryWheelScreens.h"

#include <vector>

#include "engine/base/Format.h"
#include "engine/draw/Text.h"
#include "events/kit/ShowPaidRewards.h"
#include "events/kit/draws/PrizeOdds.h"
#include "events/wheel/LotteryWheelModel.h"
#include "events/wheel/LotteryWheelRewardPool.h"
#include "events/wheel/screens/LotteryWheelPanel.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/forms/UIForm.h"
#include "ui/popups/ReplacePopup.h"

FIELDS_OF_AFTER(LotteryWheelOpenPanel, Popup, goBtn)
FIELDS_OF_AFTER(LotteryWheelEndPanel, Popup, seeUBtn)
FIELDS_OF_AFTER(LotteryWheelLastChancePanel, Popup, tokenNumText, exitButton, continueButton)

void LotteryWheelOpenPanel::OnOpen(const Value&) {
    Bind(goBtn, On(this, [this] { ReplacePopup(*this, "LotteryWheelPanel"); }));
    CountDownTo(LotteryWheelModel::Instance().EndTime());
}

void LotteryWheelEndPanel::OnOpen(const Value&) {
    Bind(seeUBtn, &LotteryWheelEndPanel::OnCloseClicked);
}

void LotteryWheelEndPanel::OnCloseClicked() {
    // Takes the rewards out and leaves the cache empty in one step, so a second close finds
    // nothing and just hides the form.
    auto paid = std::exchange(LotteryWheelModel::Instance().unClaimedReawrdCache, {});
    if (paid.empty()) return HideThisForm();
    ReplacePopup(*this, PaidRewardsPanel::Name, PaidRewardsPanel::Listing(std::move(paid)),
                 PaidRewardsPanel::OnlyLists);
}

void LotteryWheelLastChancePanel::OnOpen(const Value& userData) {
    tokenNumText->SetText(Format("x{0}", LotteryWheelModel::Instance().Data.tokenNum));
    Bind(continueButton, &LotteryWheelLastChancePanel::OnCloseClicked);
    // With the main screen at hand, that screen ends the period itself. Without user data the Ref
    // is empty, and the popup ends it through the model and opens the end screen.
    const auto end = [wheel = userData.Or(Ref<LotteryWheelPanel>())] {
        if (wheel) return wheel->ActivityEnd();
        LotteryWheelModel::Instance().EndActivity();
        GameManager::UI->ShowUIFormWithGlobalMask<LotteryWheelEndPanel>();
    };
    // What comes next takes the darkness over, since the wheel stays in sight beneath.
    Bind(exitButton, On(this, [=, this] {
             end();
             HideThisForm();
         }));
}

void LotteryWheelProbabilityPanel::OnOpen(const Value&) {
    const auto& model = LotteryWheelModel::Instance();
    const LotteryWheelPrizes* prizes = model.RewardPool();
    const auto chances = model.GetProbabilities();
    std::vector<PrizeOdds> odds;
    // Without a prize pool the loop adds nothing and the list is shown empty.
    for (int slot = 0; prizes && slot < prizes->SlotCount; ++slot) {
        odds.push_back({{prizes->rewards[slot]}, chances[slot], prizes->IsCritical(slot)});
        // A claimed prize keeps its row but loses its chance.
        if (model.GetTargetRewardClaimed(slot)) odds.back().chance.reset();
    }
    ShowOdds(PrizeOdds::InShownOrder(odds, false));
    CountDownTo(model.EndTime());
}
