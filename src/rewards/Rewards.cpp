#include "rewards/Rewards.h"

#include "account/HeadPortraitPanel.h"
#include "engine/scene/Scene.h"
#include "plugins/receivers/CustomBottomRightReceiver.h"
#include "plugins/receivers/CustomBottomRightReceiverManager.h"
#include "rewards/SimpleTopResourceBar.h"
#include "rewards/panels/ChestPanels.h"
#include "rewards/panels/DishPanels.h"
#include "rewards/panels/ShopPanels.h"

void RegisterRewards() {
    Scene::Register<SimpleTopResourceBar, HeadPortraitItem>();
    Scene::Register<CustomBottomRightReceiver, CustomBottomRightReceiverManager>();
    Scene::Register<RewardArea, RewardArea_IAPDiamond, ChestRewardArea,
                    DecorationChestRewardArea>();
    Scene::Register<DefaultRewardPanel, DefaultRewardPanelWithBtn, DefaultRewardPanelWithEffect>();
    Scene::Register<ChestRewardPanel, RoyalChestRewardPanel, NewPlayerPackageRewardPanel,
                    MergeAreaChestRewardPanel, MergeDecorationChestRewardPanel>();
    Scene::Register<SilverDishRewardPanel, GoldDishRewardPanel>();
    Scene::Register<ShopRewardPanel, ShopRewardPanel_IAP, ShopRewardPanel_IAPDiamond>();
}
