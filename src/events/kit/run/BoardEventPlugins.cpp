#include "events/kit/run/BoardEventPlugins.h"

#include "engine/scene/Transform.h"
#include "events/kit/run/BoardEventTraits.h"
#include "events/kit/run/EventRows.h"
#include "events/kit/run/SideEvents.h"
#include "events/kit/run/StagedEventModel.h"
#include "framework/core/TimeUtil.h"
#include "merge/board/Square.h"
#include "merge/orders/MergeTaskData.h"
#include "player/PlayerDataComponent.h"
#include "player/RewardPanelType.h"
#include "player/items/MergeItemData.h"
#include "plugins/BoardBehaviours.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/MapBehaviours.h"
#include "plugins/OrderBehaviours.h"
#include "plugins/Question.h"
#include "plugins/RewardBehaviours.h"
#include "plugins/entrances/GeneralMapTopEntranceBehaviour.h"
#include "plugins/orderbar/GeneralMergeBarUnitBehaviour.h"
#include "plugins/orderbar/MergeTopBarActivityRewardRoute.h"
#include "plugins/popups/GeneralMapPopups.h"
#include "plugins/popups/PopupStep.h"

namespace {
constexpr int EntranceLevel = 5, OpeningLevel = 7, OpeningWave = 3;
constexpr int PopupsPerVisit = 2;

int Level() {
    return GameManager::PlayerData->GetAnimLevel();
}
int Wave() {
    return GameManager::PlayerData->GetOrderSingleWaveRewardIndex();
}

// What is shown before a run has started wears the skin of the calendar; the rest that of the run.
AssetNameModifier Predictor(BoardEventModel* event) {
    return [event](const std::string& name) { return name + event->PredictedSuffix(); };
}

AssetNameModifier RunSkin(BoardEventModel* event) {
    return [event](const std::string& name) { return name + event->CurrentSuffix(); };
}

class UnitBehaviour : public GeneralMergeBarUnitBehaviour {
public:
    explicit UnitBehaviour(BoardEventModel* event)
        : GeneralMergeBarUnitBehaviour(event->Traits().Named("MergeBarUnit"), true,
                                       {[event] { return event->ActivityIsNowOpen(); }},
                                       {Predictor(event)}),
          event(*event) {}

    RewardRoute TryGetTopBarRewardRoute(const MergeItemData& reward) override {
        return TryCreateTopBarRewardRoute(reward, event.IsStock(reward));
    }
    void OnGetRewardFromTopBar(const MergeItemData& reward, Transform& source) override {
        TryStartTopBarRewardRouteCollection(reward, source);
    }

private:
    BoardEventModel& event;
};

class OrderRewardBehaviour : public MergeTaskRewardBehaviour {
public:
    explicit OrderRewardBehaviour(BoardEventModel* event) : event(*event) {}

    bool Active() const override { return event.ActivityIsNowOpen(); }
    std::optional<MergeItemData> GetExtraMergeItemData(const MergeTaskData& order) const override {
        return event.OrderReward(order.Score2);
    }

private:
    BoardEventModel& event;
};

bool HasEntrance(const BoardEventModel& event) {
    const EventSchedule* current = event.CurrentSchedule(true);
    return current && (event.Ended() || current->scheduleID == event.ScheduleID()) &&
           Level() >= EntranceLevel && Wave() >= OpeningWave;
}

bool IsPreviewDue(const BoardEventModel& event) {
    const EventSchedule* coming = event.CurrentSchedule(true);
    return Level() >= OpeningLevel && event.Ended() && !event.GetPreviewPoped() && coming &&
           TimeUtil::GetRecentTimeStampInSeconds() < coming->StartDayTimeStamp();
}

// Starts the run, also on a visit on which its popup cannot be shown.
bool StartAndAnnounce(BoardEventModel& event) {
    const EventSchedule* current = event.CurrentSchedule(false);
    if (event.GetStartPanelPoped() || !BoardEventPlugins::PlayerMayTakePart() || !current)
        return false;
    if (event.ScheduleID() < current->scheduleID) event.StartActivity();
    return event.ActivityIsNowOpen();
}

PopupRow ReadyPopup(BoardEventModel* event, BoardEventTraits::MapStep step, Filter isDue,
                    Action<> shown) {
    return {.type = step.type,
            .priority = step.priority,
            .panelName = event->Traits().Named("ReadyPanel"),
            .remote = true,
            .maxPackPopupLimit = PopupsPerVisit,
            .maxPopupLimit = PopupsPerVisit,
            .onPopupReady = std::move(shown),
            .filters = {std::move(isDue)},
            .assetNameModifiers = {Predictor(event)}};
}

void AddPopups(CustomContentBehaviourCollection& content, BoardEventModel* event) {
    const BoardEventTraits& traits = event->Traits();
    content.Add<GeneralMapTopPopupBehaviour>(ReadyPopup(
        event, traits.previewPopup, [event] { return IsPreviewDue(*event); },
        Always([event] { event->SetPreviewPoped(); })));
    content.Add<GeneralMapTopPopupBehaviour>(ReadyPopup(
        event, traits.startPopup, [event] { return StartAndAnnounce(*event); }, Always([event] {
            event->SetPreviewPoped();
            event->SetStartPanelPoped();
        })));
    content.Add<EXCVStyleEndMapTopPopupBehaviour>(
        PopupRow{.type = traits.endPopup.type,
                 .priority = traits.endPopup.priority,
                 .panelName = traits.Named("EndPanel"),
                 .remote = true,
                 .filters = {[event] {
                     return Level() >= OpeningLevel && !event->Ended() &&
                            !event->ActivityIsNowOpen();
                 }},
                 .assetNameModifiers = {RunSkin(event)}},
        EXCVStyleEndMapTopPopupBehaviour::Ending{
            .getActivityEndTimeStamp = [event] { return event->EndTime(); },
            .getRewardToClaimCount =
                [event] { return static_cast<int>(event->GetAllUnClaimedRewards().size()); },
            .onSilentEnd = Always([event] { event->ClaimUnclaimedRewardsAndEnd(true); })});
}
}  // namespace

bool BoardEventPlugins::PlayerMayTakePart() {
    return Level() >= OpeningLevel && Wave() >= OpeningWave;
}

// Models live as long as the behaviours do.
void BoardEventPlugins::Add(CustomContentBehaviourCollection& content, BoardEventModel& model) {
    BoardEventModel* event = &model;
    const BoardEventTraits& traits = model.Traits();
    content.Add<GeneralMapTopEntranceBehaviour>(
        MapEntranceRow{.position = CustomContentMapTopEntrancePosition::Left,
                       .assetName = traits.Named("MapTopEntrance"),
                       .remote = true,
                       .filters = {[event] { return HasEntrance(*event); }},
                       .assetNameModifiers = {Predictor(event)}});
    content.Add<UnitBehaviour>(event);
    content.Add<OrderRewardBehaviour>(event);
    AddPopups(content, event);
    SideEvents::Add(content, model);
    content.Add<IsSmallBoardPropBehaviour>(traits.sideBoardProps.first, traits.sideBoardProps.last);
    content.Add<DynamicAtlasBehaviour>(traits.atlas,
                                       [event] { return event->GetDynamicAtlasName(); });
}

void BoardEventPlugins::Add(CustomContentBehaviourCollection& content, StagedEventModel& model) {
    StagedEventModel* event = &model;
    Add(content, static_cast<BoardEventModel&>(model));
    content.Add<EnergyConsumeBehaviour>(
        [event] { return event->ActivityIsNowOpen(); },
        Always([event](int energy, Transform& source) { event->OnEnergyConsume(energy, source); }));
    for (const RewardPanelType panel : {model.Traits().chestPanel, model.Traits().boostPanel})
        content.Add<RewardPanelDistinctionBehaviour>(RunSkin(event), panel);
}
