// The tutorial steps that teach how tapped props score, for the cake and the wish board.
#pragma once

#include <span>

#include "engine/base/Geometry.h"
#include "guide/GuideStep.h"
#include "merge/board/ActivityBoards.h"
#include "player/MergeGuideType.h"

class EventMainBoard;
class PropLogic;
class StagedEventModel;
class StagedMainBoard;

namespace ScoreGuide {
// Asks for a tap on the square of `targets.prop`.
GuideStep TapStep(MergeGuideType id, const char* term);
// Shows the stage bar, `targets.area`, until a tap anywhere.
GuideStep BarStep(MergeGuideType id, Vector2 halfSize, float tipHeight);

// Offers a step on a prop that nothing holds, since no other tap could end it.
bool OfferOn(EventMainBoard& board, MergeGuideType step, PropLogic* prop);
// The same on one of these props, and after it the step of the bar, while a stage is still to be won.
bool OfferScore(StagedMainBoard& board, MergeGuideType step, MergeGuideType barStep,
                std::span<const int> scoreProps);
// A prop was collected for its points.
void Collect(StagedEventModel& event, int points, MergeGuideType step);
// What the event's board says of these props. `Step` ends with the first that is collected.
template <class Model, MergeGuideType Step>
ActivityBoardKind::Score ScoreOf(bool (MergeItemData::*isScore)() const, ReceiverType receiver) {
    return {.isScore = isScore,
            .collect = [](int, int points) { Collect(Model::Instance(), points, Step); },
            .receiver = receiver,
            .landed = Model::Instance().Traits().events.scoreHit};
}
}  // namespace ScoreGuide
