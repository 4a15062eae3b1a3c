// The first orders, the first decorations, and the rewards of levels.
#include "guide/steps/MainSteps.h"

#include "engine/frame/Input.h"
#include "guide/GuideStep.h"
#include "guide/MergeGuide.h"
#include "map/decoration/DecorationModel.h"
#include "merge/ui/routes/page/MergeRouteMenu.h"
#include "player/MergeGuideType.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/DecorationRecords.h"
#include "player/fronts/TutorialFront.h"
#include "ui/bars/CurrencyBars.h"

using namespace Guide;
using namespace MainSteps;
using enum MergeGuideType;

namespace {
// Holds the guide rows that teach serving orders, paying for decorations and claiming level
// rewards, together with the hooks those rows name. A `needs` function decides whether its step
// may begin and fills in the targets; an enter hook then scrolls to what the step is about or
// lights more of it. A lesson that crosses several screens is split into rows, joined by Then or
// by a later row that stores an earlier one. Players of the order experiment get other texts and
// some extra decoration steps, which HasOtherOrders decides. AddOrders hands the whole table to
// GuideSteps.
constexpr float UnderTheOrders = 200;

// Passes no `needs`, so the row sets no targets of its own, and ScrollToCard works with the `area`
// that the step was offered with.
Pattern Serve(MergeGuideType id, const char* term = "") {
    return Press(id, {term, UnderTheOrders}).Shaded(Shade::Clear).Entering(ScrollToCard);
}

// Does not hold the step back: it changes the term for the order experiment, adds the flatbread's
// square as `other`, and returns true either way.
bool LightsFlatbread(GuideTargets& targets) {
    if (HasOtherOrders()) targets.term = "Guide.MergeGuide_4_1_Alt";
    targets.other = SquareOf(FindUsable(Flatbread));
    return true;
}

// PointAtGenerator replaces the targets, so the order card in `area` is kept aside and put back
// after the call. Without that, ScrollToCard and the light would lose the card. The check of 4_1
// comes first and leaves the targets alone when it fails.
bool HasBasketForOrder(GuideTargets& targets) {
    const Ref<Transform> card = targets.area;
    if (!IsFinished(MergeGuide_4_1) || !PointAtGenerator(targets, BreadBasket)) return false;
    targets.area = card;
    return true;
}

// Lights the first props of the route, and what the order asks for.
void LiftRoute(MergeGuide& guide, GuideTargets& targets) {
    // The page is looked up from the step's own target; if it is not there, the text still shows
    // and just the extra lights are left out.
    auto* page = targets.at->GetObject().Find<MergeRouteMenu>();
    if (!page) return;
    guide.After(0.5f, On(page, [&guide, page] {
                    for (const auto& parts : {page->GetGuide_4_5_TargetRouteGOList(),
                                              page->GetGuide_4_5_TargetImageGOList()})
                        for (const auto& part : parts) guide.Layer().SetTargetGOLayerFront(*part);
                }));
}

// ---- Decorating

bool LightsCoins(GuideTargets& targets) {
    // Hands the button in `at` back to PointAt, which replaces the targets, and adds the coin bar
    // as `area`.
    return FindBoard() && PointAt(targets, targets.at.Get(), &FindBoard()->coinBar->GetTransform());
}

// The coins shine just for a step with an `area`, such as the coin bar LightsCoins sets for 5_2
// and 6_1. The hook at the step's end is the counterpart of the shine and must stay with it, or
// the bar would go on shining after the step.
void ScrollToDecoration(MergeGuide& guide, GuideTargets& targets) {
    if (!FindBoard()) return;
    FindBoard()->gameTopBar->ScrollToLeftMost();
    if (!targets.area) return;
    CoinBarManager& coins = *FindBoard()->coinBar;
    coins.ShowGuideShinningEffect();
    guide.Step().AtEnd(On(&coins, &CoinBarManager::HideGuideShinningEffect));
}

// Stored by the step that confirms the decoration, so that it comes again until then.
Pattern GoDecorating(MergeGuideType id, const char* term, Needs needs) {
    Pattern row =
        Press(id, {term, UnderTheOrders}, needs).StoredLater().Entering(ScrollToDecoration);
    row.focus = Over(At, 10, 10);
    row.secondFocus = Over(Area, 10, 10);
    return row;
}

// Its confirm step would never come for a decoration that stands already.
template <int DecorationId, bool (*Fits)(GuideTargets&) = nullptr>
bool IsNextDecoration(GuideTargets& targets) {
    // `Fits` runs last, once the board is known to be there and the decoration still to be made,
    // so it may replace the targets or look at the price without checking either again.
    const DecorationRecords& map = DecorationRecords::Get();
    if (!FindBoard() || map.IsDecorated(DecorationId)) return false;
    if constexpr (Fits != nullptr) return Fits(targets);
    return true;
}

template <int DecorationId>
bool CanBePaidInOtherOrders(GuideTargets&) {
    // The item may be missing, so it is tested before its lock and price are read. Coins equal to
    // the price are enough: at a price of 50, a player with 50 passes and one with 49 does not.
    const DecorateItem* step = DecorationModel::GetTargetDecorationItem(DecorationId);
    return HasOtherOrders() && step &&
           DecorationModel::Instance().GetTargetDecorationItemIsUnlocked(*step) &&
           GameManager::PlayerData->GetCoinNum() >= step->Price();
}

// Keeps the confirm steps 9_4 and 12_0_2 to the same players as the decorating steps before them.
bool WithOtherOrders(GuideTargets&) {
    return HasOtherOrders();
}

// ---- Levels

template <int Level>
bool HasLevelReward(GuideTargets&) {
    PlayerDataComponent& player = *GameManager::PlayerData;
    // The level on display must have caught up with the real one, so the step waits while a
    // level-up is still being shown. `Level` is a lower bound: for 2, a real level of 3 with 2 on
    // display is refused, while 3 on both with an unclaimed reward passes.
    return player.GetAnimLevel() == player.GetLevel() && player.GetLevel() >= Level &&
           player.HaveLevelRewardToClaim();
}

// The level rows are saved like the decorations: 7_1 and 10_1 are StoredLater, and 7_2 and 10_2
// store them. A new pair needs both halves, or its first step would come again and again.
const GuideStep Steps[] = {
    Press(MergeGuide_4_1, {"Guide.MergeGuide_4_1", UnderTheOrders}, LightsFlatbread)
        .Entering(ScrollToCard)
        .Finishing([](const GuideTargets&) {
            // Outside the experiment 3_3 is one of the steps that OfferMissedSteps tries again, so
            // it is settled here together with 4_1.
            if (!HasOtherOrders()) MarkFinished(MergeGuide_3_3);
        })
        .Then(MergeGuide_4_2, {GlobalMaskReason::Guide_4_1_to_4_2}),
    TapSquare(MergeGuide_4_2, {"Guide.MergeGuide_4_2", 300}, HasBasketForOrder, Finger::DoubleTap)
        .Shaded(Shade::Clear)
        .Finishing([](const GuideTargets&) {
            // OfferMissedSteps leaves 3_2 out for players of the experiment, so they are offered
            // it here, after the basket has been explained.
            if (HasOtherOrders()) TutorialFront::Get().CheckAndShow(MergeGuide_3_2);
        }),
    Serve(MergeGuide_4_3, "Guide.MergeGuide_4_3")
        .Then(MergeGuide_4_4, {GlobalMaskReason::Guide_4_3_to_4_4}),
    Serve(MergeGuide_4_4, "Guide.MergeGuide_4_4"),
    {.id = MergeGuide_4_5,
     .onEnter = LiftRoute,
     .delay = 0.5f,
     .tip = TapToContinue("Guide.MergeGuide_4_5", -760),
     .shade = Shade::FadesIn,
     .waits = Waits::Input,
     .ends = Ends::OnTapAnywhere},
    Serve(MergeGuide_5_1, "Guide.MergeGuide_5_1")
        .Storing(MergeGuide_4_4)
        .Then(MergeGuide_5_2, {GlobalMaskReason::Guide_5_1}),
    Serve(MergeGuide_5_7).Then(MergeGuide_5_8, {GlobalMaskReason::Guide_5_7_to_5_8}),
    Explain(MergeGuide_5_8, "Guide.MergeGuide_5_8", UnderTheOrders).Entering(ScrollToCard),
    Serve(MergeGuide_8_2),
    Serve(MergeGuide_8_3),
    Serve(MergeGuide_8_4),

    GoDecorating(MergeGuide_5_2, "Guide.MergeGuide_5_2", IsNextDecoration<1001, LightsCoins>),
    Press(MergeGuide_5_3).Storing(MergeGuide_5_2),
    GoDecorating(MergeGuide_6_1, "Guide.MergeGuide_6_1", IsNextDecoration<1002, LightsCoins>),
    Press(MergeGuide_6_2).Storing(MergeGuide_6_1),
    // From here on an order may wait to be served, and must not look as if it took the tap.
    GoDecorating(MergeGuide_9_1, "", IsNextDecoration<1003>).Shaded(Shade::Unfocused),
    Press(MergeGuide_9_2).Storing(MergeGuide_9_1),
    GoDecorating(MergeGuide_9_3, "", IsNextDecoration<1004, CanBePaidInOtherOrders<1004>>)
        .Shaded(Shade::Unfocused),
    Press(MergeGuide_9_4, {}, WithOtherOrders).Storing(MergeGuide_9_3),
    GoDecorating(MergeGuide_12_0_1, "", IsNextDecoration<1006, CanBePaidInOtherOrders<1006>>)
        .Shaded(Shade::Unfocused),
    Press(MergeGuide_12_0_2, {}, WithOtherOrders).Storing(MergeGuide_12_0_1),

    Press(MergeGuide_7_1, {"Guide.MergeGuide_7_1"}, HasLevelReward<2>).StoredLater(),
    Press(MergeGuide_7_2, {"Guide.MergeGuide_7_2", -480})
        .Shaded(Shade::FadesIn)
        .EndingOnClick()
        .Storing(MergeGuide_7_1)
        .Then(MergeGuide_7_3, {GlobalMaskReason::Guide_7_2}),
    Press(MergeGuide_7_3, {"Guide.MergeGuide_7_3", -480}).Shaded(Shade::Focused).EndingOnClick(),
    Press(MergeGuide_10_1, {"Guide.MergeGuide_10_1"}, HasLevelReward<3>).StoredLater(),
    Press(MergeGuide_10_2).Shaded(Shade::Unfocused).EndingOnClick().Storing(MergeGuide_10_1),
};
}  // namespace

void MainSteps::AddOrders() {
    GuideSteps::Add(Steps);
}
