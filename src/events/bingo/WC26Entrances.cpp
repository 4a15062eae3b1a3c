/*
 * Feeds both entrances from the one activity model: progress, time left, red dot and the panel a
 * click opens. The order bar unit listens to the model's events and redraws itself, while the map
 * entrance sets its dot in UpdateObj. The map entrance borrows the unit's choice of panel, so both
 * lead to the same place.
 */
#include "events/bingo/WC26Entrances.h"

#include "events/bingo/WC26ActivityModel.h"
#include "events/bingo/screens/WC26FlipBingoMenu.h"
#include "events/teamrank/WC26RankModel.h"
#include "framework/events/EventComponent.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "player/items/ItemIcons.h"
#include "ui/GameUIComponent.h"

FIELDS_OF_AFTER(WC26ActivityMapTopEntrance, GeneralMapTopEntrance, redPoint)

namespace {
WC26ActivityModel& Model() {
    return WC26ActivityModel::Instance();
}
}  // namespace

std::string WC26ActivityMergeBarUnit::GetClickPopupPanelName() {
    // Finished cards alone do not lead away from the menu, because the last stage's pack can still
    // be bought there.
    const bool isDone = Model().IsAllStagesComplete() && Model().HasPurchasedCurrentStagePack();
    if (isDone && Model().ScheduleID() == WC26ActivityModel::RankScheduleID)
        return WC26RankModel::Instance().EntrancePanelName();
    return WC26FlipBingoMenu::FormName;
}

void WC26ActivityMergeBarUnit::OnSpawn(const Value& unitData) {
    ProgressBarUnit::OnSpawn(unitData);
    // StatusEvent names no common event, so changes of status arrive through the model's own event
    // here, together with token changes.
    GameManager::Event->Subscribe<WC26ActivityEventArgs>(
        On(Spawned(), [this](const WC26ActivityEventArgs& event) {
            if (event.Type == WC26ActivityEventType::TokenCountChange) Refresh(false);
            if (event.Type == WC26ActivityEventType::StatusChange) OnStatusChange();
        }));
}

bool WC26ActivityMergeBarUnit::IsRunning() const {
    return Model().ShouldShowMergeBarUnit();
}

// Without a schedule there is no end time, whereas the map entrance reports 0 in that case.
std::optional<std::int64_t> WC26ActivityMergeBarUnit::EndTime() const {
    if (!Model().Schedule()) return std::nullopt;
    return Model().Schedule()->EndDayTimeStamp();
}

std::string WC26ActivityMergeBarUnit::TokenIcon() const {
    return GameUtility::GetRewardIcon(WC26ActivityModel::Tokens(1));
}

// Once no card is left to turn, it counts the cards: a bar of tokens would promise another turn.
void WC26ActivityMergeBarUnit::Refresh(bool skipAnim) {
    const int cards = Model().FlipBingoStageCount();
    if (Model().IsAllStagesComplete()) {
        ShowProgress(cards, cards, skipAnim);
    } else {
        // The count is passed as it is, so it may exceed the cost of one flip.
        ShowProgress(Model().TokenCount(), WC26ActivityModel::TokenCostPerFlip, skipAnim);
    }
    redPoint->SetActive(Model().HasFlipActionAvailable());
}

void WC26ActivityMergeBarUnit::OnButtonClick() {
    GameManager::UI->ShowUIFormWithGlobalMask(GetClickPopupPanelName());
}

void WC26ActivityMergeBarUnit::OnCountdownOver() {
    GetGameTopBar()->DeferRefreshLayout();  // which takes the unit away
}

std::string WC26ActivityMapTopEntrance::PopupPanelName() const {
    return WC26ActivityMergeBarUnit::GetClickPopupPanelName();
}

// The entrance also stands for a schedule that is ready, which the record does not name yet.
std::int64_t WC26ActivityMapTopEntrance::EndTime() const {
    const auto* schedule = WC26ActivityModel::ActivityDataTable().GetCurrentActivitySchedule();
    return schedule ? schedule->EndDayTimeStamp() : 0;
}

void WC26ActivityMapTopEntrance::OnButtonClicked() {
    // Starting a ready schedule comes first, so that the model's record names it by the time the
    // base class handles the click.
    Model().EnsureScheduleStartedIfNeeded();
    GeneralMapTopEntrance::OnButtonClicked();
}

void WC26ActivityMapTopEntrance::UpdateObj() {
    redPoint->SetActive(Model().HasFlipActionAvailable());
}
