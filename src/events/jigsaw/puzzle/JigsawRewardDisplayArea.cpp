/*
 * Draws the row of stage chests from the state of JigsawActivityModel and opens a reward bubble
 * over the chest that is tapped. OnInit wires the buttons, does a first refresh and puts the strip
 * in place without a slide; later changes of stage show only when RefreshChestsStatus and SlideTo
 * are called again. A tap asks the model afresh for state and rewards, so it doesn't depend on the
 * last refresh.
 */
#include "events/jigsaw/puzzle/JigsawRewardDisplayArea.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/jigsaw/JigsawActivityModel.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/items/UISingleItem.h"

FIELDS_OF(JigsawRewardChest, button, chestImg, finishedMark, normalBg, highlightBg, puzzleText,
          stageText)
FIELDS_OF(JigsawRewardDisplayArea, chests, contentRoot, highLevelChestDisplayerRef,
          rewardItemDisplayArea, rewardItems, rewardItemDisplayAreaBg)

namespace {
constexpr int LowStages = 5;  // seen without sliding
constexpr float MoveSeconds = 0.1f;

const JigsawActivityModel& Model() {
    return JigsawActivityModel::Instance();
}

// Once the activity has ended, the current stage counts as finished too. Before that, with the
// model at stage 3, stage 2 is Finished, 3 is Current and 4 is Coming.
JigsawRewardChest::State StateOf(int stage) {
    using enum JigsawRewardChest::State;
    if (Model().Ended() || stage < Model().GetStage()) return Finished;
    return stage == Model().GetStage() ? Current : Coming;
}
}  // namespace

void JigsawRewardChest::Show(int stage, State state) {
    chestImg->GetObject().SetActive(true);
    chestImg->SetAlpha(state == State::Finished ? 0.6f : 1);
    finishedMark->SetActive(state == State::Finished);
    highlightBg->SetActive(state == State::Current);
    normalBg->SetActive(state == State::Coming);
    puzzleText->GetObject().SetActive(state != State::Finished);
    stageText->GetObject().SetActive(state != State::Finished);
    stageText->SetText(std::to_string(stage));
}

void JigsawRewardDisplayArea::OnInit() {
    for (int stage = 1; stage <= std::ssize(chests); ++stage)
        chests[stage - 1]->button->OnInit(On(this, [=, this] { OnChestButtonClicked(stage); }));
    rewardItemDisplayAreaBg->OnInit(On(this, [this] { ShowRewards(false); }));
    // Scaled to nothing first, so that the closing tween below has no distance to cover and the
    // bubble isn't seen shrinking on entry.
    rewardItemDisplayArea->SetScale(0);
    ShowRewards(false);
    RefreshChestsStatus();
    SlideTo(Model().GetStage(), false);
}

void JigsawRewardDisplayArea::OnRelease() {
    for (const auto& item : rewardItems) item->OnRelease();
}

void JigsawRewardDisplayArea::RefreshChestsStatus() {
    for (int stage = 1; stage <= std::ssize(chests); ++stage)
        chests[stage - 1]->Show(stage, StateOf(stage));
}

void JigsawRewardDisplayArea::SlideTo(int stage, bool animate) {
    const Vector2 place = stage > LowStages ? highLevelChestDisplayerRef : Vector2();
    // A slide still running would go on moving the strip away from the place set below.
    Motion::Kill(*contentRoot);
    if (!animate) return contentRoot->SetAnchoredPosition(place);
    Motion::MoveAnchored(*contentRoot, place, MoveSeconds);
}

void JigsawRewardDisplayArea::OnChestButtonClicked(int stage) {
    const JigsawActivityStageInfo* info = Model().GetStageInfo(stage);
    if (!info || StateOf(stage) == JigsawRewardChest::State::Finished) return;
    const std::vector<MergeItemData> rewards = info->Rewards();
    // Slots beyond the rewards are hidden; rewards beyond the slots are not shown.
    for (std::size_t i = 0; i < rewardItems.size(); ++i) {
        rewardItems[i]->GetObject().SetActive(i < rewards.size());
        if (i < rewards.size()) rewardItems[i]->InitWithNoPlusNorx(rewards[i]);
    }
    rewardItemDisplayArea->SetPosition(chests[stage - 1]->GetTransform().GetPosition());
    ShowRewards(true);
}

void JigsawRewardDisplayArea::ShowRewards(bool isShown) {
    const float scale = isShown ? 1 : 0;
    Motion::Kill(*rewardItemDisplayArea);
    // The time shrinks with the distance left: from a scale of 0.4 up to 1 it takes 0.06 seconds.
    Motion::Scale(*rewardItemDisplayArea, scale,
                  std::fabs(scale - rewardItemDisplayArea->GetScale().x) * MoveSeconds);
    rewardItemDisplayAreaBg->GetObject().SetActive(isShown);
}
