// How a prop gets from one place to another: after the finger, back to its square, or through the
// air.
#include "engine/base/Chance.h"
#include "engine/frame/Clock.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/Log.h"
#include "framework/events/EventComponent.h"
#include "merge/board/BoardEvents.h"
#include "merge/board/MergeComponent.h"
#include "merge/props/Prop.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropsManager.h"
#include "merge/props/views/PropMoves.h"
#include "ui/effects/UIEasyAnim.h"

// ---- States

void Prop::StoreMovementState(PropMovementState to) {
    // Only a change into Static counts. Storing Static on a prop that already rests does not tell
    // the logic again, and a prop without logic just gets the state.
    const bool comesToRest = to == PropMovementState::Static && movementState != to && propLogic;
    movementState = to;
    if (!comesToRest) return;
    // OnSetStatic runs the logic's own code, which may take away this view or its logic, so both
    // are tested again before the idle starts.
    const Ref<Prop> self = this;
    propLogic->OnSetStatic();
    if (self && propLogic) StartIdle();
}

void Prop::SetMovementState(PropMovementState to) {
    switch (to) {
        case PropMovementState::Draging:          // begins with OnDragStart
        case PropMovementState::BreakBubbleAnim:  // its view's own affair
            return;
        case PropMovementState::Static:
            // Coming to rest goes through StoreMovementState, because the logic has to be told;
            // the states further down are stored directly.
            StoreMovementState(to);
            return StandOnSquare();
        default:
            break;
    }
    // Stored before the start methods run. A flight that finds no square sets Static itself, and
    // storing afterwards would overwrite that and leave the prop in flight for good.
    movementState = to;
    switch (to) {
        case PropMovementState::Moveing:
            return OnMoveStart();
        case PropMovementState::Bouncing:
            return OnBounceStart();
        case PropMovementState::NewBouncing:
        case PropMovementState::NewBouncingWithNoScale:
            // OnBounceEnd reads this flag at the landing. Whoever wants the storage effect has to
            // set it after this call, or it is lost here.
            showStorageBounceEndEffect = false;
            return OnBounceStartNew(to == PropMovementState::NewBouncing);
        case PropMovementState::BouncingFromStatue:
            return OnBounceFromStatueStart();
        case PropMovementState::VortexAnim:
        case PropMovementState::ForcedMoving:
            return StopShow();
        default:
            return;
    }
}

bool Prop::IsInFlight() const {
    switch (movementState) {
        case PropMovementState::Bouncing:
        case PropMovementState::NewBouncing:
        // The rebound after touching down still counts as flight, until Static is stored at its
        // end.
        case PropMovementState::NewBouncingLanding:
        case PropMovementState::NewBouncingWithNoScale:
        case PropMovementState::BouncingFromStatue:
            return true;
        default:
            return false;
    }
}

// ---- Layers

void Prop::MoveToFront() {
    if (PropsManager::Instance) PropsManager::Instance->SetPropToFrontLayer(*this);
    GetObject().SetLastSibling();
}
void Prop::MoveToNormalLayer() {
    if (PropsManager::Instance) PropsManager::Instance->SetPropToNormalLayer(*this);
}
void Prop::ShowFrameWhenSelected() {
    if (propLogic && propLogic->IsSelected())
        PropsManager::Instance->ShowSelectedBox(GetTransform().GetPosition());
}

// ---- Drag and glide

void Prop::OnDragStart() {
    StopShow();
    // A tween that is still running would pull against the finger, and one that was scaling the
    // prop would leave it at an odd size.
    Motion::Kill(GetObject());
    GetTransform().SetScale(1);
    movementState = PropMovementState::Draging;
    MoveToFront();
}

void Prop::OnDragEnd() {
    // With a square the prop glides there by GlideToSquare; without one it comes to rest where it
    // was let go.
    if (propLogic && propLogic->GetSquare()) {
        movementState = PropMovementState::Moveing;
        OnMoveStart();
    } else {
        StoreMovementState(PropMovementState::Static);
    }
    // Saved and announced on both paths, once the new state is set, so that listeners don't find
    // the prop still being dragged.
    GameManager::Merge->SavePropDistributedMap();
    GameManager::Event->Fire(ChessboardLayoutChangeEventArgs{});
}

void Prop::FollowFinger() {
    PropMoves::FollowFinger(GetTransform());
}

void Prop::GlideToSquare() {
    const Square* square = propLogic->GetSquare();
    // Takes one step per call and returns until the goal is reached. A prop without a square
    // counts as arrived, so it can't stay in Moveing forever.
    if (square && !PropMoves::GlideTo(GetTransform(), square->GetTransform().GetPosition())) return;
    const Ref<Prop> self = this;
    StoreMovementState(PropMovementState::Static);
    // Storing Static calls into the logic, after which the view may be gone.
    if (self) OnMoveEnd();
}

void Prop::OnMoveStart() {
    Motion::Kill(GetObject());
    GetTransform().SetScale(1);
    MoveToFront();
}
void Prop::OnMoveEnd() {
    MoveToNormalLayer();
    ShowFrameWhenSelected();
}

// ---- Flights

void Prop::OnBounceStart() {
    const Square* square = propLogic ? propLogic->GetSquare() : nullptr;
    // With nowhere to fly to, the prop rests at once instead of keeping a flight state that no
    // tween would end.
    if (!square) return StoreMovementState(PropMovementState::Static);
    StopShow();
    MoveToFront();
    const Vector2 start = GetTransform().GetPosition();
    const Vector2 target = square->GetTransform().GetPosition();
    const float dx = target.x - start.x;
    // It comes down a little beside the square's middle, and slides there.
    const float aside = dx == 0 ? 0 : dx < 0 ? 0.01f : -0.01f;
    // From x 1 to x 3, dx is 2, so it touches down at x 2.99 and 0.005 above the target's y. With
    // dx at 0 it touches down exactly on the target.
    const Vector2 touchDown = target + Vector2(aside, dx == 0 ? 0 : 0.005f);
    // A target below the start gets a jump three times as high as one that is level or above.
    Motion::Jump(*this, touchDown, target.y < start.y ? 0.15f : 0.05f, 1, 0.5f)
        .OnComplete(On(this, [this] {
            const Ref<Prop> self = this;
            StoreMovementState(PropMovementState::Static);
            if (self) OnBounceEnd();
        }));
    // The slides begin at 0.35, before the jump ends at 0.5, and run on until 0.85, or 0.65 for a
    // straight drop. Static is stored at the end of the jump, so that state does not mean that the
    // picture stands still.
    const float slide = dx == 0 ? 0.3f : 0.5f;
    Motion::MoveX(*this, target.x, slide).Delay(0.35f).Ease(Ease::Linear);
    Motion::MoveY(*this, target.y, slide).Delay(0.35f).Ease(Ease::OutBounce);
}

void Prop::OnBounceStartNew(bool withScaleAnim) {
    const Square* square = propLogic ? propLogic->GetSquare() : nullptr;
    if (!square) return StoreMovementState(PropMovementState::Static);
    StopShow();
    MoveToFront();
    const Vector2 target = square->GetTransform().GetPosition();
    LandAfter(PropMoves::JumpTo(*this, target, withScaleAnim), target);
}

void Prop::OnBounceFromStatueStart() {
    const Square* square = propLogic ? propLogic->GetSquare() : nullptr;
    if (!square) return StoreMovementState(PropMovementState::Static);
    StopShow();
    MoveToFront();
    GetTransform().SetScale(1);
    const Vector2 start = GetTransform().GetPosition();
    const Vector2 target = square->GetTransform().GetPosition();
    // It is drawn toward a point far out on one side of the way.
    const auto [one, other] = UIEasyAnim::FromDiagonal(start, target);
    // The bend lies between 0.1 and 0.25 or is mirrored, as 0.2 to 0.8, which keeps the side point
    // away from the middle of the diagonal.
    float bend = Chance::Range(0.1f, 0.25f);
    if (Chance::Range(0, 2) == 0) bend = 1 - bend;
    const Vector2 side = one + (other - one) * bend;
    // The side point is reflected through the start, a little less in y. With the start at (0, 0)
    // and the side at (1, 1), the pull is at (-1, -0.75).
    const Vector2 pull(side.x + 2 * (start.x - side.x), side.y + 1.75f * (start.y - side.y));
    const Vector2 path[] = {target, pull, pull};
    LandAfter(Motion::Path(*this, path, 0.5667f).Ease(Ease::OutQuart), target);
}

void Prop::LandAfter(Tween flight, Vector2 target) {
    // Both flights that come here are made to last 0.5667 seconds, so one killed before 0.5 was
    // cut short and is logged. OnBounceInterrupt gets the time in either case.
    const double started = Clock::RealTime();
    flight.OnComplete(On(this, [=, this] { Land(target); })).OnKilled(On(this, [=, this] {
        const auto lasted = static_cast<float>(Clock::RealTime() - started);
        if (lasted < 0.5f)
            Log::Write(GameFrameworkLogLevel::Info,
                       "jumpSequence OnKill deltaTime = {0} targetPos {1} {2}", lasted, target.x,
                       target.y);
        OnBounceInterrupt(lasted);
    }));
}

void Prop::Land(Vector2 target) {
    movementState = PropMovementState::NewBouncingLanding;
    const Ref<Prop> self = this;
    OnBounceEnd();
    // OnBounceEnd may have removed the view or moved it into another state. A rebound would then
    // pull against the newer motion and end by storing a false Static.
    if (!self || movementState != PropMovementState::NewBouncingLanding) return;
    // The board may have been laid out anew meanwhile.
    if (propLogic && propLogic->GetSquare())
        target = propLogic->GetSquare()->GetTransform().GetPosition();
    // The logic hears of the rest only after the rebound, as Static is not stored before.
    PropMoves::Rebound(*this, target).OnComplete(On(this, [this] {
        StoreMovementState(PropMovementState::Static);
    }));
}

void Prop::OnBounceEnd() {
    MoveToNormalLayer();
    ShowFrameWhenSelected();
    // Reading the flag also clears it, so the next landing shows the ordinary effect unless the
    // flag is set again.
    if (std::exchange(showStorageBounceEndEffect, false)) {
        ShowPropGroundFromStorageEffect();
    } else {
        ShowPropGenerateEffect();
    }
    RecyclePropTrailEffect();
}
