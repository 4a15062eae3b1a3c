/*
 * Adds a logged reason for a failed opening and a three-step tutorial to the shared event board.
 * BeginGuide starts the first step at the generator's bubble, and a click there leads on to
 * merging a pair of the taught prop. The handler set in OnBoardOpened finishes that second step,
 * and the third ends on a tap anywhere.
 */
#include "events/rebate/RebateActivityMainBoard.h"

#include <span>

#include "engine/scene/Transform.h"
#include "events/kit/scene/NewPropGenerator.h"
#include "framework/core/GameManager.h"
#include "framework/core/Log.h"
#include "framework/events/EventComponent.h"
#include "merge/board/BoardEvents.h"
#include "merge/board/ChessBoard.h"
#include "player/MergeGuideType.h"
#include "player/fronts/TutorialFront.h"
#include "ui/GlobalMaskReason.h"
#include "ui/buttons/DelayButton.h"

namespace {
// The merge step looks for a pair of this prop, and its result is taken to be the next ID,
// 1001102.
constexpr int TaughtProp = 1001101;
}

bool RebateActivityMainBoard::CanOpen() {
    if (EventMainBoard::CanOpen()) return true;
    Log::Error("RebateActivity: requires an active schedule and an 8 x 6 board (48 squares)");
    return false;
}

void RebateActivityMainBoard::OnBoardOpened() {
    EventMainBoard::OnBoardOpened();
    GameManager::Event->Subscribe<PropChangeEventArgs>(
        On(Showing(), [](const PropChangeEventArgs& change) {
            // Whatever way prop 1001102 is generated, it finishes the merge step.
            if (change.propChangeType == PropChangeType::Generate &&
                change.PropID == TaughtProp + 1)
                TutorialFront::Get().Finish(MergeGuideType::RebateActivity_A1_G1_S2);
        }));
}

// Without a new prop to drop, the first step would point at a generator with nothing to give, so
// the tutorial isn't even asked and the result is false.
bool RebateActivityMainBoard::BeginGuide(const Action<>& finished) {
    GuideTargets targets;
    targets.at = &newPropGenerator->bubbleButton->GetTransform();
    targets.area = &mergeChessBoard->GetTransform();
    targets.owner = &Showing();
    targets.onFinished = finished;
    return Event().GetNewPropNum() > 0 &&
           TutorialFront::Get().CheckAndShow(MergeGuideType::RebateActivity_A1_G1_S1, targets);
}

std::span<const GuideStep> RebateActivityMainBoard::GuideRows() {
    using namespace Guide;
    using enum MergeGuideType;
    // Static, because the returned span only points at the steps and must outlive this call.
    static const GuideStep steps[] = {
        {.id = RebateActivity_A1_G1_S1,
         .tip = {"UI.RebateActivity.Guide.1", -100},
         .focus = Over(Area).And(At).Radius(44),
         .input = Around(At, 100, 100),
         .finger = Finger::Tap,
         .shade = Shade::Focused,
         .ends = Ends::OnClick,
         .next = RebateActivity_A1_G1_S2,
         .bridge = {GlobalMaskReason::Guide_RebateActivity_A1_G1_S1, 0.3f}},
        MergeStep(
            RebateActivity_A1_G1_S2, "Activity.Guide.5",
            [](GuideTargets& targets) { return FindPair(targets, TaughtProp); },
            RebateActivity_A1_G1_S3),
        {.id = RebateActivity_A1_G1_S3,
         .tip = TapToContinue("Activity.ReachHighestLevel.Content", -100),
         .shade = Shade::Focused,
         .waits = Waits::Input,
         .ends = Ends::OnTapAnywhere}};
    return steps;
}
