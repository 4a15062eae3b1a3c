// What features plug into the map's top panel.
#pragma once

#include "engine/base/Names.h"
#include "framework/steps/ProcessType.h"
#include "plugins/CustomContentBehaviour.h"
#include "plugins/IMapTopPanel.h"

class SceneObject;

// A popup that may greet the player on the map. The panel queues one step for each active one.
class MapTopPopupBehaviour : public CustomContentBehaviour {
public:
    virtual int Priority() const = 0;  // the largest first
    virtual ProcessType Type() const = 0;
    // Its step has begun. It must end on every way out: when the popup has hidden, failed to open
    // or is not due after all. PopupStep does that.
    virtual void MapTopPopup(IMapTopPanel& panel) = 0;
};

#define MAP_TOP_ENTRANCE_POSITIONS(X) X(Left, 0) X(Right, 1) X(Bottom, 2)
NAMED_ENUM(CustomContentMapTopEntrancePosition, MAP_TOP_ENTRANCE_POSITIONS)

// A button in one of the panel's columns. Inactive ones are called too, but for OnUpdate.
class MapTopEntranceBehaviour : public CustomContentBehaviour {
public:
    virtual CustomContentMapTopEntrancePosition Position() const = 0;
    // The panel begins; `column` is where the entrance goes.
    virtual void OnInit(IMapTopPanel& panel, SceneObject& column) = 0;
    // Looks whether the entrance should be there. `sendNumChangeEvent`: says so when it comes.
    virtual void TryInitObject(bool sendNumChangeEvent) = 0;
    virtual void OnRelease() = 0;
    virtual void OnUpdate(float, float) {}
    // Flies to the entrance what was won on the board; true when something flies.
    virtual bool StartFlyObject() = 0;
};
