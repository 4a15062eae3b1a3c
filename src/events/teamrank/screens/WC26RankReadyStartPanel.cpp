/*
 * Shows the invitation with the size of the pool and leads on to the choice of a team. The go
 * button first tries with the data at hand, and only when that fails does it start a sync, wait
 * under a mask and try once more. The dates are read straight from the rank's row, which CanOpen
 * requires to be there.
 */
#include "events/teamrank/screens/WC26RankReadyStartPanel.h"

#include "engine/draw/Text.h"
#include "engine/frame/Device.h"
#include "events/kit/contest/Contests.h"
#include "events/teamrank/WC26RankModel.h"
#include "events/teamrank/screens/DatabaseWait.h"
#include "framework/steps/TaskComponent.h"
#include "services/remote/FirebaseComponent.h"
#include "ui/UIExtension.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF_AFTER(WC26RankReadyStartPanel, EXCVStyleReadyPanel, rewardNumberText, goWait)

namespace {
WC26RankModel& Model() {
    return WC26RankModel::Instance();
}
}  // namespace

std::int64_t WC26RankReadyStartPanel::StartDayTimeStamp() const {
    return Model().RankData()->StartDayTimeStamp();
}

std::int64_t WC26RankReadyStartPanel::EndDayTimeStamp() const {
    return Model().RankData()->EndDayTimeStamp();
}

bool WC26RankReadyStartPanel::CanOpen() {
    return Model().RankData() != nullptr;
}

void WC26RankReadyStartPanel::OnOpen(const Value& userData) {
    const std::int64_t pool = Model().InitAndGetLocalRewardNumber();
    const bool isKnown = pool > 0;  // it was fetched
    // A pool of 0 or less means the number hasn't arrived, and the row's default stands in for it.
    rewardNumberText->SetText(
        std::to_string(isKnown ? pool : Model().RankData()->defaultRewardNumber));
    Model().RecordPreviewPoped();
    EXCVStyleReadyPanel::OnOpen(userData);
    Model().RecordLastReadyPanelPopupTimestamp();
    goWait->Reset();
    Bind(goButton, &WC26RankReadyStartPanel::OnGoButtonClicked);
}

void WC26RankReadyStartPanel::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    EXCVStyleReadyPanel::OnUpdate(elapseSeconds, realElapseSeconds);
    goWait->OnUpdate(realElapseSeconds);
}

void WC26RankReadyStartPanel::OnGoButtonClicked() {
    // The level is tested before anything else, so a player below it gets the hint and causes no
    // sync.
    if (Contests::ShownLevel() < OpeningLevel) {
        return UIExtension::ShowWeakHint("WeakHint.ActivityWillOpenWhenReachLevel8",
                                         goButton->GetTransform().GetPosition());
    }
    // Tried before the network is tested: with the teams already known, the player can go on
    // offline.
    if (TryGoOn()) return;
    if (!GameManager::Firebase->IsInitFirebaseApp() || !Device::NetworkReachable())
        return goWait->ShowNetworkHint();
    Model().ForceSyncData();
    Showing().Mask(DatabaseWait::Mask);
    goWait->Begin(DatabaseWait::Until::PassIsIn, On(Showing(), [this] { OnEndSyncData(); }));
}

bool WC26RankReadyStartPanel::TryGoOn() {
    // A final result means there is nothing left to join, so the activity is ended and the panel
    // closed. That returns true as well, since the click has been dealt with and no sync is
    // needed.
    if (Model().FinalResultIsVaild()) {
        Model().EndActivity();
        HideThisForm();
        return true;
    }
    if (!Model().DataIsReady()) return false;
    OpenBoard();
    return true;
}

void WC26RankReadyStartPanel::OnEndSyncData() {
    // The mask goes before the second try, so that it doesn't cover the board. If the teams are
    // still unknown, the panel stays and the button can be pressed again.
    GameManager::Task->AddDelayTriggerTask(DatabaseWait::MaskLingers, On(Showing(), [this] {
                                               Showing().Unmask(DatabaseWait::Mask);
                                               TryGoOn();
                                           }));
}
