// What other features want to hear of orders. They fill the lists through
// plugins/Feature.h.
#pragma once

#include "framework/core/Hooks.h"

const Hooks<int>& ClaimStartedHandlers();   // this order is about to be served
const Hooks<int>& OrderFinishedHandlers();  // this order was served
const Hooks<int>& WavePaidHandlers();       // this wave was paid, and the next one has begun
