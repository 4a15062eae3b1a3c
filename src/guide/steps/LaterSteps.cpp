// Features that come later: the task pass, the shop, the story review, and the board's boosts.
#include "guide/steps/MainSteps.h"

#include "engine/frame/Input.h"
#include "framework/steps/TaskComponent.h"
#include "guide/GuideStep.h"
#include "guide/MergeGuide.h"
#include "map/top/MapTopResourceLayoutController.h"
#include "merge/board/Square.h"
#include "merge/props/PropLogic.h"
#include "merge/ui/bottombar/MergeBottomBar.h"
#include "player/MergeGuideType.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/MultiEnergyFront.h"
#include "player/fronts/TutorialFront.h"
#include "ui/GameUIComponent.h"

using namespace Guide;
using namespace MainSteps;
using enum MergeGuideType;

namespace {
// ---- The task pass

bool HasPassEntrance(GuideTargets& targets) {
    // The board is tested first because the top bar is reached through it. A popup or the global
    // mask would lie over the entrance, so either one holds the step back.
    return FindBoard() && !IsPopupShown() && !GameManager::UI->GlobalMaskPanelIsShown() &&
           PointAt(targets, FindBoard()->gameTopBar->GetTaskPassEntrancePropUnitTrans());
}

// Its closing ends the step.
void AnnouncePass(MergeGuide& guide, GuideTargets&) {
    // Nothing here calls Present although the row's delay is UntilPresented, so the step shows no
    // light or tip of its own. It ends either through the popup's closing or by being given up.
    // The callbacks are bound to the step.
    const Action<> giveUp = On(guide.Step(), [&guide] { guide.GiveUp(MergeGuide_33_0); });
    const auto shown = [&guide](UIForm& popup) {
        popup.onHideCompleteAction.Append(
            On(guide.Step(), [&guide] { guide.FinishRecentGuide(); }));
    };
    GameManager::UI->ShowUIFormWithGlobalMask("TaskPassOpenEndMenuV2", On(guide.Step(), shown),
                                              giveUp, true);
}

// IsOnBoard sets only the owner, so the step starts without a target and stays unseen until the
// scroll arrives and calls Present.
void ScrollToPass(MergeGuide& guide, GuideTargets&) {
    const auto arrived = [&guide](Transform* entrance, bool isInterrupted) {
        // Without an entrance, or after an interrupted scroll, there is nothing to point at, so
        // both steps are let go. Neither is stored by its own row; MergeGuide_33_2 stores the two
        // together once the lesson gets that far.
        if (!entrance || isInterrupted) {
            guide.GiveUp(MergeGuide_33_0);
            return guide.Leave(MergeGuide_33_1);
        }
        // Must come before Present, so that the step is shown with its target in place.
        guide.GetTargets().at = entrance;
        guide.Present();
    };
    FindBoard()->gameTopBar->FocusTaskPassForGuide(
        [] { return TutorialFront::Get().IsIn(MergeGuide_33_1); }, On(guide.Step(), arrived));
}

// ---- Boosts. Their features put the buttons on the board's screen.

bool PointAtNode(GuideTargets& targets, const char* name) {
    // A node that is missing or switched off means that the feature does not offer its button now,
    // and the step waits.
    SceneObject* node = FindBoard() ? FindBoard()->GetObject().FindNamed(name) : nullptr;
    return node && node->IsActiveSelf() && PointAt(targets, &node->GetTransform());
}

// While the multiplier is lent anyway, its lesson waits.
template <int Multiplier>
bool HasMultiplier(GuideTargets& targets) {
    // With 4 unlocked and 2 lent, HasMultiplier<2> fails because 2 is not below 2, while
    // HasMultiplier<4> passes because 4 is unlocked and 2 is below 4.
    const MultiEnergyFront& boost = MultiEnergyFront::Get();
    return boost.GetHighestUnlockedMultiplier() >= Multiplier &&
           boost.GetLentMultiplier() < Multiplier && PointAtNode(targets, "multiEnergyButton");
}

// A player who already has 4 when the first lesson starts gets one lesson instead of two.
// ExplainMultiplier hands the menu the highest unlocked multiplier, so it is told about 4 there.
void SkipHigherMultiplier(MergeGuide&, GuideTargets&) {
    if (MultiEnergyFront::Get().GetHighestUnlockedMultiplier() >= 4) MarkFinished(MergeGuide_43_0);
}

// The delay equals the 0.5 seconds of the bridge in the row of MergeGuide_42_0, so change both
// together. The multiplier is read when the menu opens, not when the step ends.
void ExplainMultiplier(const GuideTargets&) {
    GameManager::Task->AddDelayTriggerTask(0.5f, [] {
        GameManager::UI->ShowUIFormWithGlobalMask(
            "MultiEnergyTutorialMenu", {}, {},
            MultiEnergyFront::Get().GetHighestUnlockedMultiplier());
    });
}

// Takes the first frozen prop in the order of the squares. An empty square gives no prop and is
// passed over. KeepTipAway comes after PointAtProp, which would reset the tip's height.
bool HasFrozenProp(GuideTargets& targets) {
    if (!FindBoard()) return false;
    for (const Square* square : GameManager::Merge->GetSquares().All()) {
        PropLogic* prop = square->GetFilledProp();
        if (!prop || !prop->IsFrozenProp() || !PointAtProp(targets, prop)) continue;
        KeepTipAway(targets, prop);
        return true;
    }
    return false;
}

// The bar's background becomes the area, so the light takes in the whole bar while the button
// stays the target.
bool PointAtInfo(GuideTargets& targets) {
    const MergeBottomBar* bar = FindBottomBar();
    return bar && PointAt(targets, &bar->infoButton->GetTransform(), bar->bgTransRef.Get());
}

// The bar also holds the button that breaks the ice, so only the info button's surroundings hear.
Pattern PressFrozenInfo() {
    Pattern row = Press(MergeGuide_53_1, {"Guide.MergeGuide_53_1", 0}, PointAtInfo);
    row.focus = row.focus.Plain();
    // WidenButton reads this same hole to size the button's reach, so the opening in the mask and
    // the touchable surface stay equal: 60 more on the left and right, 45 more above and below.
    row.input = Over(At, 60, 45);
    row.lift = At;
    row.finger = Finger::TapFromAbove;  // the words stand below the button
    return row.Shaded(Shade::Focused).Entering(WidenButton).EndingOnClick();
}

// Some rows, such as MergeGuide_35_2, have a check that leaves targets alone or no check at all,
// so whoever starts these steps has to supply the target. MergeGuide_33_0 and MergeGuide_33_1 are
// stored by MergeGuide_33_2; moving those Storing calls changes how far a player must get before
// the lesson counts.
const GuideStep Steps[] = {
    {.id = MergeGuide_33_0,
     .needs = HasPassEntrance,
     .onEnter = AnnouncePass,
     .delay = GuideStep::UntilPresented,
     .stored = Stored::Never,
     .next = MergeGuide_33_1},
    Press(MergeGuide_33_1, {}, IsOnBoard)
        .Shaded(Shade::Unfocused)
        .After(GuideStep::UntilPresented)
        .Entering(ScrollToPass)
        .StoredLater(),
    Explain(MergeGuide_33_2, "Guide.MergeGuide_33_3", -400)
        .After(0.5f)
        .Shaded(Shade::FadesIn)
        .Storing(MergeGuide_33_0)
        .Storing(MergeGuide_33_1),
    Explain(MergeGuide_33_4, "Guide.MergeGuide_33_2", 600).Shaded(Shade::Focused),
    Press(MergeGuide_33_5, {"Guide.MergeGuide_33_4", -480}).Shaded(Shade::Focused).EndingOnClick(),

    // The shop takes its gift for the player, wherever the tap falls.
    {.id = MergeGuide_35_2,
     .needs = [](GuideTargets&) { return GameManager::PlayerData->ShowShopEntrance(); },
     .tip = {"Guide.MergeGuide_35_2", -380},
     .focus = Over(Area, 6, 6).Radius(44),
     .finger = Finger::Tap,
     .ends = Ends::OnTapAnywhere},

    Press(MergeGuide_StoryReview_41_0, {"Guide.MergeGuide_41_0", 0},
          [](GuideTargets&) { return GameManager::PlayerData->GetDecorationAreaID() >= 2; }),
    Explain(MergeGuide_StoryReview_41_1, "Guide.MergeGuide_41_1", 0)
        .Storing(MergeGuide_StoryReview_41_0)
        .Then(MergeGuide_StoryReview_41_2),
    Press(MergeGuide_StoryReview_41_2)
        .WithArrow(Finger::ArrowFromUpperLeft)
        .Shaded(Shade::Unfocused)
        .Gliding(),
    {.id = MergeGuide_StoryReview_41_3,
     .tip = TapToContinue("Guide.MergeGuide_41_3", -760),
     .waits = Waits::Input,
     .ends = Ends::OnTapAnywhere},

    Press(MergeGuide_42_0, {"UI.MultiEnergy.Guide.2", 0}, HasMultiplier<2>)
        .WithoutFinger()
        .Shaded(Shade::Focused)
        .Entering(SkipHigherMultiplier)
        .Finishing(ExplainMultiplier)
        .Then(None, {GlobalMaskReason::Guide_42_1, 0.5f}),
    Press(MergeGuide_43_0, {"UI.MultiEnergy.Guide.4", 0}, HasMultiplier<4>)
        .WithoutFinger()
        .Shaded(Shade::Focused),
    Press(MergeGuide_51_0, {"Guide.MergeGuide_51_0", 0},
          [](GuideTargets& targets) { return PointAtNode(targets, "feverModeEntrance"); })
        .Shaded(Shade::Focused),
    Confirm(MergeGuide_51_1),
    TapSquare(MergeGuide_53_0, {"Guide.MergeGuide_53_0"}, HasFrozenProp)
        .Shaded(Shade::Focused)
        .Then(MergeGuide_53_1),
    PressFrozenInfo(),
};
}  // namespace

// The table has static storage, so its rows stay valid for the whole run.
void MainSteps::AddLaterFeatures() {
    GuideSteps::Add(Steps);
}
