#include "events/catrescue/CatRescueActivityBehaviours.h"

#include "events/catrescue/CatRescueActivityModel.h"
#include "events/kit/ShowPaidRewards.h"
#include "events/kit/orderbar/TokenBarUnitBehaviour.h"
#include "events/kit/orderbar/TokenHooks.h"
#include "framework/core/TimeUtil.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/MapBehaviours.h"
#include "plugins/entrances/GeneralMapTopEntranceBehaviour.h"
#include "plugins/popups/GeneralBoardPopups.h"

namespace {
constexpr const char* MainMenu = "CatRescueActivityMainMenu";
constexpr std::int64_t GraceSeconds = 12 * 3600;

CatRescueActivityModel& Model() {
    return CatRescueActivityModel::Instance();
}

bool IsRunning() {
    return Model().ActivityStarted();
}

std::string Skinned(const std::string& name) {
    return Model().Skinned(name);
}

// Ends a rescue whose time is over. Within the grace time a screen shows what is still paid.
class CatRescueActivityMapTopPopupBehaviour : public MapTopPopupBehaviour {
public:
    bool Active() const override { return true; }
    int Priority() const override { return 1172; }
    ProcessType Type() const override { return ProcessType::CatRescueActivityMapTopPopup; }

    void MapTopPopup(IMapTopPanel& panel) override {
        StepLease step = PopupStep::Begin(Type());
        if (!Model().IsHeld() || !Model().GetSchedule()) return;
        const std::int64_t sinceEnd =
            TimeUtil::GetRecentTimeStampInSeconds() - Model().GetEndTime();
        if (sinceEnd < 0) return;
        if (sinceEnd >= GraceSeconds || !Model().NewStageReached()) {
            Model().PayAndEnd();
            return;
        }

        const std::string finishMenu = Skinned("CatRescueActivityFinishMenu");
        if (!IsReadyOrOnItsWay(finishMenu, true)) return;
        ++panel.processPopUpTimes;
        if (Model().GetStatusAfterAnim().isComplete)
            return PopupStep::Show(std::move(step), finishMenu);
        PopupStep::Show(std::move(step), PaidRewardsPanel::Name,
                        PaidRewardsPanel::Listing(Model().PayAndEnd()), {},
                        PaidRewardsPanel::OnlyLists);
    }
};

void AddPopups(CustomContentBehaviourCollection& content) {
    content.Add<GeneralMainBoardPopupBehaviour>(PopupRow{
        .type = ProcessType::CatRescueActivityStartPopup,
        .priority = 10,
        .panelName = MainMenu,
        .remote = true,
        .onPopupReady = [] { Model().StartNewSchedule(); },
        .filters = {[] { return Model().NewScheduleReady(); }},
        .assetNameModifiers = {Skinned},
    });
    content.Add<AfterTaskFinishPopupBehaviour>(PopupRow{
        .type = ProcessType::CatRescueActivityOnTaskFinishPopup,
        .priority = 91,
        .panelName = MainMenu,
        .remote = true,
        .filters = {IsRunning, [] { return Model().NewStageReached(); }},
        .assetNameModifiers = {Skinned},
    });
    content.Add<CatRescueActivityMapTopPopupBehaviour>();
}

void AddTokens(CustomContentBehaviourCollection& content) {
    auto& unit = content.Add<TokenBarUnitBehaviour>(TokenBarUnitRow{
        .assetName = "CatRescueActivityMergeBarUnit",
        .statusEvent = CommonEventType::CatRescueActivityStatusChange,
        .isToken = &MergeItemData::IsCatRescueActivityToken,
        .filters = {IsRunning},
        .assetNameModifiers = {Skinned},
    });
    content.Add<TokenMergeHook>(TokenMergeRow{
        .type = ProcessType::CatRescueActivityOnMerge,
        .priority = 101,
        .isActive = IsRunning,
        .tokens = [](int score) { return Model().Tokens(score); },
        .onCredited = [](int score) { Model().RecordMergeScoreGot(score); },
        .unit = &unit,
    });
    content.Add<TokenOrderHook>(
        IsRunning, [](const MergeTaskData& order) { return Model().Tokens(order.Score2); });
}
}  // namespace

void CatRescueActivityBehaviours::GetCustomContentBehaviour(
    CustomContentBehaviourCollection& content) {
    content.Add<GeneralMapTopEntranceBehaviour>(MapEntranceRow{
        .position = CustomContentMapTopEntrancePosition::Left,
        .assetName = "CatRescueActivityMapTopEntrance",
        .remote = true,
        .commonEventTypeToListen = {CommonEventType::CatRescueActivityStatusChange},
        .filters = {IsRunning},
        .assetNameModifiers = {Skinned},
    });
    AddPopups(content);
    AddTokens(content);
}
