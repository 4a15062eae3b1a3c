/*
 * Fills the small popups from the model. The opening popup has two faces, chosen by hasStarted,
 * and can change from preview to start while it stays open. The end popup isn't a mere display:
 * opening it converts the currency that is left. The chances list one entry for each slot of the
 * current pool.
 */
#include "events/wheelv2/screens/LotteryWheelV2Screens.h"

#include <vector>

#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "events/kit/draws/PrizeOdds.h"
#include "events/wheelv2/DTLotteryWheelV2.h"
#include "events/wheelv2/LotteryWheelV2Behaviours.h"
#include "events/wheelv2/LotteryWheelV2Logic.h"
#include "events/wheelv2/LotteryWheelV2Model.h"
#include "events/wheelv2/LotteryWheelV2Pool.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/ReplacePopup.h"

FIELDS_OF_AFTER(LotteryWheelV2OpenPanel, Popup, goButton, previewPart, startPart)
FIELDS_OF_AFTER(LotteryWheelV2EndPanel, Popup, closeButton2, rewardText, normalContentRoot,
                noRewardContentRoot)

void LotteryWheelV2OpenPanel::OnOpen(const Value&) {
    Bind(goButton, &LotteryWheelV2OpenPanel::OnCloseClicked);
    Refresh();
}

void LotteryWheelV2OpenPanel::Refresh() {
    auto& model = LotteryWheelV2Model::Instance();
    hasStarted = model.Active();
    previewPart->SetActive(!hasStarted);
    startPart->SetActive(hasStarted);
    // A coming schedule decides the countdown and the record first. With neither a schedule nor a
    // running period, no countdown is set.
    if (const LotteryWheelV2Schedule* next = model.PreviewSchedule()) {
        CountDownTo(next->StartTimestamp());
        model.RecordPreviewPopup(next->scheduleID);
    } else if (hasStarted) {
        CountDownTo(model.Data.endTimestamp);
        model.RecordPopup(LotteryWheelV2Model::OncePopup::Start);
    }
}

void LotteryWheelV2OpenPanel::OnTimeOver() {
    // Only the preview acts here: it tries to start the period, then either turns into the start
    // face or closes.
    if (hasStarted) return;
    auto& model = LotteryWheelV2Model::Instance();
    model.TryStartActivity();
    if (model.Active()) return Refresh();
    HideThisForm();
}

void LotteryWheelV2OpenPanel::OnCloseClicked() {
    // The go button lands here too, so on the start face both ways out lead to the wheel.
    if (!hasStarted) return HideThisForm();
    ReplacePopup(*this, LotteryWheelV2Behaviours::AssetNameModifier("LotteryWheelV2Panel"));
}

void LotteryWheelV2EndPanel::OnOpen(const Value&) {
    Bind(closeButton2, &LotteryWheelV2EndPanel::OnCloseClicked);
    auto& model = LotteryWheelV2Model::Instance();
    // Must be read before the conversion below, which uses up the currency that these rewards
    // stand for.
    const auto rewards = model.GetLeftoverRewards();
    model.ConvertRemainingCurrency();
    model.RecordPopup(LotteryWheelV2Model::OncePopup::End);
    rewardText->SetText(rewards.empty() ? "" : std::to_string(rewards.front().itemNum));
    normalContentRoot->SetActive(!rewards.empty());
    noRewardContentRoot->SetActive(rewards.empty());
}

std::string LotteryWheelV2Tutorial::ProbabilityPanelName() const {
    return LotteryWheelV2Behaviours::AssetNameModifier("LotteryWheelV2ProbabilityPanel");
}

void LotteryWheelV2ProbabilityPanel::OnOpen(const Value&) {
    const auto& model = LotteryWheelV2Model::Instance();
    const LotteryWheelV2Pool* pool = model.GetPool();
    const auto chances = model.GetProbabilities();
    std::vector<PrizeOdds> odds;
    // Without a pool the loop doesn't run, and the list stays empty.
    for (int slot = 0; pool && slot < pool->SlotCount; ++slot) {
        odds.push_back({{pool->rewards[slot]}, chances[slot], pool->IsCritical(slot)});
        // A claimed slot stays in the list but shows no chance.
        if (model.IsClaimed(slot)) odds.back().chance.reset();
    }
    ShowOdds(PrizeOdds::InShownOrder(odds, true));
    CountDownTo(model.Data.endTimestamp);
}
