// The farm's screens and widgets that the kit provides whole.
#pragma once

#include "events/farm/FarmActivityModel.h"
#include "events/kit/board/EventTutorial.h"
#include "events/kit/panels/EXCVStyleUnclaimedRewardPanel.h"
#include "events/kit/scene/BoardScroll.h"
#include "events/kit/scene/EventHints.h"
#include "events/kit/scene/NewPropGenerator.h"
#include "events/kit/screens/EventBoostPanel.h"
#include "events/kit/screens/EventChestScreens.h"
#include "events/kit/screens/EventCollectionScreens.h"
#include "events/kit/screens/EventEndScreens.h"
#include "events/kit/screens/EventEntrances.h"
#include "events/kit/screens/EventReadyPanel.h"
#include "events/kit/screens/EventStagePanel.h"
#include "events/kit/screens/OfEvent.h"

// Fits the kit's stock event screens and widgets to the farm. Most classes here add no code: they
// pair a kit screen with FarmActivityModel through OfEvent, while a few derive from a kit class
// directly. Behaviour changes in two places. The stage chest panel folds the repeating stages onto
// one set of chests, and the weak hints get a list of fallbacks for when there is no merge to
// point at.
class FarmActivityMergeBarUnit : public OfEvent<FarmActivityModel, RunBarUnit> {};
class FarmActivityMapTopEntrance : public OfEvent<FarmActivityModel, RunMapEntrance> {};
class FarmActivityReadyPanel : public OfEvent<FarmActivityModel, StagedReadyPanel> {};
class FarmActivityStageRewardPanel : public OfEvent<FarmActivityModel, EventStagePanel> {};
class FarmActivityBoostPanel : public OfEvent<FarmActivityModel, EventBoostPanel> {};
class FarmActivityBoostRewardPanel : public OfEvent<FarmActivityModel, EventBoostChestPanel> {};
class FarmActivityCongratulationPanel
    : public OfEvent<FarmActivityModel, EventCongratulationPanel> {};
class FarmActivityEndPanel : public OfEvent<FarmActivityModel, EventEndPanel> {};
class FarmActivityEndAndUnclaimedRewardPanel
    : public OfEvent<FarmActivityModel, EventEndAndUnclaimedPanel> {};
class FarmActivityUnclaimedRewardPanel : public EXCVStyleUnclaimedRewardPanel {};
class FarmActivityCollectionEntrance : public OfEvent<FarmActivityModel, EventCollectionEntrance> {
};
class FarmActivityCollectionPanel : public OfEvent<FarmActivityModel, EventCollectionPanel> {};
class FarmActivityCollectionSlot : public OfEvent<FarmActivityModel, EventCollectionSlot> {};
class FarmActivityNewPropGenerator : public NewPropGenerator {};
class FarmActivityAnimHelper : public BoardScroll {};
class FarmActivityTutorial : public EventTutorial {};

class FarmActivityChestRewardPanel : public OfEvent<FarmActivityModel, EventStageChestPanel> {
protected:
    // The stages repeat, and so do their chests.
    int ChestNumber(int stage) const override {
        constexpr int Chests = 7;
        // Stages count from 1 here and wrap after the last chest: stage 7 gives (7 - 1) % 7 + 1 =
        // 7 and stage 8 gives 1 again. A stage below 1 is passed on as 0, so the remainder never
        // turns into a negative chest number.
        return EventStageChestPanel::ChestNumber(stage < 1 ? 0 : (stage - 1) % Chests + 1);
    }
};

class FarmActivityWeakHintManager : public EventHints {
public:
    void CheckWeakHint() override {
        // A merge hint has precedence, so the list is not even built while there is one.
        if (!HasMergeHint())
            ShowFirst(
                {FinishedHolder(), Bubble(), FinishedCollectable(), QueueButton(), ItemButton()});
    }
};
