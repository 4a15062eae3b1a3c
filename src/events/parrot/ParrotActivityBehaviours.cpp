#include "events/parrot/ParrotActivityBehaviours.h"

#include "events/kit/ShowPaidRewards.h"
#include "events/kit/orderbar/TokenBarUnitBehaviour.h"
#include "events/kit/orderbar/TokenMergeHook.h"
#include "events/kit/orderbar/TokenOrderHook.h"
#include "events/parrot/DTParrotActivityInfo.h"
#include "events/parrot/ParrotActivityModel.h"
#include "framework/core/TimeUtil.h"
#include "player/PlayerDataComponent.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/entrances/GeneralMapTopEntranceBehaviour.h"
#include "plugins/popups/GeneralMapPopupBehaviours.h"
#include "services/experiments/ABTestManager.h"
#include "tables/DataTableComponent.h"
#include "ui/GameUIComponent.h"

namespace {
constexpr int UnlockLevel = 7;
constexpr const char* MainPanel = "ParrotActivityMainPanel";
constexpr std::int64_t HalfAnHour = 1800, OneDay = 24 * 3600;
// With fewer popups the start skips the ready panel, and old runs are settled with less ado.
constexpr bool HasFewerPopups = ABTestManager::RemoteConfig_SimplifyActivityPopUp20251029() >= 2;

ParrotActivityModel& Model() {
    return ParrotActivityModel::Instance();
}

bool IsUnlocked() {
    return GameManager::PlayerData->GetLevel() >= UnlockLevel;
}

bool IsRunning() {
    return Model().ParrotActivityAvailable();
}

bool EndedMoreThan(std::int64_t seconds) {
    const ParrotActivityScheduleData* schedule = Model().GetSchedule();
    return schedule &&
           TimeUtil::GetRecentTimeStampInSeconds() - schedule->EndMomentTimeStamp() > seconds;
}

// Without its tables nobody knows what a run has reached, so it stays open until they are there. A
// device whose clock is behind for a while ends nothing either.
bool IsUnsettled() {
    return TableOf<DTParrotActivitySchedule>() && TableOf<DTParrotActivityInfo>() &&
           Model().IsHeld() && (!Model().GetSchedule() || EndedMoreThan(0));
}

std::string ParrotActivityThemeModifier(const std::string& name) {
    return Model().Skinned(name);
}

std::string ParrotActivityThemePredictor(const std::string& name) {
    return Model().SkinnedForComingSchedule(name);
}

// Pays what was reached and closes the run; the player is shown the rewards unless it is long over.
void Settle(StepLease step) {
    const std::vector<MergeItemData> paid = Model().PayAndEnd();
    if (paid.empty() || (HasFewerPopups && EndedMoreThan(2 * OneDay))) return;
    PopupStep::Show(std::move(step), PaidRewardsPanel::Name, PaidRewardsPanel::Listing(paid), {},
                    PaidRewardsPanel::OnlyLists);
}

// A popup of the map that decides for itself, once its filters pass, whether its panel is shown.
class ParrotMapPopup : public GeneralMapTopPopupBehaviour {
public:
    using Play = void (*)(StepLease step, const std::string& panelName, IMapTopPanel& map);

    ParrotMapPopup(PopupRow row, Play play)
        : GeneralMapTopPopupBehaviour(std::move(row)), play(play) {}

    void MapTopPopup(IMapTopPanel& map) override {
        StepLease step = PopupStep::Begin(row.type);
        if (AllPass(row.filters) && IsReadyOrOnItsWay(row.PanelName(), row.remote))
            play(std::move(step), row.PanelName(), map);
    }

private:
    const Play play;
};

void PlayStart(StepLease step, const std::string& panelName, IMapTopPanel& map) {
    constexpr int MostPopupsBefore = 2;
    Model().StartActivity();
    if (map.processPopUpTimes > MostPopupsBefore) return;
    ++map.processPopUpTimes;
    PopupStep::Show(std::move(step), panelName);
}

// Every target is met: the main panel pays and celebrates. It counts down to the schedule's end, so
// it cannot open when the table has lost the schedule.
void PlayEnding(StepLease step, const std::string& panelName, IMapTopPanel& map) {
    if (!Model().GetSchedule() || (HasFewerPopups && EndedMoreThan(HalfAnHour)))
        return Settle(std::move(step));
    ++map.processPopUpTimes;
    PopupStep::Show(std::move(step), panelName);
}

void PlayFailure(StepLease step, const std::string& panelName, IMapTopPanel& map) {
    ++map.processPopUpTimes;
    if (EndedMoreThan(HasFewerPopups ? HalfAnHour : OneDay)) return Settle(std::move(step));
    const auto held = std::make_shared<StepLease>(std::move(step));
    const Action<> settle = Always([held] { Settle(std::move(*held)); });
    GameManager::UI->ShowUIFormWithGlobalMask(
        panelName, Always([settle](UIForm& form) { form.onHideCompleteAction.Append(settle); }),
        Always([held] { held->End(); }));
}

// The old run is settled first, so that the next one can start in the same visit.
void AddPopups(CustomContentBehaviourCollection& content) {
    content.Add<ParrotMapPopup>(
        PopupRow{
            .type = ProcessType::CheckParrotActivityStart,
            .priority = 1180,
            .panelName = HasFewerPopups ? MainPanel : "ParrotActivityReadyPanel",
            .remote = true,
            .filters = {[] { return Model().IsNewScheduleRunning() && !Model().IsHeld(); },
                        IsUnlocked},
            .assetNameModifiers = {ParrotActivityThemePredictor},
        },
        PlayStart);
    content.Add<ParrotMapPopup>(
        PopupRow{
            .type = ProcessType::CheckParrotActivityEnd,
            .priority = 1181,
            .panelName = MainPanel,
            .remote = true,
            .filters = {IsUnsettled, [] { return Model().PredictResult(); }},
            .assetNameModifiers = {ParrotActivityThemeModifier},
        },
        PlayEnding);
    content.Add<ParrotMapPopup>(
        PopupRow{
            .type = ProcessType::CheckParrotActivityFailure,
            .priority = 1182,
            .panelName = "ParrotActivityFailPanel",
            .remote = true,
            .filters = {IsUnsettled, [] { return !Model().PredictResult(); }},
            .assetNameModifiers = {ParrotActivityThemeModifier},
        },
        PlayFailure);
}

void AddTokens(CustomContentBehaviourCollection& content) {
    auto& unit = content.Add<TokenBarUnitBehaviour>(TokenBarUnitRow{
        .assetName = "ParrotActivityMergeBarUnit",
        .statusEvent = CommonEventType::ParrotActivityStatusChange,
        .isToken = &MergeItemData::IsParrotActivityToken,
        .filters = {IsRunning},
        .assetNameModifiers = {ParrotActivityThemePredictor},
    });
    content.Add<TokenMergeHook>(TokenMergeRow{
        .type = ProcessType::ParrotActivityOnMerge,
        .priority = 10,
        .isActive = IsRunning,
        .tokens = [](int score) { return Model().Tokens(score); },
        .unit = &unit,
    });
    content.Add<TokenOrderHook>(
        IsRunning, [](const MergeTaskData& order) { return Model().Tokens(order.Score); });
}
}  // namespace

void ParrotActivityBehaviours::GetCustomContentBehaviour(
    CustomContentBehaviourCollection& content) {
    content.Add<GeneralMapTopEntranceBehaviour>(MapEntranceRow{
        .position = CustomContentMapTopEntrancePosition::Left,
        .assetName = "ParrotActivityEntrance",
        .remote = true,
        .commonEventTypeToListen = {CommonEventType::ParrotActivityStatusChange},
        .filters = {IsUnlocked, [] { return Model().ShowEntrance(); }},
        .assetNameModifiers = {ParrotActivityThemePredictor},
    });
    AddPopups(content);
    AddTokens(content);
}
