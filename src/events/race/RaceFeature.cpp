/*
 * Plugs the race into the game by handing a Feature its table, model, screens, behaviours and
 * callbacks. Served orders yield tokens through TokensOf, and credited tokens come back through a
 * callback as points for the player. The filters and callbacks keep no state of their own: they
 * ask the manager singleton whenever they are called. A lost round can be announced on the board
 * or on the map, while a race that ended between two rounds is closed from the map.
 */
#include "events/kit/orderbar/TokenOrderHook.h"
#include "events/race/RaceActivityV2Manager.h"
#include "events/race/screens/RaceActivityV2EndMenu.h"
#include "events/race/screens/RaceActivityV2OverallMenu.h"
#include "events/race/screens/RaceActivityV2PopUp.h"
#include "events/race/screens/RaceActivityV2ProgressManager.h"
#include "events/race/screens/RaceActivityV2SingleTrack.h"
#include "events/race/screens/RaceChestScreens.h"
#include "events/race/screens/RaceEntrances.h"
#include "framework/steps/ProcessComponent.h"
#include "map/MapFronts.h"
#include "merge/orders/MergeTaskData.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/Feature.h"
#include "plugins/entrances/GeneralMapTopEntranceBehaviour.h"
#include "plugins/orderbar/GeneralMergeBarUnitBehaviour.h"
#include "plugins/popups/GeneralBoardPopupBehaviours.h"
#include "plugins/popups/GeneralMapPopupBehaviours.h"

namespace {
RaceActivityV2Manager& Race() {
    return RaceActivityV2Manager::Instance();
}

// While a round runs, each order pays its score in race tokens.
std::optional<MergeItemData> TokensOf(const MergeTaskData& order) {
    if (Race().RoundState() != RaceRoundState::InRace) return std::nullopt;
    return MergeItemData(1, MergeItemData::RACE_ACTIVITY_TOKEN_ID, order.Score);
}

// The map's step for a race that has ended between two rounds.
class RaceEndOnMap : public RaceOnMap, public Singleton<RaceEndOnMap> {
public:
    bool ShowEndMenuIfDue(StepLease step) override {
        // Acts only on a race that is over with no round begun. In any other state nothing is
        // shown and the lease goes out of scope unused.
        if (!Race().CheckActivityEnd() || Race().RoundState() != RaceRoundState::NotStarted)
            return false;
        // Read before EndActivity, so that the choice of panel rests on the state before the race
        // is closed.
        const bool hasRaced = Race().Model().RoundRow() != nullptr;
        // A player who has raced must not be closed out here: the popup finds no running round,
        // pays the chest of the last win and then calls EndActivity itself. Without a round row
        // there is nothing to pay, so the race ends at once and the farewell follows.
        if (!hasRaced) Race().EndActivity();
        PopupStep::Show(std::move(step),
                        hasRaced ? "RaceActivityV2PopUp" : "RaceActivityV2EndMenu");
        return hasRaced;
    }
};

void ShowFailedRoundOnBoard() {
    // The lease is a local. On the early return, and for every state but RaceLose, it simply goes
    // out of scope without a popup.
    StepLease step = PopupStep::Begin(ProcessType::RaceActivityRoundFailed);
    if (!Race().IsOpenOrInRace()) return;
    // Must come before the state is read, so that the loss is judged on the refreshed round.
    Race().RefreshRound();
    if (Race().RoundState() == RaceRoundState::RaceLose)
        PopupStep::Show(std::move(step), "RaceActivityV2PopUp");
}

void QueueBoardSteps() {
    // Shares its process type with the failed round's popup on the map, but makes its own check
    // inside the callback instead of using a filter row.
    GameManager::Process->Register(ProcessType::RaceActivityRoundFailed, 12,
                                   [] { ShowFailedRoundOnBoard(); });
}

void AddBarUnit(CustomContentBehaviourCollection& content) {
    content.Add<GeneralMergeBarUnitBehaviour>(BarUnits::Race, false,
                                              Filters{[] { return Race().IsOpenOrInRace(); }});
}

void AddBehaviours(CustomContentBehaviourCollection& content) {
    content.Add<GeneralMapTopEntranceBehaviour>(MapEntranceRow{
        .position = CustomContentMapTopEntrancePosition::Left,
        .assetName = "RaceActivityV2Entrance",
        .commonEventTypeToListen = {CommonEventType::RaceActivityPointRankOrRoundStateChange},
        .filters = {[] { return Race().ShowEntrance(); }}});
    // Invites to the first or next round, so it needs an open race and a round that has not
    // started. Once the menu is ready, the model notes that it has been shown.
    content.Add<GeneralMapTopPopupBehaviour>(
        PopupRow{.type = ProcessType::ShowRaceActivityOpenMenu,
                 .priority = 1190,
                 .panelName = "RaceActivityV2OverallMenu",
                 .onPopupReady = [] { Race().Model().SetOpenMenuEverPoped(); },
                 .filters = {[] { return Race().ActivityIsNowOpen(); },
                             [] { return Race().RoundState() == RaceRoundState::NotStarted; }}});
    content.Add<GeneralMapTopPopupBehaviour>(
        PopupRow{.type = ProcessType::RaceActivityRoundFailed,
                 .priority = 1191,
                 .panelName = "RaceActivityV2PopUp",
                 .filters = {[] { return Race().CheckShouldPopUpFailedRound(); }}});
    // This condition is wider than the check in TokensOf: while the race is open but no round
    // runs, the hook's condition holds, yet TokensOf returns nullopt and the order pays no tokens.
    content.Add<TokenOrderHook>([] { return Race().IsOpenOrInRace(); }, TokensOf);
    content.Add<AfterTaskFinishPopupBehaviour>(
        PopupRow{.type = ProcessType::MainBoard_FinishTask_RaceRoundState,
                 .priority = 80,
                 .panelName = "RaceActivityV2PopUp",
                 .filters = {[] { return Race().CheckShouldPopUpWhenTaskFinished(); }}});
}
}  // namespace

// The bicycle post: twelve rounds against four rivals, ridden by serving orders.
void AddRace(Feature& race) {
    race.Table<DTRaceActivityV2>();
    race.Model<RaceActivityV2Model>();
    race.Classes<RaceActivityV2PopUp, RaceActivityV2SingleTrack,
                 RaceActivityV2TrackChestAndEffectRoot, RaceActivityV2OverallMenu,
                 RaceActivityV2OverallSpot, RaceActivityV2EndMenu, RaceActivityV2HistoricRankRoot,
                 RaceActivityV2Tutorial, RaceActivityV2Entrance, RaceActivityV2EntranceUnit,
                 RaceActivityV2ProgressManager, RaceActivityV2ChestRewardPanel,
                 RaceActivityV2OverallChestRewardPanel>();
    race.Behaviours(AddBarUnit, "barUnit");
    race.Behaviours(AddBehaviours);
    race.Implements<RaceOnMap, RaceEndOnMap>();
    // The first callback picks out race tokens, the second hands their itemNum on unchanged: an
    // item with itemNum 15 passes 15 to AddPlayerPoint.
    race.Credits([](const MergeItemData& item) { return item.IsRaceActivityToken(); },
                 [](const MergeItemData& item, const std::string&, bool) {
                     Race().AddPlayerPoint(item.itemNum);
                 });
    race.OnTick([](float elapseSeconds) { Race().Update(elapseSeconds); });
    race.OnScheduleRepair([] { Race().TryFixStaleScheduleAfterUnifiedScheduleTable(); });
    race.OnMainBoardSteps(QueueBoardSteps);
}
