/*
 * Keeps a prop's view in step with its logic, from the moment it is given one until it is
 * released. Each frame it eases the body's size towards what the finger asks for and then acts on
 * the movement state. showAnimTime is shared by the animations: above 0 a show has the view and
 * the idle wobble waits, and StopShow ends the show and puts size, turn and place back. Initialize
 * has to come first because it sets propLogic; OnRelease clears it again.
 */
#include "merge/props/Prop.h"

#include "engine/draw/Image.h"
#include "engine/frame/Clock.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/SceneObject.h"
#include "framework/events/EventComponent.h"
#include "framework/steps/TaskComponent.h"
#include "merge/board/BoardEvents.h"
#include "merge/board/MergeComponent.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropsManager.h"
#include "merge/props/views/effects/PropEffects.h"
#include "merge/props/views/marks/GeneratorStorageMaterialEffect.h"
#include "merge/props/views/marks/LockMark.h"
#include "tables/props/DTMergePropData.h"

FIELDS_OF(Prop, body)

void Prop::Initialize(PropLogic& logic) {
    propLogic = &logic;
    id = logic.propId;
    rank = GameManager::Merge->GetPropRank(id);
    if (logic.isGeneratorStorageMaterial && body)
        storageMaterialEffect = std::make_shared<GeneratorStorageMaterialEffect>(*this, *body);
    if (logic.isLocked)
        GameManager::Event->Subscribe<PropUnlockStateChangeEventArgs>(
            On(this, &Prop::OnUnlockStateChange));
}

void Prop::OnReset() {
    GameManager::Event->Unsubscribe<PropUnlockStateChangeEventArgs>(
        On(this, &Prop::OnUnlockStateChange));
    StopShow();
    if (storageMaterialEffect) storageMaterialEffect->StopFloating();
}

void Prop::OnRelease() {
    // Goes before propLogic is cleared: StopShow needs the logic to find the square to stand on.
    OnReset();
    propLogic = nullptr;
    movementState = PropMovementState::Static;
    storageMaterialEffect = nullptr;
    // The slot is emptied before the release, so no finished request stays behind in it.
    for (AssetRequest& mark : markAssets) std::exchange(mark, {}).Release();
    for (BorrowedEffect* effect :
         {&mergeEffect, &generateEffect, &canMergeEffect, &itemTargetEffect, &canUpgradeEffect,
          &trailEffect, &feverModeEffect})
        effect->GiveBack();
}

void Prop::LeaveAfterimage() const {
    const Graphic* picture = body ? body->FindBeneath<Graphic>() : nullptr;
    if (!picture) return;
    // Copied beside the picture first, so that it has the same local place and size, and then
    // moved out with its place in the world kept.
    SceneObject& copy = picture->GetObject().Copy(picture->GetObject().GetParent());
    copy.SetParent(GetObject().GetParent(), Keep::WorldPlace);
    copy.SetFirstSibling();
    copy.Add<DestroySelfAfterTime>().destroySelfAfter = 0.05f;
}

void Prop::EachFrame() {
    // The last step may end a little below zero, which is why the checks ask for "not above 0" and
    // not for zero itself.
    if (showAnimTime > 0) showAnimTime -= Clock::Delta();
    if (propLogic) FollowState();
    // Runs even without a logic, so an override that needs one must check for it.
    ExtraUpdate();
}

// Under the finger a prop gives way like a button; once it is dragged, it is lifted off the board.
void Prop::YieldToFinger() {
    // At 2.2 a second, growing from 1 to 1.22 takes a tenth of a second, whatever the frame rate.
    constexpr float Pressed = 0.92f, Lifted = 1.22f, PerSecond = 2.2f;
    const PropsManager* input = PropsManager::Instance.Get();
    const bool isPressed =
        input && input->GetCurGrabProp() == propLogic.Get() && !propLogic->IsImmovable();
    const bool isDragged = movementState == PropMovementState::Draging;
    const float goal = isDragged ? Lifted : isPressed ? Pressed : 1;
    // Once the goal is reached the body's scale is left alone, so that other motions can use it.
    if (bodySize == goal || !body) return;
    const float step = PerSecond * Clock::Delta();
    bodySize += std::clamp(goal - bodySize, -step, step);
    body->GetTransform().SetScale(bodySize);
}

void Prop::FollowState() {
    YieldToFinger();
    switch (movementState) {
        case PropMovementState::Static:
            if (showAnimTime <= 0) StartIdle();
            return;
        case PropMovementState::Draging:
            return FollowFinger();
        case PropMovementState::Moveing:
            return GlideToSquare();
        case PropMovementState::WaitingForNewBouncing_CheckForStorageMenu:
            // It has a frame hook again: the storage's screen no longer hides the board.
            SetMovementState(PropMovementState::NewBouncing);
            showStorageBounceEndEffect = true;
            return;
        case PropMovementState::Hidden:
            // Set again each frame, so a motion that is still scaling the prop cannot bring it
            // back into sight.
            return GetTransform().SetScale(0);
        default:
            return;
    }
}

// Only one prop is being unlocked at a time: the others show no lock meanwhile.
void Prop::OnUnlockStateChange(const PropUnlockStateChangeEventArgs& event) {
    if (!propLogic || !lockMark || event.UnlockState == PropUnlockState::None) return;
    // The prop whose own unlocking has begun keeps its mark as it is, and so do petrified and
    // immovable ones.
    if (propLogic->startUnlock || !propLogic->isLocked || propLogic->IsPetrified() ||
        propLogic->IsImmovable())
        return;
    lockMark->GetObject().SetActive(event.UnlockState != PropUnlockState::StartUnlock);
}

// ---- Looks

void Prop::SetGray(float grayValue) {
    if (Image* image = body ? body->FindBeneath<Image>() : nullptr)
        image->SetColour({grayValue, grayValue, grayValue, 1});
}
void Prop::SetNormal() {
    SetGray(1);
}

// Boxes and the highest piles ask to be opened.
void Prop::StartIdle() {
    if (!propLogic || !propLogic->propData || propLogic->isLocked || !body) return;
    const PropType type = propLogic->propData->propType;
    if (type != PropType::Box_10 && type != PropType::DynamicBox_14 &&
        !propLogic->PropIsHighestLevelParrot() && !propLogic->PropIsDiaPile())
        return;
    // The wait and the swings take about 0.97 seconds, so the prop then rests for about one more
    // before it may wobble again.
    showAnimTime = 2;
    Transform& figure = body->GetTransform();
    Motion::Kill(*body);
    figure.SetRotation(0);
    constexpr struct {
        float angle, seconds;
    } Swings[] = {{8, 0.1333f}, {-6, 0.1333f}, {3.5f, 0.1333f}, {-3, 0.1333f}, {0, 0.1f}};
    Sequence wobble(figure);
    wobble.Wait(0.3333f);
    for (auto& swing : Swings)
        wobble.Append(Motion::Rotate(figure, swing.angle, swing.seconds).Ease(Ease::InOutSine));
}

// ---- What it is being shown as

void Prop::BeginShow(float seconds) {
    ClearAnim();
    showAnimTime = seconds;
}

void Prop::ClearAnim() {
    // Without a running show nothing is touched: a prop in flight is taken down only when a show
    // is cut off with it.
    if (showAnimTime <= 0) return;
    // It never lands now.
    if (IsInFlight()) {
        MoveToNormalLayer();
        StoreMovementState(PropMovementState::Static);
    }
    StopShow();
}

void Prop::StopShow() {
    if (showAnimTime <= 0) return;
    showAnimTime = 0;
    // A hint waiting for the next frame would otherwise begin after everything had been put back.
    if (mergeHintTask != 0) GameManager::Task->RemoveDelayTriggerTask(mergeHintTask);
    mergeHintTask = 0;
    mergeHintAnim = {};
    // Motions end before the values are set, or they would write over them.
    Motion::Kill(GetObject());
    GetTransform().SetScale(1);
    if (body) {
        body->GetTransform().SetScale(1);
        body->GetTransform().SetRotation(0);
        body->GetTransform().SetLocalPosition({});
    }
    StandOnSquare();
}

void Prop::StandOnSquare() {
    // A prop without a logic or a square stays where it is.
    if (propLogic && propLogic->GetSquare())
        GetTransform().SetPosition(propLogic->GetSquare()->GetTransform().GetPosition());
}
