// The button of a pass or a pack on the map: it has a place in its column, and may have a red dot.
#pragma once

#include "engine/base/Ref.h"
#include "plugins/IMapTopSortHelper.h"
#include "plugins/entrances/GeneralMapTopEntrance.h"

class SceneObject;
class Text;

class OfferEntrance : public GeneralMapTopEntrance, public IMapTopSortHelper {
public:
    int sortPriority = 1000;
    Ref<SceneObject> redPoint;  // optional
    Ref<Text> redPointNumText;  // optional
    HAS_FIELDS

    int Priority() const override { return sortPriority; }
    void UpdateObj() override;

protected:
    // How many things wait for the player.
    virtual int WaitingCount() const { return 0; }
};
