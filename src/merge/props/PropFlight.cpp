/*
 * Moves one prop onto another under a touch mask, calls `arrived` when it lands, then lifts the
 * mask and sends an unused prop home.
 */
#include "merge/props/PropFlight.h"

#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "merge/props/Prop.h"
#include "merge/props/PropLogic.h"
#include "ui/MaskToken.h"

void PropFlight::Start(PropLogic& flying, PropLogic& target, GlobalMaskReason mask,
                       Action<PropLogic&, PropLogic&> arrived, float seconds) {
    Prop* view = flying.GetProp();
    // With nothing to animate the effect comes at once, and no mask is taken.
    if (!view || !target.GetSquare()) return arrived(flying, target);
    const Ref<PropLogic> from = &flying, to = &target;
    const auto held = std::make_shared<MaskToken>(mask);
    const auto land = [=] {
        if (from && to) arrived(*from, *to);
    };
    // Comes after every end, also when the flight is cut short.
    const auto end = [=] {
        held->Drop();
        // A prop that `arrived` released is gone by now and must not be moved.
        if (from && from->GetProp() && from->GetSquare())
            from->GetProp()->SetMovementState(PropMovementState::Moveing);
    };
    view->GetObject().SetLastSibling();
    Jump(*view, *target.GetSquare(), seconds).OnComplete(Always(land)).OnKilled(Always(end));
}

Tween PropFlight::Jump(const Component& flying, const Square& to, float seconds) {
    // The delay adds to the flight: 0.5 seconds become 0.58.
    return Motion::Jump(flying, to.GetTransform().GetPosition(), 0.2f, 1, seconds).Delay(0.08f);
}
