// Wakes the dormant battle board for developers and tests, with props that it borrows from the bee
// meadow. It lasts until the game is quit.
#pragma once

namespace BattleBoardRehearsal {
// An edition that is always open. When they come before the map, the event also has its entrances
// and the menus that come up by themselves.
void GiveTables();
// Gives the tables, and shows the edition's first notice or its board.
void Start();
// Throws something at the enemy of the open board. False while it cannot be hit.
bool Hit(int damage);
// The enemy of the open board drops coins and energy, by their places in the edition, or other props.
void DropPlaceholders();
void DropProps();
}  // namespace BattleBoardRehearsal
