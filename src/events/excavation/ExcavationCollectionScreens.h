// The excavation's book of finds, and its button on the board.
#pragma once

#include "events/excavation/ExcavationActivityModel.h"
#include "events/kit/screens/EventCollectionScreens.h"
#include "events/kit/screens/OfEvent.h"

class ExcavationCollectionEntrance
    : public OfEvent<ExcavationActivityModel, EventCollectionEntrance> {};
class ExcavationActivityCollectionPanel
    : public OfEvent<ExcavationActivityModel, EventCollectionPanel> {};
class ExcavationCollectionSlot : public OfEvent<ExcavationActivityModel, EventCollectionSlot> {};
