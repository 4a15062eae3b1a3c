// A tutorial step as a row: what it needs, what it shows, how it ends and what follows. A feature
// keeps its rows in its own folder and hands them in from its feature file:
//
//   using namespace Guide;
//   using enum MergeGuideType;
//   const GuideStep Steps[] = {
//       {.id = FarmActivity_A1_G1_S1,                              read, and tap anywhere
//        .needs = [](GuideTargets&) { return IsFarmBoardLive(); },
//        .tip = TapToContinue("Guide.Farm.A1_G1_S1", 600),
//        .focus = Over(Area).Radius(44),
//        .shade = Shade::Focused,
//        .ends = Ends::OnTapAnywhere,
//        .next = FarmActivity_A1_G1_S2},                           gets the same targets
//       {.id = FarmActivity_A1_G1_S2,                              press a button
//        .tip = {"Guide.Farm.A1_G1_S2", -100},
//        .focus = Around(At, 100, 100),
//        .input = Around(At, 100, 100),
//        .finger = Finger::Tap,
//        .ends = Ends::OnClick},
//       MergeStep(ActivityGuide_A1_G1_S4, "Activity.Guide.5",      drag two props together
//                 [](GuideTargets& targets) { return FindPair(targets, BasePropId()); }),
//   };
//   void AddFarm(Feature& farm) { GuideSteps::Add(Steps); ... }
//
// Screens offer and end steps through TutorialFront, which does nothing while the feature Guide
// sleeps:
//
//   TutorialFront::Get().CheckAndShow(FarmActivity_A1_G1_S1,
//                                     {.at = button, .area = statue, .owner = &Showing()});
//
// No step can lock the game: one whose target is missing does not begin, one whose target or owner
// goes away is left without being stored, and the layer steps aside while a popup covers the target.
#pragma once

#include <array>
#include <span>

#include "player/fronts/TutorialFront.h"
#include "ui/GlobalMaskReason.h"

class MergeGuide;

namespace Guide {
// A member of GuideTargets.
enum Spot { Nowhere, At, Area, AreaEnd, Other };

struct Tip {
    const char* term = "";  // empty: no tip
    float height = 280;     // above the screen's middle
    bool isClickToContinue = false;
};
constexpr Tip TapToContinue(const char* term, float height = 280) {
    return {term, height, true};
}

// A hole of the mask, which follows its target. Focus holes shrink in unless they are Plain.
struct Hole {
    enum class Entrance { Shrinks, None, Glides };
    Spot on = Nowhere;
    Vector2 half;  // in the target's own units; with `isRect` the padding around its rectangle
    bool isRect = false;
    Entrance entrance = Entrance::Shrinks;
    float radius = 20;
    float edge = 0;  // softness; 0: the mask's usual one
    Spot alsoOn = Nowhere;

    constexpr Hole Plain() const { return With(&Hole::entrance, Entrance::None); }
    constexpr Hole Gliding() const { return With(&Hole::entrance, Entrance::Glides); }
    constexpr Hole Radius(float to) const { return With(&Hole::radius, to); }
    constexpr Hole Edge(float to) const { return With(&Hole::edge, to); }
    constexpr Hole And(Spot second) const { return With(&Hole::alsoOn, second); }  // spans both

private:
    template <class T>
    constexpr Hole With(T Hole::*member, T value) const {
        Hole changed = *this;
        changed.*member = value;
        return changed;
    }
};
constexpr Hole Around(Spot on, float halfWidth, float halfHeight) {
    return {.on = on, .half = {halfWidth, halfHeight}};
}
// The target's own rectangle.
constexpr Hole Over(Spot on, float paddingX = 0, float paddingY = 0) {
    return {.on = on, .half = {paddingX, paddingY}, .isRect = true};
}
constexpr Hole SquareFocus(Spot on) {
    return Around(on, 70, 70).Edge(5);
}
constexpr Hole SquareInput(Spot on) {
    return Around(on, 66, 66);
}

// All point at `at`; a drag goes from there to `other`.
// ArrowFromTip leads there from the speech.
enum class Finger {
    None,
    Tap,
    TapFromAbove,
    DoubleTap,
    Drag,
    Arrow,
    ArrowFromTip,
    ArrowFromUpperLeft
};
enum class Shade { Clear, Unfocused, Focused, FadesIn };
// What waits until the tip stands.
enum class Waits {
    Nothing,
    Finger,
    Input,      // the input holes, the lifted object, the finger and the tap anywhere
    Everything  // the focus and the shade too
};
enum class Ends {
    ByCall,  // TutorialFront::Finish
    OnTapAnywhere,
    OnClick  // of the button on `at`, after the button's own action
};
enum class Stored {
    AtFinish,
    WhenShown,
    Never  // a later step stores it, or the feature keeps a flag of its own
};

// Blocks touches between a step and its `next`.
struct Bridge {
    GlobalMaskReason reason = GlobalMaskReason::None;
    // Then `next` is checked. With 0 a screen offers it, and the bridge falls then, or after 3 s.
    float seconds = 0;
    bool isSkippable = false;  // there is none when `next` can begin at once
};
}  // namespace Guide

struct GuideStep {
    MergeGuideType id = MergeGuideType::None;
    // Asked when no step runs and this one is unfinished; may fill in targets.
    bool (*needs)(GuideTargets&) = nullptr;

    // Runs when the step is entered. MergeGuide::Step() owns what it begins.
    void (*onEnter)(MergeGuide&, GuideTargets&) = nullptr;
    // Seconds of a blocked, clear screen before anything shows. With UntilPresented, `onEnter`
    // calls MergeGuide::Present itself: after a scroll, say.
    static constexpr float UntilPresented = -1;
    float delay = 0;

    Guide::Tip tip;
    Guide::Hole focus, secondFocus;  // left out when their target is missing
    Guide::Hole input, secondInput;
    Guide::Spot lift = Guide::Nowhere;  // drawn above the mask, and takes touches
    Guide::Finger finger = Guide::Finger::None;
    Guide::Shade shade = Guide::Shade::Unfocused;
    Guide::Waits waits = Guide::Waits::Finger;
    Guide::Ends ends = Guide::Ends::ByCall;

    Guide::Stored stored = Guide::Stored::AtFinish;
    std::array<MergeGuideType, 2> alsoStores{};  // at its finish
    void (*onFinish)(const GuideTargets&) = nullptr;
    bool fadesOut = false;  // the mask does, unless another step follows at once
    // Checked after the finish with the same targets, or those that its own `needs` finds.
    MergeGuideType next = MergeGuideType::None;
    Guide::Bridge bridge;
};

namespace Guide {
// Puts the squares of two usable props of the live board into `at` and `other`, in the direction
// of the drag. False when there is no such pair.
bool FindPair(GuideTargets& targets, int propId);
// For `onEnter` of a step that asks for one tap on `prop`: a first tap would only select it.
void SelectProp(MergeGuide&, GuideTargets& targets);
// Of two props that merge, whether the first is the one to drag.
bool IsDraggedFirst(const PropLogic& first, const PropLogic& second);
// A step that asks for the merge of the pair that `needs` finds. It ends by a call.
GuideStep MergeStep(MergeGuideType id, const char* term, bool (*needs)(GuideTargets&),
                    MergeGuideType next = MergeGuideType::None, Shade shade = Shade::Unfocused);
}  // namespace Guide

namespace GuideSteps {
// The rows must outlive the game. Adding them again changes nothing.
void Add(std::span<const GuideStep> rows);
const GuideStep* Find(MergeGuideType id);
std::vector<const GuideStep*> All();
}  // namespace GuideSteps
