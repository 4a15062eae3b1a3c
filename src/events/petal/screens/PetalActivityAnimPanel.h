// A gust of blossom at the start of a round, after which each petal flies to its order. The model
// has placed them already; the panel blocks touches and closes by itself.
#pragma once

#include <vector>

#include "ui/popups/Popup.h"

class Skeleton;

class PetalActivityAnimPanel : public Popup {
public:
    Ref<Image> blackBG;
    Ref<Skeleton> gust;
    Ref<Transform> newRecipeTrans;  // a badge for rounds after the first
    // For each petal of a round: where it appears, and where it hovers.
    std::vector<Ref<Transform>> flyItemFromRefs, flyItemMidRefs;
    HAS_FIELDS

private:
    void OnOpen(const Value& userData) override;
    void Blow();
    void Distribute();
    void LaunchPetals();
    Transform& CreatePetal(Vector2 position);
    void Launch(int mark, int index);
    void Finish();
};
