#include "merge/ui/routes/Routes.h"

#include "engine/scene/Scene.h"
#include "merge/ui/routes/MergeNewGeneratorMenu.h"
#include "merge/ui/routes/MergeRouteSlot.h"
#include "merge/ui/routes/PropShelf.h"

void RegisterRoutes() {
    Scene::Register<MergeRouteSlot, PropShelf, MergeNewGeneratorMenu>();
}
