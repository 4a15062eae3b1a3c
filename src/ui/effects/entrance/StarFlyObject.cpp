/*
 * Gives star, sparks and trail neighbouring draw orders: 19 for the star means 18 and 17 below it.
 */
#include "ui/effects/entrance/StarFlyObject.h"

#include "engine/draw/DrawOrder.h"
#include "engine/scene/SceneObject.h"

FIELDS_OF(StarFlyObject, starCanvas, ps, tr)

void StarFlyObject::SetOrder(int ofStar) {
    starCanvas->FindOrAdd<DrawOrder>().order = ofStar;
    ps->FindOrAdd<DrawOrder>().order = ofStar - 1;
    tr->FindOrAdd<DrawOrder>().order = ofStar - 2;
}
