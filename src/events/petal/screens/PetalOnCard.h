// Where the order bar shows petals.
#pragma once

class MergeTaskUnit;
class Transform;

struct PetalOnCard {
    MergeTaskUnit* card = nullptr;
    Transform* place = nullptr;  // of the petal on its target

    // Both are null when the marked order has no card.
    static PetalOnCard Find(int mark);
    // Every card shows the petals that it has now.
    static void RefreshAll();
};
