// The wish event's screens and widgets that the kit provides whole.
#pragma once

#include "events/kit/board/EventTutorial.h"
#include "events/kit/panels/EXCVStyleUnclaimedRewardPanel.h"
#include "events/kit/scene/BoardScroll.h"
#include "events/kit/scene/NewPropGenerator.h"
#include "events/kit/screens/EventBoostPanel.h"
#include "events/kit/screens/EventChestScreens.h"
#include "events/kit/screens/EventCollectionScreens.h"
#include "events/kit/screens/EventEndScreens.h"
#include "events/kit/screens/EventEntrances.h"
#include "events/kit/screens/EventReadyPanel.h"
#include "events/kit/screens/EventStagePanel.h"
#include "events/kit/screens/OfEvent.h"
#include "events/wish/WishActivityModel.h"

// OfEvent ties a kit screen to the wish model. The body is empty, so the behaviour is all the
// kit's, and a change for this event alone would go here as an override. The separate class also
// gives AddWish something of its own to register.
class WishActivityMergeBarUnit : public OfEvent<WishActivityModel, RunBarUnit> {};
class WishActivityMapTopEntrance : public OfEvent<WishActivityModel, RunMapEntrance> {};
class WishActivityReadyPanel : public OfEvent<WishActivityModel, StagedReadyPanel> {};
class WishActivityStageRewardPanel : public OfEvent<WishActivityModel, EventStagePanel> {};
// Chests of the stages; those of the boost have their own panel below.
class WishActivityChestRewardPanel : public OfEvent<WishActivityModel, EventStageChestPanel> {};
class WishActivityBoostPanel : public OfEvent<WishActivityModel, EventBoostPanel> {};
class WishActivityBoostRewardPanel : public OfEvent<WishActivityModel, EventBoostChestPanel> {};
class WishActivityCongratulationPanel
    : public OfEvent<WishActivityModel, EventCongratulationPanel> {};
class WishActivityEndPanel : public OfEvent<WishActivityModel, EventEndPanel> {};
// Joins the end of the event with rewards still unclaimed, while the plain end panel above has a
// separate kit base.
class WishActivityEndAndUnclaimedRewardPanel
    : public OfEvent<WishActivityModel, EventEndAndUnclaimedPanel> {};
// Derives from the kit's panel directly, without OfEvent, so nothing in this declaration names the
// wish model.
class WishActivityUnclaimedRewardPanel : public EXCVStyleUnclaimedRewardPanel {};
class WishActivityCollectionEntrance : public OfEvent<WishActivityModel, EventCollectionEntrance> {
};
class WishActivityCollectionPanel : public OfEvent<WishActivityModel, EventCollectionPanel> {};
class WishActivityCollectionSlot : public OfEvent<WishActivityModel, EventCollectionSlot> {};
// This one and the two classes after it also take their kit base without naming a model.
class WishActivityNewPropGenerator : public NewPropGenerator {};
class WishActivityTutorial : public EventTutorial {};

class WishActivityAnimHelper : public BoardScroll {};
