// An entry in the list of a pass. It has an object, taken from a pool, only while it is near the
// visible part.
#pragma once

#include <string>

#include "engine/base/Ref.h"
#include "engine/scene/Component.h"
#include "ui/widgets/lists/ScrollArea.h"
#include "ui/widgets/lists/ScrollColumn.h"

class SceneObject;
class ScrollArea;

// On that object.
class PassListColumn : public Component {
public:
    // Shows the present state; returns the seconds that this takes.
    virtual float RefreshLayout(bool skipAnim) = 0;
    virtual void OnRelease() = 0;
};

class PooledColumn : public ScrollColumn {
public:
    // `fill` gets each object that arrives.
    PooledColumn(ScrollArea& area, std::string assetName, float height, Action<SceneObject&> fill)
        : ScrollColumn(area, height), assetName(std::move(assetName)), fill(std::move(fill)) {}

    std::string ColumnName() const override { return assetName; }
    void Spawn(Action<bool> done) override;
    void Unspawn() override;
    void Release() override { Unspawn(); }
    float Refresh(bool skipAnim) override;
    bool CheckSpawnComplete() const override { return !isSpawning; }

private:
    std::string Pool() const { return assetName + "Pool"; }

    const std::string assetName;
    const Action<SceneObject&> fill;
    bool isSpawning = false;
    Living wish;  // ends when the column is no longer wanted
};
