// The cake event's screens and widgets that the kit provides whole.
#pragma once

#include <string>

#include "engine/base/Format.h"
#include "events/cake/CakeActivityModel.h"
#include "events/kit/board/EventTutorial.h"
#include "events/kit/panels/EXCVStyleUnclaimedRewardPanel.h"
#include "events/kit/scene/BoardScroll.h"
#include "events/kit/scene/NewPropGenerator.h"
#include "events/kit/scene/StageBar.h"
#include "events/kit/screens/EventBoostPanel.h"
#include "events/kit/screens/EventChestScreens.h"
#include "events/kit/screens/EventCollectionScreens.h"
#include "events/kit/screens/EventEndScreens.h"
#include "events/kit/screens/EventEntrances.h"
#include "events/kit/screens/EventReadyPanel.h"
#include "events/kit/screens/EventStagePanel.h"
#include "events/kit/screens/OfEvent.h"
#include "ui/widgets/items/UISingleItem.h"

// Ties the cake event to screens that the kit provides. Most classes are empty: OfEvent joins
// CakeActivityModel to a kit screen, and the kit's code does the rest. Where the cake differs, a
// class overrides a hook that the kit calls: the ready panel resizes its reward images, the stage
// bar swaps a closed chest for an open one, and the chest panel turns a stage into a chest and a
// clip name. A few classes derive from a kit class directly, without OfEvent.
class CakeActivityMergeBarUnit : public OfEvent<CakeActivityModel, RunBarUnit> {};
class CakeActivityMapTopEntrance : public OfEvent<CakeActivityModel, RunMapEntrance> {};
class CakeActivityReadyPanel : public OfEvent<CakeActivityModel, StagedReadyPanel> {
protected:
    // The base fills the slot first, so the scale set afterwards is the one that stays.
    void ShowReward(UISingleItem& slot, const MergeItemData& reward) const override {
        StagedReadyPanel::ShowReward(slot, reward);
        // Diamonds and energy are drawn at 1.12, other rewards at 0.8.
        slot.SetImageScale(reward.IsDiamond() || reward.IsEnergy() ? 1.12f : 0.8f);
    }
};
class CakeActivityStageRewardPanel : public OfEvent<CakeActivityModel, EventStagePanel> {};
class CakeActivityBoostPanel : public OfEvent<CakeActivityModel, EventBoostPanel> {};
class CakeActivityBoostRewardPanel : public OfEvent<CakeActivityModel, EventBoostChestPanel> {};
class CakeActivityCongratulationPanel
    : public OfEvent<CakeActivityModel, EventCongratulationPanel> {};
class CakeActivityEndPanel : public OfEvent<CakeActivityModel, EventEndPanel> {};
class CakeActivityEndAndUnclaimedRewardPanel
    : public OfEvent<CakeActivityModel, EventEndAndUnclaimedPanel> {};
class CakeActivityUnclaimedRewardPanel : public EXCVStyleUnclaimedRewardPanel {};
class CakeActivityCollectionEntrance : public OfEvent<CakeActivityModel, EventCollectionEntrance> {
};
class CakeActivityCollectionPanel : public OfEvent<CakeActivityModel, EventCollectionPanel> {};
class CakeActivityNewPropGenerator : public NewPropGenerator {};

// Shows the same chest at each stage, and an open one after the last.
class CakeActivityStageProgressBar : public StageBar {
public:
    // Both references have to be set in the layout, since ShowStage uses them without a check.
    Ref<Image> chest;
    Ref<SceneObject> openChest;
    FIELDS_AFTER(CakeActivityStageProgressBar, StageBar, chest, openChest)

    Image* CompletedChest() const override { return chest.Get(); }

protected:
    void ShowStage() override {
        StageBar::ShowStage();
        // No current reward info means that no stage is left to win.
        const bool isOneLeft = Staged().GetCurrentRewardInfo() != nullptr;
        // The two chests get opposite states, so one of them shows at a time.
        chest->GetObject().SetActive(isOneLeft);
        openChest->SetActive(!isOneLeft);
    }
};

class CakeActivityTutorial : public EventTutorial {};

// Three chests, each for three stages.
class CakeActivityChestRewardPanel : public OfEvent<CakeActivityModel, EventStageChestPanel> {
protected:
    // Stages 1 to 3 give chest 1, 4 to 6 give chest 2, and 7 and above give chest 3.
    int ChestNumber(int stage) const override { return stage < 4 ? 1 : stage < 7 ? 2 : 3; }
    // The number fills both places: chest 2 plays "open2_2".
    std::string RestClip(int number) const override { return Format("open{0}_{0}", number); }
};

class CakeActivityAnimHelper : public BoardScroll {};
