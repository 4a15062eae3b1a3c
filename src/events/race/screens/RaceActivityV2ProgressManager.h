// Slides over the board when an order lifts the player among the first three.
#pragma once

#include <deque>
#include <vector>

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class SceneObject;
class Transform;

class RaceActivityV2ProgressManager : public Component {
public:
    static inline Ref<RaceActivityV2ProgressManager> Instance;  // while the board shows the race

    Ref<Transform> prop;  // the banner
    Ref<Transform> startTransRef, endTransRef;
    std::vector<Ref<SceneObject>> captions;  // of the ranks 1 to 3
    HAS_FIELDS

    // Ranks are announced one after the other.
    void ShowProp(int rank);
    void Stop();

private:
    void CheckPending();

    std::deque<int> pendingValueQueue;
    bool inAnim = false;
};
