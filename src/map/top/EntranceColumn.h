// A column of entrances at the side of the map. When they do not fit, it scrolls before a backing,
// and an arrow shows at each end that has more.
#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"
#include "plugins/IMapTopSortHelper.h"

class ScrollView;

class EntranceColumn : public Component {
public:
    static constexpr float EntranceScrollOverflowSlop = 1;

    Ref<ScrollView> scrollRect;  // its content holds the entrances
    Ref<SceneObject> backing, topArrow, bottomArrow;
    HAS_FIELDS

    void WhenCreated() override;
    // Measures the entrances and switches scrolling on or off.
    void Apply(bool mayScroll);

    // The highest priority first; equal ones by name, descending.
    static void SortEntrances(SceneObject& parent);

private:
    void UpdateEntranceArrows();
    float GetOverflow() const;
};

// Gives an entrance whose own class has no priority its place in the column.
class ExternalMapTopSortPriorityProvider : public Component, public IMapTopSortHelper {
public:
    int priority = 0;
    HAS_FIELDS

    int Priority() const override { return priority; }
};
