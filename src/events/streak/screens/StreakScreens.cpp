/*
 * Connects the streak contest's screens to StreakContestManager, which supplies the phase, the end
 * time and the alert. The map button and the bar card redraw on StreakContestEventArgs, and a
 * click on either goes through OpenFromEntrance. The end menu reads the reached stage from the
 * model and has the manager finish the contest when it is closed.
 */
#include "events/streak/screens/StreakScreens.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "events/kit/contest/ContestWidgets.h"
#include "events/streak/StreakContestManager.h"
#include "framework/events/EventComponent.h"
#include "framework/sound/SoundExtension.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/sliders/RectMaskSlider.h"

FIELDS_OF_AFTER(StreakContestEntrance, ContestEntrance, alertObj)
FIELDS_OF_AFTER(StreakContestMergeBarUnit, ContestBarUnit, mascot, rankRoot, rankText)
FIELDS_OF_AFTER(StreakContestEndMenu, ContestPopup, farewell, confirmButton)

namespace {
StreakContestManager& Streak() {
    return StreakContestManager::Instance();
}
}  // namespace

// ---- On the map

void StreakContestEntrance::OnInit() {
    ContestEntrance::OnInit();
    // The alert can change while the button stays on the map, so each contest event redraws it.
    GameManager::Event->Subscribe<StreakContestEventArgs>(
        On(this, &StreakContestEntrance::UpdateObj));
}

std::int64_t StreakContestEntrance::EndTime() const {
    return Streak().EndTime();
}

void StreakContestEntrance::OnButtonClicked() {
    Streak().OpenFromEntrance();
}

void StreakContestEntrance::UpdateObj() {
    alertObj->SetActive(Streak().ShouldShowEntranceAlert());
    ContestEntrance::UpdateObj();
}

ContestPhase StreakContestEntrance::GetPhase() const {
    return Streak().Phase();
}

bool StreakContestEntrance::HasRoundToShow() const {
    return Streak().IsInProgress();
}

// ---- In the order bar

void StreakContestMergeBarUnit::OnSpawn(const Value& unitData) {
    // Cleared before the base class spawns the card. A mood left from an earlier spawn would match
    // in Refresh, and the mascot would not be given its clip.
    mascotMood.clear();
    ContestBarUnit::OnSpawn(unitData);
    GameManager::Event->Subscribe<StreakContestEventArgs>(On(Spawned(), [this] { Refresh(true); }));
}

bool StreakContestMergeBarUnit::IsRunning() const {
    // Asked separately from IsInProgress, so the card can stay in the bar between rounds, with its
    // mascot asleep and its progress hidden.
    return Streak().ShowMergeBarUnit();
}

std::optional<std::int64_t> StreakContestMergeBarUnit::EndTime() const {
    return Streak().EndTime();
}

ContestPhase StreakContestMergeBarUnit::GetPhase() const {
    return Streak().Phase();
}

void StreakContestMergeBarUnit::Refresh(bool skipAnim) {
    ContestBarUnit::Refresh(skipAnim);
    const StreakContestModel& model = Streak().Model();
    const bool isRacing = Streak().IsInProgress();
    progressSlider->GetObject().SetActive(isRacing);
    progressText->GetObject().SetActive(isRacing);
    scoreIcon->GetObject().SetActive(isRacing);
    rankRoot->SetActive(isRacing);
    redPoint->SetActive(Streak().ShouldShowEntranceAlert());
    // The clip is played only when the mood changes. Refresh runs on every contest event, and
    // playing it each time would start the mascot's animation over.
    if (const char* mood = isRacing ? "idle2" : "zzz"; mascotMood != mood) {
        mascotMood = mood;
        mascot->PlayClip(mood, !isRacing, 1);
    }
    // Progress and rank are written even while their widgets are hidden, so they are current when
    // a round brings them back.
    ShowProgress(model.Data.playerPoint, model.Data.currentTargetScore, true);
    rankText->SetText(std::to_string(model.GetPlayerRank()));
}

void StreakContestMergeBarUnit::OnTopBarActivityRewardHit() {
    ContestBarUnit::OnTopBarActivityRewardHit();
    SoundExtension::PlayAudio("SFX_DIAMOND_Hit");
}

void StreakContestMergeBarUnit::OnButtonClick() {
    Streak().OpenFromEntrance();
}

// ---- The end

void StreakContestEndMenu::OnOpen(const Value&) {
    // The confirm button shares the handler for closing, so confirming finishes the contest too.
    Bind(confirmButton, &StreakContestEndMenu::OnCloseClicked);
    const StreakContestModel& model = StreakContestModel::Instance();
    const StreakContestModel::Stages stages = model.GetRewardConfigs();
    // The farewell gets the index of the next reward stage together with the number of stages,
    // both from the same list.
    farewell->Show(StreakContestModel::FindNextRewardConfigIndex(stages, model.Data.rewardStage),
                   static_cast<int>(stages.size()));
}

void StreakContestEndMenu::OnCloseClicked() {
    Streak().FinishActivity();
    HideThisForm();
}
