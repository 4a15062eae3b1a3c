// Props under a heading, such as "Comes from". It is as high as they need, and gone without any.
#pragma once

#include <vector>

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class GridGroup;
class MergeRouteSlot;
class ScrollView;

class PropShelf : public Component {
public:
    Ref<ScrollView> window;
    Ref<GridGroup> slotRoot;
    Ref<MergeRouteSlot> slotTemplate;
    HAS_FIELDS

    std::vector<MergeRouteSlot*> Show(const std::vector<int>& propIds);
};
