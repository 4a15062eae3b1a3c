// A row of a ScrollArea. It knows its height all the time, but has an object only while it is near
// the visible part: the row takes that from a pool and gives it back.
#pragma once

#include <string>

#include "engine/base/Action.h"

class SceneObject;
class ScrollArea;

class ScrollColumn : public Living {
public:
    ScrollColumn(ScrollArea& area, float height, std::string id = {})
        : scrollArea(&area), height(height), id(std::move(id)) {}

    const std::string& ID() const { return id; }
    float Height() const { return height; }
    SceneObject* Instance() const { return instance.Get(); }
    int index = 0;  // its place; ScrollArea::RefreshScrollColumnIndex sets it

    virtual std::string ColumnName() const = 0;  // the asset of its object
    // Gets an object for `ColumnName` under the list's content and then runs the action with true;
    // with false when it has one already. While one is on its way it does nothing.
    virtual void Spawn(Action<bool> done) = 0;
    virtual void Unspawn() = 0;  // gives the object back, and lets go of one on its way
    virtual void Release() = 0;  // the same for good, with all that the object shows
    // Shows the row's present state; answers the seconds that this takes.
    virtual float Refresh(bool skipAnim) = 0;
    virtual bool CheckSpawnComplete() const { return true; }  // none is on its way

protected:
    Ref<ScrollArea> scrollArea;
    Ref<SceneObject> instance;
    float height;
    std::string id;
};
