#include "engine/base/Numbers.h"
#include "events/boardpass/SmallBoardPassTargetBehaviour.h"
#include "events/excavation/ExcavationActivityDigEffect.h"
#include "events/excavation/ExcavationActivityGuide.h"
#include "events/excavation/ExcavationActivityMainMenu.h"
#include "events/excavation/ExcavationActivityModel.h"
#include "events/excavation/ExcavationAnimHelper.h"
#include "events/excavation/ExcavationCollection.h"
#include "events/excavation/ExcavationEntrances.h"
#include "events/excavation/ExcavationPanels.h"
#include "events/excavation/ExcavationWidgets.h"
#include "events/kit/board/BoardReport.h"
#include "framework/core/GameManager.h"
#include "framework/core/TimeUtil.h"
#include "framework/steps/ProcessType.h"
#include "merge/fronts/Pickaxes.h"
#include "merge/orders/MergeTaskData.h"
#include "player/PlayerDataComponent.h"
#include "player/RewardPanelType.h"
#include "plugins/BoardBehaviours.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/Feature.h"
#include "plugins/OrderBehaviours.h"
#include "plugins/RewardBehaviours.h"
#include "plugins/entrances/GeneralMapTopEntranceBehaviour.h"
#include "plugins/orderbar/GeneralMergeBarUnitBehaviour.h"
#include "plugins/orderbar/MergeTopBarActivityRewardRoute.h"
#include "plugins/popups/GeneralMapPopups.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropData.h"
#include "ui/GameUIComponent.h"

namespace {
constexpr int EntranceLevel = 5, OpeningLevel = 7, OpeningWave = 3;
constexpr int PopupsPerVisit = 2;
constexpr int LastTreasure = 601112;

ExcavationActivityModel& Model() {
    return ExcavationActivityModel::Instance();
}

const ExcavationActivitySchedule* Announced() {
    return Model().DataTable().GetCurrentActivitySchedule(true);
}

bool HasReached(int level, int wave = 0) {
    const PlayerDataComponent& player = *GameManager::PlayerData;
    return player.GetAnimLevel() >= level && player.GetOrderSingleWaveRewardIndex() >= wave;
}

// What is shown before a run has started wears the skin of the calendar; the rest that of the run.
std::string InAnnouncedSkin(const std::string& name) {
    return name + Model().PredictedSuffix();
}

std::string InRunSkin(const std::string& name) {
    return name + Model().CurrentSuffix();
}

// ---- Pickaxes

class ExcavationActivityMergeBarUnitBehaviour : public GeneralMergeBarUnitBehaviour {
public:
    ExcavationActivityMergeBarUnitBehaviour()
        : GeneralMergeBarUnitBehaviour("ExcavationActivityMergeTopBarUnit", true,
                                       {[] { return Model().IsJoined(); }}, {InAnnouncedSkin}) {}

    RewardRoute TryGetTopBarRewardRoute(const MergeItemData& reward) override {
        return TryCreateTopBarRewardRoute(reward, reward.IsExcavationPickaxe());
    }
    void OnGetRewardFromTopBar(const MergeItemData& reward, Transform& source) override {
        TryStartTopBarRewardRouteCollection(reward, source);
    }
    void OnGetRewardFromMainBoard(const MergeItemData& reward, Transform& source) override {
        OnGetRewardFromTopBar(reward, source);
    }
};

class ExcavationActivityMergeTaskRewardBehaviour : public MergeTaskRewardBehaviour {
public:
    bool Active() const override { return Model().IsJoined(); }
    std::optional<MergeItemData> GetExtraMergeItemData(const MergeTaskData& order) const override {
        return Model().OrderReward(order.Score2);
    }
};

class Tools : public Pickaxes, public Singleton<Tools> {
    int PickaxeNum() const override { return Model().Data.pickaxeNum; }
    void UseOne() override { Model().UsePickaxe(); }
    void OnMineralBroken(int propID) override { ExcavationActivityGuide::OnStoneBroken(propID); }
};

// ---- On the map

bool HasEntrance() {
    return Announced() && HasReached(EntranceLevel, OpeningWave) &&
           (Model().Ended() || Announced()->scheduleID == Model().Data.recentScheduleID);
}

bool IsPreviewDue() {
    return HasReached(OpeningLevel) && Model().Ended() && !Model().Data.previewPoped &&
           Announced() &&
           TimeUtil::GetRecentTimeStampInSeconds() < Announced()->StartDayTimeStamp();
}

// Starts the run, also on a visit on which its popup cannot be shown.
bool StartAndAnnounce() {
    if (Model().Data.startPanelPoped || !HasReached(OpeningLevel, OpeningWave)) return false;
    Model().StartActivity();
    return Model().IsJoined();
}

PopupRow ReadyPopup(ProcessType type, int priority, Filter isDue) {
    return {.type = type,
            .priority = priority,
            .panelName = "ExcavationActivityReadyPanel",
            .remote = true,
            .maxPackPopupLimit = PopupsPerVisit,
            .maxPopupLimit = PopupsPerVisit,
            .onPopupReady =
                [] {
                    Model().SetPreviewPoped();
                    if (Model().IsJoined()) Model().SetStartPanelPoped();
                },
            .filters = {std::move(isDue)},
            .assetNameModifiers = {InAnnouncedSkin}};
}

void AddPopups(CustomContentBehaviourCollection& content) {
    content.Add<GeneralMapTopPopupBehaviour>(
        ReadyPopup(ProcessType::ExcavationPreviewPopup, 1391, IsPreviewDue));
    content.Add<GeneralMapTopPopupBehaviour>(
        ReadyPopup(ProcessType::ExcavationStartPopup, 1390, StartAndAnnounce));
    content.Add<EXCVStyleEndMapTopPopupBehaviour>(
        PopupRow{.type = ProcessType::ExcavationEndPopup,
                 .priority = 1392,
                 .panelName = "ExcavationActivityEndPanel",
                 .remote = true,
                 .filters = {[] {
                     return HasReached(OpeningLevel) && !Model().Ended() && !Model().IsJoined();
                 }},
                 .assetNameModifiers = {InRunSkin}},
        EXCVStyleEndMapTopPopupBehaviour::Ending{
            .getActivityEndTimeStamp = [] { return Model().EndTime(); },
            .getRewardToClaimCount =
                [] { return static_cast<int>(Model().GetAllUnClaimedRewards().size()); },
            .onSilentEnd = [] { Model().ClaimUnclaimedRewardsAndEnd(); }});
}

PassHost AsPassHost() {
    return {.activityName = ExcavationActivityModel::PassHostName,
            .isActivityActive = [] { return !Model().Ended(); },
            .getCurrentScheduleID = [] { return Model().Data.recentScheduleID; },
            .getEndTimestamp = [](int id) -> std::int64_t {
                const auto* schedule = Model().DataTable().GetExcavationActivitySchedule(id);
                return schedule ? schedule->EndDayTimeStamp() : 0;
            },
            .isPropCollected = [](int propID) { return Model().GetPropIsCollected(propID); },
            .getType2Progress = [] { return Model().Data.recordedPickaxeUsedNum; },
            .getType2ItemID =
                [] { return Model().CurrentSchedule() ? Model().Pickaxes(1).itemID : -1; }};
}

void GetCustomContentBehaviour(CustomContentBehaviourCollection& content) {
    content.Add<SmallBoardPassTargetBehaviour>(AsPassHost());
    content.Add<GeneralMapTopEntranceBehaviour>(
        MapEntranceRow{.position = CustomContentMapTopEntrancePosition::Left,
                       .assetName = "ExcavationActivityMapTopEntrance",
                       .remote = true,
                       .filters = {HasEntrance},
                       .assetNameModifiers = {InAnnouncedSkin}});
    content.Add<ExcavationActivityMergeBarUnitBehaviour>();
    content.Add<ExcavationActivityMergeTaskRewardBehaviour>();
    content.Add<EnergyConsumeBehaviour>(
        [] { return Model().IsJoined(); },
        [](int energy, Transform& source) { Model().OnEnergyConsume(energy, source); });
    AddPopups(content);
    content.Add<DynamicAtlasBehaviour>(DynamicAtlasKey::EXCVBAtlas,
                                       [] { return Model().GetDynamicAtlasName(); });
    content.Add<RewardPanelDistinctionBehaviour>(
        InRunSkin, RewardPanelType::ExcavationActivityChestRewardPanel);
}

// ---- The board

// A locked chest counts as found once it is opened.
void OnPropAppeared(int propID) {
    const MergePropData* prop = TableOf<DTMergePropData>()->GetDataRow(propID, true);
    if (prop && prop->propType != PropType::LockedChest_28) Model().TryMarkPropAsCollected(propID);
}

void CollectScore(int propID, int points) {
    if (auto* board = GameManager::UI->GetUIForm<ExcavationActivityMainMenu>())
        board->ExpectScoreFlight();
    Model().AddScore(points);
    if (ExcavationActivityGuide::TeachesCollecting(propID))
        GameManager::Event->Fire(CommonEventType::ExcavationBoardGuide2Check);
}

ActivityBoardKind Board() {
    ActivityBoardKind board;
    board.type = MergeComponentType::ExcavationBoard_4;
    board.read = [] { return Model().Data.activityBoardSaveString; };
    board.write = [](const std::string& text) { Model().SetSaveDataString(text); };
    board.firstCells = [](const SquareGrid&) { return Model().SeedBoard(); };
    board.firstPropsHoldRewards = true;
    board.propAppeared = OnPropAppeared;
    board.propFound =
        board.propUncovered = [](int propID) { Model().TryMarkPropAsCollected(propID); };
    board.merged = [](int newPropID) {
        BoardReport::Send("Excavation_PropMerge", {{"PropID", newPropID}});
    };
    board.collectScore = CollectScore;
    board.isLastTreasure = [](int propID) { return Model().PlainID(propID) == LastTreasure; };
    board.skin = [] { return Model().CurrentSuffix(); };
    return board;
}
}  // namespace

// The old mill's cellar: pickaxes break stones, finds merge, and the board sinks as the shaft deepens.
void AddExcavation(Feature& excavation) {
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
    excavation.Implements<Pickaxes, Tools>();
    excavation.Behaviours(GetCustomContentBehaviour);
    excavation.Board(Board());
    excavation.Credits(
        [](const MergeItemData& item) { return item.IsExcavationPickaxe(); },
        [](const MergeItemData& item, const std::string&, bool) {
            Model().SetPickaxeNum(AddSaturated(Model().Data.pickaxeNum, item.itemNum));
        });
    excavation.Credits([](const MergeItemData& item) { return item.IsExcavationScore(); },
                       [](const MergeItemData& item, const std::string&, bool) {
                           Model().AddScore(item.itemNum);
                       });
    ExcavationActivityGuide::AddSteps();
}
