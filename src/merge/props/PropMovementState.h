// How a prop moves, and what its ring counts.
#pragma once

#include "engine/base/Names.h"

#define PROP_MOVEMENT_STATES(X)                                                     \
    X(Static, 0)                                    /* at rest on its square */     \
    X(Draging, 1)                                   /* follows the finger */        \
    X(Moveing, 2)                                   /* glides back to its square */ \
    X(Bouncing, 3)                                  /* flies to its square */       \
    X(NewBouncing, 4)                               /* the same, and pops up */     \
    X(NewBouncingLanding, 5)                        /* settles after the flight */  \
    X(WaitingForNewBouncing_CheckForStorageMenu, 6) /* flies when it can be seen */ \
    X(NewBouncingWithNoScale, 7)                                                    \
    X(BreakBubbleAnim, 8)     /* its bubble or ice breaks */                        \
    X(VortexAnim, 9)          /* drawn in with the whole board */                   \
    X(ForcedMoving, 10)       /* moved by someone else */                           \
    X(Hidden, 11)             /* there, at scale 0 */                               \
    X(BouncingFromStatue, 12) /* comes in a curve from a statue */                  \
    X(None, 13)
NAMED_ENUM(PropMovementState, PROP_MOVEMENT_STATES)

#define PROP_TIMER_TYPES(X) \
    X(None, 0) X(Manual, 1) X(Auto, 2) X(Unlock, 3) X(ManualWithExtraCapacity, 4) X(Frozen, 5)
NAMED_ENUM(PropTimerType, PROP_TIMER_TYPES)
