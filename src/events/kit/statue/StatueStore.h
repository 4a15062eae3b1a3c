// Lets the props that wait in an event's statue out onto the live board.
#pragma once

#include "engine/base/Action.h"
#include "engine/base/Geometry.h"
#include "merge/props/PropMovementState.h"

class Prop;
class StagedEventModel;

namespace StatueStore {
// As many as there are free squares, oldest first. `made` hears of each, with its number from 0,
// once it can be seen.
void Release(StagedEventModel& event, Vector2 from, PropMovementState movement,
             const Action<Prop&, int>& made = {});
// How many would come out now.
int Releasable(const StagedEventModel& event);
}  // namespace StatueStore
