/*
 * Gives the step tables their shared vocabulary: questions about the game's state, functions that
 * fill in a step's targets, hooks that prepare the screen, and patterns that build the rows. A
 * check first goes through FindBoard, then PointAt fills the targets anew, and only then may
 * extras such as the tip's height, the prop or another area be added. Hooks run on entering a step
 * and register their undoing at its end. A pattern starts as a complete row, and each chained call
 * returns a changed copy.
 */
#include "guide/steps/MainSteps.h"

#include "engine/base/Lists.h"
#include "engine/draw/Image.h"
#include "engine/frame/Input.h"
#include "engine/scene/Collider.h"
#include "engine/scene/SceneObject.h"
#include "guide/GuideStep.h"
#include "map/top/MapTopResourceLayoutController.h"
#include "merge/board/MergeComponentType.h"
#include "merge/orders/MergeTaskComponent.h"
#include "merge/orders/cards/MergeTaskUnit.h"
#include "merge/orders/units/AdditionalPropUnit.h"
#include "merge/orders/units/MergeBarUnitLogic.h"
#include "merge/props/PropLogic.h"
#include "merge/ui/board/MergeMainBoard.h"
#include "merge/ui/bottombar/MergeBottomBar.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "player/MergeGuideType.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/TutorialFront.h"
#include "services/experiments/ABTestManager.h"
#include "ui/GameUIComponent.h"
#include "ui/forms/UIFormType.h"
#include "ui/forms/UIGroup.h"
#include "ui/fronts/RewardFront.h"

#include <algorithm>

using namespace Guide;

namespace {
// Heights count from the middle of the screen, so TipBelow lies in the lower half. Rows count from
// the top: those under FirstLowerRow are the upper ones, and RowsUnderUsualTip covers rows 0 and
// 1.
constexpr float TipBelow = -400, TipAbove = 300, TipOverOrders = 560;
constexpr int FirstLowerRow = 4, RowsUnderUsualTip = 2;

// The row is taken by value, so a chain never alters the pattern it started from. The value must
// have exactly the member's type, because both deduce T.
template <class T>
MainSteps::Pattern With(MainSteps::Pattern row, T GuideStep::*member, T value) {
    row.*member = value;
    return row;
}

// The order bar also scrolls by itself, so it is asked again while the target is out of sight.
void KeepInSight(MergeGuide& guide, const Action<>& scroll) {
    // The margin makes a target near the screen's edge count as out of sight. The next look is
    // scheduled whether or not a scroll was needed, so the watch goes on after the target has come
    // into view.
    constexpr float Margin = 60, Interval = 0.7f;
    const Transform* target = guide.GetTargets().at.Get();
    if (MainSteps::FindBoard() && target && !IsOnScreen(*target, Margin)) scroll();
    guide.After(Interval, Always([&guide, scroll] { KeepInSight(guide, scroll); }));
}
}  // namespace

// ---- The game's state

bool MainSteps::HasOtherOrders() {
    return ABTestManager::UseMergeTaskOverrider();
}

bool MainSteps::IsFinished(MergeGuideType step) {
    return TutorialFront::Get().IsFinished(step);
}

void MainSteps::MarkFinished(MergeGuideType step) {
    TutorialFront::Get().MarkFinished(step);
}

bool MainSteps::IsOrderOpen(int orderId) {
    return Contains(GameManager::MergeTask->GetCurrentMergeTaskIds(), orderId);
}

// Popups, forms above the centre and the reward panel are separate layers; one of them is enough.
bool MainSteps::IsPopupShown() {
    return UIGroup::ShownForm(UIFormType::PopupUI) ||
           UIGroup::ShownForm(UIFormType::CenterAboveUI) || RewardFront::Get().IsPanelShown();
}

// The board counts only if it exists, is the live component and is the top form of the centre. A
// board covered by another centre form is reported as null, which makes nearly every check here
// fail until it is on top again.
MergeMainBoard* MainSteps::FindBoard() {
    auto* board = GameManager::UI->GetUIForm<MergeMainBoard>();
    const UIForm* top = UIGroup::TopForm(UIFormType::CenterUI);
    const bool isLive = GameManager::Merge->RecentType == MergeComponentType::MainBoard_1;
    return board && isLive && top == board ? board : nullptr;
}

MergeBottomBar* MainSteps::FindBottomBar() {
    return FindBoard() ? FindBoard()->gameBottomBar.Get() : nullptr;
}

// Order 0 asks for the first card. A unit can be in the bar without an instance of its view, and
// then there is no card to point at.
MergeTaskUnit* MainSteps::FindCard(int orderId) {
    if (!FindBoard()) return nullptr;
    const MergeTopBar& bar = *FindBoard()->gameTopBar;
    const MergeBarUnitLogic* unit =
        orderId == 0 ? bar.FindFirstTaskUnit() : bar.FindTaskUnit(orderId);
    return unit && unit->GetInstance() ? unit->As<MergeTaskUnit>() : nullptr;
}

Transform* MainSteps::FindCardArea(int orderId) {
    const MergeTaskUnit* card = FindCard(orderId);
    return card ? card->normalBgRectTransForGuide.Get() : nullptr;
}

// Accepts null, so a search result can be passed straight in and a missing prop ends as a missing
// target.
Transform* MainSteps::SquareOf(const PropLogic* prop) {
    return prop && prop->GetSquare() ? &prop->GetSquare()->GetTransform() : nullptr;
}

PropLogic* MainSteps::FindUsable(int propId) {
    return FindBoard() ? GameManager::Merge->GetPropOnChessboard(propId, true) : nullptr;
}

// ---- Targets

bool MainSteps::PointAt(GuideTargets& targets, Transform* at, Transform* area, Transform* other) {
    // Targets are replaced as a whole, so a tip height, prop or area set earlier is lost, and
    // callers add theirs afterwards. On failure nothing is written. The owner is what the board is
    // showing.
    MergeMainBoard* board = FindBoard();
    if (!board || !at) return false;
    targets = {.at = at, .area = area, .other = other, .owner = &board->Showing()};
    return true;
}

// For steps whose target is found later: only the owner is set, and at stays empty.
bool MainSteps::IsOnBoard(GuideTargets& targets) {
    if (FindBoard()) targets = {.owner = &FindBoard()->Showing()};
    return FindBoard() != nullptr;
}

bool MainSteps::PointAtProp(GuideTargets& targets, PropLogic* prop) {
    if (!PointAt(targets, SquareOf(prop))) return false;
    targets.prop = prop;
    return true;
}

// The pair is sought in a local, so a failed search leaves the caller's targets as they were.
bool MainSteps::PointAtPair(GuideTargets& targets, int propId) {
    GuideTargets pair;
    if (!FindBoard() || !FindPair(pair, propId)) return false;
    PointAt(targets, pair.at.Get(), nullptr, pair.other.Get());
    // The usual tip would cover rows 0 and 1, so it moves up to 560 if either square lies there. A
    // pair in rows 1 and 5 moves it, one in rows 2 and 5 does not.
    for (const auto& square : {pair.at, pair.other})
        if (square->GetObject().Find<Square>()->row < RowsUnderUsualTip)
            targets.tipHeight = TipOverOrders;
    return true;
}

// A generator is shown only when a tap would work: it can generate, a square is empty and, if it
// costs energy, some is left.
bool MainSteps::PointAtGenerator(GuideTargets& targets, int propId, bool costsEnergy) {
    PropLogic* generator = FindUsable(propId);
    return generator && generator->CanGenerate() && GameManager::Merge->GetEmptySquareNum() > 0 &&
           (!costsEnergy || GameManager::PlayerData->GetEnergy() > 0) &&
           PointAtProp(targets, generator);
}

// The prop needs an empty square to land on. While the restoration potion is forced to the top of
// the bar, the step gives way to it.
bool MainSteps::PointAtWaitingProp(GuideTargets& targets, int propId) {
    const bool isWaiting =
        GameManager::PlayerData->GetAllAdditionalPropIDHashset().contains(propId);
    if (!FindBoard() || !isWaiting || GameManager::Merge->GetEmptySquareNum() == 0 ||
        MergeModel::Instance().GetGuide_50_2ForcePutRestorationPotionOnTop())
        return false;
    const AdditionalPropUnit* unit = FindBoard()->gameTopBar->GetAdditionalPropUnit();
    return unit && PointAt(targets, &unit->button->GetTransform());
}

// FindUsable finds nothing without a board, so a prop in hand means that the bottom bar can be
// reached and PointAt succeeds. The prop is stored last because PointAt clears it.
bool MainSteps::PointAtInfoButton(GuideTargets& targets, int propId) {
    PropLogic* prop = FindUsable(propId);
    if (!prop) return false;
    const MergeBottomBar& bar = *FindBottomBar();
    PointAt(targets, &bar.infoButton->GetTransform(), bar.bgTransRef.Get(), SquareOf(prop));
    KeepTipAway(targets, prop);
    targets.prop = prop;
    return true;
}

// A prop in rows 0 to 3 sends the tip down to -400 and one from row 4 on up to 300: row 3 gives
// -400, row 4 gives 300. Without a prop or square it is 300.
void MainSteps::KeepTipAway(GuideTargets& targets, const PropLogic* prop) {
    const bool isHigh = prop && prop->GetSquare() && prop->GetSquare()->row < FirstLowerRow;
    targets.tipHeight = isHigh ? TipBelow : TipAbove;
}

// ---- Preparations, which are undone when the step ends

void MainSteps::ShowWaitingPropFirst(MergeGuide& guide, int propId) {
    // The prop is forced to the top before the unit refreshes, so that the refresh shows it. The
    // undoing is registered in between, and the bar is then kept at its left end, where the unit
    // stands.
    MergeTopBar& bar = *FindBoard()->gameTopBar;
    MergeModel::Instance().SetForcePutOnTopProp(propId);
    guide.Step().AtEnd(On(&bar, [] { MergeModel::Instance().ClearForcePutOnTopProp(); }));
    bar.GetAdditionalPropUnit()->Refresh();
    KeepInSight(guide, On(&bar, [&bar] { bar.ScrollToLeftMost(); }));
}

void MainSteps::ScrollToCard(MergeGuide& guide, GuideTargets& targets) {
    // The card is recognised by its view lying above the area in the scene, so no order id is
    // needed. Without an area no card matches.
    const MergeTopBar::CardTest holdsArea = [area = targets.area](const MergeBarUnitLogic& unit) {
        return area && unit.GetView() && unit.GetView()->IsAbove(area->GetObject());
    };
    // The board is dereferenced without a test because KeepInSight asks FindBoard just before it
    // scrolls.
    KeepInSight(guide, Always([holdsArea] {
                    FindBoard()->gameTopBar->ScrollToFirstTaskUnitWhere(holdsArea);
                }));
}

// Needs the board to be showing, as the bar is dereferenced at once. The mode is left again at the
// step's end.
void MainSteps::MakeSkipFree(MergeGuide& guide, GuideTargets&) {
    MergeBottomBar& bar = *FindBottomBar();
    bar.EnterGuideSkipFreeMode();
    guide.Step().AtEnd(On(&bar, &MergeBottomBar::ExitGuideSkipFreeMode));
}

// Adds an invisible, touchable child to the button, covering the same place as the row's input
// hole, so that a touch let through beside the button still reaches it. The hole may be on another
// target than the button: PressInfo uses the whole bar.
void MainSteps::WidenButton(MergeGuide& guide, GuideTargets& targets) {
    const Hole& hole = guide.GetRow()->input;
    const Transform& lit = *TargetOf(hole.on, targets);
    SceneObject& reach = SceneObject::Create("reach", &targets.at->GetObject());
    reach.Add<Image>().SetAlpha(0);
    reach.Add<Collider>();
    // The hole's margin counts on both sides. Margins of 60 and 45 make the reach 120 wider and 90
    // higher than the lit target.
    reach.GetTransform().SetSize(lit.GetSize() + hole.half * 2);
    reach.GetTransform().SetPosition(lit.GetPosition());
    guide.Step().AtEnd(On(&reach, &SceneObject::Destroy));
}

// ---- Patterns

using MainSteps::Pattern;

// Sets the next step and its bridge together, so a second call replaces both.
Pattern Pattern::Then(MergeGuideType step, Bridge over) const {
    return With(With(*this, &GuideStep::next, step), &GuideStep::bridge, over);
}

// The new entry goes first and the former first one second.
// Storing(MergeGuide_2_1).Storing(MergeGuide_2_0) gives 2_0, 2_1; a third call would push out 2_1,
// so a row holds two at most.
Pattern Pattern::Storing(MergeGuideType earlier) const {
    return With(*this, &GuideStep::alsoStores, {earlier, alsoStores[0]});
}

// The row does not record its own step; a later row has to name it in Storing.
Pattern Pattern::StoredLater() const {
    return With(*this, &GuideStep::stored, Stored::Never);
}

Pattern Pattern::Shaded(Shade to) const {
    return With(*this, &GuideStep::shade, to);
}

// Only the first focus glides. Set the focus before calling this, since a new one assigned
// afterwards does not glide.
Pattern Pattern::Gliding() const {
    return With(*this, &GuideStep::focus, focus.Gliding());
}

// There is one hook per row, and a second call replaces the first. PressInfo sets its own, so
// chaining Entering after it would drop the selecting and the widening.
Pattern Pattern::Entering(void (*hook)(MergeGuide&, GuideTargets&)) const {
    return With(*this, &GuideStep::onEnter, hook);
}

// A plain function pointer, so a lambda given here cannot capture; what it needs must come from
// the targets or from the game.
Pattern Pattern::Finishing(void (*hook)(const GuideTargets&)) const {
    return With(*this, &GuideStep::onFinish, hook);
}

Pattern Pattern::EndingOnClick() const {
    return With(*this, &GuideStep::ends, Ends::OnClick);
}

Pattern Pattern::WithArrow(Finger arrow) const {
    return With(*this, &GuideStep::finger, arrow);
}

Pattern Pattern::WithoutFinger() const {
    return With(*this, &GuideStep::finger, Finger::None);
}

Pattern Pattern::After(float seconds) const {
    return With(*this, &GuideStep::delay, seconds);
}

// The light spans the target and its area, but only the target itself takes touches. Without words
// the screen is not darkened.
Pattern MainSteps::Press(MergeGuideType id, Tip tip, Needs needs) {
    return {{.id = id,
             .needs = needs,
             .tip = tip,
             .focus = Over(At, 10, 10).And(Area).Radius(36),
             .secondFocus = SquareFocus(Other),
             .input = Over(At),
             .finger = Finger::Tap,
             .shade = *tip.term ? Shade::Unfocused : Shade::Clear}};
}

Pattern MainSteps::Confirm(MergeGuideType id) {
    constexpr float WholeScreen = 4000;  // the popup's other buttons work, too
    // Stored as soon as it is shown, so the record does not wait for the press.
    return With(With(Press(id), &GuideStep::stored, Stored::WhenShown), &GuideStep::input,
                Around(At, WholeScreen, WholeScreen));
}

// Square shapes suit a target on the board. The second light goes to the area, such as an order's
// card, which shows but takes no touches.
Pattern MainSteps::TapSquare(MergeGuideType id, Tip tip, Needs needs, Finger finger) {
    return {{.id = id,
             .needs = needs,
             .tip = tip,
             .focus = SquareFocus(At),
             .secondFocus = Over(Area),
             .input = SquareInput(At),
             .finger = finger,
             .shade = *tip.term ? Shade::Unfocused : Shade::Clear}};
}

// Both ends need an input hole: the drag starts on at and must be let go on other.
Pattern MainSteps::DragTo(MergeGuideType id, Tip tip, Needs needs) {
    Pattern row = TapSquare(id, tip, needs, Finger::Drag);
    row.secondFocus = Over(Other, 4, 4);
    row.secondInput = Over(Other);
    return row;
}

Pattern MainSteps::MergePair(MergeGuideType id, const char* term, Needs needs) {
    return {
        MergeStep(id, term, needs, MergeGuideType::None, *term ? Shade::Unfocused : Shade::Clear)};
}

// Has neither a finger nor an input hole, since a tap anywhere goes on. It waits for input instead
// of for a press on the target.
Pattern MainSteps::Explain(MergeGuideType id, const char* term, float height, Needs needs) {
    return {{.id = id,
             .needs = needs,
             .tip = TapToContinue(term, height),
             .focus = Over(At, 4, 4).And(Area).Radius(30),
             .waits = Waits::Input,
             .ends = Ends::OnTapAnywhere}};
}

// Finishes while being entered, so its needs alone decide when the step counts as done.
Pattern MainSteps::DoneAtOnce(MergeGuideType id, Needs needs) {
    return Pattern{{.id = id, .needs = needs}}.Entering(
        [](MergeGuide& guide, GuideTargets&) { guide.FinishRecentGuide(); });
}

Pattern MainSteps::PressInfo(MergeGuideType id, const char* term, Needs needs) {
    Pattern row = Press(id, {term}, needs);
    row.input = Over(Area, 20, 40);  // the button stands out above the bar, and the light with it
    row.lift = At;
    row.finger = Finger::TapFromAbove;  // the words stand below the button
    // The prop is selected before the button is widened, and WidenButton sizes the reach by the
    // input hole set above, the whole bar with its margins. All three calls dereference what
    // PointAtInfoButton found, so needs must have filled the targets.
    return row.Shaded(Shade::Focused).Entering([](MergeGuide& guide, GuideTargets& targets) {
        FindBoard()->gameTopBar->ExternalHideAdditionalPropUnitIfPossible();
        SelectProp(guide, targets);
        WidenButton(guide, targets);
    });
}
