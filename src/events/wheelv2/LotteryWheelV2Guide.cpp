/*
 * Adds the carousel's tutorial steps to the shared guide and keeps their conditions. The first
 * spin leads either to the two steps about the paid pool or straight to the last step, depending
 * on whether that pool still needs explaining. What is finished is stored in TutorialFront.
 */
#include "events/wheelv2/LotteryWheelV2Guide.h"

#include "events/wheelv2/LotteryWheelV2Model.h"
#include "guide/GuideStep.h"
#include "guide/MergeGuide.h"
#include "player/fronts/TutorialFront.h"
#include "rewards/RewardManager.h"
#include "tables/items/MergeItemData.h"

namespace {
using namespace Guide;
using enum MergeGuideType;
using LotteryWheelV2Guide::IsFinished;

// False as soon as the pool is bought or its explanation has been seen; either is enough to send
// the guide on to S4.
bool IsPaidPoolStillToExplain() {
    return !LotteryWheelV2Model::Instance().Data.purchased && !IsFinished(LotteryWheelV2_S3);
}

// The first ride may be asked of a player who has too few tokens for one.
void PayFirstSpin(MergeGuide&, GuideTargets&) {
    const auto& model = LotteryWheelV2Model::Instance();
    // A player who is short gets the full cost, not the difference: with 3 tokens and a cost of
    // 10, 10 more are added.
    if (model.Data.tokenNum >= model.SpinCost()) return;
    RewardManager::Instance().AddRewardWithoutAnim(
        MergeItemData::LotteryWheelV2Token(model.SpinCost()), "LotteryWheelV2 Guide");
}

GuideStep PressStep(MergeGuideType id, Tip tip, bool (*needs)(GuideTargets&),
                    void (*onEnter)(MergeGuide&, GuideTargets&) = nullptr) {
    return {.id = id,
            .needs = needs,
            .onEnter = onEnter,
            .tip = tip,
            .focus = Over(Area),
            .input = Over(At),
            .finger = Finger::Tap,
            .shade = Shade::Focused,
            .waits = Waits::Input};
}

// After S1 the conditions of S2 and S4 exclude each other. Finishing S3 turns
// IsPaidPoolStillToExplain false, which is what opens S4.
const GuideStep Steps[] = {
    PressStep(LotteryWheelV2_S1, {"UI.LotteryWheelV2.Guide.1", 600}, nullptr, PayFirstSpin),
    PressStep(
        LotteryWheelV2_S2, {"UI.LotteryWheelV2.Guide.2", 0},
        [](GuideTargets&) { return IsFinished(LotteryWheelV2_S1) && IsPaidPoolStillToExplain(); }),
    {.id = LotteryWheelV2_S3,
     .needs =
         [](GuideTargets&) { return IsFinished(LotteryWheelV2_S2) && IsPaidPoolStillToExplain(); },
     .tip = TapToContinue("UI.LotteryWheelV2.Guide.3", 550),
     .focus = Over(Area),
     .secondFocus = Over(Other),
     .shade = Shade::Focused,
     .waits = Waits::Input,
     .ends = Ends::OnTapAnywhere},
    PressStep(
        LotteryWheelV2_S4, {"UI.LotteryWheelV2.Guide.4", 0},
        [](GuideTargets&) { return IsFinished(LotteryWheelV2_S1) && !IsPaidPoolStillToExplain(); }),
};
}  // namespace

void LotteryWheelV2Guide::AddSteps() {
    GuideSteps::Add(Steps);
}

bool LotteryWheelV2Guide::IsFinished(MergeGuideType step) {
    return TutorialFront::Get().IsFinished(step);
}

void LotteryWheelV2Guide::SkipLeftoverSteps() {
    // Before the first spin nothing is skipped, so the tutorial can still begin at S1.
    if (!IsFinished(LotteryWheelV2_S1)) return;
    for (const MergeGuideType step : {LotteryWheelV2_S2, LotteryWheelV2_S3, LotteryWheelV2_S4})
        TutorialFront::Get().MarkFinished(step);
}
