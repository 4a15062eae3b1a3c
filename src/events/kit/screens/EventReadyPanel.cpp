/*
 * Shows an event's dates and grand prize, and starts the run if the player may take part. CanOpen
 * picks the schedule, and the dates, the panel name, the prize and the skin are then all read from
 * that same row. The subclasses decide where the prize comes from: the last stage's row or the
 * collection's closing row.
 */
#include "events/kit/screens/EventReadyPanel.h"

#include "engine/base/Value.h"
#include "engine/scene/SceneObject.h"
#include "events/kit/run/BoardEventModel.h"
#include "events/kit/run/BoardEventTraits.h"
#include "events/kit/run/EventOnMap.h"
#include "events/kit/run/EventTables.h"
#include "events/kit/screens/EventStagePanel.h"
#include "events/kit/screens/SecretReward.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropData.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/items/UISingleItem.h"

FIELDS_OF_AFTER(EventReadyPanel, EXCVStyleReadyPanel, rewardItems,
                converterItemInfoButton | MayBeMissing)

bool EventReadyPanel::CanOpen() {
    // This must succeed before the other methods run, since they use the pointer without a null
    // test. A null schedule keeps the panel shut.
    schedule = Event().CurrentSchedule(true);
    return schedule;
}

std::int64_t EventReadyPanel::StartDayTimeStamp() const {
    return schedule->StartDayTimeStamp();
}

std::int64_t EventReadyPanel::EndDayTimeStamp() const {
    return schedule->EndDayTimeStamp();
}

std::string EventReadyPanel::PanelName() const {
    return Event().Traits().Named("MainBoard") + schedule->suffix;
}

void EventReadyPanel::OnOpen(const Value& userData) {
    if (EventOnMap::PlayerMayTakePart()) {
        Event().StartActivity();
        // Asked again after StartActivity: if the event is not open even then, the panel does not
        // count as seen, and the entrances keep leading here.
        if (Event().ActivityIsNowOpen()) Event().SetStartPanelPoped();
    }
    EXCVStyleReadyPanel::OnOpen(userData);

    const std::vector<MergeItemData> prize = GrandPrize(*schedule);
    // With two prizes and three slots the third slot is hidden; prizes beyond the last slot are
    // not shown.
    for (std::size_t i = 0; i < rewardItems.size(); ++i) {
        rewardItems[i]->GetObject().SetActive(i < prize.size());
        if (i < prize.size()) ShowReward(*rewardItems[i], prize[i]);
    }
    if (converterItemInfoButton) SecretReward::Mark(*converterItemInfoButton, prize, rewardItems);
}

void EventReadyPanel::ShowCurrency(UISingleItem& slot, const MergeItemData& reward) const {
    slot.InitWithNoPlusNorx(reward);
}

void EventReadyPanel::ShowReward(UISingleItem& slot, const MergeItemData& reward) const {
    if (reward.IsDiamond() || reward.IsEnergy()) return ShowCurrency(slot, reward);
    const BoardEventTraits& traits = Event().Traits();
    // The table is asked only for props of this event's own type, as the item ID of another type
    // would not belong to it.
    const MergePropData* prop = reward.itemType == static_cast<int>(traits.propType)
                                    ? TableOf<DTMergePropData>()->GetDataRow(reward.itemID)
                                    : nullptr;
    // Items that are not such props, and props drawn from another atlas, keep their ordinary
    // picture.
    if (!prop || !prop->Atlas.ends_with(EnumName(traits.atlas))) return slot.InitWithxNum(reward);
    // The placeholder atlas still stands for the skin of the last run.
    slot.InitWithxNumByOverrideKey(EnumName(traits.atlas) + schedule->suffix, prop->AssetName,
                                   reward);
}

void EventReadyPanel::OnRelease() {
    for (const auto& slot : rewardItems) slot->OnRelease();
    EXCVStyleReadyPanel::OnRelease();
}

std::vector<MergeItemData> StagedReadyPanel::GrandPrize(const EventSchedule& announced) const {
    const auto stages = Event().Table().GetStageRewardInfos(announced.RewardInfoID());
    // Stages count from 0, so of five rows the one with stage 4 matches. It is searched for by
    // number, which makes the order of the rows irrelevant.
    for (const EventStageRewardInfo* row : stages)
        if (row->stage + 1 == static_cast<int>(stages.size()))
            return EventStagePanel::Shown(row->Rewards());
    return {};
}

std::vector<MergeItemData> ChainReadyPanel::GrandPrize(const EventSchedule& announced) const {
    // A row with no series content stands for the whole collection; the first one found gives the
    // prize.
    for (const EventPropCollection* row : Event().Table().GetCollections(announced.CollectionID()))
        if (row->seriesContent.empty()) return row->Rewards();
    return {};
}

void ChainReadyPanel::ShowCurrency(UISingleItem& slot, const MergeItemData& reward) const {
    // Diamonds and energy get the same number format here as ordinary items, unlike in the base
    // class.
    slot.InitWithxNum(reward);
}
