/*
 * Puts the event in front of the player: builds the rows for its map entrance, its order bar unit
 * and its popups, and queues the round's result for the board. The rows keep no progress
 * themselves; their filters ask the model singleton. Joining runs through the ready panel's popup,
 * which starts the event before the panel is shown, so that the filters then see a running round.
 * A flag in the model keeps the map's introduction from repeating until the model's cache is
 * cleared.
 */
#include "events/masters/MergeMastersBehaviours.h"

#include "events/kit/contest/Contests.h"
#include "events/masters/MergeMastersModel.h"
#include "events/masters/screens/MergeMastersScreens.h"
#include "framework/steps/ProcessComponent.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/entrances/GeneralMapTopEntranceBehaviour.h"
#include "plugins/orderbar/GeneralMergeBarUnitBehaviour.h"
#include "plugins/orderbar/GeneralMergeTaskUnitBehaviour.h"
#include "plugins/popups/GeneralBoardPopupBehaviours.h"
#include "plugins/popups/GeneralMapPopupBehaviours.h"
#include "ui/GameUIComponent.h"

namespace {
constexpr const char* MainMenu = "MergeMastersMainMenu";
constexpr const char* ReadyPanel = "MergeMastersReadyPanel";

MergeMastersModel& Model() {
    return MergeMastersModel::Instance();
}
// Stays true for a round whose time is up while its schedule is still the current one, so filters
// that care ask IsRoundOver as well.
bool IsRunning() {
    return Model().MergeMastersStarted();
}
bool IsRoundOver() {
    return Model().RoundShouldEnd();
}
// A running event counts by itself, because ActivityAvailable turns false once the main line has
// grown by more than a few orders.
bool IsShown() {
    return IsRunning() || Model().ActivityAvailable();
}
bool IsEligible() {
    return Model().PlayerAvailable();
}
// With MostOrdersLeft at 7, eight open main line orders bring the offer and seven do not. Either
// answer sets one of the two flags, and StartNewRound clears both, so a later round may offer it
// again.
bool IsForceEndToBeOffered() {
    return IsRunning() &&
           MergeMastersModel::MainLineOrdersLeft() > MergeMastersModel::MostOrdersLeft &&
           !Model().Data.enableForceEnd && !Model().Data.forceContinue;
}

void NoteOpening() {
    Model().poped = true;
    Contests::Report("Master_Open");
}

class UnitBehaviour : public GeneralMergeTaskUnitBehaviour {
public:
    UnitBehaviour()
        : GeneralMergeTaskUnitBehaviour("MergeMastersMergeTopBarUnit", true,
                                        {[] { return IsRoundOver() || IsRunning(); }}) {}

    void OnStatusChange(CommonEventType type, IOrderBar& bar) override {
        // The unit may exist already, and a second one must not be added to the bar.
        if (type == CommonEventType::MergeMastersStartOnMainBoard && !GetUnit())
            TryInitMergeBarUnit(bar);
    }
};

// Entrance and unit move the rivals only once the map's popups are through.
class StartEntranceCheckBehaviour : public MapTopPopupBehaviour {
public:
    bool Active() const override { return true; }
    int Priority() const override { return 0; }
    ProcessType Type() const override { return ProcessType::MergeMastersEntranceCheckStart; }

    void MapTopPopup(IMapTopPanel&) override {
        const StepLease step = PopupStep::Begin(Type());
        // ClearCache sets this again, so the rivals wait for this step anew after the cache is
        // cleared.
        Model().ignoreUpdate = false;
    }
};

// The last order of the main line leads straight into the first round, and so does the board, which
// has nothing else to offer, if the player has left then.
PopupRow FirstRound() {
    return {
        .type = ProcessType::MergeMastersPopupAfterTaskFinish,
        .priority = 10,
        .panelName = ReadyPanel,
        .remote = true,
        .onPopupReady =
            [] {
                NoteOpening();
                // Makes IsRunning true, which closes this row's own filters while the panel is
                // still to be shown.
                Model().StartActivity();
            },
        .onPopupShown = [](UIForm& form) { MergeMastersReadyPanel::InsistOnGo(form); },
        // A round that is over is settled first, also when its schedule has ended with it.
        .filters = {[] { return !IsRunning() && !IsRoundOver(); }, IsEligible, IsShown},
    };
}

void AddMapPopups(CustomContentBehaviourCollection& content) {
    content.Add<GeneralMapTopPopupBehaviour>(PopupRow{
        .type = ProcessType::MergeMastersEndPopup,
        .priority = 1162,
        .panelName = MainMenu,
        .remote = true,
        .filters = {IsRoundOver},
    });
    content.Add<GeneralMapTopPopupBehaviour>(PopupRow{
        .type = ProcessType::MergeMastersPopup,
        .priority = 1160,
        .panelName = ReadyPanel,
        .remote = true,
        .onPopupReady = [] { NoteOpening(); },
        .filters = {IsShown, IsEligible, [] { return !Model().poped; }},
        .assetNameModifiers = {[](const std::string& name) {
            // A player who has joined goes straight to the main menu; the ready panel is for
            // joining.
            return IsRunning() ? MainMenu : name;
        }},
    });
    content.Add<GeneralMapTopPopupBehaviour>(PopupRow{
        .type = ProcessType::MergeMastersForceEndPopup,
        .priority = 1161,
        .panelName = "MergeMastersForceEndPanel",
        .remote = true,
        .filters = {IsForceEndToBeOffered},
    });
    content.Add<StartEntranceCheckBehaviour>();
}
}  // namespace

void MergeMastersBehaviours::GetCustomContentBehaviour(CustomContentBehaviourCollection& content) {
    content.Add<GeneralMapTopEntranceBehaviour>(MapEntranceRow{
        .position = CustomContentMapTopEntrancePosition::Left,
        .assetName = "MergeMastersMapTopEntrance",
        .remote = true,
        .filters = {IsShown},
    });
    content.Add<UnitBehaviour>();
    AddMapPopups(content);
    // The map and the board get separate rows from the same function, so a change in FirstRound
    // reaches both.
    content.Add<AfterTaskFinishPopupBehaviour>(FirstRound());
    content.Add<GeneralMainBoardPopupBehaviour>(FirstRound());
}

void MergeMastersBehaviours::QueueRoundEndOnBoard() {
    constexpr ProcessType Step = ProcessType::MainBoard_MergeMastersEndPopup;
    GameManager::Process->Register(Step, 13, [] {
        // The lease is taken before the check. If nothing is to be shown it ends with the lambda,
        // otherwise it moves into Show and the popup carries it on.
        StepLease step = PopupStep::Begin(Step);
        // Asked when the step runs, not when it is queued, since the round may have been settled
        // in between. A main menu that is already open is not opened a second time.
        if (IsRoundOver() && !GameManager::UI->IsShown(MainMenu))
            PopupStep::Show(std::move(step), MainMenu);
    });
}
