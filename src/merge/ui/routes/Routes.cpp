/*
 * Registers the component types of the screens for props and items with Scene, so that layouts can
 * name them. A new screen or part has to be added to one of these lists.
 */
#include "merge/ui/routes/Routes.h"

#include "engine/scene/Scene.h"
#include "merge/ui/book/BookWidgets.h"
#include "merge/ui/book/MergePropIllustrationMenu.h"
#include "merge/ui/routes/MergeItemInfoMenu.h"
#include "merge/ui/routes/MergeNewGeneratorMenu.h"
#include "merge/ui/routes/MergeRouteSlot.h"
#include "merge/ui/routes/PropShelf.h"
#include "merge/ui/routes/collectables/ActivityMergeRouteSlot.h"
#include "merge/ui/routes/collectables/ActivityPreCollectConfirmMenu.h"
#include "merge/ui/routes/page/MergeRouteMenu.h"
#include "merge/ui/routes/page/PropDescArea.h"
#include "merge/ui/routes/page/RecipeArea.h"

void RegisterRoutes() {
    Scene::Register<ActivityMergeRouteMenu, ActivityPreCollectConfirmMenu,
                    ActivityMergeRouteSlot>();
    // GrowingPopup is not listed, because it serves as a base: MergeNewGeneratorMenu takes in its
    // fields by naming it in FIELDS_OF_AFTER.
    Scene::Register<MergeRouteSlot, PropShelf, MergeNewGeneratorMenu, MergeItemInfoMenu>();
    Scene::Register<MergeRouteMenu, RecipeArea, PropDescArea, MergeRouteType18Area,
                    MergeCookingTutorial>();
    Scene::Register<MergePropIllustrationMenu, MergePropIllustrationSeriesArea,
                    MergePropIllustrationSlot>();
}
