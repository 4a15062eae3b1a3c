/*
 * Runs the order wave checks as a step of the main board; the first that answers true stops the
 * rest and ends the step itself.
 */
#include "plugins/popups/CheckSingleWaveBehaviours.h"

#include "framework/steps/ProcessComponent.h"
#include "plugins/CustomContentBehaviourCollection.h"

void CheckSingleWaveReissueBehaviour::MainBoardPopup() {
    OrderWaveChecks& checks = OrderWaveChecks::Get();
    if (checks.CheckOrderSingleWaveReward()) return;
    checks.UpdatePlayerRealPoint();
    if (checks.CheckNeedToPlayStageCompAnimFromReissue() ||
        checks.CheckOrderMultiWaveRewardAndTaskPassOpen())
        return;
    // Reached only when no check took over, as nothing else would end the step then.
    GameManager::Process->EndProcess(Type());
}

void CheckSingleWaveBehaviours::GetCustomContentBehaviour(
    CustomContentBehaviourCollection& content) {
    content.Add<CheckSingleWaveReissueBehaviour>();
}
