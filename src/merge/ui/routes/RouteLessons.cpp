/*
 * Decides which tutorial steps are shown, finished or left as the popup for new generators and the
 * route page come and go. The tables tie prop ids to steps, while TutorialFront keeps the
 * progress. The popup calls OnGeneratorPresented when it is shown, PointAtConfirm after its
 * animation, and HideConfirmFinger and AfterPresentation around its closing. OnPageShown and
 * AfterPage do similar work for a page, for a few props.
 */
#include "merge/ui/routes/RouteLessons.h"

#include "framework/core/Log.h"
#include "framework/steps/TaskComponent.h"
#include "merge/board/MergeComponent.h"
#include "merge/props/TaughtProps.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/TutorialFront.h"
#include "services/experiments/ABTestManager.h"
#include "tables/props/DTMergePropMergeData.h"
#include "ui/forms/UIForm.h"

using enum MergeGuideType;

namespace {
using namespace TaughtProps;
constexpr int Pretzel = 101583;

// A lesson that names no step for the experiment falls back to its ordinary one: Hen leads to
// MergeGuide_11_4 for everybody, Cow to MergeGuide_11_2 in the experiment and MergeGuide_11_1
// outside it.
struct Lesson {
    int propId;
    MergeGuideType step;
    MergeGuideType withOtherOrders = step;  // for players of the order experiment
};
constexpr Lesson AtConfirm[] = {
    {BreadBasket, MergeGuide_2_5}, {BakersBasket, MergeGuide_5_5}, {TulipBucket, MergeGuide_8_0_9}};
constexpr Lesson AfterClosing[] = {
    {TulipBucket, MergeGuide_8_1},
    {Backpack, MergeGuide_11_5, MergeGuide_11_6},
    {Cow, MergeGuide_11_1, MergeGuide_11_2},
    {Hen, MergeGuide_11_4},
    {Oven, MergeGuide_12_3},
};

// Noted once a finger has suggested the info button for them.
constexpr std::pair<int, MergeGuideType> Suggestions[] = {
    {100103, WeakHint_2_1}, {100203, WeakHint_2_2}, {100830, WeakHint_2_3},
    {100183, WeakHint_2_4}, {100163, WeakHint_2_5}, {100293, WeakHint_2_6}};

bool HasLesson(int propId) {
    const auto isAbout = [propId](const Lesson& lesson) { return lesson.propId == propId; };
    return std::ranges::any_of(AtConfirm, isAbout) || std::ranges::any_of(AfterClosing, isAbout);
}

// The first generator or instrument of a chain: without a lesson a finger suggests the info button.
bool IsWorthALook(int propId) {
    constexpr int PartsBefore = 3;
    const PropMergeData* route = GameManager::Merge->GetMergeRouteData(propId);
    // Holds for the fourth member of a generator's chain: three places before it there is a prop,
    // four places before it there is none. In a chain A, B, C, D, E that is D. Props with a lesson
    // are left out, so the suggestion does not compete with it.
    return route && route->IsGeneratorRoute && !HasLesson(propId) &&
           route->GetNeighbour(propId, -PartsBefore) != 0 &&
           route->GetNeighbour(propId, -PartsBefore - 1) == 0;
}

bool IsFinished(MergeGuideType step) {
    return TutorialFront::Get().IsFinished(step);
}

void MarkFinished(MergeGuideType step) {
    TutorialFront::Get().MarkFinished(step);
}
}  // namespace

void RouteLessons::OnGeneratorPresented(int propId) {
    TutorialFront& guide = TutorialFront::Get();
    // These point at something that the popup covers.
    for (const MergeGuideType step : {MergeGuide_11_1, MergeGuide_11_5, MergeGuide_12_3}) {
        if (!guide.IsIn(step)) continue;
        guide.Leave(step);
        Log::Error("NewGeneratorMenu popup when guide is on, try to solve it");
    }
    // Noted here for the hen, whose own lesson comes in AfterPresentation.
    if (propId == Hen) MarkFinished(MergeGuide_11_4_PopNewGenerator);
}

bool RouteLessons::MayPointAtConfirm() {
    // True while at least one of the confirm steps is unfinished, whichever prop is presented. The
    // popup masks the input by this answer, so it can be masked for a prop that has no finger.
    return !std::ranges::all_of(AtConfirm, IsFinished, &Lesson::step);
}

void RouteLessons::PointAtConfirm(int propId, Transform& button) {
    if (!MayPointAtConfirm()) return;
    for (const Lesson& lesson : AtConfirm)
        if (lesson.propId == propId)
            TutorialFront::Get().CheckAndShow(lesson.step, {.at = &button});
}

void RouteLessons::HideConfirmFinger() {
    // The popup's closing does not know which step put up a finger, so each confirm step is asked
    // to hide its own.
    for (const Lesson& lesson : AtConfirm) TutorialFront::Get().HideFinger(lesson.step);
}

void RouteLessons::AfterPresentation(int propId) {
    TutorialFront& guide = TutorialFront::Get();
    // The confirm steps are finished before a follow-up is shown: TulipBucket has one in both
    // tables, MergeGuide_8_0_9 and then MergeGuide_8_1.
    for (const Lesson& lesson : AtConfirm) guide.Finish(lesson.step);
    const bool hasOtherOrders = ABTestManager::UseMergeTaskOverrider();
    for (const Lesson& lesson : AfterClosing)
        if (lesson.propId == propId)
            guide.CheckAndShow(hasOtherOrders ? lesson.withOtherOrders : lesson.step);
    // Players who disabled hints get the lessons above, but not the suggestion, and nothing is
    // noted for them.
    if (!IsWorthALook(propId) || GameManager::PlayerData->GetIsHintDisabled()) return;
    guide.PointAtInfoButton();
    for (const auto& [generator, hint] : Suggestions)
        if (generator == propId) MarkFinished(hint);
}

void RouteLessons::OnPageShown(UIForm& page, int propId, bool isOrdered, Transform& questionMark) {
    if (propId == Pretzel)
        TutorialFront::Get().CheckAndShow(MergeGuide_4_5, {.at = &page.GetTransform()});
    // The step for the bun needs an order for it and a finished MergeGuide_12_3, and it is not
    // repeated once finished.
    if (propId != Bun || !isOrdered || IsFinished(MergeGuide_12_3_2) ||
        !IsFinished(MergeGuide_12_3))
        return;
    // Whoever has finished the later MergeGuide_12_4 no longer needs this step, so it is marked
    // without being shown.
    if (IsFinished(MergeGuide_12_4)) return MarkFinished(MergeGuide_12_3_2);
    page.Showing().Mask(GlobalMaskReason::Guide_12_3_AutoPop);
    // Input is masked for the 0.4 seconds until the step appears. The callback holds references to
    // the page and its question mark, so it is bound to the page's showing and must not outlive
    // it.
    GameManager::Task->AddDelayTriggerTask(
        0.4f, On(page.Showing(), [&page, &questionMark] {
            page.Showing().Unmask(GlobalMaskReason::Guide_12_3_AutoPop);
            TutorialFront::Get().CheckAndShow(MergeGuide_12_3_2, {.at = &questionMark});
        }));
}

void RouteLessons::OnCookingExplained() {
    TutorialFront::Get().Finish(MergeGuide_12_3_2);
}

void RouteLessons::AfterPage(int propId) {
    const MergeComponent& board = *GameManager::Merge;
    // With no squares on the board the step is not marked, so a later closing of the page can
    // still trigger it. Otherwise it is marked before the trigger, which keeps it from happening
    // twice.
    if (propId == TulipBucket && !board.GetSquares().All().empty() && !IsFinished(TWH_1)) {
        MarkFinished(TWH_1);
        TutorialFront::Get().TriggerPointGenerator(board.FindFirstPropByPropID(TulipBucket));
    }
    if (propId == Bun) TutorialFront::Get().CheckAndShow(MergeGuide_12_4);
}
