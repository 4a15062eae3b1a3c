/*
 * Picks what an idle player is pointed to on an event board. Most methods offer one candidate, a
 * prop or a button, and a null target means there is nothing to show. NeedsRoom marks those that
 * are of use only with a free square. ChainEventHints ranks its candidates in CheckWeakHint and
 * ends the hint when none fits.
 */
#include "events/kit/scene/EventHints.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/kit/board/LiveBoard.h"
#include "events/kit/run/StagedEventModel.h"
#include "events/kit/scene/EventMainBoard.h"
#include "events/kit/scene/NewPropGenerator.h"
#include "framework/core/GameManager.h"
#include "merge/board/MergeComponent.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropsManager.h"
#include "tables/PropType.h"
#include "tables/props/DTMergePropData.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"

EventMainBoard& EventHints::Board() const {
    return *GetObject().FindAbove<EventMainBoard>();
}

bool EventHints::IsAnimating() const {
    // Counts as animating whenever the player could not act on a hint, even if nothing moves.
    return !Board().IsLive() || Board().IsBusy() || Board().IsCovered() ||
           GameManager::UI->GlobalMaskPanelIsShown();
}

bool EventHints::TutorialIsOn() const {
    return Board().TutorialIsOn();
}

EventHints::IdleHint EventHints::FinishedHolder() {
    return {GameManager::Merge->GetFirstNotYetGetRewardMaxLevelProp(false), NeedsRoom};
}

EventHints::IdleHint EventHints::OpenChest() {
    return {GameManager::Merge->GetFirstOpenedChestOrType121(false), NeedsRoom};
}

EventHints::IdleHint EventHints::Bubble() {
    return GameManager::Merge->GetFirstActivityBoardBubble(false);
}

EventHints::IdleHint EventHints::FinishedCollectable() {
    return GameManager::Merge->GetFirstLevelMaxCollectableProp(false);
}

EventHints::IdleHint EventHints::FinishedConvertable() const {
    // For staged events only, as the cast throws for others. Once all stages are completed, these
    // props are no longer pointed to.
    const bool scores = !dynamic_cast<StagedEventModel&>(Board().Event()).AllStageCompleted();
    return LiveBoard::FindFree([scores](const PropLogic& prop) {
        return scores && prop.isMaxLevel && prop.propData->propType == PropType::Convertable_33;
    });
}

EventHints::IdleHint EventHints::QueueButton() const {
    const bool hasProp = Board().Event().GetFirstActivityBoardNewPropID() > 0;
    return {hasProp ? &Board().newPropGenerator->bubbleButton->GetTransform() : nullptr, NeedsRoom};
}

EventHints::IdleHint EventHints::ItemButton() const {
    const bool hasItem = Board().Event().GetItemNum() > 0;
    return {hasItem ? &Board().newPropGenerator->itemButton->GetTransform() : nullptr, NeedsRoom};
}

void ChainEventHints::CheckWeakHint() {
    // A possible merge takes precedence over a weak hint.
    if (!Board().Event().ActivityIsNowOpen() || !GameManager::Merge->CheckAllPropStatic() ||
        HasMergeHint())
        return EndWeakHint();
    // The last reward takes the square of its holder.
    const bool hasRoom = GameManager::Merge->GetRandomEmptySquare();
    const PropLogic* holder = LiveBoard::FindFree([hasRoom](const PropLogic& prop) {
        const std::size_t held = prop.notYetGetRewardList.size();
        const PropType type = prop.propData->propType;
        // With one reward held a full board will do; with three, a free square is needed. The two
        // excluded types are never hinted at here.
        return prop.isMaxLevel && (held == 1 || (held > 1 && hasRoom)) &&
               type != PropType::Mineral_27 && type != PropType::Converter_32;
    });
    if (ShowFirst({holder, Bubble(), FinishedCollectable()})) return;
    const NewPropGenerator& generator = *Board().newPropGenerator;
    // The fallback is the queue's bubble while props wait in it, otherwise the button that leads
    // away to get more.
    const DelayButton& button =
        Board().Event().GetNewPropNum() > 0 ? *generator.bubbleButton : *generator.gotoBoardButton;
    if (!ShowFirst({{&button.GetTransform(), NeedsRoom}}, false)) EndWeakHint();
}
