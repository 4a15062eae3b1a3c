// Energy and spent generators, bubbles, chests, and props that need a word when they first come.
#include "guide/steps/MainSteps.h"

#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "guide/GuideStep.h"
#include "guide/MergeGuide.h"
#include "map/top/MapTopResourceLayoutController.h"
#include "merge/orders/MergeTaskComponent.h"
#include "merge/orders/units/AdditionalPropDetailArea.h"
#include "merge/orders/units/AdditionalPropUnit.h"
#include "merge/props/PropLogic.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "player/MergeGuideType.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/TutorialFront.h"
#include "rewards/RewardManager.h"
#include "services/remote/FirebaseExtension.h"
#include "ui/bars/EnergyBar.h"

using namespace Guide;
using namespace MainSteps;
using enum MergeGuideType;

namespace {
// Holds the guide rows for energy, skipping, bubbles, chests and gifts. Steps about one prop read
// it from `targets.prop`, which the caller sets or the `needs` function looks up, and
// PointAtOfferedProp turns it into a target. Steps about a button of the bottom bar go through
// PointInBar, which lights the selected prop along with the button. Two rows also change what the
// player owns: 37_0 gives the hourglass when it ends, and 50_2 gives the potion when it begins.
// Their hooks must therefore not run a second time for the same player.
constexpr int MoreTaps = 102201, Potion = 102451, DailySupply = 114500, BubbleOrder = 10804;
constexpr int LastLevelWithListTip = 15, HourglassWave = 4;

// Null both without a board and without a selection, so callers need one check for the two.
PropLogic* SelectedProp() {
    return FindBoard() ? FindBoard()->propsManager->GetSelectedProp() : nullptr;
}

bool PointAtEnergy(GuideTargets& targets) {
    return FindBoard() && PointAt(targets, &FindBoard()->energyBar->addButton->GetTransform(),
                                  &FindBoard()->energyBar->GetTransform());
}

// The whole counter is lit, so all of it takes the tap.
Pattern PressEnergyCounter() {
    Pattern row = Press(MergeGuide_30_0, {"Guide.MergeGuide_30_0", 350}, PointAtEnergy);
    row.input = Over(Area);
    return row.StoredLater();
}

// A button of the bar, beside the selected prop.
bool PointInBar(GuideTargets& targets, Transform* button) {
    const PropLogic* prop = SelectedProp();
    // The prop is tested first: having one proves that there is a board, before the bottom bar is
    // read. The button becomes `at`, the bar `area` and the prop's square `other`.
    if (!prop || !PointAt(targets, button, FindBottomBar()->bgTransRef.Get(), SquareOf(prop)))
        return false;
    KeepTipAway(targets, prop);
    return true;
}

// The button comes with the offer of the step. It is read from `at` before PointInBar replaces the
// targets.
bool PointAtOfferedButton(GuideTargets& targets) {
    return PointInBar(targets, targets.at.Get());
}

bool PointAtFreeSkip(GuideTargets& targets) {
    // PointInBar would check for a board too, but too late: the button is read from the bar while
    // the argument is being made.
    return FindBoard() &&
           PointInBar(targets, &FindBottomBar()->skipByDiamondFreeButton->GetTransform());
}

Pattern SkipForFree(MergeGuideType id, const char* term) {
    // MakeSkipFree runs on entering, before the player can press. All steps that teach skipping
    // are built here, so a change reaches 31_1, 31_2 and 40_3.
    return Press(id, {term}, PointAtFreeSkip)
        .WithArrow()
        .Shaded(Shade::Focused)
        .Entering(MakeSkipFree)
        .EndingOnClick();
}

// The chest stays lit, and the light leads on to the bar.
Pattern LeadFromChest(Pattern row) {
    row.secondFocus = row.secondFocus.Plain();
    return row.Gliding();
}

bool HasCardAndGenerator(GuideTargets& targets) {
    // Without a usable card no generator is looked for, and the step is refused. With both, the
    // drag leads from the card's square to that of the generator.
    const PropLogic* card = FindUsable(MoreTaps);
    Transform* generator =
        card ? SquareOf(GameManager::Merge->GetHighestLevelGenerator()) : nullptr;
    return generator && PointAt(targets, SquareOf(card), nullptr, generator);
}

bool PointAtOfferedProp(GuideTargets& targets) {
    // PointAtProp refuses a missing prop, so the tip is placed for an existing one.
    if (!PointAtProp(targets, targets.prop.Get())) return false;
    KeepTipAway(targets, targets.prop.Get());
    return true;
}

bool IsBubbleDue(GuideTargets& targets) {
    // The order counts while it is open and after it is finished, so a bubble that comes late is
    // still explained. Before the order has come, the step is refused.
    return (IsOrderOpen(BubbleOrder) ||
            GameManager::MergeTask->GetFinishedMergeTaskIds().contains(BubbleOrder)) &&
           PointAtOfferedProp(targets);
}

bool IsLocked(GuideTargets& targets) {
    if (!targets.prop) return false;
    // Leaves a mark even when the step is then refused. A chest that is not locked settles 40_1
    // for good, as there is nothing to teach. A locked one marks EverTriggered instead; if another
    // chest is being unlocked just then, 40_1 stays open for a later chance.
    MarkFinished(targets.prop->isLocked ? MergeGuide_40_1_EverTriggered : MergeGuide_40_1);
    // A lock can only be opened when no other one is.
    return targets.prop->isLocked && FindBoard() && !FindBoard()->propsManager->curUnlockingProp &&
           PointAtOfferedProp(targets);
}

// ---- Gifts

void GiveHourglass(const GuideTargets&) {
    FirebaseExtension::RecordPropGet("Guide", MergeItemData::FromSinglePropID(Hourglass));
    // Added before the event is fired, so that listeners already find the hourglass among the
    // waiting props. 37_1 then looks for it there.
    GameManager::PlayerData->AddAdditionalPropIdFirst(Hourglass);
    GameManager::Event->Fire(AdditionalPropAddEventArgs{});
}

bool HasHourglass(GuideTargets& targets) {
    // 37_2 follows 37_1 without a caller to name the prop, so it is looked up here. While the
    // hourglass is not usable, the step is refused.
    targets.prop = FindUsable(Hourglass);
    return PointAtOfferedProp(targets);
}

// The potion is the player's from here on; the step points at it once it has landed.
void GivePotion(MergeGuide& guide, GuideTargets&) {
    MergeModel& model = MergeModel::Instance();
    // Given at once and not when the flight ends, so a broken-off animation does not cost the
    // player the potion.
    GameManager::PlayerData->AddExtraAdditionalPropID(Potion);
    model.SetGuide_50_2ForcePutRestorationPotionOnTop(true);
    MergeTopBar& bar = *FindBoard()->gameTopBar;
    // The flight starts from the callback of the scrolling, when the place it flies to is in view.
    bar.ScrollToLeftMost(Always([](bool) {
        RewardManager::Instance().SimpleFlyMergePropToAdditionalPropUnit(Potion, {}, "Guide_50_2");
    }));
    // The row waits with UntilPresented, so this callback has to lead to Present or finish the
    // step. With no unit to point at it finishes; otherwise the step would wait forever. The
    // target is set before Present, which shows the step around it.
    guide.After(1.5f, On(&bar, [&guide, &bar] {
                    const AdditionalPropUnit* unit = bar.GetAdditionalPropUnit();
                    if (!unit) return guide.FinishRecentGuide();
                    guide.GetTargets().at = &unit->button->GetTransform();
                    guide.Present();
                    // With a free square the player takes the potion out as usual. On a full board
                    // it has nowhere to go, so input over the whole screen ends the step instead.
                    if (GameManager::Merge->GetEmptySquareNum() > 0) return;
                    guide.Layer().ShowFullScreenInputBreaker(
                        On(guide.Step(), [&guide] { guide.FinishRecentGuide(); }));
                }));
}

// A prop that has just come out of the reward area.
Pattern ExplainLanded(MergeGuideType id, const char* term) {
    // Has no `needs`: what has landed must come as a target with the offer.
    return Explain(id, term, 620)
        .After(0.4f)
        .Shaded(Shade::Focused)
        .Entering([](MergeGuide&, GuideTargets&) {
            if (FindBoard()) FindBoard()->gameTopBar->ExternalHideAdditionalPropUnitIfPossible();
        });
}

bool IsListNew(GuideTargets&) {
    // Asking also settles the matter for players beyond the limit: level 15 still gets the tip,
    // level 16 marks it as finished and is refused.
    if (GameManager::PlayerData->GetAnimLevel() > LastLevelWithListTip)
        MarkFinished(MergeGuide_46_0);
    return !IsFinished(MergeGuide_46_0);
}

// Locks the list while the step talks about it, as closing it would take away the target. The
// unlock is tied to the end of the step, whichever way it ends; without it the list would stay
// locked.
void KeepListOpen(MergeGuide& guide, GuideTargets& targets) {
    auto* list = targets.at->GetObject().FindAbove<AdditionalPropDetailArea>();
    if (!list) return;
    list->lockOperation = true;
    guide.Step().AtEnd(On(list, [list] { list->lockOperation = false; }));
}

// Some rows settle others. 49_0 stores 50_1 and 50_2, so after it neither the second explanation
// nor the potion is due. 40_2 and 40_3 both store 40_1, so the chest lesson counts as learnt from
// the first press in the bar. 31_1 and 31_2 are separate steps that share one text.
const GuideStep Steps[] = {
    PressEnergyCounter(),
    Press(MergeGuide_30_1, {"Guide.MergeGuide_30_1", 620})
        .After(0.4f)
        .Shaded(Shade::FadesIn)
        .EndingOnClick()
        .Storing(MergeGuide_30_0),
    SkipForFree(MergeGuide_31_1, "Guide.MergeGuide_31_1"),
    SkipForFree(MergeGuide_31_2, "Guide.MergeGuide_31_1"),
    DragTo(MergeGuide_32_1, {"Guide.MergeGuide_32_1", 560}, HasCardAndGenerator),

    TapSquare(MergeGuide_36_1, {"Guide.MergeGuide_36_1"}, IsBubbleDue),
    Press(MergeGuide_36_2, {"Guide.MergeGuide_36_2"}, PointAtOfferedButton).WithArrow(),

    TapSquare(MergeGuide_40_1, {"Guide.MergeGuide_40_1"}, IsLocked).StoredLater(),
    LeadFromChest(Press(MergeGuide_40_2, {"Guide.MergeGuide_40_2"}, PointAtOfferedButton))
        .WithArrow()
        .EndingOnClick()
        .Storing(MergeGuide_40_1)
        .Then(MergeGuide_40_3),
    LeadFromChest(SkipForFree(MergeGuide_40_3, "Guide.MergeGuide_40_3"))
        .Shaded(Shade::Unfocused)
        .Storing(MergeGuide_40_1),

    DoneAtOnce(MergeGuide_37_0,
               [](GuideTargets&) {
                   // A lower bound rather than an exact match: a player who is already at wave 6
                   // when this is asked still gets the hourglass.
                   return GameManager::PlayerData->GetOrderSingleWaveRewardIndex() >= HourglassWave;
               })
        .Finishing(GiveHourglass),
    TakeWaitingProp<Hourglass>(MergeGuide_37_1, "Guide.MergeGuide_37_1")
        .Then(MergeGuide_37_2, {GlobalMaskReason::Guide_37_1, 0.8f}),
    Explain(MergeGuide_37_2, "Guide.MergeGuide_37_2", 280, HasHourglass),

    ExplainLanded(MergeGuide_45_0, "Guide.MergeGuide_45_0"),
    Explain(MergeGuide_46_0, "Guide.MergeGuide_46_0", -100, IsListNew)
        .After(0.2f)
        .Shaded(Shade::Focused)
        .Entering(KeepListOpen),
    ExplainLanded(MergeGuide_47_0, "Guide.MergeGuide_47_0"),
    ExplainLanded(MergeGuide_49_0, "Guide.MergeGuide_49_0")
        .Storing(MergeGuide_50_1)
        .Storing(MergeGuide_50_2),
    Explain(MergeGuide_50_1, "Guide.MergeGuide_50_1", 600, PointAtOfferedProp)
        .Then(MergeGuide_50_2),
    Press(MergeGuide_50_2, {"Guide.MergeGuide_50_2", 200}, IsOnBoard)
        .After(GuideStep::UntilPresented)
        .Entering(GivePotion),
    PressInfo(MergeGuide_56_0, "daily_supply_guide",
              [](GuideTargets& targets) { return PointAtInfoButton(targets, DailySupply); }),
};
}  // namespace

void MainSteps::AddTools() {
    GuideSteps::Add(Steps);
}
