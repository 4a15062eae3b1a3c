// Orders are stuck for good without their generators, so those that a damaged save has lost come back.
#pragma once

// Adds to the waiting props what is nowhere (main board, storage, waiting props), neither whole nor
// in parts: of each series of lasting generators or instruments that the player has had, the best
// one known; and whatever the open orders cannot be served without. The main board must be the live
// one.
void ReplaceLostGenerators();
// Only the latter, for orders that come while the player is on the board. A save that was never
// damaged lacks nothing: there, what an order needs may still be on its way.
void ReplaceGeneratorsOfOrders();
