/*
 * Makes the panel, area and counter components known to the scene system; it has to run before a
 * layout that names one of them is built.
 */
#include "rewards/Rewards.h"

#include "account/HeadPortraitPanel.h"
#include "engine/scene/Scene.h"
#include "plugins/receivers/CustomBottomRightReceiver.h"
#include "plugins/receivers/CustomBottomRightReceiverManager.h"
#include "rewards/SimpleTopResourceBar.h"
#include "rewards/panels/ChestRewardArea.h"
#include "rewards/panels/ChestScreens.h"
#include "rewards/panels/DishScreens.h"
#include "rewards/panels/ShopRewardPanel.h"

void RegisterRewards() {
    Scene::Register<SimpleTopResourceBar, HeadPortraitItem>();
    Scene::Register<CustomBottomRightReceiver, CustomBottomRightReceiverManager>();
    Scene::Register<RewardArea, RewardArea_IAPDiamond, ChestRewardArea,
                    DecorationChestRewardArea>();
    Scene::Register<DefaultRewardPanel, DefaultRewardPanelWithBtn, DefaultRewardPanelWithEffect>();
    // ChestPanel, JumpingChestPanel and AdDoubledChestPanel are missing on purpose: they are bases
    // that get their ChestScene from the constructors of these classes. A new kind of chest has to
    // be added here.
    Scene::Register<ChestRewardPanel, RoyalChestRewardPanel, NewPlayerPackageRewardPanel,
                    MergeAreaChestRewardPanel, MergeDecorationChestRewardPanel>();
    Scene::Register<SilverDishRewardPanel, GoldDishRewardPanel>();
    Scene::Register<ShopRewardPanel, ShopRewardPanel_IAP, ShopRewardPanel_IAPDiamond>();
}
