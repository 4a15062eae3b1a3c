// One area of a collection book: a title, its props four to a row, and what all of them together
// bring.
#pragma once

#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"
#include "tables/items/MergeItemData.h"

class CollectionSlotBase;
class LocalizedText;
class UISingleItem;

struct CollectionInfoPackage {
    std::vector<MergeItemData> rewards;  // for the whole area
    std::vector<int> propsToCollect;
    std::string nameLocale;  // a term
};

class CollectionAreaBase : public Component {
public:
    Ref<LocalizedText> seriesNameLocalize;
    Ref<Transform> illustrationSlotRoot;
    std::vector<Ref<UISingleItem>> rewardGroup;  // as many as an area may bring
    HAS_FIELDS

    // Makes a slot for each prop from the sample.
    void Init(const CollectionSlotBase& illustrationSlotTemplate,
              const CollectionInfoPackage& info);
    void Reset();

    // Opens the gifts of these props on the screen; `flyReward` flies from each, unless it is null.
    void PlayClaimedVisuals(const std::vector<int>& propIDs, const MergeItemData* flyReward);
    // The area's rewards fade once all its gifts are opened.
    void RefreshGroupRewardClaimedVisual();
    void PlayRewardShakingAnim();
    bool HasUnClaimed() const;

private:
    void SetRewardAlpha(float alpha);
    std::vector<Ref<CollectionSlotBase>> slots;
};
