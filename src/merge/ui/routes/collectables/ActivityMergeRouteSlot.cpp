/*
 * Fills one slot of a collectables chain and decides whether its badge shows. OnSpawn stores the
 * prop id first, because ApplyConvertItem reads it to look up the prop's type and the row of goods
 * that collecting it brings.
 */
#include "merge/ui/routes/collectables/ActivityMergeRouteSlot.h"

#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "merge/inventory/Production.h"
#include "player/items/ItemIcons.h"
#include "tables/DataTableComponent.h"
#include "tables/items/MergeItemData.h"
#include "tables/props/DTMergeLevelGoodsCollect.h"
#include "tables/props/DTMergePropData.h"

FIELDS_OF(ActivityMergeRouteSlot, m_PropImage, selectedMark, m_ArrowImage, iconRoot, highlightBg,
          itemImage, amountText)

const LevelGoodsCollectData* ActivityMergeRouteSlot::FindCollectData(int goodsId) {
    // A missing table and a missing row both give null. Otherwise the pointer leads into the
    // table's own rows, so the caller must not free it.
    const auto* table = TableOf<DTMergeLevelGoodsCollect>();
    if (!table) return nullptr;
    const auto& rows = table->levelGoodsCollectData;
    const auto row = std::ranges::find(rows, goodsId, &LevelGoodsCollectData::goodsID);
    return row == rows.end() ? nullptr : &*row;
}

void ActivityMergeRouteSlot::OnSpawn(int propId, bool isShowArrow, bool isSelected) {
    m_PropId = propId;
    picture.Load(*m_PropImage, GameUtility::GetPropIcon(propId), {}, false);
    selectedMark->SetActive(isSelected);
    highlightBg->SetActive(isSelected);
    m_ArrowImage->SetActive(isShowArrow);
    ApplyConvertItem();
}

void ActivityMergeRouteSlot::ApplyConvertItem() {
    const MergePropData* prop = Production::FindProp(m_PropId);
    // Props of other types get no badge, even if the table has a row for them.
    const bool isCollected = prop && (prop->propType == PropType::CollectaleProp_9 ||
                                      prop->propType == PropType::Convertable_33);
    const LevelGoodsCollectData* brings = isCollected ? FindCollectData(m_PropId) : nullptr;
    iconRoot->SetActive(brings && brings->itemId > 0);
    if (!iconRoot->IsActiveSelf()) return;

    // The item is built with at least 1, while the text shows the table's number: an amount of 0
    // gives an item of 1 beside the text "0".
    const MergeItemData item(MergeItemDataType::Item, brings->itemId, std::max(brings->amount, 1));
    itemIcon.Load(*itemImage, item, {}, false);
    amountText->SetText(std::to_string(brings->amount));
}

void ActivityMergeRouteSlot::WhenDestroyed() {
    picture.Release();
    itemIcon.Release();
}
