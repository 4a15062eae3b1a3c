/*
 * Moves the fever on through three checks: a new wave lights a challenge, a served order starts or
 * passes on the relay, and a single remaining order lights the fever. They run as FeverCheck after
 * an order, and once more through QueueMissedChecks when the board opens. A check receives a
 * StepLease; it either lets go of it, which ends the step, or hands it on to the panel it shows.
 */
#include "events/fever/FeverModeBehaviours.h"

#include "engine/base/Lists.h"
#include "events/fever/FeverModeManager.h"
#include "framework/steps/ProcessComponent.h"
#include "merge/orders/MergeTaskComponent.h"
#include "merge/orders/OrderWaves.h"
#include "player/PlayerDataComponent.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/entrances/GeneralMainBoardRightEntranceBehaviour.h"
#include "plugins/popups/GeneralBoardPopupBehaviours.h"
#include "ui/popups/FormChain.h"

using enum FeverModeEnum;

namespace {
constexpr std::size_t OrdersOfAWave = FeverModeManager::OrdersOfAWave;

FeverModeManager& Fever() {
    return FeverModeManager::Instance();
}

const std::vector<int>& OpenOrders() {
    return GameManager::MergeTask->GetCurrentMergeTaskIds();
}

// Each wave begins with a challenge. Without one, and with no fever lit since, it was left out.
// The merge masters' orders, which come after the last wave, see to theirs.
bool HasMissedTheWave() {
    // OnWavePaid sets both counts back to 0, so they speak of the current wave alone. A fever
    // still burning from the wave before therefore counts as missed too, and OnNewWave then turns
    // it into a waiting relay.
    const int wave = GameManager::PlayerData->GetOrderSingleWaveRewardIndex();
    const FeverModeModelData& fever = FeverModeManager::Record();
    return !Fever().IsChallenging() && OrderWaves::FindWave(wave) &&
           fever.thisSingleWaveEnterFeverModeTimes < 1 &&
           fever.thisSingleWaveEnterFeverRelayModeTimes < 1;
}

void CheckChallenge(StepLease) {
    if (OpenOrders().size() == OrdersOfAWave && HasMissedTheWave()) Fever().OnNewWave();
}

// An order that lights the relay, or that it was lit for, was served.
bool HasMissedTheRelay() {
    const FeverModeModelData& fever = FeverModeManager::Record();
    const bool isRelay = fever.recentFeverMode == ChallengingFeverRelayMode ||
                         fever.recentFeverMode == InFeverRelayMode;
    // The list holds the orders that were open when the relay was lit or, once it burns, the one
    // it aims at. With orders 4 and 7 in the list and only 7 open, 4 has been served.
    return isRelay && std::ranges::any_of(fever.relatedTaskIDList,
                                          [](int id) { return !Contains(OpenOrders(), id); });
}

// The panels move the relay themselves.
void CheckRelay(StepLease step) {
    // A full set of orders means that none of this wave has been served yet, so the relay has
    // nothing to react to.
    if (OpenOrders().size() >= OrdersOfAWave) return;
    const auto isRelayOrder = [](int id) { return Fever().TargetTaskIsRelated(id); };
    const bool starts = Fever().RecentFeverMode() == ChallengingFeverRelayMode;
    // A burning relay moves on when its order is gone; while that order is still open, serving
    // another changes nothing.
    const bool movesOn = Fever().RecentFeverMode() == InFeverRelayMode &&
                         std::ranges::none_of(OpenOrders(), isRelayOrder);
    const char* panel = starts ? "FeverRelayModeStartPanel" : "FeverRelayModeKeepPanel";
    // Returning here drops the lease, so the queue goes on without a panel.
    if ((!starts && !movesOn) || !IsReadyOrOnItsWay(panel, false)) return;

    // The effect goes before the panel appears, and FeverModeChange brings the board up to date
    // after it. The step ends last, so later steps find the new state.
    FeverModeManager::Tell(FeverEventType::FeverModeHideEffect);
    FormChain::ShowThen(panel, Always([endStep = std::move(step).WhenHidden()] {
                            FeverModeManager::Tell(FeverEventType::FeverModeChange);
                            endStep();
                        }));
}

void CheckLastOrder(StepLease step) {
    // The last order of a wave lights the fever whatever energy was spent, be it 40 of 100. A
    // waiting or burning relay is left to CheckRelay.
    if (OpenOrders().size() == 1 && Fever().RecentFeverMode() == ChallengingFeverMode)
        Fever().EnterFeverMode(std::move(step).WhenHidden());
}

// Its step ends when the check lets go of the lease.
class FeverCheck : public AfterTaskFinishPopupBehaviour {
public:
    FeverCheck(ProcessType type, int priority, void (*check)(StepLease))
        : AfterTaskFinishPopupBehaviour({.type = type, .priority = priority, .panelName = ""}),
          check(check) {}

    void AfterTaskFinishPopup() override {
        // The step begins before the switch is asked. With the fever off, the lease dies at the
        // end of this method and the step ends with it.
        StepLease step = PopupStep::Begin(Type());
        if (FeverModeManager::FunctionIsOn()) check(std::move(step));
    }

private:
    void (*const check)(StepLease);
};
}  // namespace

void FeverModeBehaviours::GetCustomContentBehaviour(CustomContentBehaviourCollection& content) {
    using enum ProcessType;
    content.Add<FeverCheck>(MainBoard_FeverMode_CheckEnterChallengeFeverMode, 11, CheckChallenge);
    content.Add<FeverCheck>(MainBoard_FeverMode_CheckStartFeverRelay, 10, CheckRelay);
    content.Add<FeverCheck>(MainBoard_FeverMode_CheckEnterFeverModeCauseOnlyOneTaskRest, 10,
                            CheckLastOrder);
    content.Add<GeneralMainBoardRightEntranceBehaviour>("FeverModeEntrance", false,
                                                        Filters{&FeverModeManager::FunctionIsOn});
}

void FeverModeBehaviours::QueueMissedChecks() {
    using enum ProcessType;
    const auto queue = [](ProcessType type, bool (*wasMissed)(), void (*check)(StepLease)) {
        // What was missed is judged when the step runs, not when it is registered, since the steps
        // before it may change the state.
        GameManager::Process->Register(type, 1, Always([=] {
                                           StepLease step = PopupStep::Begin(type);
                                           if (FeverModeManager::FunctionIsOn() && wasMissed())
                                               check(std::move(step));
                                       }));
    };
    queue(MainBoard_FeverMode_CheckEnterChallengeFeverMode, HasMissedTheWave, CheckChallenge);
    // The guard is needed here: CheckRelay takes a waiting relay as a reason to start, which is
    // right after an order but not each time the board opens.
    queue(MainBoard_FeverMode_CheckStartFeverRelay, HasMissedTheRelay, CheckRelay);
    queue(
        MainBoard_FeverMode_CheckEnterFeverModeCauseOnlyOneTaskRest, [] { return true; },
        CheckLastOrder);
}
