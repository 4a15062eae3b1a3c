// Grab, drag and drop. A press selects the prop under the finger and holds it; once the finger has
// moved far enough the prop follows, and where it is let go the prop underneath decides.
#include "merge/props/input/PropsManagerTouch.h"
#include "engine/base/Guard.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Input.h"
#include "engine/frame/Screen.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "framework/events/EventComponent.h"
#include "merge/board/ActivityBoards.h"
#include "merge/board/BoardEvents.h"
#include "merge/board/ChessBoard.h"
#include "merge/board/MergeComponent.h"
#include "merge/props/Prop.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropsManager.h"
#include "merge/props/input/BoardFinger.h"
#include "player/fronts/TutorialFront.h"
#include "rewards/RewardManager.h"
#include "rewards/RewardPanel.h"
#include "tables/props/DTMergePropData.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/forms/UIGroup.h"
#include "ui/widgets/prompts/InfoPromptBox.h"

using namespace BoardFinger;

namespace {
constexpr float DragMoveDistanceThreshold = 10;  // pixels
constexpr double TempHoverTargetLifeTime = 0.1;
constexpr float SquareSize = 0.1488f;  // world units
constexpr float InnerPart = 0.7f;      // of a square: there the finger means this one

bool CanBeGrabbed(const PropLogic& prop) {
    // A prop that is still bouncing in may be caught as well; OnInputDown brings it to rest before
    // it is held.
    switch (prop.GetMovementState()) {
        case PropMovementState::Static:
        case PropMovementState::NewBouncing:
        case PropMovementState::NewBouncingLanding:
        case PropMovementState::NewBouncingWithNoScale:
            return !prop.IsPetrified() && !prop.IsLevelRestricted();
        default:
            return false;
    }
}

// The panel of a claimed reward lies over the board until its last icon has landed. The board can be
// played again, but no click reaches its squares.
bool IsUnderClaimedReward() {
    const RewardPanel* panel = RewardManager::Instance().CurrentRewardPanel();
    return panel && panel->ClearBg && panel->ClearBg->IsActive();
}
}  // namespace

Square* PropsManager::GetHitSquare() const {
    return GetHitSquare(Input::PointerPosition());
}
Square* PropsManager::GetHitSquare(Vector2 screenPosition) const {
    return PartOf<Square>(ObjectUnder(screenPosition));
}
// Serves a finger that met no square: if the top collider is a border, the closest square of that
// border is meant, otherwise none.
Square* PropsManager::GetHitSquareFromBoarderArea() const {
    const Vector2 finger = Input::PointerPosition();
    const auto* border = PartOf<SquareBoarderArea>(ObjectUnder(finger));
    return border ? border->GetAClosestSquare(Screen::ToWorld(finger)) : nullptr;
}

void PropsManager::FollowTouch() {
    // The release was lost, or came while another screen hid the board.
    if (touch->isDown &&
        (Input::TouchCount() == 0 || Input::GetTouch(0).phase == TouchPhase::Began)) {
        // This has to come before the reset, since PutBack reads isDragging to know whether the
        // prop has left its place.
        Safely("putting back a held prop", [this] { PutBack(); });
        *touch = {};
    }
    // At most one of the three runs in a frame, and none while a sheet is open or without a
    // finger. A touch can therefore stay down without news of its end, which the check above picks
    // up.
    Follow([this] { OnInputDown(); }, [this] { OnInput(); }, [this] { OnInputUp(); });
}

// ---- Press

bool PropsManager::IsTouchBlocked() const {
    // Null for a board that is no activity board. Popups block the main board in any case, and an
    // activity board only if its kind says so.
    const ActivityBoardKind* event = FindActivityBoard(mergeType);
    const bool doPopupsBlock = isMainBoardPropsManager || (event && event->popupsBlockTouches);
    const UIForm* popup = UIGroup::ShownForm(UIFormType::PopupUI);
    if (doPopupsBlock && popup && popup->IsAvailable()) return true;
    if (isMainBoardPropsManager && UIGroup::ShownForm(UIFormType::CenterAboveUI)) return true;
    if (GameManager::UI->GlobalMaskPanelIsShown() || DelayButton::GetAnyDelayButtonIsPressed() ||
        InfoPromptBox::ShouldBlockBoardInput())
        return true;
    if (RewardManager::Instance().BlocksBoard()) return true;
    // From here on only the tutorial can still block the touch.
    if (!IsGuideRunning()) return false;
    const Vector2 finger = Input::PointerPosition();
    // An activity board may bring its own test for the hole; the others use that of the tutorial.
    return event && event->isOutsideGuideHole ? event->isOutsideGuideHole(finger)
                                              : TutorialFront::Get().IsOutsideHole(finger);
}

void PropsManager::OnInputDown() {
    // A blocked press leaves isDown false, so the moves and the release of the same touch drag and
    // drop nothing.
    if (IsTouchBlocked()) return;
    const Vector2 finger = Input::PointerPosition();
    *touch = {};
    touch->isDown = true;
    touch->start = touch->last = finger;
    // Noted at the press, because the panel may be gone when the finger lets go.
    touch->isUnderReward = IsUnderClaimedReward();

    const Square* square = GetHitSquare();
    PropLogic* prop = square ? square->GetFilledProp() : nullptr;
    // Comes before the return below, as CanBeGrabbed refuses a restricted prop: its mark answers
    // the press instead.
    if (prop && prop->IsLevelRestricted()) NudgeLockMark(prop->levelRestrict);
    if (!prop || !CanBeGrabbed(*prop)) return;
    if (Prop* view = prop->GetProp();
        view && prop->GetMovementState() != PropMovementState::Static) {
        // The bounce would otherwise go on moving the prop while the finger holds it.
        Motion::Kill(view->GetObject());
        view->SetMovementState(PropMovementState::Static);
        SetPropToNormalLayer(*view);
    }
    SetSelectedProp(prop);
    curGrabProp = prop;
    StopRecentHintAnim();
    ResetShowMergeHintTimer();
}

// Where the press began; nobody is asked.
void PropsManager::PutBack() {
    SetHoveredReceiver(nullptr);
    HoverOver(nullptr);
    // Emptied before OnDragEnd, so whatever that sets off no longer finds a held prop. One that
    // was pressed but never dragged had no OnDragStart and gets no OnDragEnd.
    const Ref<PropLogic> held = std::exchange(curGrabProp, nullptr);
    if (held && touch->isDragging) held->OnDragEnd(nullptr);
}

// ---- Move

void PropsManager::OnInput() {
    if (!touch->isDown) return;
    const Vector2 finger = Input::PointerPosition();
    if (!touch->isDragging) {
        const MergeGuideType step = TutorialFront::Get().CurrentStep();
        // During the step MergeGuide_32_1 only props of the type AddTimesProp_15 can be dragged.
        const bool mayMove = curGrabProp && !curGrabProp->IsImmovable() &&
                             (step != MergeGuideType::MergeGuide_32_1 ||
                              curGrabProp->propData->propType == PropType::AddTimesProp_15);
        // Exactly the threshold is still a press: from (100, 100) to (106, 108) is a way of 10 and
        // starts nothing, while (107, 108) starts the drag.
        if (!mayMove || (finger - touch->start).Length() <= DragMoveDistanceThreshold) return;
        touch->isDragging = true;
        curGrabProp->OnDragStart();
        HideSelectedBox();
        StopRecentHintAnim();
        ResetShowMergeHintTimer();
        GameManager::Event->Fire(DragStartEventArgs{});
    }
    // After the press this is written only here. When a dragging finger lets go, Drop still finds
    // the place of the frame before and GetBetterHitSquare can tell where the finger was heading.
    touch->last = finger;
    const SceneObject* top = ObjectUnder(finger);
    // The remembered hover is left to the drop; used here, it could keep the hover on a prop that
    // the finger has left.
    Square* square = GetBetterHitSquare(PartOf<Square>(top), false);
    if (!square) {
        HoverOver(nullptr);
    } else if (curHoverProp != square->GetFilledProp()) {
        // Reached only when the hover differs from what lies there, so a finger resting on a prop
        // does not repeat OnHoverEnter. Outside the tutorial's hole and over the held prop itself,
        // nothing is hovered.
        PropLogic* under = IsOutsideGuide(finger) ? nullptr : square->GetFilledProp();
        HoverOver(curGrabProp == under ? nullptr : under);
    }
    auto* receiver = PartOf<CustomPropReceiver>(top);
    SetHoveredReceiver(receiver && curGrabProp && receiver->Takes(*curGrabProp) ? receiver
                                                                                : nullptr);
}

void PropsManager::HoverOver(PropLogic* prop) {
    if (const Ref<PropLogic> former = std::exchange(curHoverProp, prop)) former->OnHoverExit();
    if (!prop || !curGrabProp || !prop->OnHoverEnter(*curGrabProp)) return;
    // Only a prop that agrees is remembered. Leaving it does not clear these fields, so the drop
    // can still find it; the time is that of entering, not of leaving.
    touch->accepted = prop;
    touch->acceptedAt = Clock::RealTime();
}

void PropsManager::SetHoveredReceiver(CustomPropReceiver* receiver) {
    // OnInput calls this in each frame of a drag, and the receiver should hear only of changes.
    if (touch->receiver == receiver) return;
    if (const auto former = std::exchange(touch->receiver, receiver)) former->OnHoverExit();
    if (receiver) receiver->OnHoverEnter();
}

// ---- Release

void PropsManager::OnInputUp() {
    if (!touch->isDragging) OnInput();  // a quick finger moves and lets go within one frame
    // The panel keeps clicks from the squares, so a press and release on the same square is passed
    // on by hand, unless it became a drag or the touch is blocked by now.
    if (touch->isUnderReward && !touch->isDragging && !IsTouchBlocked()) {
        Square* square = GetHitSquare();
        if (square && square == GetHitSquare(touch->start)) Pointer::Click(square->GetObject());
    }
    SetHoveredReceiver(nullptr);
    HoverOver(nullptr);  // before the drop: it would cut short how a prop takes what it is given
    if (touch->isDragging && curGrabProp) Safely("dropping a prop", [this] { Drop(); });
    // Not earlier, because Drop works on curGrabProp from beginning to end.
    curGrabProp = nullptr;
    touch->isDown = touch->isDragging = touch->isUnderReward = false;
}

// Looks for the goal square and hands it to OnDragEnd. A prop lying on the target decides through
// OnPutOn, an empty and unreserved square is the goal itself, and without any square a receiver is
// asked. If none of these gives a goal, OnDragEnd gets null.
void PropsManager::Drop() {
    const Vector2 finger = Input::PointerPosition();
    if (IsOutsideGuide(finger)) return curGrabProp->OnDragEnd(nullptr);
    // Set before GetBetterHitSquare is called, which looks ahead of the finger only when there is
    // an end.
    touch->end = finger;

    const SceneObject* top = ObjectUnder(finger);
    Square* const hit = PartOf<Square>(top);
    const PropLogic* under = hit ? hit->GetFilledProp() : nullptr;
    // If the held prop or the one below is a generator storage material, the square that was hit
    // counts as it is, and no neighbour can take its place.
    const bool isMeantExactly = hit && (curGrabProp->isGeneratorStorageMaterial ||
                                        (under && under->isGeneratorStorageMaterial));
    Square* target = isMeantExactly ? hit : GetBetterHitSquare(hit, true);

    Square* goal = nullptr;
    // Over its own square the prop has no goal, just as over a reserved empty one.
    if (target && target != curGrabProp->GetSquare()) {
        if (PropLogic* prop = target->GetFilledProp()) {
            goal = prop->OnPutOn(*curGrabProp);
        } else if (!target->IsReserved()) {
            goal = target;
        }
    } else if (auto* receiver = target ? nullptr : PartOf<CustomPropReceiver>(top)) {
        // Asked only when not even the border area has given a square, so squares go before
        // receivers.
        goal = receiver->OnPutOn(*curGrabProp);
    }
    // Merged, used up or put away by now.
    if (curGrabProp) curGrabProp->OnDragEnd(goal);
    if (curGrabProp) curGrabProp->OnSelected();
}

// ---- Which square is meant

bool PropsManager::SquareIsGood(const Square& square) const {
    // With nothing in hand every square is good, and GetBetterHitSquare returns the one that was
    // hit.
    if (!curGrabProp) return true;
    switch (curGrabProp->propData->propType) {
        case PropType::AddTimesProp_15:
        case PropType::Scissors_16:
        case PropType::Duiplicate_23:
            // For these three types the square under the finger is always taken, whatever lies on
            // it.
            return true;
        default:
            break;
    }
    const PropLogic* prop = square.GetFilledProp();
    // An empty square is not good, so a fitting prop close by can win over it. If there is none,
    // GetBetterHitSquare still falls back on the empty square.
    if (!prop || curGrabProp == prop) return false;
    if (prop->propId == curGrabProp->propId && !prop->isInBubble && !curGrabProp->isInBubble)
        return true;
    return prop->CanAcceptTargetProp(*curGrabProp);
}

// A finger lands on the edge between two squares, or lets go a little too late.
Square* PropsManager::GetBetterHitSquare(Square* former, bool takeTempHoverIntoAccount) const {
    if (!former) return GetHitSquareFromBoarderArea();
    // During the tutorial the square that was hit stands, and no neighbour is tried. From here on
    // the candidates come in order of preference, and the first good one wins.
    if (IsGuideRunning() || SquareIsGood(*former)) return former;
    const auto good = [this](Square* square) {
        return square && SquareIsGood(*square) ? square : nullptr;
    };

    const Vector2 away =
        Screen::ToWorld(Input::PointerPosition()) - former->GetTransform().GetPosition();
    // This is 0.1488 * 0.5 * 0.7, about 0.052 world units from the middle to each side, where the
    // square itself reaches to 0.0744. Only in the band outside is a neighbour considered.
    constexpr float inner = SquareSize * 0.5f * InnerPart;
    if (std::abs(away.x) >= inner || std::abs(away.y) >= inner) {
        int row = former->row, column = former->col;
        // The larger offset picks the one neighbour to try, never a diagonal one: with (0.06,
        // -0.03) it is the next column in the same row.
        if (std::abs(away.x) > std::abs(away.y)) {
            column += away.x < 0 ? -1 : 1;
        } else {
            // A positive away.y leads to row - 1 without reverseY and to row + 1 with it.
            row += (away.y < 0) == reverseY ? -1 : 1;
        }
        if (Square* neighbour = good(GameManager::Merge->GetSquare(row, column))) return neighbour;
    }
    if (touch->end) {
        // Carries the last movement on by one more frame, for a finger that let go too early: from
        // 90 to 100 leads to 110.
        const Vector2 ahead = *touch->end + (*touch->end - touch->last);
        if (Square* square = good(GetHitSquare(ahead))) return square;
    }
    // One frame back, for a finger that slid off the square as it let go.
    if (Square* square = good(GetHitSquare(touch->last))) return square;
    // The prop may have left the board since it was hovered over, so it must still have a square.
    if (takeTempHoverIntoAccount && touch->accepted && touch->accepted->GetSquare() &&
        Clock::RealTime() - touch->acceptedAt <= TempHoverTargetLifeTime)
        return touch->accepted->GetSquare();
    return former;
}
