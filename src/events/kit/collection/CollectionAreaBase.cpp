/*
 * Builds one group of a collection: a row of slots copied from a template, and the icons of the
 * group's reward. Init() fills both from the package, and the later methods work on the slots it
 * has stored. What is claimed is asked of the slots, not kept here, so the reward's look must be
 * refreshed after a change. Reset() undoes Init() and has to run before the area is filled again,
 * because Init() appends to the slots.
 */
#include "events/kit/collection/CollectionAreaBase.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "events/kit/collection/CollectionLayout.h"
#include "events/kit/collection/CollectionSlotBase.h"
#include "services/language/LocalizedText.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropData.h"
#include "ui/widgets/items/UISingleItem.h"

FIELDS_OF(CollectionAreaBase, seriesNameLocalize, illustrationSlotRoot, rewardGroup)

namespace {
// A group may also hold props of several chains, of which none becomes the next.
bool AreOfOneChain(int propID, int nextID) {
    // A missing table or row gives no arrow. A Series of 0 means no chain, so two props that both
    // have 0 do not belong together.
    const auto* props = TableOf<DTMergePropData>();
    const MergePropData* prop = props ? props->GetDataRow(propID) : nullptr;
    const MergePropData* next = props ? props->GetDataRow(nextID) : nullptr;
    return prop && next && prop->Series != 0 && prop->Series == next->Series;
}
}  // namespace

void CollectionAreaBase::Init(const CollectionSlotBase& illustrationSlotTemplate,
                              const CollectionInfoPackage& info) {
    seriesNameLocalize->SetTerm(info.nameLocale);
    const int count = static_cast<int>(info.propsToCollect.size());
    for (int i = 0; i < count; ++i) {
        SceneObject& object =
            illustrationSlotTemplate.GetObject().Copy(&illustrationSlotRoot->GetObject());
        // The copy takes over the template's state, so scale and visibility are set here whatever
        // the template has.
        object.GetTransform().SetScale(1);
        object.SetActive(true);
        auto* slot = object.Find<CollectionSlotBase>();
        const int propID = info.propsToCollect[i];
        // HasArrow is asked first and must be false for the last slot, because the right side
        // reads the prop at i + 1.
        const bool hasArrow = CollectionLayout::HasArrow(i, count) &&
                              AreOfOneChain(propID, info.propsToCollect[i + 1]);
        slot->OnSpawn(propID, hasArrow, *this);
        slots.push_back(slot);
    }
    GetTransform().SetSize({CollectionLayout::AreaWidth, CollectionLayout::AreaHeight(count)});

    // The icons are fixed in the layout, so the rewards are fitted to them: with 3 icons and 2
    // rewards the third is hidden. Rewards beyond the number of icons are not shown.
    for (std::size_t i = 0; i < rewardGroup.size(); ++i) {
        const bool isUsed = i < info.rewards.size();
        rewardGroup[i]->GetObject().SetActive(isUsed);
        if (!isUsed) continue;
        const MergeItemData& reward = info.rewards[i];
        rewardGroup[i]->InitWithNoPlusNorx(reward);
        // Energy and diamonds keep their full size; other rewards are shrunk to 0.6.
        rewardGroup[i]->SetImageScale(reward.IsEnergy() || reward.IsDiamond() ? 1 : 0.6f);
    }
    RefreshGroupRewardClaimedVisual();
}

void CollectionAreaBase::Reset() {
    for (auto& reward : rewardGroup) reward->OnRelease();
    for (auto& slot : slots) {
        // A slot may already be gone, so its reference is tested before use, here and in the other
        // loops.
        if (!slot) continue;
        slot->OnUnspawn();
        slot->GetObject().Destroy();
    }
    slots.clear();
}

void CollectionAreaBase::PlayClaimedVisuals(const std::vector<int>& propIDs,
                                            const MergeItemData* flyReward) {
    for (int propID : propIDs) {
        // Looks for the first slot with this id. Ids of other groups find none and are skipped, so
        // a caller may pass the same list to several areas.
        const auto slot = std::ranges::find_if(
            slots, [=](auto& each) { return each && each->PropID() == propID; });
        if (slot != slots.end()) (*slot)->PlayClaimedVisual(flyReward);
    }
}

void CollectionAreaBase::RefreshGroupRewardClaimedVisual() {
    // The test for empty is needed because all_of is true for an empty list, which would dim the
    // reward of an area without slots.
    const bool isClaimed = !slots.empty() && std::ranges::all_of(slots, [](auto& slot) {
        return slot && slot->RewardIsCollected(slot->PropID());
    });
    SetRewardAlpha(isClaimed ? 0.5f : 1);
}

void CollectionAreaBase::PlayRewardShakingAnim() {
    constexpr float wait = 0.2f, shaking = 0.9f;
    Sequence sequence(*this);
    for (auto& reward : rewardGroup)
        sequence.Insert(wait, Motion::ShakeLocal(*reward, {4, 0}, shaking, 30, false));
    // The icons shake together from 0.2 s to 1.1 s and are dimmed at 1.3 s, after another pause of
    // 0.2 s.
    sequence.InsertCall(wait + shaking + wait, On(this, [this] { SetRewardAlpha(0.6f); }));
}

bool CollectionAreaBase::HasUnClaimed() const {
    return std::ranges::any_of(slots, [](auto& slot) { return slot && slot->IsUnClaimed(); });
}

// Sets picture and number together, also on icons that are hidden.
void CollectionAreaBase::SetRewardAlpha(float alpha) {
    for (auto& reward : rewardGroup) {
        reward->itemImage->SetAlpha(alpha);
        reward->itemNumText->SetAlpha(alpha);
    }
}
