/*
 * Ties the crayon picture to the main board, the order bar and the orders. The popups, the bar
 * unit and the token hook ask the one CrayonActivityModel for their state and keep none of their
 * own. The start popup begins a run; from then on IsRunning lets in the drawing popups, the bar
 * unit and the tokens. When the time is over that filter fails, and the end popup alone closes the
 * run.
 */
#include "events/crayon/CrayonActivityBehaviours.h"

#include "engine/base/Numbers.h"
#include "events/crayon/CrayonActivityModel.h"
#include "events/kit/ladder/MapEventRules.h"
#include "events/kit/orderbar/TokenBarUnitBehaviour.h"
#include "events/kit/orderbar/TokenOrderHook.h"
#include "framework/events/EventComponent.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/popups/GeneralBoardPopupBehaviours.h"

namespace {
constexpr const char* MainMenu = "CrayonActivityMainMenu";
constexpr std::int64_t GraceSeconds = 6 * 3600;
constexpr double ScoreMultiplierVersusJungleBasis = 1.5;  // merges pay no crayons

CrayonActivityModel& Model() {
    return CrayonActivityModel::Instance();
}

bool IsRunning() {
    return Model().ActivityStarted();
}

bool NewStageReached() {
    return Model().NewStageReached();
}

// Closes a picture that is finished or whose time is over. It runs before the event's other
// popups. Within the grace time the menu draws what is ready, or the end menu says goodbye.
class CrayonActivityMainBoardEndPopupBehaviour : public MainBoardPopupBehaviour {
public:
    // Active in any state, because a run that needs closing may no longer count as running;
    // MainBoardPopup does the sorting out.
    bool Active() const override { return true; }
    int Priority() const override { return 1176; }
    ProcessType Type() const override { return ProcessType::CrayonActivityMainBoardEndPopup; }

    // The lease is a local, so each early return drops it; only the last line moves it on to a
    // form.
    void MainBoardPopup() override {
        StepLease step = PopupStep::Begin(Type());
        const CrayonActivitySchedule* schedule = Model().GetSchedule();
        if (!Model().IsHeld() || !schedule) return;

        using enum MapEventRules::Ending;
        const auto ending = MapEventRules::EndingOf(schedule->EndDayTimeStamp(), GraceSeconds);
        const bool isPaid = Model().IsActivityCompleted() && Model().IsFinalRewardGranted();
        // Ends without a form when the grace time has passed, or when a complete picture was
        // already paid while its schedule still runs.
        if (ending == LongAgo || (isPaid && IsRunning())) return Model().EndSchedule();
        if (ending == NotYet) return;
        // With a stage ready an hour after the end, the main menu still draws it. A complete
        // picture whose reward is owed goes to the end menu, whose closing credits it.
        const char* form = NewStageReached() ? MainMenu : "CrayonActivityEndMenu";
        if (IsReadyOrOnItsWay(form, true)) PopupStep::Show(std::move(step), form);
    }
};

void AddPopups(CustomContentBehaviourCollection& content) {
    // The menu refuses to open unless a run is held, so the run must be started here and not by
    // the menu.
    content.Add<GeneralMainBoardPopupBehaviour>(PopupRow{
        .type = ProcessType::CrayonActivityStartPopup,
        .priority = 10,
        .panelName = MainMenu,
        .remote = true,
        .onPopupReady = [] { Model().StartNewSchedule(); },
        .filters = {[] { return Model().NewScheduleReady(); }},
    });
    // A stage that is ready is drawn after the order that filled it, or at the next visit.
    content.Add<AfterTaskFinishPopupBehaviour>(PopupRow{
        .type = ProcessType::CrayonActiviyOnTaskFinishPopup,
        .priority = 91,
        .panelName = MainMenu,
        .remote = true,
        .filters = {IsRunning, NewStageReached},
    });
    content.Add<GeneralMainBoardPopupBehaviour>(PopupRow{
        .type = ProcessType::CrayonActivityMainBoardPopup,
        .priority = 11,
        .panelName = MainMenu,
        .remote = true,
        .filters = {IsRunning, NewStageReached},
    });
    content.Add<CrayonActivityMainBoardEndPopupBehaviour>();
}
}  // namespace

void CrayonActivityBehaviours::GetCustomContentBehaviour(
    CustomContentBehaviourCollection& content) {
    AddPopups(content);
    auto& unit = content.Add<TokenBarUnitBehaviour>(TokenBarUnitRow{
        .assetName = "CrayonActivityMergeBarUnit",
        .isToken = &MergeItemData::IsCrayonActivityToken,
        .filters = {IsRunning},
    });
    GameManager::Event->Subscribe<CrayonActivityEventArgs>(
        On(&unit, &TokenBarUnitBehaviour::EnsureUnit));
    content.Add<TokenOrderHook>(IsRunning, [](const MergeTaskData& order) {
        // The fraction is dropped: a Score2 of 7 gives 10.5 and pays 10 crayons.
        const int count = ToInt(std::floor(order.Score2 * ScoreMultiplierVersusJungleBasis));
        return MergeItemData(MergeItemDataType::Item, MergeItemData::CRAYON_ACTIVITY_TOKEN_ID,
                             count);
    });
}
