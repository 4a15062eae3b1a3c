/*
 * Shows the player's energy and, while it is below the limit up to which it restores, a countdown.
 * Energy events go to the inherited OnNumChange, while Refresh lets the base class do its part and
 * then sets the timer. OnUpdate repeats the timer check by real time, so the countdown moves,
 * appears and vanishes without an event.
 */
#include "ui/bars/EnergyBar.h"

#include "engine/base/Format.h"
#include "engine/draw/Text.h"
#include "engine/motion/Particles.h"
#include "engine/scene/SceneObject.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "player/PlayerDataComponent.h"
#include "player/energy/MergeEnergyComponent.h"
#include "player/fronts/TutorialFront.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF_AFTER(EnergyBar, CountUpBar, m_TimerText, m_TimerTextBack, m_UpdateInterval)

void EnergyBar::Listen() {
    GameManager::Event->Subscribe<EnergyNumChangeEventArgs>(
        On(use, [this](const EnergyNumChangeEventArgs& change) { OnNumChange(change.ChangeNum); }));
}

int EnergyBar::GetAmount() const {
    return GameManager::PlayerData->GetCurEnergy();
}

void EnergyBar::Refresh(bool isShowNumChangeAnim) {
    CountUpBar::Refresh(isShowNumChangeAnim);
    RefreshTimer();
}

// Also while the energy rests: a pass that begins or ends moves the limit up to which it comes back.
void EnergyBar::RefreshTimer() {
    const bool comesBack = GameManager::PlayerData->GetEnergy() <
                           GameManager::MergeEnergy->CurrentMaxRestoreEnergyNum();
    // Written before it is shown, so that no old time comes up with it.
    if (comesBack) RefreshTimerText();
    m_TimerText->GetObject().SetActive(comesBack);
    m_TimerTextBack->SetActive(comesBack);
}

void EnergyBar::RefreshTimerText() {
    const int seconds = static_cast<int>(GameManager::MergeEnergy->RemainRestoreTime());
    // 119.8 seconds are cut to 119 and give "01:59"; minutes do not wrap, so 3600 gives "60:00".
    m_TimerText->SetText(Format("{0:D2}:{1:D2}", seconds / 60, seconds % 60));
    updateTimer = 0;
}

void EnergyBar::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    CountUpBar::OnUpdate(elapseSeconds, realElapseSeconds);
    updateTimer += realElapseSeconds;
    if (updateTimer <= m_UpdateInterval) return;
    updateTimer = 0;
    RefreshTimer();
}

void EnergyBar::OnFlyEnd(const MergeItemData& item) {
    Refresh(true);
    CountUpBar::OnFlyEnd(item);
}

// Before the tutorial has shown what to do without energy, it leads the player there on the board.
void EnergyBar::OnAddButtonClick() {
    TutorialFront& tutorial = TutorialFront::Get();
    if (tutorial.IsIn(MergeGuideType::StageComp_S1)) return;
    constexpr auto lesson = MergeGuideType::MergeGuide_30_0;
    // Having finished the later step counts as having finished the lesson, which is then marked to
    // match.
    if (tutorial.IsFinished(MergeGuideType::MergeGuide_30_1)) tutorial.MarkFinished(lesson);
    const bool isLearnt = tutorial.IsFinished(lesson) || tutorial.IsIn(lesson);
    // Outside the main board the menu opens even for a player who has not had the lesson.
    if (!isLearnt && GameManager::UI->IsInMainBoard()) return;
    GameManager::UI->ShowNoEnergyMenu(true, false);
}
