// Turns energy spent on the main board into an event's items: one for `costPerItem` energy in the
// long run, each a little earlier or later. It works on two numbers of the event's record.
#pragma once

struct EnergyTarget {
    int& target;          // energy still to spend for the next item
    int& expectedTarget;  // the same without the random spread

    // True when the spend earns an item; never more than one.
    bool Spend(int energy, int costPerItem, int randomRange);
};
