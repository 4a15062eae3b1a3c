// The layer cake.
#include "framework/steps/ProcessType.h"
#include "merge/fronts/StackedPackFront.h"
#include "offers/packs/stacked/StackedPackModel.h"
#include "offers/packs/stacked/StackedPackScreens.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/Feature.h"
#include "plugins/MainBoardBehaviours.h"
#include "plugins/popups/GeneralBoardPopupBehaviours.h"
#include "plugins/popups/PopupStep.h"

namespace {
constexpr const char* Menu = "StackedPackMainMenu";

StackedPackModel& Model() {
    return StackedPackModel::Instance();
}

// Does the upkeep when the board's behaviours are set up. It may stay active without a run, since
// the model's upkeep then returns early.
class StackedPackPostProcessBehaviour : public MainBoardPostProcessBehaviour {
public:
    bool Active() const override { return true; }
    void OnInit() override { Model().PostProcess(); }
};

bool HasALayerToShow() {
    // The claimed layer is checked first, because preparing the unlock can choose an order and
    // save it.
    return Model().Data.pendingFinishedLayer > 0 || Model().TryPrepareUnlockPopup();
}

// The upkeep comes first, so that whatever it brings about is shown as a step of the board's queue.
bool IsMenuDue() {
    Model().PostProcess();
    // The order matters: a run started here ends the test at once, and a run already going makes
    // TryStartActivity return false without effect.
    return Model().TryStartActivity() || Model().ShouldShowStartPopup() || HasALayerToShow();
}

PopupRow MenuRow(int priority, Filter isDue) {
    return {.type = ProcessType::StackedPackStartPopup,
            .priority = priority,
            .panelName = Menu,
            .remote = true,
            .filters = {std::move(isDue)}};
}

PopupRow EndRow(int priority) {
    const auto isDue = [] {
        // Time may have run out since the last look, so the run is ended here before asking
        // whether its end is to be shown.
        Model().TryExpire();
        return Model().EndPopupPending();
    };
    return {.type = ProcessType::StackedPackEndPopup,
            .priority = priority,
            .panelName = "StackedPackEndMenu",
            .remote = true,
            .filters = {isDue}};
}

void GetCustomContentBehaviour(CustomContentBehaviourCollection& content) {
    content.Add<StackedPackPostProcessBehaviour>();
    content.Add<GeneralMainBoardPopupBehaviour>(MenuRow(8, &IsMenuDue));
    content.Add<GeneralMainBoardPopupBehaviour>(EndRow(9));
    // After an order only a layer can bring up the menu; starting a run is left to the board's own
    // row.
    content.Add<AfterTaskFinishPopupBehaviour>(MenuRow(91, &HasALayerToShow));
    content.Add<AfterTaskFinishPopupBehaviour>(EndRow(92));
}
}  // namespace

void AddStackedPack(Feature& pack) {
    pack.Table<DTStackedPack>();
    pack.Model<StackedPackModel>();
    pack.Classes<StackedPackMainMenu, StackedLayer, StackedPackUnit, StackedPackSelectedMenu,
                 StackedPackEndMenu>();
    pack.Implements<StackedPackFront, StackedPackModel>();
    pack.Behaviours(GetCustomContentBehaviour);
    // Claims of other orders may arrive here too; the model ignores those that are not the running
    // layer's.
    pack.OnClaimStarted([](int orderId) { Model().OnTaskClaimStarted(orderId); });
}
