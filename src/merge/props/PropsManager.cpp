/*
 * Runs the live board's input and hints frame by frame, and lets go of props that leave the board.
 * OnInit makes a board live and subscribes its handlers; OnReset clears what was held, hinted or
 * touched and unsubscribes them. In between, EachFrame drives touch, idle pulse and hints, while
 * the handlers discard what a change on the board has made stale. Releasing a prop passes through
 * ResetProp, so no selection, grab or hover is left on it when it is given back.
 */
#include "merge/props/PropsManager.h"

#include "engine/frame/Clock.h"
#include "engine/scene/SceneObject.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "merge/board/BoardEvents.h"
#include "merge/board/ChessBoard.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/TellNow.h"
#include "merge/props/Prop.h"
#include "merge/props/PropLogic.h"
#include "merge/props/input/PropsManagerTouch.h"
#include "merge/props/matching/PropsManagerMatching.h"
#include "merge/props/views/collecting/PreCollectInfoHelper.h"

Ref<PropsManager> PropsManager::Instance;

FIELDS_OF(PropsManager, selectedBox, normalPropRoot, frontLayerPropRoot, effectRoot,
          lockMarkRoot | MayBeMissing, isMainBoardPropsManager, mergeType, reverseY)

void PropsManager::WhenCreated() {
    // Made before OnInit, because OnReset and ResetProp use both without a null check.
    touch = std::make_shared<Touch>();
    matching = std::make_shared<Matching>();
    // Another board's screen may be created and never shown; the live board keeps its input then.
    if (!Instance) Instance = this;
}

// Null both without a live board and when that board has no effectRoot, so callers must test the
// result.
SceneObject* PropsManager::EffectLayer() {
    return Instance && Instance->effectRoot ? &Instance->effectRoot->GetObject() : nullptr;
}

void PropsManager::OnInit() {
    // Takes over even when another board holds Instance, unlike WhenCreated, which fills it only
    // when empty.
    Instance = this;
    isInitialized = true;
    GameManager::Event->Subscribe<PropChangeEventArgs>(On(this, &PropsManager::OnPropChange));
    GameManager::Event->Subscribe<CommonEventArgs>(On(this, &PropsManager::OnCommonEvent));
    GameManager::Event->Subscribe<RewardAdEarnedRewardEventArgs>(
        On(this, &PropsManager::OnRewardAdEarned));
    PreCollectInfoHelper::Instance().OnPropsManagerInit();
}

void PropsManager::OnReset() {
    SetHoveredReceiver(nullptr);
    // Stopped while showMergeHintProps still names the props that the hint moves; the next line
    // empties that list.
    StopRecentHintAnim();
    showMergeHintProps.clear();
    showPuttingIntoStorageAnimProp = nullptr;
    ResetShowMergeHintTimer();
    idlePulseTimer = FirstIdlePulseAfter;
    idlePulseIndex = 0;
    *touch = {};
    matching->skippedTaskIds.clear();  // no card will finish appearing
    matchingStateIsFresh = false;
    // Instance stays as it is, so this flag is what keeps EachFrame from running after a reset.
    isInitialized = false;
    // Walks over the addresses of the members, so that the assignment empties the members
    // themselves and not copies.
    for (auto* held :
         {&selectedProp, &lastSelectedProp, &curGrabProp, &curHoverProp, &curUnlockingProp})
        *held = nullptr;
    HideSelectedBox();
    // Mirrors the subscriptions in OnInit; an event added there needs its line here too.
    GameManager::Event->Unsubscribe<PropChangeEventArgs>(On(this, &PropsManager::OnPropChange));
    GameManager::Event->Unsubscribe<CommonEventArgs>(On(this, &PropsManager::OnCommonEvent));
    GameManager::Event->Unsubscribe<RewardAdEarnedRewardEventArgs>(
        On(this, &PropsManager::OnRewardAdEarned));
    PreCollectInfoHelper::Instance().OnPropsManagerReset(*this);
}

// The board beneath another one stands still.
void PropsManager::EachFrame() {
    if (!isInitialized || Instance != this) return;
    PreCollectInfoHelper::Instance().OnUpdate();
    FollowTouch();
    PulseWhileIdle();
    HintNowAndThen();
    // Cleared after touch and hints, so those steps can share one computed result and the next
    // frame starts anew.
    matchingStateIsFresh = false;
    const MergeComponent& board = *GameManager::Merge;
    // On even frames only, and for the main board alone, which halves the work of refreshing the
    // squares.
    if (Clock::FrameNumber() % 2 == 0 && board.RecentType == MergeComponentType::MainBoard_1)
        GameManager::Merge->RefreshAllSquareState();
}

void PropsManager::PulseWhileIdle() {
    constexpr int PulsesBetweenPauses = 3;
    idlePulseTimer -= Clock::Delta();
    if (idlePulseTimer > 0) return;
    // The index runs 1, 2, 3, 1 and so on: from 0 it becomes 0 % 3 + 1 = 1, from 3 it becomes 3 %
    // 3 + 1 = 1. The wait is 0.6 seconds after pulses 1 and 2, and 2 seconds after pulse 3.
    idlePulseIndex = idlePulseIndex % PulsesBetweenPauses + 1;
    idlePulseTimer = idlePulseIndex == PulsesBetweenPauses ? 2 : 0.6f;
    GameManager::Event->Fire(PropStartIdleEventArgs{idlePulseIndex});
}

// A hint may name props that have just gone or moved, so it is dropped and its countdown starts
// over.
void PropsManager::OnPropChange(const PropChangeEventArgs&) {
    StopRecentHintAnim();
    showMergeHintProps.clear();
    showPuttingIntoStorageAnimProp = nullptr;
    matchingStateIsFresh = false;
    ResetShowMergeHintTimer();
}

void PropsManager::OnCommonEvent(const CommonEventArgs& event) {
    switch (event.Type) {
        case CommonEventType::RewardAdsShownEvent:
            return GameManager::Merge->FreezeAllBubbleCountDown();
        case CommonEventType::CookingStateChange:
            matchingStateIsFresh = false;
            return;
        case CommonEventType::PlayerAnimLevelChangeEvent:
            return InitLockLevelMark();
        default:
            return;
    }
}

// Ends the freeze that OnCommonEvent began at RewardAdsShownEvent.
void PropsManager::OnRewardAdEarned(const RewardAdEarnedRewardEventArgs&) {
    GameManager::Merge->ResumeAllBubbleCountDown();
}

// ---- Props that leave

void PropsManager::ResetProp(PropLogic& prop, bool sendPropEvent) {
    if (selectedProp == &prop) {
        // Emptied before the event, so a listener that asks for the selected prop finds none.
        selectedProp = nullptr;
        GameManager::Event->Fire(SelectedPropChangeEventArgs{});
        HideSelectedBox();
    }
    if (curGrabProp == &prop) {
        // A prop that is held but not yet dragged gets no OnDragEnd.
        if (touch->isDragging) prop.OnDragEnd(nullptr);
        curGrabProp = nullptr;
    }
    if (curUnlockingProp == &prop) {
        curUnlockingProp = nullptr;
        GameManager::Event->Fire(
            PropUnlockStateChangeEventArgs{&prop, PropUnlockState::CancelUnlock});
    }
    if (curHoverProp == &prop) curHoverProp = nullptr;
    prop.Reset();
    // Reads propId after Reset, so Reset must leave that number standing.
    if (sendPropEvent) TellNow(PropChangeEventArgs{PropChangeType::Release, prop.propId, nullptr});
}

void PropsManager::ReleaseProp(PropLogic& prop, bool sendPropEvent) {
    // Comes before Release, so the event still goes out while the prop is in hand.
    ResetProp(prop, sendPropEvent);
    prop.Release();
}

void PropsManager::ReplaceProp(int propId, PropLogic& replaced, Square& square) {
    // The old prop goes first, to free the square for the new one. If GenerateProp then yields
    // nothing, the square stays without a new prop and nothing gets selected.
    GameManager::Merge->ReleaseProp(&replaced, true);
    MergeComponent::NewProp prop;
    prop.propId = propId;
    prop.square = &square;
    prop.position = square.GetTransform().GetPosition();
    const Ref<PropLogic> made = GameManager::Merge->GenerateProp(prop);
    if (!made) return;
    SetSelectedProp(made.Get());
    made->OnSelected();
}

// ---- Layers

namespace {
void PutUnder(const Ref<Transform>& layer, Prop& prop) {
    // Keeping the world place stops the prop from jumping when its parent changes. Without a layer
    // it stays where it was.
    if (layer) prop.GetObject().SetParent(&layer->GetObject(), Keep::WorldPlace);
}
}  // namespace

void PropsManager::SetPropToFrontLayer(Prop& prop) {
    PutUnder(frontLayerPropRoot, prop);
}
void PropsManager::SetPropToNormalLayer(Prop& prop) {
    PutUnder(normalPropRoot, prop);
}
