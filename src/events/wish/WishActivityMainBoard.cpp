/*
 * Drives the wish board: what happens next on it, which hints and tutorial steps appear, how a
 * prop reaches the lock, and what the stage bar shows. A new main prop either opens the current
 * step or goes straight to the statue. When a step opens, the lock's Deliver shows the prop to the
 * statue first and sends it on to the lock after a pause. The stage bar can interrupt that, since
 * a reward being presented there takes precedence.
 */
#include "events/wish/WishActivityMainBoard.h"

#include <span>

#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/kit/run/EventTables.h"
#include "events/kit/scene/ScoreGuide.h"
#include "events/wish/WishActivityStatue.h"
#include "merge/props/PropLogic.h"
#include "player/MergeGuideType.h"
#include "ui/widgets/items/RewardPreviewer.h"

FIELDS_OF_AFTER(WishActivityMainBoard, StagedMainBoard, statue)
FIELDS_OF_AFTER(WishActivityStageProgressBar, StageBar, rewardPreviewer, allClearMark, chests)

void WishActivityMainBoard::OnBoardOpened() {
    Event().Boost().TryStartActivityBoost();
    StagedMainBoard::OnBoardOpened();
    // Asked at every opening; the model decides whether a repair is due.
    Event().FixCollectionError();
}

bool WishActivityMainBoard::Proceed() {
    // The order is the priority, and the first success ends the call, so a stage reward is claimed
    // before the board moves or a step opens.
    return stageProgressBar->ExternalTryClaimReward() || CheckAndMoveDown() || CheckAndUnlock();
}

void WishActivityMainBoard::OnMainPropGot(int propID) {
    const EventUnlockInfo* step = Event().CurrentUnlockInfo();
    const bool opensStep = step && step->unlockByProp == propID;
    // The statue is told here only if no step opens, because Deliver tells it on the unlocking
    // path. A busy board does not try to unlock, so the prop goes to the statue.
    if (!opensStep || IsBusy() || !CheckAndUnlock()) statue->OnNewMainSeriesPropGot(propID);
}

void WishActivityMainBoard::OnMoved(bool isFinal) {
    if (!isFinal) return;
    Event().Report("Main14");
    ShowCongratulation();
}

// ---- Tutorial steps and hints

std::span<const GuideStep> WishActivityMainBoard::GuideRows() {
    using enum MergeGuideType;
    // Static, because the returned span only points at the rows.
    static const GuideStep steps[] = {
        ScoreGuide::TapStep(WishActivity_A1_G1_S1, "UI.WishActivity.Guide.Clover"),
        ScoreGuide::TapStep(WishActivity_A1_G2_S1, "UI.WishActivity.Guide.Score"),
        ScoreGuide::BarStep(WishActivity_A1_G2_S2, {250, 100}, 200)};
    return steps;
}

void WishActivityMainBoard::OfferGuide() {
    // The score steps are offered only when the clover step was not.
    if (ScoreGuide::OfferOn(*this, MergeGuideType::WishActivity_A1_G1_S1,
                            WishActivityStatue::FindClover()))
        return;
    ScoreGuide::OfferScore(*this, MergeGuideType::WishActivity_A1_G2_S1,
                           MergeGuideType::WishActivity_A1_G2_S2,
                           WishActivityModel::highestLevelCollectableProp);
}

void WishActivityWeakHintManager::CheckWeakHint() {
    if (HasMergeHint()) return;
    // Candidates stand in order of priority, and a possible merge has already ruled them all out
    // above.
    ShowFirst({FinishedHolder(),
               Bubble(),
               FinishedCollectable(),
               FinishedConvertable(),
               OpenChest(),
               {WishActivityStatue::FindClover(), NeedsRoom},
               QueueButton()});
}

// ---- The lock

void WishActivityBoardLock::Deliver(PropLogic& prop) {
    constexpr float StatueSeconds = 2.5f;
    const Ref<WishActivityStatue> statue = static_cast<WishActivityMainBoard&>(Board()).statue;
    // The id is copied now because the delayed call must not rely on the prop still existing 2.5
    // seconds later.
    const int propID = prop.propId;
    statue->OnNewMainSeriesPropGot(propID);
    After(StatueSeconds, On(this, [=, this] {
              // A stage that was reached meanwhile is presented first.
              if (static_cast<StagedMainBoard&>(Board()).stageProgressBar->IsPlaying())
                  return CancelUnlock();
              FlyToLock(propID, statue->GetTransform().GetPosition());
          }));
}

// ---- The stage bar

void WishActivityStageProgressBar::OnInit() {
    rewardPreviewer->OnInit();
    StageBar::OnInit();
}

void WishActivityStageProgressBar::OnRelease() {
    rewardPreviewer->OnRelease();
    StageBar::OnRelease();
}

void WishActivityStageProgressBar::ShowStage() {
    StageBar::ShowStage();
    // The stage number is also the chest's index. With five chests, stage 2 shows the third one,
    // and stage 5 shows none but the all-clear mark.
    const auto stage = static_cast<std::size_t>(Staged().GetStage());
    for (std::size_t i = 0; i < chests.size(); ++i) chests[i]->GetObject().SetActive(i == stage);
    allClearMark->SetActive(stage >= chests.size());
    RefreshRewardPreviewer();
}

void WishActivityStageProgressBar::RefreshRewardPreviewer() {
    // No reward row means there is nothing left to preview, so the previewer is hidden and keeps
    // its old rewards.
    const EventStageRewardInfo* stage = Staged().GetCurrentRewardInfo();
    rewardPreviewer->GetObject().SetActive(stage);
    if (stage) rewardPreviewer->SetRewards(stage->Rewards());
}
