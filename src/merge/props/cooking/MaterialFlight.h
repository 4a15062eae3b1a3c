// Fetches a material for an instrument from wherever the player has one: the board, the storage,
// another instrument, a stored instrument. It leaves its source only when it has arrived and is
// taken, so a flight that is cut short loses nothing.
#pragma once

class PropLogic;

namespace MaterialFlight {
// Touches wait until it is over. Nothing happens when the player has none.
void Start(int materialId, PropLogic& instrument);
}  // namespace MaterialFlight
