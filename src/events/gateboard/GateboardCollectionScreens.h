// The gate board's collection book, its button on the board, and the page of one prop.
#pragma once

#include "events/kit/collection/CollectionEntranceBase.h"
#include "events/kit/collection/CollectionPanelBase.h"
#include "events/kit/collection/CollectionSlotBase.h"
#include "ui/popups/Popup.h"

class LocalizedText;
class PropIcon;

class GateboardCollectionEntrance : public CollectionEntranceBase {
    CommonEventType RefreshTrigger() const override;
    std::string CollectionPanelName() const override;
    int GetTotalCount() const override;
    int GetCurrentCount() const override;
    bool ShowRedPoint() const override;
};

class GateBoardCollectionPanel : public CollectionPanelBase {
public:
    void OnRelease() override;

private:
    std::int64_t EndTime() const override;
    std::vector<CollectionInfoPackage> GetAllCollectionInfos() const override;
    int GetCollectedItemNum() const override;
    std::optional<MergeItemData> GetFinalRewardIconItemData() const override;
    bool HasAnyClaimableCollectionReward() const override;
    bool TryClaimGroupReward() override;
    void OnClaimAll() override;
};

// Once its gift is taken, a tap opens the prop's page; a red dot says that this was never read.
class GateBoardCollectionSlot : public CollectionSlotBase {
public:
    Ref<SceneObject> redPoint;  // may be missing
    HAS_FIELDS

    void OnSpawn(int propId, bool isShowArrow, CollectionAreaBase& area) override;
    void OnClick() override;
    bool PropIsCollected(int propID) const override;
    bool RewardIsCollected(int propID) const override;
    bool TryClaimPropRewardIsCollected(int propID) override;
    std::string RewardSourceString() const override;

private:
    void ShowRedPoint();
};

// Its user data is the prop's id.
class GateboardCollectionDetailPanel : public Popup {
public:
    Ref<LocalizedText> propNameLocale, propDescLocale;
    Ref<PropIcon> propImg;
    HAS_FIELDS

private:
    void OnOpen(const Value& userData) override;
};

// Presents a newly reached prop, whose id is its user data, until the player taps.
class GateboardNewPropMenu : public Popup {
public:
    Ref<PropIcon> rewardImage;
    HAS_FIELDS

private:
    void OnOpen(const Value& userData) override;
};
