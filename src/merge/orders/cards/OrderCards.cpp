#include "merge/orders/cards/OrderCards.h"

#include "engine/scene/Scene.h"
#include "merge/orders/cards/MergeTaskUnitRewardFlyer.h"

void RegisterOrderCards() {
    Scene::Register<MergeTaskUnitRewardFlyer_Coin, MergeTaskUnitRewardFlyer_Energy,
                    MergeTaskUnitRewardFlyer_Exp>();
}
