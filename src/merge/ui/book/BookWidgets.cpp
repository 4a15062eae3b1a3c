/*
 * Fills the areas and slots of the prop book. An area lays out one slot for each prop id, and each
 * slot works out from the player's data whether it is unknown, known or holding a gift, then picks
 * what a tap does. Claiming a gift switches the same slot over to opening the prop's page.
 */
#include "merge/ui/book/BookWidgets.h"

#include "engine/motion/Skeleton.h"
#include "framework/util/Children.h"
#include "merge/props/views/collecting/CollectFlights.h"
#include "merge/ui/PropIcon.h"
#include "merge/ui/book/MergePropIllustrationMenu.h"
#include "merge/ui/bottombar/RoutePage.h"
#include "merge/ui/routes/RouteGrid.h"
#include "player/PlayerDataComponent.h"
#include "rewards/RewardManager.h"
#include "services/language/LocalizedText.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF(MergePropIllustrationSlot, clickButton, unknownBg, normalBg, notCollectedRoot,
          notCollectedBox, arrowImage, notCollectedSpine, propImage)
FIELDS_OF(MergePropIllustrationSeriesArea, seriesNameLocalize, illustrationSlotRoot,
          illustrationSlotTemplate)

void MergePropIllustrationSlot::OnSpawn(int id, bool isShowArrow) {
    propId = id;
    const bool showsAll = MergePropIllustrationMenu::ShowFullIllustration;
    const bool isKnown = showsAll || GameManager::PlayerData->CheckPropHasGenerated(id);
    // When the full book is shown, every prop counts as known and no gift is offered.
    const bool hasGift = !showsAll && PropBook::IsWaiting(id);

    arrowImage->SetActive(isShowArrow);
    unknownBg->SetActive(!isKnown);
    normalBg->SetActive(isKnown);
    propImage->GetObject().SetActive(isKnown);
    if (isKnown) propImage->Show(id);
    notCollectedRoot->SetActive(hasGift);
    notCollectedBox->SetActive(hasGift);
    // Clears what an earlier prop's clip left behind, even when this one has no gift.
    notCollectedSpine->ClearTracks();
    notCollectedSpine->ResetPose();
    if (hasGift) notCollectedSpine->PlayClip("idle", true);

    clickButton->interactable = isKnown;
    clickButton->OnInit(On(this, hasGift ? &MergePropIllustrationSlot::OnClickToClaimReward
                                         : &MergePropIllustrationSlot::OnClickToViewDetail));
}

void MergePropIllustrationSlot::OnClickToClaimReward() {
    const auto gift = PropBook::Claim(propId);
    // Without a gift to hand out nothing changes, so a second tap cannot pay twice.
    if (!gift) return;
    notCollectedBox->SetActive(false);
    // The box goes at once, but its root stays until the clip has played, since hiding it now
    // would cut the clip short.
    notCollectedSpine->PlayClip("click").OnComplete(
        On(this, [this] { notCollectedRoot->SetActive(false); }));
    for (const MergeItemData& item : *gift)
        CollectFlights::FlyGift(item, GetTransform().GetPosition());
    // From here on a tap opens the page.
    clickButton->OnInit(On(this, &MergePropIllustrationSlot::OnClickToViewDetail));
}

void MergePropIllustrationSlot::OnClickToViewDetail() {
    RoutePage::Open(propId);
}

void MergePropIllustrationSeriesArea::Init(const PropBook::Area& area) {
    seriesNameLocalize->GetObject().SetActive(!area.titleTerm.empty());
    seriesNameLocalize->SetTerm(area.titleTerm);
    const int count = static_cast<int>(area.propIds.size());
    const auto slots =
        GameUtility::AddChild(*illustrationSlotRoot, *illustrationSlotTemplate, count);
    // The arrow depends on the slot's place and the total count, and only in areas that have
    // arrows.
    for (int i = 0; i < count; ++i)
        slots[i]->OnSpawn(area.propIds[i], area.hasArrows && RouteGrid::HasArrow(i, count));
    // PropBook also gives the list its column heights, worked out from the same count, so the two
    // must be kept in step.
    GetTransform().SetHeight(PropBook::AreaHeight(count));
}
