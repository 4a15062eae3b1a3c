/*
 * Connects the stage competition to the rest of the game: its table, saved model, screens, popups,
 * order callbacks and tutorial steps. The popups put their questions to the manager through
 * filters, and the start popup also begins the round. Finished orders and paid waves are passed on
 * to the manager, which keeps the points.
 */
#include "engine/scene/SceneObject.h"
#include "events/stagecompetition/StageCompActivityManager.h"
#include "events/stagecompetition/screens/StageCompActivityJumpStageRoot.h"
#include "events/stagecompetition/screens/StageCompActivityMainMenu.h"
#include "events/stagecompetition/screens/StageCompScreens.h"
#include "guide/GuideStep.h"
#include "guide/MergeGuide.h"
#include "merge/orders/units/MergeBarUnitLogic.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/Feature.h"
#include "plugins/popups/GeneralBoardPopupBehaviours.h"

namespace {
StageCompActivityManager& Competition() {
    return StageCompActivityManager::Instance();
}

// The round begins when the popup is ready, not when the player presses something in it. The
// filter has to stay free of side effects, as it only decides whether the popup comes up.
PopupRow StartPopup(ProcessType type) {
    return {.type = type,
            .priority = 10,
            .panelName = "StageCompActivityStartMenu",
            .onPopupReady = [] { Competition().StartActivity(); },
            .filters = {[] { return Competition().CheckNeedToStartStageComp(); }}};
}

// Cannot compete with the start popup: this filter needs a running round, the other one needs
// none. Showing the popup does not settle the round by itself.
PopupRow EndPopup(ProcessType type) {
    return {.type = type,
            .priority = 11,
            .panelName = "StageCompActivityEndMenu",
            .filters = {[] { return Competition().TimeIsOver(); }}};
}

// Each popup is registered twice, after a finished task and on the main board, so that a round
// whose time ran out while the player was away is also noticed on return.
void AddBehaviours(CustomContentBehaviourCollection& content) {
    using enum ProcessType;
    content.Add<AfterTaskFinishPopupBehaviour>(StartPopup(AfterTask_StageComp_CheckStart));
    content.Add<GeneralMainBoardPopupBehaviour>(StartPopup(Mainboard_StageComp_CheckStart));
    content.Add<AfterTaskFinishPopupBehaviour>(EndPopup(AfterTask_StageComp_CheckEnd));
    content.Add<GeneralMainBoardPopupBehaviour>(EndPopup(Mainboard_StageComp_CheckEnd));
}

// ---- Tutorial steps

bool FindTheSilverDish(GuideTargets& targets) {
    // The bar, its unit and the unit's view may each be absent, and an inactive view cannot be
    // pointed at. The target is set only when all of them are there.
    const MergeTopBar* bar = MergeTopBar::Find();
    const MergeBarUnitLogic* unit = bar ? bar->GetGameBarUnit(BarUnits::SingleWave) : nullptr;
    const SceneObject* view = unit ? unit->GetView() : nullptr;
    if (!Competition().IsRoundRunning() || !view || !view->IsActive()) return false;
    targets.at = &view->GetTransform();
    return true;
}

// Relies on FindTheSilverDish having found the bar, and so does not test it. The step's delay is
// UntilPresented: nothing appears until the scroll has ended and calls Present, so that the focus
// lands on the dish where it comes to rest.
void ScrollToTheSilverDish(MergeGuide& guide, GuideTargets&) {
    MergeTopBar* bar = MergeTopBar::Find();
    guide.Step().AtEnd(On(bar, &MergeTopBar::BringOrdersIntoSight));
    bar->ScrollToSingleWaveRewardUnit(On(guide.Step(), [&guide] { guide.Present(); }));
}

// The board offers the first, and the dish's button ends it; the stage view offers the second.
const GuideStep Steps[] = {
    {.id = MergeGuideType::StageComp_S1,
     .needs = FindTheSilverDish,
     .onEnter = ScrollToTheSilverDish,
     .delay = GuideStep::UntilPresented,
     .tip = {"Guide.StageComp1", 200},
     .focus = Guide::Over(Guide::At),
     .input = Guide::Over(Guide::At),
     .finger = Guide::Finger::Tap,
     .shade = Guide::Shade::Focused,
     .waits = Guide::Waits::Input},
    {.id = MergeGuideType::StageComp_S2,
     .delay = 0.1f,
     .tip = Guide::TapToContinue("Guide.StageComp2", 400),
     .focus = Guide::Over(Guide::At).Radius(44),
     .waits = Guide::Waits::Input,
     .ends = Guide::Ends::OnTapAnywhere},
};
}  // namespace

// The hill walk: a few waves of orders against four rivals and the clock.
void AddStageCompetition(Feature& competition) {
    competition.Table<DTStageCompActivity>();
    competition.Model<StageCompActivityModel>();
    competition.Classes<StageCompActivityStartMenu, StageCompActivityMainMenu,
                        StageCompActivityPlayerTrack, StageCompActivityJumpStageMenu,
                        StageCompActivityJumpStageRoot, StageCompActivityJumpStageProp,
                        StageCompActivityHeadPortrait, StageCompActivityEndMenu,
                        StageCompChestRewardPanel>();
    competition.Behaviours(AddBehaviours);
    // Code that knows only the StageCompetition interface reaches the manager through this.
    competition.Implements<StageCompetition, StageCompActivityManager>();
    // A wave counts from its last order, before its dish is paid, so both callbacks update the
    // points. The second one usually finds them unchanged and leaves their time alone.
    competition.OnOrderFinished([](int) { Competition().UpdatePlayerRealPoint(); });
    competition.OnWavePaid([](int) { Competition().OnWavePaid(); });
    GuideSteps::Add(Steps);
}
