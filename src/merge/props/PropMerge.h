// Two equal props on their way to becoming the next one of their route.
//
// Until that is finished both lie on the board, held still: a player who leaves the game meanwhile
// finds them as they were.
#pragma once

#include <vector>

#include "engine/base/Ref.h"
#include "merge/board/MergeComponentType.h"
#include "tables/items/MergeItemData.h"

class PropLogic;
class Square;

class PropMerge {
public:
    // The prop that was dropped disappears into the one underneath.
    static void Start(PropLogic& underneath, PropLogic& dragged, int newPropId, int newLevel);
    // Live events hear of a prop that is about to become the next one.
    static void QueueHooks(const PropLogic& merging, int newPropId);

private:
    PropMerge(PropLogic& underneath, PropLogic& dragged, int newPropId, int newLevel);
    void Finish() const;
    void GiveUp() const;
    Ref<PropLogic> MakeNewProp() const;
    void Inherit(PropLogic& made) const;
    void Tell(PropLogic& made) const;

    Ref<PropLogic> underneath, dragged;
    Ref<Square> square;
    MergeComponentType board;
    int newPropId;
    int newLevel;  // on the route, from 1 on
    // What both together had left.
    int manualCapacity = 0, autoCapacity = 0, extraManualCapacity = 0;
    std::vector<MergeItemData> rewards;
};
