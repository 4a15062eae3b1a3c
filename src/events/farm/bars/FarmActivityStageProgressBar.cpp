/*
 * Draws the stage bar as a row of chests and opens a bubble with the rewards of a tapped chest.
 * The bar refreshes the chests whenever it shows its stage, and puts the row in place before the
 * shared celebration runs. The current stage is read from Staged() each time and not kept here. A
 * chest's index in `chests`, its button's index in `chestBtns` and its stage number are one and
 * the same, so both lists must stay in stage order.
 */
#include "events/farm/bars/FarmActivityStageProgressBar.h"

#include <algorithm>

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/frame/Input.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/kit/run/EventTables.h"
#include "events/kit/screens/EventStagePanel.h"
#include "tables/items/MergeItemData.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/items/UISingleItem.h"

FIELDS_OF(FarmActivityChest, chestImg, finishedMark)
FIELDS_OF(FarmActivityChestDisplayArea, chests, chestBtns, contentRoot, highLevelChestDisplayerRef,
          rewardItemDisplayArea, rewardItems, rewardItemDisplayAreaBg)
FIELDS_OF_AFTER(FarmActivityStageProgressBar, FarmStageBar, chestDisplayArea)

void FarmActivityChest::SetFinished(bool isFinished) {
    // Both looks are set in full, so a chest can also go back from finished to open.
    chestImg->GetObject().SetActive(true);
    chestImg->SetAlpha(isFinished ? 0.6f : 1);
    finishedMark->SetActive(isFinished);
}

void FarmActivityChestDisplayArea::OnInit() {
    // Each button keeps its own copy of the number, counted from 0; a shared counter would give
    // them all the final value.
    int stage = 0;
    for (const auto& button : chestBtns)
        button->OnInit(On(Showing(), [this, own = stage++] { OnChestButtonClicked(own); }));
    rewardItemDisplayAreaBg->OnInit(On(Showing(), [this] { ShowRewards(false); }));
    rewardItemDisplayAreaBg->GetObject().SetActive(false);
    rewardItemDisplayArea->SetScale(0);
    ResetPos();
}

// The board lies over what closes the bubble, and takes the touch.
void FarmActivityChestDisplayArea::OnUpdate(float /*elapseSeconds*/, float /*realElapseSeconds*/) {
    // The active background doubles as the sign that the bubble is open, so other presses start no
    // closing tween.
    if (Input::PressBegan() && rewardItemDisplayAreaBg->GetObject().IsActiveSelf())
        ShowRewards(false);
}

void FarmActivityChestDisplayArea::OnRelease() {
    for (const auto& item : rewardItems) item->OnRelease();
}

void FarmActivityChestDisplayArea::RefreshChestsStatus() {
    int stage = 0;
    // At stage 3 chests 0, 1 and 2 are finished; a stage below 0 finishes none.
    for (const auto& chest : chests) chest->SetFinished(stage++ < Staged().GetStage());
}

void FarmActivityChestDisplayArea::ResetPos() {
    constexpr int LastEarlyStage = 4;
    const int stage = Staged().GetStage();  // below 0 once the event has ended
    const bool showsLaterChests = stage > LastEarlyStage || stage < 0;
    contentRoot->SetAnchoredPosition(showsLaterChests ? highLevelChestDisplayerRef : Vector2());
}

void FarmActivityChestDisplayArea::OnChestButtonClicked(int stage) {
    const EventStageRewardInfo* row = Staged().GetRewardInfo(stage);
    // The test is strict, so the chest of the current stage still opens while those before it do
    // not.
    if (!row || stage < Staged().GetStage()) return;
    const std::vector<MergeItemData> rewards = EventStagePanel::Shown(row->Rewards());
    // Slots left over are hidden, and rewards beyond the last slot are not shown.
    for (std::size_t i = 0; i < rewardItems.size(); ++i) {
        rewardItems[i]->GetObject().SetActive(i < rewards.size());
        if (i < rewards.size()) rewardItems[i]->InitWithNoPlusNorx(rewards[i]);
    }
    rewardItemDisplayArea->SetPosition(
        chestBtns[static_cast<std::size_t>(stage)]->GetTransform().GetPosition());
    ShowRewards(true);
}

void FarmActivityChestDisplayArea::ShowRewards(bool show) {
    const float scale = show ? 1 : 0;
    // An opening or closing still under way is stopped first; otherwise two tweens would drive the
    // same scale.
    Motion::Kill(*rewardItemDisplayArea);
    // The time follows the distance left: a full opening takes 0.1 s, one that resumes at 0.4
    // takes 0.06 s.
    Showing().Own(Motion::Scale(*rewardItemDisplayArea, scale,
                                std::abs(scale - rewardItemDisplayArea->GetScale().x) * 0.1f));
    rewardItemDisplayAreaBg->GetObject().SetActive(show);
}

Image* FarmActivityStageProgressBar::CompletedChest() const {
    const FarmActivityChest* chest = CompletedOf(chestDisplayArea->chests);
    return chest ? chest->chestImg.Get() : nullptr;
}

void FarmActivityStageProgressBar::ShowStage() {
    if (stageNumText)
        stageNumText->SetText(
            std::to_string(std::clamp(Staged().GetStage(), 0, Staged().StageCount())));
    chestDisplayArea->RefreshChestsStatus();
}

void FarmActivityStageProgressBar::Celebrate(Action<> next) {
    // The stage may just have passed the early chests, so the row moves before the celebration
    // leads on to the chest.
    chestDisplayArea->ResetPos();
    FarmStageBar::Celebrate(std::move(next));
}
