/*
 * Places an order-like unit directly before the wave reward unit, if that is active.
 */
#include "plugins/orderbar/GeneralMergeTaskUnitBehaviour.h"

#include "engine/scene/SceneObject.h"

void GeneralMergeTaskUnitBehaviour::Place(IOrderBar& bar, SceneObject& container) const {
    const IOrderBarUnit* wave = bar.GetContentUnit("OrderSingleWaveRewardUnit");
    const SceneObject* next = wave && wave->GetView() ? wave->GetContainer() : nullptr;
    if (!next || !next->IsActive()) return;
    // From 2 with the wave at 5, leaving shifts the wave to 4, so 4 is right; from 7 it is 5.
    const int place = next->SiblingIndex();
    container.SetSiblingIndex(container.SiblingIndex() < place ? place - 1 : place);
}
