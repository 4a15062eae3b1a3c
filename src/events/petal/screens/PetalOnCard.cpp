/*
 * Finds the card and the spot of a petal from its mark, and redraws the order cards. The bar is
 * searched afresh on each call, so no card pointer is kept here.
 */
#include "events/petal/screens/PetalOnCard.h"

#include "engine/scene/SceneObject.h"
#include "events/petal/PetalPlacement.h"
#include "merge/orders/cards/MergeTaskUnit.h"
#include "merge/orders/cards/parts/MergeTaskUnitTaskTarget.h"
#include "merge/ui/orderbar/MergeTopBar.h"

PetalOnCard PetalOnCard::Find(int mark) {
    const MergeTopBar* bar = MergeTopBar::Find();
    // Mark -1042 leads to order 1042 here and to target index 1 below.
    const MergeBarUnitLogic* unit = bar ? bar->FindTaskUnit(std::abs(mark)) : nullptr;
    MergeTaskUnit* card = unit ? unit->As<MergeTaskUnit>() : nullptr;
    if (!card) return {};
    const auto& target = card->taskTargets.at(PetalPlacement::TargetIndexOf(mark));
    return {card, &target->taskTargetExtraRoot->GetTransform()};
}

void PetalOnCard::RefreshAll() {
    const MergeTopBar* bar = MergeTopBar::Find();
    if (!bar) return;
    for (const auto& unit : bar->GetGameBarUnits(BarUnits::Order))
        if (auto* card = unit->As<MergeTaskUnit>()) card->ResetTaskTargetExtra();
}
