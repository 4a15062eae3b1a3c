/*
 * Works on whichever board GameManager::Merge holds at the moment and keeps no state of its own,
 * so every answer is fresh and none should be stored across a change. The searches walk a list
 * gathered anew from the squares. Putting or hiding a prop neither saves nor tells others; the
 * caller ends a batch of such steps with Changed().
 */
#include "events/kit/board/LiveBoard.h"

#include <algorithm>

#include "engine/scene/Transform.h"
#include "framework/core/GameManager.h"
#include "framework/events/EventComponent.h"
#include "framework/steps/TaskComponent.h"
#include "merge/board/BoardEvents.h"
#include "merge/board/Square.h"
#include "merge/props/Prop.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropMovementState.h"
#include "merge/props/PropsManager.h"

void LiveBoard::Load() {
    GameManager::Merge->LoadActivityLevel(GameManager::Merge->RecentType);
}

std::vector<PropLogic*> LiveBoard::Props() {
    std::vector<PropLogic*> props;
    for (const Square* square : GameManager::Merge->GetSquares().All())
        if (PropLogic* prop = square->GetFilledProp()) props.push_back(prop);
    return props;
}

// An attachment id of 0 means that nothing holds the prop. That is tested first, so `fits` is not
// asked about held props.
PropLogic* LiveBoard::FindFree(const Question<bool(const PropLogic&)>& fits) {
    for (PropLogic* prop : Props())
        if (prop->attachmentId == 0 && fits(*prop)) return prop;
    return nullptr;
}

PropLogic* LiveBoard::FindFree(int propID) {
    return FindFree([propID](const PropLogic& prop) { return prop.propId == propID; });
}

bool LiveBoard::HasAttachments() {
    return std::ranges::any_of(Props(),
                               [](const PropLogic* prop) { return prop->attachmentId > 0; });
}

bool LiveBoard::CanMerge() {
    const Ref<PropsManager> input = PropsManager::Instance;
    return input && !input->GetNeedShowMergeHintProps(false, false, false).empty();
}

Vector2 LiveBoard::PositionOf(const PropLogic& prop) {
    return prop.GetSquare() ? prop.GetSquare()->GetTransform().GetPosition() : Vector2();
}

MergeItemData LiveBoard::ItemOf(const PropLogic& prop) {
    return prop.isSmallBoardBubble ? prop.smallBoardBubbleContentMID
                                   : MergeItemData::FromSinglePropID(prop.propId);
}

// Animations are cleared before the scale is set, since one still running could scale the view up
// again. The prop itself stays on the board.
void LiveBoard::Hide(const PropLogic& prop) {
    Prop* view = prop.GetProp();
    if (!view) return;
    view->ClearAnim();
    view->GetTransform().SetScale(0);
}

// Looks again every 0.05 s instead of waiting for an event: a bounce that ends after 0.12 s is
// noticed at the third look, at about 0.15 s. The lambda holds copies of both arguments, so they
// outlast this call.
void LiveBoard::WhenLanded(const Ref<PropLogic>& prop, const Action<>& action) {
    constexpr float SecondsBetweenLooks = 0.05f;
    const auto isOnItsWay = [](const PropLogic& prop) {
        return !prop.IsLoadedFinished() ||
               prop.GetMovementState() == PropMovementState::NewBouncing;
    };
    if (!prop || !isOnItsWay(*prop)) return action();
    GameManager::Task->AddDelayTriggerTask(SecondsBetweenLooks,
                                           Always([=] { WhenLanded(prop, action); }));
}

Ref<PropLogic> LiveBoard::Put(const MergeItemData& reward, MergeComponent::NewProp prop) {
    if (reward.IsBubbleInSmallBoard())
        return GameManager::Merge->GenerateSmallBoardBubbleProp(prop, reward);
    // A plain reward gives just its id; its itemNum is not read here. `prop` is the caller's by
    // value, so the caller's own stays as it was.
    prop.propId = reward.itemID;
    return GameManager::Merge->GenerateProp(prop);
}

void LiveBoard::Changed() {
    GameManager::Merge->SavePropDistributedMap();
    GameManager::Event->Fire(ChessboardLayoutChangeEventArgs{});
}
