// What stands in the bar for orders that have not come yet.
#pragma once

#include <vector>

#include "merge/orders/units/MergeBarUnit.h"
#include "ui/widgets/ImageSlot.h"

// What one of the next orders will ask for. Its data is the order's id; 0 shows nothing.
class MergeTaskPreviewUnit : public MergeBarUnit {
public:
    Ref<SceneObject> rootObj;
    std::vector<Ref<SceneObject>> taskTargets;
    std::vector<Ref<Image>> tasksImage;
    HAS_FIELDS

    void OnSpawn(const Value& unitData) override;
    void OnUnspawn() override;

private:
    std::vector<ImageSlot> pictures;
};

// All orders are done.
class MergeTaskComingSoon : public MergeBarUnit {};
// The same under a second name, which nothing spawns today.
class MergeTaskCommingSoon : public MergeBarUnit {};
