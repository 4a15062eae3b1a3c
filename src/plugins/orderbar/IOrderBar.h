// What plug-ins see of the order bar, MergeTopBar, and of its units, MergeBarUnitLogic.
#pragma once

#include <string>

#include "engine/base/Action.h"

class SceneObject;
class Transform;
struct MergeItemData;

class IOrderBarUnit : public Living {
public:
    virtual SceneObject* GetContainer() const = 0;  // its place in the row; none once it has left
    virtual SceneObject* GetView() const = 0;       // none while it loads
    // Where the event's rewards fly to; none: to the unit's place.
    virtual Transform* TopBarActivityRewardTarget() const { return nullptr; }
    // The reward flies from `source` into the unit.
    virtual void StartTopBarActivityRewardCollection(const MergeItemData& reward, Transform& source,
                                                     Action<> completed) = 0;
};

class IOrderBar {
public:
    virtual ~IOrderBar() = default;
    // At the end of the row, at once.
    virtual IOrderBarUnit* SpawnContentUnit(const std::string& unitName) = 0;
    virtual IOrderBarUnit* GetContentUnit(const std::string& unitName) const = 0;
};
