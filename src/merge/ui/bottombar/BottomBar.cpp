/*
 * Registers the component types of the bottom bar with Scene in three calls: the bar with its
 * areas, the indicators over props, and the menus that open from them. The types are template
 * arguments, so a new one has to be added to a call here, with its header included above.
 */
#include "merge/ui/bottombar/BottomBar.h"

#include "engine/scene/Scene.h"
#include "merge/ui/PropIcon.h"
#include "merge/ui/bottombar/MergeBottomBar.h"
#include "merge/ui/bottombar/MergeBottomBarCookingArea.h"
#include "merge/ui/bubbles/BubbleIndicator.h"
#include "merge/ui/bubbles/BubbleInfoMenu.h"
#include "merge/ui/bubbles/GeneratorCooldownBubbleIndicator.h"
#include "merge/ui/bubbles/MergeBottomBarBubbleArea.h"
#include "merge/ui/confirm/AutoMergeMenu.h"
#include "merge/ui/confirm/CookingConfirmPanel.h"
#include "merge/ui/confirm/MergeCancelProductionMenu.h"
#include "merge/ui/confirm/SellConfirmMenu.h"

void RegisterBottomBar() {
    Scene::Register<PropIcon, MergeBottomBar, MergeBottomBarCookingArea, MergeBottomBarMaterialProp,
                    MergeBottomBarBubbleArea>();
    Scene::Register<BubbleIndicatorBase, InstrumentBubbleIndicator, FastCookingBubbleIndicator,
                    GeneratorCooldownBubbleIndicator>();
    Scene::Register<BubbleInfoMenu, SellConfirmMenu, MergeCancelProductionMenu, CookingConfirmPanel,
                    AutoMergeMenu>();
}
