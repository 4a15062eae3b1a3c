/*
 * Gives the kit's board screen what is particular to the small board: its guide steps, the shape
 * of its progress bar and its pack entrance. The steps are registered once through AddSteps and
 * offered on showing, when their targets exist. The bar is initialised on opening, refreshed when
 * a new prop of the chain is recorded and released on closing. The overrides of the screen's
 * opening, showing, event and closing hooks also call the base class.
 */
#include "events/smallboard/SmallBoardScreens.h"

#include "engine/scene/SceneObject.h"
#include "events/boardpass/SmallBoardActivityExtraEntranceHolder.h"
#include "framework/events/CommonEventArgs.h"
#include "guide/GuideStep.h"
#include "merge/board/ChessBoard.h"
#include "player/fronts/TutorialFront.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF_AFTER(SmallboardActivityBoard, EditionBoardScreen, progressBar,
                packEntranceParent | MayBeMissing)

namespace {
using namespace Guide;
using enum MergeGuideType;

// `at` is the generator's button, `area` the progress bar and `other` the grid.
const GuideStep Steps[] = {
    {.id = ActivityGuide_A1_G1_S1,
     .tip = TapToContinue("Activity.Guide.2", -400),
     .focus = Around(Area, 430, 40),
     .waits = Waits::Everything,
     .ends = Ends::OnTapAnywhere,
     .next = ActivityGuide_A1_G1_S2},
    {.id = ActivityGuide_A1_G1_S2,
     .tip = TapToContinue("Activity.Guide.3", 200),
     .focus = Around(Other, 430, 576),
     .waits = Waits::Everything,
     .ends = Ends::OnTapAnywhere,
     .next = ActivityGuide_A1_G1_S3},
    {.id = ActivityGuide_A1_G1_S3,
     .needs =
         [](GuideTargets&) { return SmallBoardActivityManager::Instance().GetNewPropNum() > 0; },
     .tip = {"Activity.Guide.4", 200},
     .input = Around(At, 160, 160),
     .lift = At,
     .finger = Finger::Tap,
     .shade = Shade::Clear,
     .ends = Ends::OnClick,
     .next = ActivityGuide_A1_G1_S4},
    MergeStep(ActivityGuide_A1_G1_S4, "Activity.Guide.5", [](GuideTargets& targets) {
        // The pair is looked up when the step asks for it, so it follows the base prop of the
        // edition that is running then.
        return FindPair(targets, SmallBoardActivityManager::Instance().BasePropID());
    })};
}  // namespace

void SmallBoardGuide::AddSteps() {
    GuideSteps::Add(Steps);
}

std::span<const float> SmallBoardActivityProgressBar::SliderValues() const {
    // Must be static: the returned span only points at the array, and an ordinary local would be
    // gone after the return. The stops rise from 0 to 1 in uneven steps.
    static constexpr float Values[] = {0,      0.013f, 0.101f, 0.185f, 0.275f, 0.365f, 0.474f,
                                       0.538f, 0.635f, 0.721f, 0.818f, 0.904f, 1};
    return Values;
}

float SmallBoardActivityProgressBar::ScrollPosition(int highestIndex) const {
    // Three fixed positions instead of a smooth scroll: index 2 gives 0, index 5 gives 0.33 and
    // index 6 gives 1.
    if (highestIndex < 3) return 0;
    return highestIndex < 6 ? 0.33f : 1;
}

void SmallboardActivityBoard::OnBoardOpened() {
    EditionBoardScreen::OnBoardOpened();
    progressBar->OnInit();
    if (packEntranceParent)
        packEntranceParent->overridePackEntranceName =
            Event().ShowPackEntrance() ? "" : SmallBoardActivityExtraEntranceHolder::NoPackEntrance;
}

void SmallboardActivityBoard::OnShowInit() {
    EditionBoardScreen::OnShowInit();
    const GuideTargets targets{.at = &newPropGenerator->bubbleButton->GetTransform(),
                               .area = &progressBar->GetTransform(),
                               .other = &mergeChessBoard->GetTransform(),
                               .owner = &Showing()};
    // All steps are offered at each showing. The third also has a condition of its own and needs
    // at least one waiting prop.
    for (const GuideStep& step : Steps) TutorialFront::Get().CheckAndShow(step.id, targets);
}

void SmallboardActivityBoard::OnCommonEvent(const CommonEventArgs& event) {
    EditionBoardScreen::OnCommonEvent(event);
    if (event.Type == CommonEventType::SetPropHasGenerated) progressBar->Refresh(true);
}

void SmallboardActivityBoard::TryPopPack() {
    // A running guide step returns before the flag is set, so a later call can still try. Once
    // past this line the attempt counts as used, even if the layout has no pack entrance.
    if (everPopPack || TutorialFront::Get().HasCurrentStep()) return;
    everPopPack = true;
    if (packEntranceParent) packEntranceParent->TryPopupEndlessTreasure();
}

void SmallboardActivityBoard::OnBoardClosing() {
    // The bar is released before the base class closes the board, the reverse of the order on
    // opening.
    progressBar->OnRelease();
    EditionBoardScreen::OnBoardClosing();
}
