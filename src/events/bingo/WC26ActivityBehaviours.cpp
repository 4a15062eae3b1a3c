/*
 * Hooks the bingo model into the game's map, order bar, popups and orders through behaviours that
 * keep no state of their own. GetCustomContentBehaviour hands them to the collection, and from
 * then on their filters and callbacks ask the one WC26ActivityModel. The start popup begins a
 * schedule; the two end steps, one on the main board and one on the map, share
 * EndScheduleIfExpired. Model events flow the other way and make the entrance and the bar unit
 * look at their filters again.
 */
#include "events/bingo/WC26ActivityBehaviours.h"

#include "events/bingo/WC26ActivityModel.h"
#include "events/bingo/WC26Entrances.h"
#include "events/bingo/screens/WC26FlipBingoMenu.h"
#include "events/kit/orderbar/TokenBarUnitBehaviour.h"
#include "events/kit/orderbar/TokenOrderHook.h"
#include "framework/events/EventComponent.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/entrances/GeneralMapTopEntranceBehaviour.h"
#include "plugins/popups/GeneralBoardPopupBehaviours.h"
#include "rewards/RewardManager.h"

namespace {
// Looked up at each use, so the lambdas below capture nothing and hold no reference to the model.
WC26ActivityModel& Model() {
    return WC26ActivityModel::Instance();
}

// Neither entrance comes before the form that it opens can be loaded.
bool IsFormReady() {
    return IsReadyOrOnItsWay(WC26ActivityMergeBarUnit::GetClickPopupPanelName(), true);
}

// A step without a popup. Rewards that were still due fly to their counters.
void EndScheduleIfExpired(ProcessType type) {
    // The lease is a local, so it is held until the function returns, also on the early return
    // below.
    const StepLease step = PopupStep::Begin(type);
    // Both end steps come through here. Whichever runs first sets the stage to -1, and the other
    // then stops at this test, although the schedule on record still counts as expired.
    if (Model().Stage() < 0 || !Model().IsScheduleExpired()) return;
    Model().EndSchedule();
    RewardManager::Instance().ShowNeedGetRewards(RewardPanelType::None, true);
}

class WC26ActivityMapTopEntranceBehaviour : public GeneralMapTopEntranceBehaviour {
public:
    WC26ActivityMapTopEntranceBehaviour()
        : GeneralMapTopEntranceBehaviour(MapEntranceRow{
              .position = CustomContentMapTopEntrancePosition::Right,
              .assetName = "WC26ActivityMapTopEntrance",
              .remote = true,
              .filters = {[] { return Model().ShouldShowMapTopEntrance(); }, IsFormReady}}) {
        // Reacts to each event type, because the entrance's filter also depends on whether the
        // stage pack was bought, not just on the status.
        GameManager::Event->Subscribe<WC26ActivityEventArgs>(
            On(this, [this](const WC26ActivityEventArgs&) { TryInitObject(true); }));
    }
};

class WC26ActivityMergeBarUnitBehaviour : public TokenBarUnitBehaviour {
public:
    WC26ActivityMergeBarUnitBehaviour()
        : TokenBarUnitBehaviour(TokenBarUnitRow{
              .assetName = "WC26ActivityMergeBarUnit",
              .isToken = &MergeItemData::IsWC26ActivityToken,
              .filters = {[] { return Model().ShouldShowMergeBarUnit(); }, IsFormReady}}) {
        GameManager::Event->Subscribe<WC26ActivityEventArgs>(
            On(this, [this](const WC26ActivityEventArgs& event) {
                // The unit's filter looks at the schedule and its stage, which token and pack
                // events leave alone, so those are passed over.
                if (event.Type == WC26ActivityEventType::StatusChange) EnsureUnit();
            }));
    }
};

class WC26ActivityMainBoardEndPopupBehaviour : public MainBoardPopupBehaviour {
public:
    // Always active, since the expiry is tested when the step runs.
    bool Active() const override { return true; }
    int Priority() const override { return 1178; }
    ProcessType Type() const override { return ProcessType::WC26ActivityMainBoardEndPopup; }
    void MainBoardPopup() override { EndScheduleIfExpired(Type()); }
};

class WC26ActivityMainMenuEndPopupBehaviour : public MapTopPopupBehaviour {
public:
    bool Active() const override { return true; }
    int Priority() const override { return 1179; }
    ProcessType Type() const override { return ProcessType::WC26ActivityEndPopup; }
    void MapTopPopup(IMapTopPanel&) override { EndScheduleIfExpired(Type()); }
};
}  // namespace

void WC26ActivityBehaviours::GetCustomContentBehaviour(CustomContentBehaviourCollection& content) {
    content.Add<WC26ActivityMapTopEntranceBehaviour>();
    content.Add<GeneralMainBoardPopupBehaviour>(PopupRow{
        .type = ProcessType::WC26ActivityStartPopup,
        .priority = 10,
        .panelName = WC26FlipBingoMenu::FormName,
        .remote = true,
        .onPopupReady = [] { Model().StartNewSchedule(); },
        .filters = {[] { return Model().NewScheduleReady(); }},
    });
    content.Add<WC26ActivityMergeBarUnitBehaviour>();
    content.Add<WC26ActivityMainBoardEndPopupBehaviour>();
    content.Add<WC26ActivityMainMenuEndPopupBehaviour>();
    // Orders pay tokens while the player's own schedule is the current one. An order whose tokens
    // round to nothing yields no item.
    content.Add<TokenOrderHook>([] { return Model().ActivityStarted(); },
                                [](const MergeTaskData& order) {
                                    return WC26ActivityModel::TokensForOrder(order.ID,
                                                                             order.Score2);
                                });
}
