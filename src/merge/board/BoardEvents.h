// What the boards tell the rest of the game. Changes of props are told at once, in the middle of
// the change; all else comes with the next delivery of events.
#pragma once

#include "engine/base/Names.h"
#include "engine/base/Ref.h"

class PropLogic;

#define PROP_CHANGE_TYPES(X) X(None, 0) X(Generate, 1) X(Release, 2) X(Sell, 3) X(CancelSell, 4)
NAMED_ENUM(PropChangeType, PROP_CHANGE_TYPES)

#define PROP_UNLOCK_STATES(X) X(None, 0) X(StartUnlock, 1) X(UnlockComplete, 2) X(CancelUnlock, 3)
NAMED_ENUM(PropUnlockState, PROP_UNLOCK_STATES)

// A prop came or went.
struct PropChangeEventArgs {
    PropChangeType propChangeType = PropChangeType::None;
    int PropID = 0;
    Ref<PropLogic> Data;  // a new prop; none for those that go
};
// The live board's quiet rhythm: 1, 2 and 3 in quick succession, then a pause.
struct PropStartIdleEventArgs {
    int IdleIndex = 0;
};
// A held prop begins to be dragged.
struct DragStartEventArgs {};
// Of the main board or of the storage: each looks at its own selection.
struct SelectedPropChangeEventArgs {};
struct PropUnlockStateChangeEventArgs {
    Ref<PropLogic> propLogic;
    PropUnlockState UnlockState = PropUnlockState::None;
};
// A material was put into an instrument.
struct PropPutIntoInstrumentEventArgs {
    int PropID = 0;
    int InstrumentID = 0;  // the instrument's prop id
};
// The current orders changed.
struct MergeTaskChangeEventArgs {};
// Props moved, merged, came or went.
struct ChessboardLayoutChangeEventArgs {};
// How much energy a tap on a generator takes, and gives, was changed.
struct MultiEnergyChangeEventArgs {};
