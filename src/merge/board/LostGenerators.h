// Orders are stuck for good without their generator, so one that a damaged save has lost comes back.
#pragma once

// For each series of lasting generators or instruments that the player has had and now has nowhere
// (main board, storage, waiting props), adds the best one known to the waiting props. The main
// board must be the live one.
void ReplaceLostGenerators();
