/*
 * Makes the classes of the order cards and of their parts known to the scene, so that layouts can
 * name them. A new class that a layout is to name needs a place in one of these lists.
 */
#include "merge/orders/cards/OrderCards.h"

#include "engine/scene/Scene.h"
#include "merge/orders/cards/GeneralMergeTaskUnit.h"
#include "merge/orders/cards/MergeTaskPreviewUnit.h"
#include "merge/orders/cards/MergeTaskUnit.h"
#include "merge/orders/cards/MergeTaskUnitRewardFlyer.h"
#include "merge/orders/cards/parts/MergeTaskShopAvailableMark.h"
#include "merge/orders/cards/parts/MergeTaskUnitConfirmButtonV2.h"
#include "merge/orders/cards/parts/MergeTaskUnitCookingIndicator.h"
#include "merge/orders/cards/parts/MergeTaskUnitTaskTarget.h"
#include "merge/orders/cards/parts/OrderCustomer.h"
#include "merge/orders/cards/parts/OrderRewardRows.h"

void RegisterOrderCards() {
    Scene::Register<MergeTaskUnit, GeneralMergeTaskUnit, MergeTaskPreviewUnit,
                    MergeTaskComingSoon>();
    Scene::Register<MergeTaskUnitTaskTarget, MergeTaskUnitCookingIndicator,
                    MergeTaskShopAvailableMark>();
    Scene::Register<OrderCustomer, MergeTaskUnitConfirmButtonV2>();
    Scene::Register<OrderRewardRow, MergeTaskUnitEventRewardPropRoot>();
    // The three kinds are listed, not their common base, so a layout has to choose one of them and
    // with it the reach of its icons.
    Scene::Register<MergeTaskUnitRewardFlyer_Coin, MergeTaskUnitRewardFlyer_Energy,
                    MergeTaskUnitRewardFlyer_Exp>();
}
