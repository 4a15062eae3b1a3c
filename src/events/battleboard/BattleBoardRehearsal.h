// Wakes the dormant battle board for developers and tests, with props that it borrows from the bee
// meadow. It lasts until the game is quit.
#pragma once

namespace BattleBoardRehearsal {
// Gives the game an edition that is always open, and shows its first notice or its board.
void Start();
// Throws something at the enemy of the open board. False while it cannot be hit.
bool Hit(int damage);
}  // namespace BattleBoardRehearsal
