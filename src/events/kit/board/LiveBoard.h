// What events ask of, and do to, the board that is live.
#pragma once

#include <vector>

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"
#include "merge/board/MergeComponent.h"
#include "plugins/Question.h"
#include "tables/items/MergeItemData.h"

class PropLogic;

namespace LiveBoard {
// Loads the live event's board from its model, or lays out a new one.
void Load();

// Row by row, from row 0.
std::vector<PropLogic*> Props();
// The first of them that nothing holds and that fits; null when there is none.
PropLogic* FindFree(const Question<bool(const PropLogic&)>& fits);
PropLogic* FindFree(int propID);
bool HasAttachments();
// The board's own hint has two props to show.
bool CanMerge();
Vector2 PositionOf(const PropLogic& prop);  // of its square
// What stands for the prop in a flight: itself, or the content of its bubble.
MergeItemData ItemOf(const PropLogic& prop);
// Its square looks empty while such a flight is on its way.
void Hide(const PropLogic& prop);

// Runs `action` once the prop has landed on its square; at once when it lies there or is gone.
void WhenLanded(const Ref<PropLogic>& prop, const Action<>& action);

// Puts a reward on a free square: as a prop, or in a bubble when event boards do not know it.
Ref<PropLogic> Put(const MergeItemData& reward, MergeComponent::NewProp prop);
// Saves the board and tells that its props have changed.
void Changed();
}  // namespace LiveBoard
