/*
 * Shows one prop in one of three states and opens its gift on a tap. OnSpawn picks the state from
 * the virtual queries. OnClick claims the gift, credits it, starts the animation and fires an
 * event with the slot as sender, from which the book's panel finds the area. A claim of everything
 * calls PlayClaimedVisual alone, as the gift is credited elsewhere.
 */
#include "events/kit/collection/CollectionSlotBase.h"

#include "engine/base/Format.h"
#include "engine/draw/Image.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/ScrollView.h"
#include "events/kit/collection/CollectionAreaBase.h"
#include "framework/events/EventComponent.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropData.h"
#include "ui/buttons/DelayButton.h"
#include "ui/fronts/RewardFront.h"

FIELDS_OF(CollectionSlotBase, unknownBg, notCollectedRoot, notCollectedBox, notCollectedSpine,
          normalBg, m_PropImage, m_ClickButton, m_ArrowImage)

CollectionAreaBase* CollectionSlotBase::CollectionArea() const {
    return area.Get();
}

void CollectionSlotBase::OnSpawn(int propId, bool isShowArrow, CollectionAreaBase& owner) {
    // Set first, because IsUnClaimed below reads it.
    propID = propId;
    area = &owner;
    m_ArrowImage->SetActive(isShowArrow);
    m_ClickButton->OnInit(On(this, &CollectionSlotBase::OnClick));

    const bool isFound = PropIsCollected(propID);
    const bool hasGift = IsUnClaimed();
    unknownBg->SetActive(!isFound);
    normalBg->SetActive(isFound);
    notCollectedRoot->SetActive(hasGift);
    notCollectedBox->SetActive(hasGift);
    // Turned off before the early return, so a prop not yet found shows no picture.
    m_PropImage->SetEnabled(false);
    if (!isFound) return;
    if (hasGift) notCollectedSpine->PlayClip("idle", true);
    const auto* props = TableOf<DTMergePropData>();
    // Without the table or the row, no picture is loaded.
    if (const MergePropData* prop = props ? props->GetDataRow(propID) : nullptr)
        propPicture.Load(*m_PropImage, Format("{0}[{1}]", prop->GetAtlasName(), prop->AssetName));
}

void CollectionSlotBase::OnUnspawn() {
    m_ClickButton->OnReset();
    propPicture.Release();
    propID = 0;
}

void CollectionSlotBase::OnClick() {
    // The claim is marked before anything is credited, and a refusal ends the tap with no reward
    // and no event.
    if (!IsUnClaimed() || !TryClaimPropRewardIsCollected(propID)) return;
    const MergeItemData gift = Gift();
    RewardFront::Get().AddRewardWithoutAnim(gift, RewardSourceString());
    PlayClaimedVisual(&gift);
    // At once, so that a group's last gift and its reward are saved together.
    GameManager::Event->FireNow(
        CommonEventArgs{CommonEventType::OnIllustrationRewardClaimed, {}, this});
}

void CollectionSlotBase::PlayClaimedVisual(const MergeItemData* flyReward) {
    notCollectedBox->SetActive(false);
    // The box goes at once, but its root stays until the clip ends, since the figure playing it
    // belongs to the gift.
    notCollectedSpine->PlayClip("click").OnComplete(On(this, &CollectionSlotBase::ShowOpened));
    if (flyReward && IsInView()) RewardFront::Get().FlyIcon(*flyReward, GetTransform());
}

bool CollectionSlotBase::IsInView() const {
    const auto* list = GetObject().FindAbove<ScrollView>();
    if (!list) return true;
    const Transform& window = list->GetTransform();
    // Tests the slot's position, not its whole area: a slot partly in view with that point outside
    // does not count. A slot outside any list counts as visible.
    return window.GetRect().Contains(window.ToLocal(GetTransform().GetPosition()));
}

void CollectionSlotBase::ShowOpened() {
    notCollectedRoot->SetActive(false);
    normalBg->SetActive(true);
}
