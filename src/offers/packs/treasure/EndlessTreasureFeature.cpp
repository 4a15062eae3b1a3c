// The picnic: the endless treasure that event boards show beside themselves.
#include "events/boardpass/EndlessTreasureBesideBoards.h"
#include "framework/core/Singleton.h"
#include "framework/events/CommonEventType.h"
#include "framework/events/EventComponent.h"
#include "offers/kit/OfferEntrance.h"
#include "offers/kit/OfferFlow.h"
#include "offers/packs/treasure/EndlessTreasureModels.h"
#include "offers/packs/treasure/EndlessTreasureTables.h"
#include "offers/packs/treasure/TreasurePanel.h"
#include "plugins/Feature.h"
#include "plugins/entrances/GeneralMapTopEntrance.h"
#include "tables/items/MergeItemData.h"
#include "ui/widgets/countdown/CountdownTimer.h"
#include "ui/widgets/countdown/TimeUp.h"

namespace {
EndlessTreasureModel& Model() {
    return EndlessTreasureModel::Instance();
}

// A theme of "winter" turns "Panel" into "Panel_winter". A null schedule or an empty theme gives
// the bare name.
std::string Themed(const std::string& name, const EndlessTreasureScheduleData* schedule) {
    return schedule && !schedule->theme.empty() ? name + "_" + schedule->theme : name;
}

class EndlessTreasurePackEntrance : public OfferEntrance {
public:
    std::int64_t EndTime() const override { return Model().EndTime(); }
    // The panel follows the stored schedule, the one the player's progress belongs to, even if
    // another schedule is current by now.
    std::string PopupPanelName() const override {
        return Themed("EndlessTreasureMainPanel", Model().StoredSchedule());
    }

    void UpdateObj() override {
        // The base update may switch the red point, so its state is read before and after. The
        // event goes out only on a change, which spares listeners the updates that alter nothing.
        const bool wasAlerting = redPoint->IsActiveSelf();
        OfferEntrance::UpdateObj();
        if (wasAlerting != redPoint->IsActiveSelf())
            GameManager::Event->Fire(
                CommonEventType::SmallBoardActivityExtraEntranceHolderStatusChange);
    }

protected:
    // Passing false only looks: level and keys stay as they are. However many rewards wait, the
    // count is 1.
    int WaitingCount() const override {
        return Model().GetAvailableFreeRewards(false).empty() ? 0 : 1;
    }
};

class EndlessTreasureMainPanel : public TreasurePanel {
protected:
    TreasureChain& Chain() override { return Model(); }
    std::string Source() const override { return "EndlessTreasure"; }
    std::string LockedHint() const override { return "UI.Pack.EndlessTreasureWeakHint_winter"; }
    bool LocksOffers() const override { return true; }
    void OnTimeOver() override { ShowLastChance(*countdownTimer); }

    // The first step, and from the fourth on levels 4, 10, 16 and so on with those beside them.
    bool HasSecondBackground(int level) const override {
        // Level 4 gives 1 % 6 = 1 and level 5 gives 2, so both have it; level 6 gives 3 and has
        // not. Level 9 gives 0, which starts the next group of 9, 10 and 11. The test for more
        // than 3 keeps level 3, which would also give 0, out.
        return level == 1 || (level > 3 && (level - 3) % 6 < 3);
    }
};

// Lets the event boards reach the treasure through an interface, so they need not know the model.
// It keeps no state of its own and passes each question on.
class TreasureBesideBoards : public EndlessTreasureBesideBoards,
                             public Singleton<TreasureBesideBoards> {
public:
    void TryStartInActivityBoard() override { Model().TryStartInActivityBoard(); }
    bool AvailableInActivityBoard() override { return Model().AvailableInActivityBoard(); }
    // Unlike the panel, the entrance is named after the current schedule, since it can be on offer
    // before the player's progress has moved to that schedule.
    std::string EntranceName() override {
        return Themed("EndlessTreasurePackEntrance", Model().CurrentSchedule());
    }
    std::string MainPanelName() override {
        return Themed("EndlessTreasureMainPanel", Model().StoredSchedule());
    }
    bool IsAlerting(const GeneralMapTopEntrance&) override {
        return !Model().GetAvailableFreeRewards(false).empty();
    }
};
}  // namespace

void AddEndlessTreasure(Feature& treasure) {
    treasure.Table<DTEndlessTreasure>();
    treasure.Table<DTEndlessTreasureSchedule>();
    treasure.Model<EndlessTreasureModel>();
    treasure.Classes<TreasureSlot, EndlessTreasurePackEntrance, EndlessTreasureMainPanel>();
    treasure.Implements<EndlessTreasureBesideBoards, TreasureBesideBoards>();
    treasure.Credits(
        [](const MergeItemData& item) {
            // Both conditions are needed: an item counts as a treasure key only if it is a
            // purchase key and carries a positive treasure key number.
            return item.IsIAPKey() && item.GetEndlessTreasureKey() > 0;
        },
        [](const MergeItemData& key, const std::string&, bool) {
            // The key is only stored here. The step it opens is passed later, when the reward is
            // claimed or collected.
            Model().AddKey(key.GetEndlessTreasureKey());
        });
    // Gives a run whose stored schedule is no longer valid the chance to be paid out and reset.
    treasure.OnScheduleRepair([] { Model().TryFixStaleScheduleAfterUnifiedScheduleTable(); });
}
