// The page that tells where a prop comes from and what becomes of it.
#pragma once

#include "ui/GameUIComponent.h"
#include "ui/widgets/items/PropRouteArguments.h"

namespace RoutePage {
constexpr const char* FormName = "MergeRouteMenu";

inline void Open(int propId) {
    GameManager::UI->ShowUIFormWithGlobalMask(FormName, {}, {}, PropRouteArguments{propId, false});
}
}  // namespace RoutePage
