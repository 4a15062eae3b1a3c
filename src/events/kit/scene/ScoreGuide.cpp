/*
 * Builds the two tutorial steps about scoring and decides which one is due. OfferScore offers the
 * tap on a score prop until that step is finished, and from then on the step of the stage bar. The
 * tap step is finished from outside, by Collect, while the bar step ends itself.
 */
#include "events/kit/scene/ScoreGuide.h"

#include <span>

#include "engine/base/Lists.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/kit/board/LiveBoard.h"
#include "events/kit/run/StagedEventModel.h"
#include "events/kit/scene/EventMainBoard.h"
#include "events/kit/scene/StageBar.h"
#include "events/kit/scene/StagedMainBoard.h"
#include "merge/props/PropLogic.h"
#include "player/fronts/TutorialFront.h"

using namespace Guide;

GuideStep ScoreGuide::TapStep(MergeGuideType id, const char* term) {
    GuideStep step;
    // No `ends` is set here, unlike in BarStep: a tap anywhere must not finish this step, only the
    // collecting of a prop.
    step.id = id;
    step.onEnter = &SelectProp;
    step.tip = {term, 600};
    step.focus = SquareFocus(At);
    step.input = SquareInput(At);
    step.finger = Finger::Tap;
    step.shade = Shade::Focused;
    return step;
}

GuideStep ScoreGuide::BarStep(MergeGuideType id, Vector2 halfSize, float tipHeight) {
    GuideStep step;
    step.id = id;
    step.tip = TapToContinue("UI.WishActivity.Guide.MoreScore", tipHeight);
    step.focus = Around(Area, halfSize.x, halfSize.y).Radius(44);
    step.shade = Shade::Focused;
    step.ends = Ends::OnTapAnywhere;
    return step;
}

namespace {
bool Offer(EventMainBoard& board, MergeGuideType step, PropLogic* prop) {
    // Lets callers ask at each rest of the board: a finished step is refused before its targets
    // are gathered.
    if (TutorialFront::Get().IsFinished(step)) return false;
    GuideTargets targets;
    targets.prop = prop;
    targets.owner = &board.Showing();
    // The area stays unset on a board without a stage bar.
    if (const StageBar* bar = board.GetObject().FindBeneath<StageBar>())
        targets.area = &bar->GetTransform();
    return TutorialFront::Get().CheckAndShow(step, targets);
}
}  // namespace

bool ScoreGuide::OfferOn(EventMainBoard& board, MergeGuideType step, PropLogic* prop) {
    // The test for null keeps a step that needs a prop from being offered without one; the bar
    // step calls Offer directly, since it has none.
    return prop && Offer(board, step, prop);
}

bool ScoreGuide::OfferScore(StagedMainBoard& board, MergeGuideType step, MergeGuideType barStep,
                            std::span<const int> scoreProps) {
    // No current reward means that there is no stage left to win, so neither step is offered.
    if (!board.Event().GetCurrentRewardInfo()) return false;
    // Not right after the tap: the first points win a chest, which would come in between.
    if (TutorialFront::Get().IsFinished(step)) return Offer(board, barStep, nullptr);
    return OfferOn(board, step, LiveBoard::FindFree([scoreProps](const PropLogic& prop) {
                       return Contains(scoreProps, prop.propId);
                   }));
}

void ScoreGuide::Collect(StagedEventModel& event, int points, MergeGuideType step) {
    // The points are added before the step finishes, so what follows the step finds the new score.
    event.AddScore(points);
    TutorialFront::Get().Finish(step);
}
