// The book of a CollectingEvent: its button on the board, its panel and its slots.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "events/kit/collection/CollectionAreaBase.h"
#include "events/kit/collection/CollectionEntranceBase.h"
#include "events/kit/collection/CollectionPanelBase.h"
#include "events/kit/collection/CollectionSlotBase.h"
#include "framework/events/CommonEventType.h"
#include "tables/items/MergeItemData.h"

class CollectingEvent;
class SceneObject;

class EventCollectionEntrance : public CollectionEntranceBase {
public:
    virtual CollectingEvent& Event() const = 0;

protected:
    CommonEventType RefreshTrigger() const override;
    std::string CollectionPanelName() const override;
    int GetTotalCount() const override;
    int GetCurrentCount() const override;
    bool ShowRedPoint() const override;
};

class EventCollectionPanel : public CollectionPanelBase {
public:
    virtual CollectingEvent& Event() const = 0;

protected:
    std::int64_t EndTime() const override;
    std::vector<CollectionInfoPackage> GetAllCollectionInfos() const override;
    int GetCollectedItemNum() const override;
    int GetCollectionTotalNum() const override;
    std::optional<MergeItemData> GetFinalRewardIconItemData() const override;
    bool IsFinalRewardTaken() const override;
    bool HasAnyClaimableCollectionReward() const override;
    bool TryClaimGroupReward() override;
    bool TryClaimFinalReward() override;
    void OnClaimAll() override;
};

class EventCollectionSlot : public CollectionSlotBase {
public:
    virtual CollectingEvent& Event() const = 0;
    bool PropIsCollected(int id) const override;
    bool RewardIsCollected(int id) const override;
    bool TryClaimPropRewardIsCollected(int id) override;
    std::string RewardSourceString() const override;

protected:
    MergeItemData Gift() const override;
};

// Where finds have a page: once the gift is opened, a tap shows it. A red dot says that the page was
// never read.
class PagedCollectionSlot : public EventCollectionSlot {
public:
    Ref<SceneObject> redPoint;  // may be missing
    HAS_FIELDS

    void OnSpawn(int propId, bool isShowArrow, CollectionAreaBase& area) override;
    void OnClick() override;

protected:
    virtual bool HasPage() const;
    virtual void ShowPage() = 0;

private:
    void RefreshRedPoint();
};
