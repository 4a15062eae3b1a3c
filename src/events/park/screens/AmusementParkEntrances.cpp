#include "events/park/screens/AmusementParkEntrances.h"

#include "engine/base/Format.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/park/AmusementParkManager.h"
#include "framework/events/EventComponent.h"
#include "merge/orders/cards/parts/MergeTaskUnitConfirmButtonV2.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "ui/widgets/countdown/CountdownTimer.h"
#include "ui/widgets/sliders/RectMaskSlider.h"

FIELDS_OF_AFTER(AmusementParkEntrance, ContestEntrance, sleepMark, alertObj)
FIELDS_OF_AFTER(AmusementParkMergeBarUnit, ContestBarUnit, sleepMark, restSlotRoot, restSlotText,
                winButton, goButton)
FIELDS_OF(AmusementParkPopupBanner, infos, restPlayerNumText)

using enum AmusementParkState;

namespace {
AmusementParkManager& Park() {
    return AmusementParkManager::Instance();
}

void ShowButton(MergeTaskUnitConfirmButtonV2& button, bool isShown) {
    button.GetObject().SetActive(isShown);
    if (isShown) {
        button.PlayAnim();
    } else {
        button.Reset();
    }
}
}  // namespace

// ---- On the map

void AmusementParkEntrance::OnInit() {
    ContestEntrance::OnInit();
    GameManager::Event->Subscribe<AmusementParkEventArgs>(
        On(this, &AmusementParkEntrance::UpdateObj));
}

std::int64_t AmusementParkEntrance::EndTime() const {
    const AmusementParkScheduleData* schedule = Park().RecentScheduleData();
    if (Park().HasEnded()) return NoEnd;
    return Park().HasStarted() ? schedule->EndMomentTimeStamp() : schedule->StartMomentTimeStamp();
}

void AmusementParkEntrance::OnButtonClicked() {
    Park().OpenFromEntrance();
}

void AmusementParkEntrance::UpdateObj() {
    sleepMark->SetActive(Park().State() == NotStarted);
    alertObj->SetActive(Park().IsDecided());
    ContestEntrance::UpdateObj();
}

ContestPhase AmusementParkEntrance::GetPhase() const {
    return Park().Phase();
}

bool AmusementParkEntrance::HasRoundToShow() const {
    return Park().HasUnsettledStage();
}

// ---- In the order bar

void AmusementParkMergeBarUnit::OnSpawn(const Value& unitData) {
    ContestBarUnit::OnSpawn(unitData);
    GameManager::Event->Subscribe<AmusementParkEventArgs>(
        On(Spawned(), [this] { Refresh(false); }));
}

void AmusementParkMergeBarUnit::OnUnspawn() {
    winButton->Reset();
    goButton->Reset();
    ContestBarUnit::OnUnspawn();
}

bool AmusementParkMergeBarUnit::IsRunning() const {
    return Park().ShowEntrance() && Park().HasStarted();
}

std::optional<std::int64_t> AmusementParkMergeBarUnit::EndTime() const {
    const AmusementParkScheduleData* schedule = Park().RecentScheduleData();
    return schedule ? std::optional(schedule->EndMomentTimeStamp()) : std::nullopt;
}

ContestPhase AmusementParkMergeBarUnit::GetPhase() const {
    return Park().Phase();
}

void AmusementParkMergeBarUnit::Refresh(bool skipAnim) {
    ContestBarUnit::Refresh(skipAnim);
    const AmusementParkModelData& data = Park().Data();
    const bool showsProgress = data.state == InStage || data.state == StageLose;
    progressSlider->GetObject().SetActive(showsProgress);
    progressText->GetObject().SetActive(showsProgress);
    scoreIcon->GetObject().SetActive(showsProgress);
    ShowProgress(data.tokenNum, std::max(data.tokenNumNeededCache, 1), skipAnim);

    restSlotRoot->SetActive(Park().HasUnsettledStage());
    restSlotText->SetText(
        Format("{0}/{1}", Park().CalculateRecentRestSlot(), data.possiblePlayerPassNumCache));
    sleepMark->SetActive(data.state == NotStarted);
    redPoint->SetActive(data.state == StageLose);
    ShowButton(*winButton, data.state == StageWin);
    ShowButton(*goButton, !Park().HasUnsettledStage());
}

void AmusementParkMergeBarUnit::OnButtonClick() {
    Park().OpenFromEntrance();
}

// ---- The banner

void AmusementParkPopupBanner::OnInit(const Values& taskData) {
    Values data = taskData;
    data.resize(3);
    const int kind = data[0].Or(0), rest = data[1].Or(0);
    for (int i = 0; i < std::ssize(infos); ++i) infos[i]->SetActive(i + 1 == kind);
    restPlayerNumText->SetText(rest > 0 ? Format("{0}/{1}", rest, data[2].Or(0)) : "");

    Motion::Kill(GetObject());
    Sequence(*this)
        .Append(SlideIn(*this))
        .Wait(1.7f)
        .Append(SlideOut(*this))
        .OnComplete(On(this, &AmusementParkPopupBanner::OnAnimFinish));
}
