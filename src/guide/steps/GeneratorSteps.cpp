// A better basket, the tulip bucket, props that turn into others, and the first dish.
#include "guide/steps/MainSteps.h"

#include "guide/GuideStep.h"
#include "guide/MergeGuide.h"
#include "map/top/MapTopResourceLayoutController.h"
#include "merge/orders/MergeTaskComponent.h"
#include "merge/orders/cards/MergeTaskUnit.h"
#include "merge/props/PropLogic.h"
#include "merge/ui/bottombar/MergeBottomBar.h"
#include "merge/ui/bottombar/MergeBottomBarCookingArea.h"
#include "player/MergeGuideType.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/TutorialFront.h"
#include "ui/bars/CurrencyBars.h"
#include "ui/buttons/DelayButton.h"

using namespace Guide;
using namespace MainSteps;
using enum MergeGuideType;

namespace {
// The bucket's merges count on from BucketPart: 100001, then 100002, then 100003.
constexpr int BasketPart = 101553, BucketPart = 100001, OvenPart = 101653;
constexpr int Egg = 101630, Fruit = 100036, BowlPart = 100050;
constexpr int BucketOrder = 10403, MilkOrder = 10602, EggOrder = 10604, BackpackOrder = 10606,
              FruitOrder = 10607;
constexpr float LandingSeconds = 0.8f, AboveTheBar = -300;

// With no earlier steps the fold over an empty pack is true, so HasPairAfter<BasketPart> asks for
// the pair alone. Otherwise every earlier step must be finished before the board is searched, and
// targets stay untouched until then.
template <int PropId, MergeGuideType... Earlier>
bool HasPairAfter(GuideTargets& targets) {
    return (IsFinished(Earlier) && ...) && PointAtPair(targets, PropId);
}

// Call it after the target is found: it reads targets.prop to place the tip, and PointAt would
// wipe the area set here. It returns true even when the card is missing and the area null, so it
// can close a chain of conditions. Order 0 means the first card.
bool BesideCard(GuideTargets& targets, int orderId) {
    targets.area = FindCardArea(orderId);
    KeepTipAway(targets, targets.prop.Get());
    return true;
}

// A player who took the prop out before the finger came has done that step.
template <int PropId, int PayingOrder, MergeGuideType Step>
bool HasPairTakenOut(GuideTargets& targets) {
    // Taken means that the paying order is finished and the prop no longer waits. For the bucket:
    // order 10403 is done and 100001 is not in the waiting set, so MergeGuide_8_0_5 is marked, and
    // the pair check below can pass in the same call.
    const bool isTaken = GameManager::MergeTask->GetFinishedMergeTaskIds().contains(PayingOrder) &&
                         !GameManager::PlayerData->GetAllAdditionalPropIDHashset().contains(PropId);
    if (isTaken && !IsFinished(Step)) MarkFinished(Step);
    return HasPairAfter<PropId, Step>(targets);
}

bool HasBetterBasket(GuideTargets& targets) {
    return PointAtGenerator(targets, BakersBasket) && BesideCard(targets, 0);
}

// ---- Props that turn into others

bool IsBoardFree() {
    // FindBoard looks at the centre forms only, so popups and the new generator's menu have to be
    // ruled out separately.
    return !IsPopupShown() && !MergeGuide::Instance().IsNewGeneratorMenuOpening();
}

// The area is the whole card, so the light that Press makes spans the claim button and its card.
// An inactive claim button means that the step cannot start yet.
bool PointAtClaimButton(GuideTargets& targets, int orderId) {
    const MergeTaskUnit* card = FindCard(orderId);
    return card && card->claimButton->IsActive() && IsBoardFree() &&
           PointAt(targets, card->GetClaimButtonTrans(), FindCardArea(orderId));
}

// Players with the other orders skip these.
template <MergeGuideType Step, int OrderId>
bool CanServeAfterCow(GuideTargets& targets) {
    // Marking happens inside the check, so for these players the step counts as finished the first
    // time it is asked about, and the check then fails.
    if (HasOtherOrders()) MarkFinished(Step);
    return !HasOtherOrders() && GameManager::PlayerData->CheckPropHasGenerated(Cow) &&
           PointAtClaimButton(targets, OrderId);
}

// The counterpart of CanServeAfterCow, for players with the other orders. If order 10602 is
// already finished, both the cow's tap and this serving are pointless and are marked together.
bool CanServeMilk(GuideTargets& targets) {
    if (!HasOtherOrders()) return false;
    if (GameManager::MergeTask->GetFinishedMergeTaskIds().contains(MilkOrder)) {
        MarkFinished(MergeGuide_11_2);
        MarkFinished(MergeGuide_11_3_Alt);
        return false;
    }
    return PointAtClaimButton(targets, MilkOrder);
}

// Passing false leaves out the energy test, so the cow is shown even at zero energy.
// MergeGuide_11_1 is required only without the other orders, because players with them skip it.
bool HasCow(GuideTargets& targets) {
    return (HasOtherOrders() || IsFinished(MergeGuide_11_1)) && IsBoardFree() &&
           PointAtGenerator(targets, Cow, false) && BesideCard(targets, 0);
}

// An egg generated earlier proves that the player knows the hen, so the step is marked instead of
// shown. That happens only while the board is free and order 10604 is open, as the first test
// returns before it.
bool HasHen(GuideTargets& targets) {
    if (!IsBoardFree() || !IsFinished(MergeGuide_11_4_PopNewGenerator) || !IsOrderOpen(EggOrder))
        return false;
    if (!GameManager::PlayerData->CheckPropHasGenerated(Egg))
        return PointAtGenerator(targets, Hen, false) && BesideCard(targets, EggOrder);
    MarkFinished(MergeGuide_11_4);
    return false;
}

// The fruit belongs to order 10703 with the other orders and to 10607 without them.
bool WantsFruit() {
    return IsOrderOpen(HasOtherOrders() ? 10703 : FruitOrder);
}

bool HasBackpack(GuideTargets& targets) {
    return WantsFruit() && IsBoardFree() && PointAtGenerator(targets, Backpack);
}

// ---- Cooking

int DishOrder() {
    // Order 10607 has two roles: with the other orders it is the dish, without them it is the
    // fruit, and the dish is 10701. Change this together with WantsFruit.
    return HasOtherOrders() ? FruitOrder : 10701;
}

Transform* FindDishCard() {
    return FindCardArea(DishOrder());
}

// The light covers the card's first target and the card itself. Both oven steps, 12_1 and 12_2,
// must be finished, whichever way they were marked.
bool HasDishOrder(GuideTargets& targets) {
    const MergeTaskUnit* card = FindCard(DishOrder());
    return card && IsFinished(MergeGuide_12_1) && IsFinished(MergeGuide_12_2) && IsBoardFree() &&
           PointAt(targets, card->GetFirstTargetTrans(), FindCardArea(DishOrder()));
}

bool HasWheatAndOven(GuideTargets& targets) {
    if (!IsFinished(MergeGuide_12_2) || !IsFinished(MergeGuide_12_3) || !IsBoardFree())
        return false;
    // Only an empty, idle oven will do. A missing wheat needs no test of its own: SquareOf turns
    // it into null and PointAt then fails. The wheat goes into at and the oven into other, the
    // start and end of the drag in DragTo.
    const PropLogic *oven = FindUsable(Oven), *wheat = FindUsable(Wheat);
    if (!oven || !oven->ContainingMaterialIsEmpty() || oven->IsCookingOrCookingFinished() ||
        !PointAt(targets, SquareOf(wheat), nullptr, SquareOf(oven)))
        return false;
    // After PointAt, which resets the tip's height along with everything else.
    targets.tipHeight = 560;
    return true;
}

// FindBottomBar returns null without a board, so FindBoard is asked before the bar is
// dereferenced.
bool PointAtBar(GuideTargets& targets) {
    return FindBoard() && PointAt(targets, FindBottomBar()->bgTransRef.Get());
}

// The member pointer lets several steps share this lookup, each naming its own button of the
// cooking area. It does not ask whether the button is active.
bool PointInBar(GuideTargets& targets, Ref<DelayButton> MergeBottomBarCookingArea::*button) {
    const MergeBottomBar* bar = FindBottomBar();
    return bar && PointAt(targets, &(bar->cookingArea.Get()->*button)->GetTransform(),
                          bar->bgTransRef.Get());
}

// PointInBar has to succeed first, as it sets the at whose object is tested here.
bool CanStartCooking(GuideTargets& targets) {
    return PointInBar(targets, &MergeBottomBarCookingArea::startCookButton) &&
           targets.at->GetObject().IsActive();
}

// The prop is the one selected on the board, because the bar's buttons act for the selection. A
// finished dish passes as well as one still cooking.
bool IsCooking(GuideTargets& targets) {
    const PropLogic* oven = FindBoard() ? FindBoard()->propsManager->GetSelectedProp() : nullptr;
    if (!oven || !oven->IsCookingOrCookingFinished() ||
        !PointInBar(targets, &MergeBottomBarCookingArea::skipByItemFreeButton))
        return false;
    // Set last, because PointInBar fills targets without an other.
    targets.other = &FindBoard()->accelerateBar->GetTransform();
    return true;
}

// Relies on IsCooking having found the board. The effect is tied to the step's end, so it goes out
// however the step ends.
void LightStopwatches(MergeGuide& guide, GuideTargets&) {
    AccelerateCardBarManager& counter = *FindBoard()->accelerateBar;
    counter.ShowGuideShinningEffect();
    guide.Step().AtEnd(On(&counter, &AccelerateCardBarManager::HideGuideShinningEffect));
}

// Says what stopwatches are for, so their counter is lit as well.
Pattern HurryBaking(MergeGuideType id, Tip tip) {
    Pattern row = Press(id, tip, IsCooking)
                      .WithArrow()
                      .Shaded(Shade::Focused)
                      .Entering(LightStopwatches)
                      .EndingOnClick();
    // Replaces the square-shaped second focus of Press, since the counter is not a square of the
    // board.
    row.secondFocus = Over(Other, 10, 10);
    return row;
}

// Needs an empty square, since the double tap brings the dish out onto the board.
bool HasFinishedDish(GuideTargets& targets) {
    return FindBoard() && GameManager::Merge->GetEmptySquareNum() > 0 &&
           PointAtProp(targets, GameManager::Merge->FindFirstPropByPropID_CookFinished(Oven)) &&
           BesideCard(targets, DishOrder());
}

// An empty term makes a step without words, and Press, TapSquare and MergePair then leave the
// screen clear unless Shaded says otherwise.
const GuideStep Steps[] = {
    TakeWaitingProp<BasketPart>(MergeGuide_5_3_1, "Guide.MergeGuide_8_0_5")
        .Then(MergeGuide_5_3_2, {GlobalMaskReason::MergeGuide_5_3_1, LandingSeconds}),
    MergePair(MergeGuide_5_3_2, "Guide.MergeGuide_2_3", HasPairAfter<BasketPart>)
        .Then(MergeGuide_5_4),
    MergePair(MergeGuide_5_4, "Guide.MergeGuide_5_4",
              HasPairAfter<BreadBasket, MergeGuide_5_1, MergeGuide_5_2>),
    Confirm(MergeGuide_5_5).Then(MergeGuide_5_6),
    TapSquare(MergeGuide_5_6, {"Guide.MergeGuide_5_6"}, HasBetterBasket, Finger::DoubleTap)
        .After(0.1f)
        .Then(None, {GlobalMaskReason::Tutorial, 0.5f}),

    TakeWaitingProp<BucketPart>(MergeGuide_8_0_5, "Guide.MergeGuide_8_0_5")
        .Then(MergeGuide_8_0_6, {GlobalMaskReason::MergeGuide_8_0_5, LandingSeconds}),
    MergePair(MergeGuide_8_0_6, "", HasPairTakenOut<BucketPart, BucketOrder, MergeGuide_8_0_5>)
        .Then(MergeGuide_8_0_7),
    MergePair(MergeGuide_8_0_7, "", HasPairAfter<BucketPart + 1, MergeGuide_8_0_5>)
        .Then(MergeGuide_8_0_8),
    MergePair(MergeGuide_8_0_8, "", HasPairAfter<BucketPart + 2, MergeGuide_8_0_5>),
    Confirm(MergeGuide_8_0_9),
    PressInfo(MergeGuide_8_1, "Guide.MergeGuide_8_1",
              [](GuideTargets& targets) { return PointAtInfoButton(targets, TulipBucket); }),

    Press(MergeGuide_11_1, {}, CanServeAfterCow<MergeGuide_11_1, MilkOrder>).Entering(ScrollToCard),
    TapSquare(MergeGuide_11_2, {"Guide.MergeGuide_11_2"}, HasCow, Finger::DoubleTap)
        .After(0.1f)
        .Then(MergeGuide_11_3_Alt, {GlobalMaskReason::Tutorial, 0.1f}),
    Press(MergeGuide_11_3_Alt, {}, CanServeMilk).Entering(ScrollToCard),
    TapSquare(MergeGuide_11_4, {"Guide.MergeGuide_11_4"}, HasHen, Finger::DoubleTap).After(0.1f),
    Press(MergeGuide_11_5, {}, CanServeAfterCow<MergeGuide_11_5, BackpackOrder>)
        .Entering(ScrollToCard),
    TapSquare(MergeGuide_11_6, {}, HasBackpack, Finger::DoubleTap).After(0.1f),
    MergePair(MergeGuide_11_7, "",
              [](GuideTargets& targets) { return WantsFruit() && PointAtPair(targets, Fruit); })
        .Then(MergeGuide_11_8),
    MergePair(MergeGuide_11_8, "",
              [](GuideTargets& targets) {
                  // Asks for order 10607 itself and not for WantsFruit, so with the other orders
                  // this merge goes with the dish.
                  return IsOrderOpen(FruitOrder) && PointAtPair(targets, BowlPart);
              }),

    TakeWaitingProp<OvenPart, FindDishCard>(MergeGuide_12_1, "Guide.MergeGuide_12_1")
        .Then(MergeGuide_12_2, {GlobalMaskReason::MergeGuide_12_1, LandingSeconds}),
    MergePair(MergeGuide_12_2, "", HasPairTakenOut<OvenPart, BackpackOrder, MergeGuide_12_1>),
    Press(MergeGuide_12_3, {"Guide.MergeGuide_12_3", 200}, HasDishOrder).Entering(ScrollToCard),
    Press(MergeGuide_12_3_2, {"Guide.MergeGuide_12_3_2", 710}).Shaded(Shade::Clear),
    DragTo(MergeGuide_12_4, {"Guide.MergeGuide_12_4"}, HasWheatAndOven).Then(MergeGuide_12_5),
    Explain(MergeGuide_12_5, "Guide.MergeGuide_12_5", AboveTheBar, PointAtBar)
        .Shaded(Shade::Focused)
        .Gliding()
        .Then(MergeGuide_12_6),
    Press(MergeGuide_12_6, {"Guide.MergeGuide_12_6", AboveTheBar}, CanStartCooking)
        .WithArrow()
        .Shaded(Shade::Focused)
        .Gliding()
        .EndingOnClick()
        .Then(MergeGuide_12_7),
    HurryBaking(MergeGuide_12_7, {"Guide.MergeGuide_12_7", AboveTheBar}).Then(MergeGuide_12_8),
    TapSquare(MergeGuide_12_8, {"Guide.MergeGuide_12_8"}, HasFinishedDish, Finger::DoubleTap),
};
}  // namespace

void MainSteps::AddNewGenerators() {
    GuideSteps::Add(Steps);
}
