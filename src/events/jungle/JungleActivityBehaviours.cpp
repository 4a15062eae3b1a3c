#include "events/jungle/JungleActivityBehaviours.h"

#include "events/jungle/JungleActivityModel.h"
#include "events/kit/ladder/MapEventRules.h"
#include "events/kit/orderbar/TokenBarUnitBehaviour.h"
#include "events/kit/orderbar/TokenHooks.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/entrances/GeneralMapTopEntranceBehaviour.h"
#include "plugins/popups/GeneralBoardPopups.h"

namespace {
constexpr const char* MainMenu = "JungleActivityMainMenu";
constexpr const char* FinishMenu = "JungleActivityFinishMenu";
constexpr std::int64_t GraceSeconds = 6 * 3600;

JungleActivityModel& Model() {
    return JungleActivityModel::Instance();
}

bool IsRunning() {
    return Model().ActivityStarted();
}

std::string Skinned(const std::string& name) {
    return Model().Skinned(name);
}

// Settles the trip when the player comes to the board: a stage that was reached is shown, a trip
// that has just ended says goodbye, and one that ended long ago is paid in silence. It runs before
// the start popup, so that the next trip can begin in the same visit.
class JungleActivityMainBoardPopupBehaviour : public MainBoardPopupBehaviour {
public:
    bool Active() const override { return true; }
    int Priority() const override { return 11; }
    ProcessType Type() const override { return ProcessType::JungleActivityMapTopPopup; }

    void MainBoardPopup() override {
        StepLease step = PopupStep::Begin(Type());
        if (!Model().IsHeld() || !Model().GetSchedule()) return;

        using enum MapEventRules::Ending;
        const auto ending = MapEventRules::EndingOf(Model().GetEndTime(), GraceSeconds);
        if (ending == LongAgo) {
            Model().PayAndEnd();
        } else if (Model().NewStageReached() && (IsRunning() || ending == Recent)) {
            Show(std::move(step), Skinned(MainMenu));
        } else if (ending == Recent) {
            Show(std::move(step), Skinned(FinishMenu));
        }
    }

private:
    static void Show(StepLease step, const std::string& form) {
        if (IsReadyOrOnItsWay(form, true)) PopupStep::Show(std::move(step), form);
    }
};

void AddPopups(CustomContentBehaviourCollection& content) {
    content.Add<GeneralMainBoardPopupBehaviour>(PopupRow{
        .type = ProcessType::JungleActivityStartPopup,
        .priority = 10,
        .panelName = MainMenu,
        .remote = true,
        .onPopupReady = [] { Model().StartNewSchedule(); },
        .filters = {[] { return Model().NewScheduleReady(); }},
        .assetNameModifiers = {Skinned},
    });
    content.Add<AfterTaskFinishPopupBehaviour>(PopupRow{
        .type = ProcessType::JungleActiviyOnTaskFinishPopup,
        .priority = 91,
        .panelName = MainMenu,
        .remote = true,
        .filters = {IsRunning, [] { return Model().NewStageReached(); }},
        .assetNameModifiers = {Skinned},
    });
    content.Add<JungleActivityMainBoardPopupBehaviour>();
}

void AddTokens(CustomContentBehaviourCollection& content) {
    auto& unit = content.Add<TokenBarUnitBehaviour>(TokenBarUnitRow{
        .assetName = "JungleActivityMergeBarUnit",
        .statusEvent = CommonEventType::JungleActivityStatusChange,
        .isToken = &MergeItemData::IsJungleActivityToken,
        .filters = {IsRunning},
        .assetNameModifiers = {Skinned},
    });
    content.Add<TokenMergeHook>(TokenMergeRow{
        .type = ProcessType::JungleActivityOnMerge,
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

void JungleActivityBehaviours::GetCustomContentBehaviour(
    CustomContentBehaviourCollection& content) {
    content.Add<GeneralMapTopEntranceBehaviour>(MapEntranceRow{
        .position = CustomContentMapTopEntrancePosition::Left,
        .assetName = "JungleActivityMapTopEntrance",
        .remote = true,
        .commonEventTypeToListen = {CommonEventType::JungleActivityStatusChange},
        .filters = {IsRunning},
        .assetNameModifiers = {Skinned},
    });
    AddPopups(content);
    AddTokens(content);
}
