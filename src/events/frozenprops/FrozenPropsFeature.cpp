#include "events/frozenprops/DTFrozenProp.h"
#include "events/frozenprops/FrozenPropBehaviours.h"
#include "events/frozenprops/FrozenPropManager.h"
#include "events/frozenprops/FrozenPropScreens.h"
#include "plugins/Feature.h"

// Frozen props: a tired player's merges bring props in ice, which count if they are merged in time.
void AddFrozenProps(Feature& frozen) {
    frozen.Table<DTFrozenProp>();
    frozen.Implements<FrozenProps, FrozenPropManager>();
    frozen.Classes<FrozenPropInfoMenu, FrozenPropDescMenu>();
    frozen.Behaviours(FrozenPropBehaviours::GetCustomContentBehaviour);
}
