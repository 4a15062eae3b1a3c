// The page that tells where a prop comes from and what becomes of it.
#pragma once

#include "merge/ui/routes/page/MergeRouteMenu.h"
#include "ui/GameUIComponent.h"
#include "ui/widgets/items/PropRouteArguments.h"

namespace RoutePage {
inline void Open(int propId) {
    GameManager::UI->ShowUIFormWithGlobalMask<MergeRouteMenu>({}, {},
                                                              PropRouteArguments{propId, false});
}
}  // namespace RoutePage
