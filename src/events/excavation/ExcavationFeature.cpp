/*
 * Plugs the excavation into the game: its table, model, screens, board, pickaxes and the ways it
 * hooks into orders, energy and rewards. AddExcavation is the entry point and hands over the
 * descriptions built by the helpers above it. Most of these are callbacks that ask the model when
 * they are called, so they follow the run as it changes. Score and pickaxes come in through
 * credits, and score also through the board, but all of it ends up in the model.
 */
#include "engine/base/Numbers.h"
#include "events/boardpass/SmallBoardPassTargetBehaviour.h"
#include "events/excavation/ExcavationActivityDigEffect.h"
#include "events/excavation/ExcavationActivityGuide.h"
#include "events/excavation/ExcavationActivityMainMenu.h"
#include "events/excavation/ExcavationActivityModel.h"
#include "events/excavation/ExcavationAnimHelper.h"
#include "events/excavation/ExcavationCollectionScreens.h"
#include "events/excavation/ExcavationEntrances.h"
#include "events/excavation/ExcavationScreens.h"
#include "events/excavation/ExcavationWidgets.h"
#include "events/kit/board/BoardReport.h"
#include "events/kit/orderbar/TokenOrderHook.h"
#include "events/kit/run/EventOnMap.h"
#include "framework/core/GameManager.h"
#include "merge/fronts/Pickaxes.h"
#include "player/RewardPanelType.h"
#include "plugins/BoardBehaviours.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/Feature.h"
#include "plugins/OrderBehaviours.h"
#include "plugins/RewardBehaviours.h"
#include "plugins/orderbar/GeneralMergeBarUnitBehaviour.h"
#include "plugins/orderbar/MergeTopBarActivityRewardRoute.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropData.h"
#include "ui/GameUIComponent.h"

namespace {
ExcavationActivityModel& Model() {
    return ExcavationActivityModel::Instance();
}

// ---- Pickaxes

class ExcavationActivityMergeBarUnitBehaviour : public GeneralMergeBarUnitBehaviour {
public:
    // The bar unit is tied to two conditions: the activity is open now, and the skin is the
    // announced one.
    ExcavationActivityMergeBarUnitBehaviour()
        : GeneralMergeBarUnitBehaviour("ExcavationActivityMergeTopBarUnit", true,
                                       {[] { return Model().ActivityIsNowOpen(); }},
                                       {EventOnMap::InAnnouncedSkin(Model())}) {}

    // Passes the pickaxe test along with the reward, so that other rewards do not get a route to
    // this unit.
    RewardRoute TryGetTopBarRewardRoute(const MergeItemData& reward) override {
        return TryCreateTopBarRewardRoute(reward, reward.IsExcavationPickaxe());
    }
    void OnGetRewardFromTopBar(const MergeItemData& reward, Transform& source) override {
        TryStartTopBarRewardRouteCollection(reward, source);
    }
    // Rewards from the main board take the same path to the unit as those from the top bar.
    void OnGetRewardFromMainBoard(const MergeItemData& reward, Transform& source) override {
        OnGetRewardFromTopBar(reward, source);
    }
};

// Lets the shared pickaxe code work on this event's stock. Count and use go straight to the model,
// so there is no second number to keep in step, and a broken stone is reported to the guide.
class Tools : public Pickaxes, public Singleton<Tools> {
    int PickaxeNum() const override { return Model().Data.pickaxeNum; }
    void UseOne() override { Model().UsePickaxe(); }
    void OnMineralBroken(int propID) override { ExcavationActivityGuide::OnStoneBroken(propID); }
};

PassHost AsPassHost() {
    // What the small board pass needs to know of this event. Its two kinds of progress come from
    // the finds and from the recorded number of pickaxes used. TryMarkPropAsCollected updates the
    // pass under this same host name, so the two must stay equal.
    return {.activityName = ExcavationActivityModel::PassHostName,
            .isActivityActive = [] { return !Model().Ended(); },
            .getCurrentScheduleID = [] { return Model().ScheduleID(); },
            .getDays = [](int id) { return SeasonDays::Of(Model().DataTable().GetSchedule(id)); },
            .isPropCollected = [](int propID) { return Model().PropIsCollected(propID); },
            .getType2Progress = [] { return Model().Data.recordedPickaxeUsedNum; },
            .getType2ItemID = [] { return Model().Schedule() ? Model().Pickaxes(1).itemID : -1; }};
}

void GetCustomContentBehaviour(CustomContentBehaviourCollection& content) {
    content.Add<SmallBoardPassTargetBehaviour>(AsPassHost());
    // Preview, start and end each pair a popup process with its own number. The numbers belong to
    // the single popups, so they must not be swapped when an entry is edited.
    EventOnMap{.name = "ExcavationActivity",
               .preview = {ProcessType::ExcavationPreviewPopup, 1391},
               .start = {ProcessType::ExcavationStartPopup, 1390},
               .end = {ProcessType::ExcavationEndPopup, 1392}}
        .AddTo(content, Model());
    content.Add<ExcavationActivityMergeBarUnitBehaviour>();
    // Orders carry this event's reward only while the activity is open. The amount is worked out
    // by the model from the order's Score2.
    content.Add<TokenOrderHook>(
        [] { return Model().ActivityIsNowOpen(); },
        [](const MergeTaskData& order) { return Model().OrderReward(order.Score2); });
    content.Add<EnergyConsumeBehaviour>(
        [] { return Model().ActivityIsNowOpen(); },
        [](int energy, Transform& source) { Model().OnEnergyConsume(energy, source); });
    // The atlas name is asked for through a callback, because it depends on the model's state and
    // is not fixed at registration.
    content.Add<DynamicAtlasBehaviour>(DynamicAtlasKey::EXCVBAtlas,
                                       [] { return Model().GetDynamicAtlasName(); });
    content.Add<RewardPanelDistinctionBehaviour>(
        EventOnMap::InRunSkin(Model()), RewardPanelType::ExcavationActivityChestRewardPanel);
}

// ---- The board

// A locked chest counts as found once it is opened.
void OnPropAppeared(int propID) {
    const MergePropData* prop = TableOf<DTMergePropData>()->GetDataRow(propID, true);
    // An ID without a table row is ignored. A locked chest is passed over here and marked by the
    // board's chestOpened callback instead.
    if (prop && prop->propType != PropType::LockedChest_28) Model().TryMarkPropAsCollected(propID);
}

// Takes score picked up on the board. An open board is told to expect the flying icon before the
// points change; with the board closed only the points are added. The guide is checked last, when
// the new score is already in the model.
void CollectScore(int propID, int points) {
    if (auto* board = GameManager::UI->GetUIForm<ExcavationActivityMainMenu>())
        board->ExpectScoreFlight();
    Model().AddScore(points);
    if (ExcavationActivityGuide::TeachesCollecting(propID))
        GameManager::Event->Fire(CommonEventType::ExcavationBoardGuide2Check);
}

// Describes the excavation's board to the shared board code. Building it does not touch the model:
// the save text, first cells and skin are fetched by callbacks when the board needs them.
ActivityBoardKind Board() {
    ActivityBoardKind board;
    board.type = MergeComponentType::ExcavationBoard_4;
    board.read = [] { return Model().Data.activityBoardSaveString; };
    board.write = [](const std::string& text) { Model().SetSaveDataString(text); };
    board.firstCells = [](const SquareGrid&) { return Model().SeedBoard(); };
    board.firstPropsHoldRewards = true;
    board.propAppeared = OnPropAppeared;
    // One handler serves props that are found, uncovered or come from an opened chest. It can be
    // called repeatedly for one prop, since TryMarkPropAsCollected returns early for a known find.
    board.propFound = board.propUncovered =
        board.chestOpened = [](int propID) { Model().TryMarkPropAsCollected(propID); };
    board.chestEmptied = [](int propID) {
        constexpr int LastTreasure = 601112;
        // Compared through PlainID, as the milestones of the collection are, and not by the raw
        // prop ID.
        if (Model().PlainID(propID) == LastTreasure) BoardReport::Send("Excavation_Treasure6");
    };
    board.merged = [](int newPropID) {
        BoardReport::Send("Excavation_PropMerge", {{"PropID", newPropID}});
    };
    // Ties score items to their way into the model: which items count, who takes the points, where
    // the icons fly and which event tells that one has landed.
    board.score = {.isScore = &MergeItemData::IsExcavationScore,
                   .collect = CollectScore,
                   .receiver = ReceiverType::ExcavationBoardScore,
                   .landed = CommonEventType::ExcavationActivityScoreFlyObjHit,
                   .isHitByIcons = true};
    board.skin = [] { return Model().CurrentSuffix(); };
    board.websAreAboveProps = [] { return true; };
    return board;
}
}  // namespace

// The old mill's cellar: pickaxes break stones, finds merge, and the board sinks as the shaft deepens.
void AddExcavation(Feature& excavation) {
    // Registers the table and the model ahead of the classes and behaviours that use them. A new
    // screen or component of this event has to be added to one of the class lists below.
    excavation.Table<DTExcavationActivity>();
    excavation.Model<ExcavationActivityModel>();
    excavation
        .Classes<ExcavationActivityMainMenu, ExcavationAnimHelper, ExcavationBoardNewPropGenerator,
                 ExcavationActivityPickaxeDisplayer, ExcavationMainPanelProgressBar,
                 ExcavationScoreReceiver, ExcavationActivityRewardPreviewer, BasicDigEffect,
                 BeachDigEffect, ExcavationActivityWeakHintManager, ExcavationActivityTutorial,
                 ExcavationActivitySkinMarker>();
    excavation.Classes<ExcavationActivityMapTopEntrance, ExcavationActivityMergeBarUnit,
                       ExcavationActivityReadyPanel, ExcavationActivityStageRewardPanel,
                       ExcavationStageReward, ExcavationActivityChestRewardPanel,
                       ExcavationActivityCongratulatePanel, ExcavationActivityEndPanel,
                       ExcavationActivityEndAndUnclaimedRewardPanel,
                       ExcavationActivityUnclaimedRewardPanel, ExcavationCollectionEntrance,
                       ExcavationActivityCollectionPanel, ExcavationCollectionSlot>();
    // Makes Tools the excavation's implementation of the shared Pickaxes interface.
    excavation.Implements<Pickaxes, Tools>();
    excavation.Behaviours(GetCustomContentBehaviour);
    excavation.Board(Board());
    excavation.Credits(
        [](const MergeItemData& item) { return item.IsExcavationPickaxe(); },
        [](const MergeItemData& item, const std::string&, bool) {
            // SetPickaxeNum takes the new total, not the difference: 7 held and 3 credited make
            // 10. The saturated sum keeps a huge credit from overflowing into a negative count.
            Model().SetPickaxeNum(AddSaturated(Model().Data.pickaxeNum, item.itemNum));
        });
    excavation.Credits([](const MergeItemData& item) { return item.IsExcavationScore(); },
                       [](const MergeItemData& item, const std::string&, bool) {
                           // Score credited this way goes straight to the model. Unlike
                           // CollectScore, it neither announces a flight to the board nor checks
                           // the guide.
                           Model().AddScore(item.itemNum);
                       });
    ExcavationActivityGuide::AddSteps();
}
