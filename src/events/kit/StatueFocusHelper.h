// Moves a statue beside a board into view and larger when it reacts, and back to its place: local
// position 0, scale 1. Its layout has one place for each stage of the statue.
#pragma once

#include <vector>

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class StatueFocusHelper : public Component {
public:
    Ref<Transform> statueTrans;
    std::vector<Ref<Transform>> statuetransRefs;
    HAS_FIELDS

    void OnInit() { Rest(); }
    // A stage without a place changes nothing.
    void OnStatueAnim(int stage);
    void OnStatueAnimBack();
    void OnRelease() { Rest(); }

private:
    void Rest();
};
