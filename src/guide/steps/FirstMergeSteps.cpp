// From the map to the board, the first merges, and the first taps on a generator.
#include "guide/steps/MainSteps.h"

#include "engine/frame/Screen.h"
#include "engine/scene/Scene.h"
#include "framework/steps/TaskComponent.h"
#include "guide/GuideStep.h"
#include "guide/MergeGuide.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "merge/ui/routes/MergeNewGeneratorMenu.h"
#include "player/MergeGuideType.h"
#include "player/fronts/TutorialFront.h"
#include "story/MergeStoryPanel.h"
#include "ui/GameUIComponent.h"
#include "ui/MaskToken.h"
#include "ui/forms/SystemScreens.h"

using namespace Guide;
using namespace MainSteps;
using enum MergeGuideType;

namespace {
// WickerKnot is the first of three consecutive ids: the pair merged in MergeGuide_2_3 is 101552
// and the one in MergeGuide_2_4 is 101553. Changing the base id therefore moves all three merges.
constexpr int OpeningStory = 1001, WickerKnot = 101551;
constexpr float LandingSeconds = 0.8f;

// The delayed task shares ownership of the token, which keeps it alive after this function
// returns, and drops it once the seconds have passed.
void BlockTouches(GlobalMaskReason reason, float seconds) {
    const auto mask = std::make_shared<MaskToken>(reason);
    GameManager::Task->AddDelayTriggerTask(seconds, Always([mask] { mask->Drop(); }));
}

// The map takes no touches until the walk begins.
void BeginWalk(MergeGuide& guide, GuideTargets& targets) {
    // The tip's height counts from the middle of the screen, so half the screen's height is taken
    // off to keep it 540 above the bottom edge. On a screen 1920 high that gives 540 - 960 = -420.
    constexpr float TipOverBottom = 540;
    GameManager::UI->HideUIForm<GlobalMaskPanel>();
    targets.tipHeight = TipOverBottom - Screen::Size().y / 2;
    if (HasOtherOrders()) targets.term = "Guide.MergeGuide_2_0_Alt";
}

// The row's delay is UntilPresented, so the step stays unseen until the story's callback calls
// Present. The tip height and term are set before the story starts, so they are ready by then.
void TellOpeningStory(MergeGuide& guide, GuideTargets& targets) {
    BeginWalk(guide, targets);
    MergeStoryPanel::Tell(OpeningStory, On(guide.Step(), [&guide] { guide.Present(); }));
}

Pattern WalkToBoard(MergeGuideType id) {
    Pattern row = Press(id, {"Guide.MergeGuide_2_0"}).Shaded(Shade::Focused);
    row.finger = Finger::ArrowFromTip;
    return row;
}

// Null when no knot is found, since SquareOf passes a missing prop on as a missing square.
Transform* FindFirstKnot() {
    return SquareOf(GameManager::Merge->FindFirstPropByPropID(WickerKnot));
}

template <int PropId>
bool HasPair(GuideTargets& targets) {
    return PointAtPair(targets, PropId);
}

// With the other orders, MergeGuide_2_0 is marked finished whenever this check runs, even if no
// pair is found and the step cannot start.
bool HasKnots(GuideTargets& targets) {
    if (HasOtherOrders()) MarkFinished(MergeGuide_2_0);
    return PointAtPair(targets, WickerKnot);
}

// Refused once MergeGuide_2_5 or MergeGuide_3_1 is finished, even if a pair of the last parts
// turns up on the board later.
bool HasLastParts(GuideTargets& targets) {
    if (IsFinished(MergeGuide_2_5) || IsFinished(MergeGuide_3_1) ||
        !PointAtPair(targets, WickerKnot + 2))
        return false;
    // Set after PointAtPair, because PointAt replaces the whole of targets and would wipe both
    // corners.
    targets.area = &GameManager::Merge->GetSquare(3, 3)->GetTransform();
    targets.areaEnd = &GameManager::Merge->GetSquare(6, 5)->GetTransform();
    return true;
}

// One hole from square (3, 3) to square (6, 5) replaces the pair's own light, so the second focus
// is emptied. The input holes stay as MergePair made them.
Pattern MergeLastParts() {
    Pattern row = MergePair(MergeGuide_2_4, "Guide.MergeGuide_2_4", HasLastParts);
    row.focus = Over(Area).And(AreaEnd).Plain();
    row.secondFocus = {};
    return row;
}

bool HasBasket(GuideTargets& targets) {
    return PointAtGenerator(targets, BreadBasket);
}

// HasBasket has to run first, as it fills targets anew. The wheat is optional: without one the
// area is null and the step still starts.
bool HasBasketBesideWheat(GuideTargets& targets) {
    if (!IsFinished(MergeGuide_3_1) || !HasBasket(targets)) return false;
    targets.area = SquareOf(FindUsable(Wheat));
    return true;
}

// Without a top bar nothing is accepted or spawned.
void BringOrders() {
    MergeTopBar* bar = MergeTopBar::Find();
    if (!bar) return;
    bar->AcceptMergeTasks();
    bar->SpawnMergeTasks(false, false);
}

// Without the other orders the orders wait until MergeGuide_3_2 finishes. With them they come
// right after this first tap.
void AfterFirstTap(const GuideTargets&) {
    if (!HasOtherOrders()) {
        TutorialFront::Get().CheckAndShow(MergeGuide_3_2);
        return;
    }
    BringOrders();
    BlockTouches(GlobalMaskReason::Guide_3_2_Alt, 0.5f);  // until they stand
}

// A double tap on the first gift must not take the second one, too.
void RestAfterFirstGift(const GuideTargets&) {
    BlockTouches(GlobalMaskReason::MergeGuide_2_1_2, 0.3f);
    TutorialFront::Get().ResumeCheck();
}

// MergeGuide_2_0 is not stored by its own row; MergeGuide_2_1 and MergeGuide_2_2 both name it in
// Storing, so its record comes with one of them.
const GuideStep Steps[] = {
    WalkToBoard(MergeGuide_2_0)
        .StoredLater()
        .After(GuideStep::UntilPresented)
        .Entering(TellOpeningStory),
    WalkToBoard(MergeGuide_RazizudiEnterMerge).Entering(BeginWalk),

    TakeWaitingProp<WickerKnot>(MergeGuide_2_1, "Guide.MergeGuide_2_1")
        .Storing(MergeGuide_2_0)
        .Then(MergeGuide_2_1_2)
        .Finishing(RestAfterFirstGift),
    TakeWaitingProp<WickerKnot, FindFirstKnot>(MergeGuide_2_1_2, "Guide.MergeGuide_2_1_2")
        .Gliding()
        .Then(MergeGuide_2_2, {GlobalMaskReason::MergeGuide_2_1_2, LandingSeconds}),
    MergePair(MergeGuide_2_2, "Guide.MergeGuide_2_2", HasKnots)
        .Storing(MergeGuide_2_1)
        .Storing(MergeGuide_2_0)
        .Then(MergeGuide_2_3),
    MergePair(MergeGuide_2_3, "Guide.MergeGuide_2_3", HasPair<WickerKnot + 1>).Then(MergeGuide_2_4),
    MergeLastParts().Then(MergeGuide_2_4_1, {GlobalMaskReason::Guide_2_4_to_2_4_1}),
    Explain(MergeGuide_2_4_1, "Guide.MergeGuide_2_4_1", 260,
            [](GuideTargets& targets) { return PointAtProp(targets, FindUsable(BreadBasket)); })
        .Finishing([](const GuideTargets&) {
            GameManager::UI->ShowUIFormWithGlobalMask<MergeNewGeneratorMenu>({}, {}, BreadBasket);
        }),
    Confirm(MergeGuide_2_5).Then(MergeGuide_3_1, {GlobalMaskReason::Guide_2_5_to_3_1, 0.3f}),

    TapSquare(MergeGuide_3_1, {"Guide.MergeGuide_3_1"}, HasBasket, Finger::DoubleTap)
        .Finishing(AfterFirstTap),
    TapSquare(MergeGuide_3_2, {"Guide.MergeGuide_3_2"}, HasBasketBesideWheat, Finger::DoubleTap)
        .Finishing([](const GuideTargets&) { BringOrders(); })
        .Then(MergeGuide_3_3, {GlobalMaskReason::Guide_3_2_Alt, LandingSeconds, true}),
    MergePair(MergeGuide_3_3, "Guide.MergeGuide_3_3", HasPair<Wheat>),
};
}  // namespace

void MainSteps::AddFirstMerges() {
    GuideSteps::Add(Steps);
}
