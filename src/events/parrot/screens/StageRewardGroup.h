// The one to three rewards of a stage, side by side or stacked as its layout group has them.
#pragma once

#include <vector>

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class UISingleItem;
struct MergeItemData;

class StageRewardGroup : public Component {
public:
    std::vector<Ref<UISingleItem>> slots;
    HAS_FIELDS

    // False, with nothing shown, when there are no rewards or more than slots.
    bool SetMergeItems(const std::vector<MergeItemData>& rewards);
};
