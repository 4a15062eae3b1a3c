// A unit that looks like the card of an order and stands among them.
#pragma once

#include "plugins/orderbar/GeneralMergeBarUnitBehaviour.h"

class GeneralMergeTaskUnitBehaviour : public GeneralMergeBarUnitBehaviour {
public:
    using GeneralMergeBarUnitBehaviour::GeneralMergeBarUnitBehaviour;

protected:
    // Just before the reward of the order wave; without that, where it is.
    void Place(IOrderBar& bar, SceneObject& container) const override;
};
