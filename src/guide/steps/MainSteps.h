// The rows of the main tutorial, by chapter, and what they have in common.
#pragma once

#include "guide/MergeGuide.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/Square.h"
#include "merge/board/model/MergeModel.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropsManager.h"
#include "merge/props/TaughtProps.h"
#include "merge/ui/board/MergeMainBoard.h"
#include "merge/ui/bottombar/MergeBottomBar.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "ui/buttons/DelayButton.h"

class MergeTaskUnit;
struct PropChangeEventArgs;

namespace MainSteps {
void AddFirstMerges();    // from the map to the first generator
void AddOrders();         // orders, decorations and levels
void AddNewGenerators();  // the second chain, animals and cooking
void AddTools();          // energy, bubbles, chests, and props that need a word
void AddStorage();
void AddStoryCoins();
void AddLaterFeatures();  // task pass, shop, story review and boosts

// Begins and ends the steps that wait for a prop to be made.
void OnPropChange(const PropChangeEventArgs& event);
// A step whose moment came while another one ran begins once the board is at rest.
void OfferMissedSteps();

// ---- For the rows

using namespace TaughtProps;
inline constexpr int Flatbread = 101581, Hourglass = 102258;

// Players of the order experiment take a shorter way through the first steps.
bool HasOtherOrders();
bool IsFinished(MergeGuideType step);
void MarkFinished(MergeGuideType step);
bool IsOrderOpen(int orderId);
bool IsPopupShown();  // or a reward panel

// None unless it is the screen in front, or is just coming in; a popup may lie above.
MergeMainBoard* FindBoard();
MergeBottomBar* FindBottomBar();
// With 0 the leftmost one.
MergeTaskUnit* FindCard(int orderId = 0);
Transform* FindCardArea(int orderId = 0);
Transform* SquareOf(const PropLogic* prop);
PropLogic* FindUsable(int propId);

// For `needs`. Each replaces the targets, and is false when the board or the target is missing.
bool PointAt(GuideTargets& targets, Transform* at, Transform* area = nullptr,
             Transform* other = nullptr);
bool IsOnBoard(GuideTargets& targets);  // for steps without a target yet
bool PointAtProp(GuideTargets& targets, PropLogic* prop);
bool PointAtPair(GuideTargets& targets, int propId);
// Only one that a tap would make produce.
bool PointAtGenerator(GuideTargets& targets, int propId, bool costsEnergy = true);
// The reward area, while this prop waits there.
bool PointAtWaitingProp(GuideTargets& targets, int propId);
// The info button, for a prop that lies on the board.
bool PointAtInfoButton(GuideTargets& targets, int propId);
// Puts the tip into the other half of the screen than the prop.
void KeepTipAway(GuideTargets& targets, const PropLogic* prop);

// For `onEnter`.
void ShowWaitingPropFirst(MergeGuide& guide, int propId);
void ScrollToCard(MergeGuide& guide, GuideTargets& targets);  // that of `area`
void MakeSkipFree(MergeGuide& guide, GuideTargets& targets);
// The button `at`, which the row lifts, takes all taps in the input hole: none reaches the board or
// the buttons beside it.
void WidenButton(MergeGuide& guide, GuideTargets& targets);

// Rows that recur, and what may be special about one.
struct Pattern : GuideStep {
    Pattern Then(MergeGuideType step, Guide::Bridge over = {}) const;
    Pattern Storing(MergeGuideType earlier) const;
    Pattern StoredLater() const;
    Pattern Shaded(Guide::Shade to) const;
    Pattern Gliding() const;  // what the step before has lit stays lit, or leads there
    Pattern Entering(void (*hook)(MergeGuide&, GuideTargets&)) const;
    Pattern Finishing(void (*hook)(const GuideTargets&)) const;
    Pattern EndingOnClick() const;
    // For buttons so low that a finger would leave the screen.
    Pattern WithArrow(Guide::Finger arrow = Guide::Finger::Arrow) const;
    Pattern WithoutFinger() const;  // the light around the button says enough
    Pattern After(float seconds) const;
};
using Needs = bool (*)(GuideTargets&);
// A finger on a button, which ends the step by a call. Without a term the screen stays clear.
Pattern Press(MergeGuideType id, Guide::Tip tip = {}, Needs needs = nullptr);
// The same for the confirm button of a new generator's popup: it comes only once.
Pattern Confirm(MergeGuideType id);
// A finger on a square; `area` is lit as well.
Pattern TapSquare(MergeGuideType id, Guide::Tip tip, Needs needs,
                  Guide::Finger finger = Guide::Finger::Tap);
Pattern DragTo(MergeGuideType id, Guide::Tip tip, Needs needs);  // from `at` to `other`
Pattern MergePair(MergeGuideType id, const char* term, Needs needs);
// Words about `at`, until a tap anywhere.
Pattern Explain(MergeGuideType id, const char* term, float height = 280, Needs needs = nullptr);
// Shows nothing, and is done as soon as its needs are met.
Pattern DoneAtOnce(MergeGuideType id, Needs needs = nullptr);
// Selects the prop, and asks for its info button.
Pattern PressInfo(MergeGuideType id, const char* term, Needs needs);

// `FindItsUse`: what the prop is for, which is lit as well.
template <int PropId, Transform* (*FindItsUse)() = nullptr>
Pattern TakeWaitingProp(MergeGuideType id, const char* term) {
    const Needs isWaiting = [](GuideTargets& targets) {
        if (!PointAtWaitingProp(targets, PropId)) return false;
        if constexpr (FindItsUse != nullptr) targets.other = FindItsUse();
        return true;
    };
    Pattern row = Press(id, {term}, isWaiting);
    row.secondFocus = Guide::Over(Guide::Other).Plain();
    return row.Entering(
        [](MergeGuide& guide, GuideTargets&) { ShowWaitingPropFirst(guide, PropId); });
}
}  // namespace MainSteps
