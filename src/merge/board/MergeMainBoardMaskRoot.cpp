/*
 * Moves the squares and views of chosen props under this object's roots, and later hands
 * everything under those roots to the former ones. The former roots must be set before
 * ResetSquareLayer has children to return.
 */
#include "merge/board/MergeMainBoardMaskRoot.h"

#include "engine/scene/SceneObject.h"
#include "merge/props/Prop.h"
#include "merge/props/PropLogic.h"

FIELDS_OF(MergeMainBoardMaskRoot, squareRoot, propRoot, formerSquareRoot | MayBeMissing,
          formerPropRoot | MayBeMissing)

namespace {
void Lift(const Component* lifted, const Ref<Transform>& to) {
    if (lifted) lifted->GetObject().SetParent(&to->GetObject(), Keep::WorldPlace);
}
void GiveBack(const Ref<Transform>& from, const Ref<Transform>& to) {
    const SceneObject& layer = from->GetObject();
    // Counts down because SetParent takes the child out of this layer: counting up would skip
    // every second one.
    for (int i = layer.ChildCount() - 1; i >= 0; --i)
        layer.GetChild(i).SetParent(&to->GetObject(), Keep::WorldPlace);
}
}  // namespace

void MergeMainBoardMaskRoot::SetSquareLayerFront(const PropList& props) {
    GetObject().SetActive(true);
    for (auto& prop : props) {
        if (!prop) continue;
        Lift(prop->GetSquare(), squareRoot);
        Lift(prop->GetProp(), propRoot);
    }
}

void MergeMainBoardMaskRoot::ResetSquareLayer() {
    GiveBack(squareRoot, formerSquareRoot);
    GiveBack(propRoot, formerPropRoot);
    GetObject().SetActive(false);
}
