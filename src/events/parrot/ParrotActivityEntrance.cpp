/*
 * Ties the map entrance to one schedule: the announced one if there is one, otherwise the running
 * one. ChooseSchedule picks it before the base class opens or reopens, and `waiting` then decides
 * which panel a tap leads to and which moment the countdown runs to. Without a schedule there is
 * no end, and the object is hidden.
 */
#include "events/parrot/ParrotActivityEntrance.h"

#include "engine/scene/SceneObject.h"
#include "events/parrot/ParrotActivityModel.h"
#include "tables/DataTableComponent.h"
#include "ui/GameUIComponent.h"
#include "ui/widgets/countdown/CountdownTimer.h"

FIELDS_OF_AFTER(ParrotActivityEntrance, GeneralMapTopEntrance, waitingPanelName, readyPanelName,
                AlertObj)

namespace {
ParrotActivityModel& Model() {
    return ParrotActivityModel::Instance();
}
}  // namespace

void ParrotActivityEntrance::ChooseSchedule() {
    const auto& table = TableOrEmpty<DTParrotActivitySchedule>();
    schedule = table.GetCurrPreviewSchedule();
    waiting = schedule != nullptr;
    if (!waiting) schedule = table.GetCurrSchedule();
}

void ParrotActivityEntrance::OnInit() {
    ChooseSchedule();
    GeneralMapTopEntrance::OnInit();
}

void ParrotActivityEntrance::OnReopen() {
    ChooseSchedule();
    GeneralMapTopEntrance::OnReopen();
}

std::string ParrotActivityEntrance::PopupPanelName() const {
    return waiting ? waitingPanelName : popUpPanelName;
}

std::int64_t ParrotActivityEntrance::EndTime() const {
    if (!schedule) return NoEnd;
    return waiting ? schedule->StartMomentTimeStamp() : schedule->EndMomentTimeStamp();
}

void ParrotActivityEntrance::OnButtonClicked() {
    if (waiting || Model().ParrotActivityAvailable())
        return GeneralMapTopEntrance::OnButtonClicked();
    Model().StartActivity();
    GameManager::UI->ShowUIFormWithGlobalMask(readyPanelName);
}

void ParrotActivityEntrance::OnCountdownOver() {
    // The first zero is the start: `waiting` turns false, EndTime now answers the schedule's end,
    // and the same timer runs on to that. The next zero goes to the base class.
    if (!std::exchange(waiting, false)) return GeneralMapTopEntrance::OnCountdownOver();
    countDownTimer->StartCountdown(EndTime());
}

void ParrotActivityEntrance::UpdateObj() {
    AlertObj->SetActive(Model().RewardAvailable());
    if (!schedule || !Model().ShowEntrance()) GetObject().SetActive(false);
}
