// Wakes the dormant dress-up for developers and tests. It lasts until the game is quit.
#pragma once

namespace DressUpRehearsal {
// The least rows with which the story coins and the dress-up can be played: two chapters of two
// steps for 4 and 5 coins; two orders that pay 10 and 20; one chat story.
void GiveTables();
void Start();  // gives the tables and enters the dress-up
}  // namespace DressUpRehearsal
