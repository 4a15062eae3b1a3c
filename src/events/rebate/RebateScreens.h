// The rebate event's screens and widgets that the kit provides whole.
#pragma once

#include "events/kit/board/EventTutorial.h"
#include "events/kit/scene/ChainPieces.h"
#include "events/kit/scene/EventHints.h"
#include "events/kit/screens/EventCollectionScreens.h"
#include "events/kit/screens/EventEndScreens.h"
#include "events/kit/screens/EventEntrances.h"
#include "events/kit/screens/EventReadyPanel.h"
#include "events/kit/screens/OfEvent.h"
#include "events/rebate/RebateActivityModel.h"

// Gives the kit's ready-made screens and pieces a type of their own for the rebate event, so that
// the feature can register them by class. The bodies are empty: behaviour comes from the kit, and
// OfEvent ties the entrances, panels and slots to RebateActivityModel.
class RebateActivityMergeBarUnit : public OfEvent<RebateActivityModel, RunBarUnit> {};
class RebateActivityMapTopEntrance : public OfEvent<RebateActivityModel, RunMapEntrance> {};
class RebateActivityReadyPanel : public OfEvent<RebateActivityModel, ChainReadyPanel> {};
class RebateActivityCongratulationPanel
    : public OfEvent<RebateActivityModel, EventCongratulationPanel> {};
class RebateActivityEndPanel : public OfEvent<RebateActivityModel, EventEndAndUnclaimedPanel> {};
class RebateActivityCollectionEntrance
    : public OfEvent<RebateActivityModel, EventCollectionEntrance> {};
class RebateActivityCollectionPanel : public OfEvent<RebateActivityModel, EventCollectionPanel> {};
class RebateActivityCollectionSlot : public OfEvent<RebateActivityModel, EventCollectionSlot> {};
// From here on the classes derive from the kit's pieces directly, without OfEvent, so nothing in
// their declarations names the rebate model.
class RebateActivityNewPropGenerator : public ChainNewPropGenerator {};
class RebateActivityUnlockDisplayer : public ChainUnlockDisplayer {};
class RebateActivityWeakHintManager : public ChainEventHints {};
class RebateActivityTutorial : public EventTutorial {};
