/*
 * Hands the component classes of the reward screens to Scene, in groups: the counter bar and
 * portrait item, the receivers, the reward areas, and the panels for default, chest, dish and shop
 * rewards.
 */
#include "player/rewards/Rewards.h"

#include "engine/scene/Scene.h"
#include "player/rewards/SimpleTopResourceBar.h"
#include "player/rewards/panels/ChestPanels.h"
#include "player/rewards/panels/DishPanels.h"
#include "player/rewards/panels/ShopPanels.h"
#include "player/rewards/popups/HeadPortraitPanel.h"
#include "plugins/receivers/CustomBottomRightReceiver.h"
#include "plugins/receivers/CustomBottomRightReceiverManager.h"

// Makes no objects and keeps no state of its own. The classes are named as template arguments, so
// a class added here also needs its header above.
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
