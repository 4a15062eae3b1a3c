/*
 * Opens the page of a prop from its slot in the book and fills that page. The slot passes only the
 * prop id, and the panel looks up name, description and picture by it.
 */
#include "events/cake/CakeCollectionScreens.h"

#include "engine/base/Value.h"
#include "engine/draw/Image.h"
#include "events/kit/board/EventCountdown.h"
#include "framework/core/GameManager.h"
#include "player/items/ItemIcons.h"
#include "services/language/LocalizedText.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropData.h"
#include "ui/GameUIComponent.h"
#include "ui/widgets/countdown/CountdownTimer.h"

FIELDS_OF_AFTER(CakeActivityCollectionSlot, PagedCollectionSlot, tryUseDesc)
FIELDS_OF_AFTER(CakeActivityCollectionDetailPanel, Popup, propNameLocale, propDescLocale, propImg)

void CakeActivityCollectionSlot::ShowPage() {
    // The form's name comes from the event, and the id travels as the user data that OnOpen reads.
    GameManager::UI->ShowUIFormWithGlobalMask(Event().AssetName("CollectionDetailPanel"), {}, {},
                                              PropID());
}

void CakeActivityCollectionDetailPanel::OnOpen(const Value& userData) {
    // Missing user data is read as id 0. Without a row the panel is left unfilled.
    const MergePropData* row = TableOf<DTMergePropData>()->GetDataRow(userData.Or(0), true);
    if (!row) return;
    const CakeActivityModel& cake = CakeActivityModel::Instance();
    propNameLocale->SetTerm(cake.SkinnedTerm(row->PropName));
    propDescLocale->SetTerm(cake.SkinnedTerm(row->PropDescription));
    picture.Load(*propImg, GameUtility::GetPropIcon(row->ID), Loads().Add());
    // The timer is optional in the form.
    if (countdownTimer) EventCountdown::Start(*countdownTimer, cake.EndTime());
}
