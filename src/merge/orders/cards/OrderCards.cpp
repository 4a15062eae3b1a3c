#include "merge/orders/cards/OrderCards.h"

#include "engine/scene/Scene.h"
#include "merge/orders/cards/MergeTaskPreviewUnit.h"
#include "merge/orders/cards/MergeTaskShopAvailableMark.h"
#include "merge/orders/cards/MergeTaskUnit.h"
#include "merge/orders/cards/MergeTaskUnitConfirmButtonV2.h"
#include "merge/orders/cards/MergeTaskUnitCookingIndicator.h"
#include "merge/orders/cards/MergeTaskUnitRewardFlyer.h"
#include "merge/orders/cards/MergeTaskUnitTaskTarget.h"
#include "merge/orders/cards/OrderCustomer.h"
#include "merge/orders/cards/OrderRewardRows.h"

void RegisterOrderCards() {
    Scene::Register<MergeTaskUnit, MergeTaskPreviewUnit, MergeTaskComingSoon>();
    Scene::Register<MergeTaskUnitTaskTarget, MergeTaskUnitCookingIndicator,
                    MergeTaskShopAvailableMark>();
    Scene::Register<OrderCustomer, MergeTaskUnitConfirmButtonV2>();
    Scene::Register<OrderRewardRow, MergeTaskUnitEventRewardPropRoot>();
    Scene::Register<MergeTaskUnitRewardFlyer_Coin, MergeTaskUnitRewardFlyer_Energy,
                    MergeTaskUnitRewardFlyer_Exp>();
}
