#include "events/fever/FeverInfoScreens.h"
#include "events/fever/FeverModeBehaviours.h"
#include "events/fever/FeverModeEntrance.h"
#include "events/fever/FeverModeManager.h"
#include "events/fever/FeverStartScreens.h"
#include "framework/core/TimeUtil.h"
#include "merge/orders/DTMergeTaskData.h"
#include "merge/orders/MergeTaskDataManager.h"
#include "plugins/Feature.h"

namespace {
// Whether a relay goes on depends on the open orders, so nothing ends before they are loaded.
void Tick(float) {
    if (MergeTaskDataManager::Instance().Data().TaskCount() > 0)
        FeverModeManager::Instance().Update();
}

void OnLogin(DateTime lastLogin, DateTime now) {
    if (TimeUtil::GetWeekWeekendDateTime(lastLogin) <= now)
        FeverModeManager::Instance().TryResetChallengingFeverMode();
}
}  // namespace

// The fever: spent energy earns two hours of tireless generators and quick cooking.
void AddFever(Feature& fever) {
    fever.Model<FeverModeModel>();
    fever.Implements<FeverMode, FeverModeManager>();
    fever.Classes<FeverModeEntrance, FeverModeInfoPanel, FeverRelayModeInfoPanel, FeverModeTutorial,
                  FeverRelayModeTutorial, FeverModeStartPanel, FeverRelayModeStartPanel,
                  FeverRelayModeKeepPanel>();
    fever.Behaviours(FeverModeBehaviours::GetCustomContentBehaviour);
    fever.OnMainBoardSteps(FeverModeBehaviours::QueueMissedChecks);
    fever.OnTick(Tick);
    fever.OnLogin(OnLogin);
    fever.OnEnergySpent([](int amount) { FeverModeManager::Instance().UseEnergy(amount); });
    fever.OnWavePaid([](int wave) { FeverModeManager::Instance().OnWavePaid(wave); });
}
