// The colossal event's screens and widgets that the kit provides whole.
#pragma once

#include "events/colossal/ColossalActivityModel.h"
#include "events/kit/board/EventTutorial.h"
#include "events/kit/scene/ChainPieces.h"
#include "events/kit/scene/EventHints.h"
#include "events/kit/screens/EventCollectionScreens.h"
#include "events/kit/screens/EventEndScreens.h"
#include "events/kit/screens/EventEntrances.h"
#include "events/kit/screens/EventReadyPanel.h"
#include "events/kit/screens/OfEvent.h"

// The classes up to the collection slot add no code: OfEvent ties a kit screen to this event's
// model, and the distinct type gives the event a class of its own to register. A change in a kit
// class therefore reaches these screens as well, while a rule for this event alone belongs in an
// override here.
class ColossalActivityMergeBarUnit : public OfEvent<ColossalActivityModel, RunBarUnit> {};
class ColossalActivityMapTopEntrance : public OfEvent<ColossalActivityModel, RunMapEntrance> {};
class ColossalActivityReadyPanel : public OfEvent<ColossalActivityModel, ChainReadyPanel> {};
class ColossalActivityCongratulationPanel
    : public OfEvent<ColossalActivityModel, EventCongratulationPanel> {};
class ColossalActivityEndPanel : public OfEvent<ColossalActivityModel, EventEndAndUnclaimedPanel> {
};
class ColossalActivityCollectionEntrance
    : public OfEvent<ColossalActivityModel, EventCollectionEntrance> {};
class ColossalActivityCollectionPanel
    : public OfEvent<ColossalActivityModel, EventCollectionPanel> {};
class ColossalActivityCollectionSlot : public OfEvent<ColossalActivityModel, EventCollectionSlot> {
};
// These last four derive from the kit directly, without OfEvent, so their declarations name no
// model.
class ColossalActivityNewPropGenerator : public ChainNewPropGenerator {};
class ColossalActivityUnlockDisplayer : public ChainUnlockDisplayer {};
class ColossalActivityWeakHintManager : public ChainEventHints {};
class ColossalActivityTutorial : public EventTutorial {};
