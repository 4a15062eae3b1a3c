/*
 * Shows the reward track as a line of boats and plays the score gained since the track was last
 * shown. Opening loads the stages, lines up the boats from the next stage on and, if the shown
 * score differs from the real one, builds one long sequence. For each reached stage in it the bar
 * fills, the reward pulses, the front boat leaves and the others move up; any score left over then
 * fills the bar of the next stage. The rewards are claimed only when that sequence completes, and
 * until then the menu counts as busy.
 */
#include "events/streak/screens/StreakContestRewardMenu.h"

#include "engine/base/Format.h"
#include "engine/base/Numbers.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/kit/contest/ContestWidgets.h"
#include "events/streak/StreakContestManager.h"
#include "framework/core/Log.h"
#include "framework/events/EventComponent.h"
#include "framework/sound/SoundExtension.h"
#include "framework/util/Children.h"
#include "ui/popups/ReplacePopup.h"
#include "ui/widgets/items/UISingleItem.h"
#include "ui/widgets/sliders/RectMaskSlider.h"

FIELDS_OF(StreakContestRewardBoatUnit, cargo, rewardItem, rewardItem2, rewardRefIdle,
          rewardRefDisplay, rewardEffect)
FIELDS_OF_AFTER(StreakContestRewardMenu, ContestPopup, nextRewardItem, finalRewardItem,
                finalRewardItem2, slider, scoreText, boatSamplesRef, boatRoot)

namespace {
constexpr float MoveTime = 0.6f, BoatAnimTime = 0.9f, SliderTime = 0.8f;

StreakContestManager& Streak() {
    return StreakContestManager::Instance();
}

using ShowItem = void (UISingleItem::*)(const MergeItemData&, bool);

// Hides the view when the stage has no such reward.
void ShowReward(UISingleItem& view, const StreakContestRewardConfigData& stage, std::size_t index,
                ShowItem show = &UISingleItem::InitWithNoPlusNorx) {
    const std::vector<MergeItemData>& rewards = stage.RewardList();
    view.GetObject().SetActive(index < rewards.size());
    if (index < rewards.size()) (view.*show)(rewards[index], true);
}

float PartOf(int score, const StreakContestRewardConfigData& stage) {
    // A needed score of 0 counts as 1, which avoids a division by zero, and the bar stops at full:
    // 30 of 50 gives 0.6, while 70 of 50 gives 1.
    return std::min(static_cast<float>(score) / static_cast<float>(std::max(stage.NeedScore, 1)),
                    1.0f);
}
}  // namespace

// ---- A boat

void StreakContestRewardBoatUnit::ApplyInfo(const StreakContestRewardConfigData& stage) {
    // A boat that comes back still has its cargo shrunk to 0 and moved to the display point by
    // Disappear, so both are put back before the new rewards are shown.
    cargo->SetScale(1);
    cargo->SetLocalPosition(rewardRefIdle->GetLocalPosition());
    rewardEffect->SetActive(false);
    ShowReward(*rewardItem, stage, 0, &UISingleItem::InitWithxNum);
    ShowReward(*rewardItem2, stage, 1, &UISingleItem::InitWithxNum);
}

void StreakContestRewardBoatUnit::AlignWith(const Transform& place) {
    GetTransform().SetLocalPosition(place.GetLocalPosition());
    GetTransform().SetScale(place.GetScale());
}

// Has four equal parts, 0.225 seconds each when the whole takes 0.9: the cargo moves out and
// grows, the effect plays, the cargo shrinks to nothing, and a pause follows. The boat is hidden
// at the very end. The caller adds the returned sequence to its own.
Sequence StreakContestRewardBoatUnit::Disappear(float seconds) {
    const float quarter = seconds / 4;
    Sequence leaving(*this);
    leaving.Append(Motion::MoveLocal(*cargo, rewardRefDisplay->GetLocalPosition(), quarter));
    leaving.Join(Motion::Scale(*cargo, 1.25f, quarter));
    leaving.Call(On(this, [this] { Restart(*rewardEffect); })).Wait(quarter);
    leaving.Append(Motion::Scale(*cargo, 0, quarter).Ease(Ease::InCubic)).Wait(quarter);
    leaving.Call(On(this, [this] { GetObject().SetActive(false); }));
    return leaving;
}

void StreakContestRewardBoatUnit::OnRelease() {
    rewardItem->OnRelease();
    rewardItem2->OnRelease();
}

// ---- The menu

bool StreakContestRewardMenu::CanOpen() {
    // Loaded here, before OnOpen, which reads the last stage and so needs at least one. An empty
    // list keeps the menu from opening.
    configs = Streak().Model().GetRewardConfigs();
    if (configs.empty()) Log::Error("StreakContestRewardMenu Init Error : reward config is empty");
    return !configs.empty();
}

void StreakContestRewardMenu::OnOpen(const Value&) {
    const StreakContestModelData& data = Streak().Model().Data;
    // If this lies past the last stage, no boat is launched, the last stage is displayed and no
    // claim is played.
    const int first = StreakContestModel::FindNextRewardConfigIndex(configs, data.rewardStage);
    const int places = static_cast<int>(boatSamplesRef.size());
    boatUnits = GameUtility::FillWithFirstChild<StreakContestRewardBoatUnit>(*boatRoot, places);
    for (auto* boat : boatUnits) boat->GetObject().SetActive(false);
    for (int place = 0; place < places; ++place) LaunchBoat(first + place, place);

    ShowStage(std::min<int>(first, std::ssize(configs) - 1), data.lastShowedRewardScore);
    ShowReward(*finalRewardItem, *configs.back(), 0);
    ShowReward(*finalRewardItem2, *configs.back(), 1);
    CountDownTo(Streak().EndTime());
    if (data.lastShowedRewardScore != data.rewardScore && first < std::ssize(configs))
        PlayClaim(first);
}

ContestPhase StreakContestRewardMenu::GetPhase() const {
    return Streak().Phase();
}

void StreakContestRewardMenu::OnRelease() {
    // The manager's pointer leads to this popup's own showing, so it must not outlive the popup.
    Streak().runningClaim = nullptr;
    for (auto& view : {nextRewardItem, finalRewardItem, finalRewardItem2}) view->OnRelease();
    for (auto* boat : boatUnits) boat->OnRelease();
    ContestPopup::OnRelease();
}

// A boat that has left in front comes back at the rear, with a later stage.
StreakContestRewardBoatUnit& StreakContestRewardMenu::BoatOf(int stageIndex) const {
    // With 4 boats, stages 2 and 6 share boat 2. This works because no more stages are in view at
    // once than there are boats. There must be at least one boat, or the remainder would divide by
    // zero.
    return *boatUnits[stageIndex % boatUnits.size()];
}

void StreakContestRewardMenu::LaunchBoat(int stageIndex, int place) {
    if (stageIndex >= std::ssize(configs)) return;
    StreakContestRewardBoatUnit& boat = BoatOf(stageIndex);
    boat.GetObject().SetActive(true);
    // Each launch puts the boat first among its siblings, so boats of later stages come before
    // those of earlier ones.
    boat.GetObject().SetFirstSibling();
    boat.AlignWith(*boatSamplesRef[place]);
    boat.ApplyInfo(*configs[stageIndex]);
}

void StreakContestRewardMenu::ShowStage(int stageIndex, int score) {
    const StreakContestRewardConfigData& stage = *configs[stageIndex];
    ShowReward(*nextRewardItem, stage, 0);
    scoreText->SetText(Format("{0}/{1}", score, stage.NeedScore));
    slider->SetValue(PartOf(score, stage));
}

void StreakContestRewardMenu::PlayClaim(int firstStageIndex) {
    const StreakRewardStatus status = Streak().Model().GetRewardStatusAfterAnim();
    Streak().runningClaim = &Showing();
    Showing().Mask(GlobalMaskReason::StreakContestRewardAnim);

    Sequence claim(*this);
    claim.Wait(0.1f);
    // `index` simply counts up beside the reached stages, so these must follow one another in
    // `configs` from the first index on.
    int index = firstStageIndex, from = Streak().Model().Data.lastShowedRewardScore;
    for (const auto* stage : status.reached) {
        // Only the first leg starts at the score shown before; the exchange leaves 0 for the later
        // ones. With 30 shown, stages of 50 and 80 reached and 20 left over, the legs run from 30
        // to 50, 0 to 80 and 0 to 20.
        AppendSliderLeg(claim, index, std::exchange(from, 0), stage->NeedScore);
        claim.Call([] { SoundExtension::PlayAudio("SFX_itemget"); });
        claim.Append(Motion::Scale(*nextRewardItem, 1.15f, 0.15f).Ease(Ease::OutCubic));
        claim.Append(Motion::Scale(*nextRewardItem, 1, 0.2f).Ease(Ease::OutCubic));
        // The callback holds its own copy of `index`, so the increment below doesn't change which
        // stage it shows. After the last stage there is no next one to show.
        if (stage != configs.back()) claim.Call(On(this, [=, this] { ShowStage(index + 1, 0); }));
        AppendBoatMove(claim, index++);
    }
    // A negative stage means that the track is complete and no bar is left to fill. If no stage
    // was reached, `from` is still the score shown before.
    if (status.stage >= 0) AppendSliderLeg(claim, index, from, status.score);
    claim.OnComplete(On(Showing(), [this] { SettleClaim(); }));
    claimSequence = Showing().Own(claim);
}

void StreakContestRewardMenu::AppendSliderLeg(Sequence& claim, int stageIndex, int from, int to) {
    const StreakContestRewardConfigData* stage = configs[stageIndex];
    const auto show = [=, this](float part) {
        slider->SetValue(Between(PartOf(from, *stage), PartOf(to, *stage), part));
        // Rounding up lets the count leave its start as soon as the bar moves: from 30 to 50, a
        // part of 0.51 gives 40.2 and shows 41.
        const int score = ToInt(std::ceil(Between<double>(from, to, part)));
        scoreText->SetText(Format("{0}/{1}", score, stage->NeedScore));
    };
    claim.Append(Motion::Number(*this, 0, 1, SliderTime, On(this, show)).Ease(Ease::OutCubic));
}

void StreakContestRewardMenu::AppendBoatMove(Sequence& claim, int stageIndex) {
    claim.Append(BoatOf(stageIndex).Disappear(BoatAnimTime));
    // Taken after the departure has been added, so the other boats set off once the front one is
    // gone. They share this start and so move together.
    const float start = claim.Duration();
    const int places = static_cast<int>(boatSamplesRef.size());
    // The boat at each place takes on the position and scale of the place ahead. Near the end of
    // the track there are fewer boats than places, and the loop stops early.
    for (int place = 1; place < places && stageIndex + place < std::ssize(configs); ++place) {
        const StreakContestRewardBoatUnit& boat = BoatOf(stageIndex + place);
        const Transform& ahead = *boatSamplesRef[place - 1];
        claim.Insert(start, Motion::MoveLocal(boat, ahead.GetLocalPosition(), MoveTime));
        claim.Insert(start, Motion::Scale(boat, ahead.GetScale(), MoveTime));
    }
    if (stageIndex + places >= std::ssize(configs)) return;
    // The new rear stage falls to the boat that has just left, as both indexes have the same
    // remainder. The launch therefore has to wait until that boat has been hidden.
    claim.Wait(BoatAnimTime).Call(On(this, [=, this] {
        LaunchBoat(stageIndex + places, places - 1);
    }));
}

void StreakContestRewardMenu::SettleClaim() {
    Streak().runningClaim = nullptr;
    Showing().Unmask(GlobalMaskReason::StreakContestRewardAnim);
    if (Streak().ClaimRewards()) ShowFinishPanel();
}

void StreakContestRewardMenu::ShowFinishPanel() {
    // Added before the popup is replaced, so that the refresh event fires when the hiding is
    // complete.
    onHideCompleteAction.Append(
        [] { GameManager::Event->Fire(CommonEventType::ForceRefreshMergeTask); });
    ReplacePopup(*this, "StreakContestEndMenu");
}

void StreakContestRewardMenu::OnCloseClicked() {
    if (IsBusy()) return;
    const StreakContestState state = Streak().State();
    // Before the first round or during a round, closing leads nowhere else. In the other states an
    // ended schedule leads to the end popup, and otherwise the menu for the next round opens.
    if (state == StreakContestState::NotStarted || state == StreakContestState::InProgress)
        return HideThisForm();
    if (Streak().TryFinishAfterScheduleEnd()) return ShowFinishPanel();
    ReplacePopup(*this, "StreakContestOpenMenu");
}
