/*
 * Moves props from the event's statue to random empty squares of the live board until the statue
 * is empty or the board is full.
 */
#include "events/kit/statue/StatueStore.h"

#include <algorithm>

#include "events/kit/board/LiveBoard.h"
#include "events/kit/run/StagedEventModel.h"
#include "framework/core/GameManager.h"
#include "merge/board/MergeComponent.h"
#include "merge/props/Prop.h"
#include "tables/items/MergeItemData.h"

void StatueStore::Release(StagedEventModel& event, Vector2 from, PropMovementState movement,
                          const Action<Prop&, int>& made) {
    // Another board may be the live one, and its squares must not receive this event's props.
    if (GameManager::Merge->RecentType != event.Traits().board) return;
    for (int number = 0; !event.GetPropsInStatue().empty(); ++number) {
        MergeComponent::NewProp prop;
        prop.square = GameManager::Merge->GetRandomEmptySquare();
        // Leaves before the pop, so a prop without a square stays in the statue for a later
        // release.
        if (!prop.square) return;
        prop.position = from;
        prop.movementState = movement;
        prop.onSpawnPropComplete = Always([made, number](Prop& view) { made(view, number); });
        LiveBoard::Put(MergeItemData::FromSinglePropID(*event.PopPropFromStatue()), prop);
    }
}

int StatueStore::Releasable(const StagedEventModel& event) {
    // With 3 empty squares and 5 waiting props this is 3.
    return std::min(GameManager::Merge->GetEmptySquareNum(),
                    static_cast<int>(event.GetPropsInStatue().size()));
}
