/*
 * Gives a prop to the player first and shows it later. Give creates it hidden on the main board or
 * leaves its id with the player's data, FlyHome sends an icon to where it went, and Reveal makes
 * it visible at the end of that flight or whenever the caller asks.
 */
#include "events/kit/draws/PropGift.h"

#include "engine/motion/Sequence.h"
#include "engine/scene/SceneObject.h"
#include "framework/steps/TaskComponent.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/Square.h"
#include "merge/props/Prop.h"
#include "merge/props/PropMovementState.h"
#include "merge/props/views/effects/BoardEffects.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "player/PlayerDataComponent.h"
#include "tables/items/MergeItemData.h"

PropGift PropGift::Give(int propID) {
    MergeComponent& board = *GameManager::Merge;
    const bool isMainBoard = board.RecentType == MergeComponentType::MainBoard_1;
    PropGift gift{propID, {}};
    // Away from the main board no square is looked for, so the prop takes the path below.
    if (Square* square = isMainBoard ? board.GetRandomEmptySquare() : nullptr)
        gift.prop = board.GenerateProp({.propId = propID,
                                        .square = square,
                                        .position = square->GetTransform().GetPosition(),
                                        .movementState = PropMovementState::Hidden});
    // Covers both a missing square and a GenerateProp that returned nothing.
    if (!gift.prop) GameManager::PlayerData->AddExtraAdditionalPropID(propID);
    return gift;
}

Sequence PropGift::FlyHome(Transform& icon, float seconds, const std::string& landingEffect) const {
    // The target is the prop's square, else the top bar's place for the item, else the icon's own
    // position, where it only shrinks.
    Vector2 home = icon.GetPosition();
    if (prop && prop->GetSquare())
        home = prop->GetSquare()->GetTransform().GetPosition();
    else if (MergeTopBar* bar = MergeTopBar::Find())
        home = bar->GetItemTargetPos(MergeItemData::FromSinglePropID(propID));
    return Sequence(icon)
        .Append(Motion::Move(icon, home, seconds))
        .Join(Motion::Scale(icon, 0.8f, seconds))
        .Call(On(icon, [&icon, home, landingEffect, gift = *this] {
            // The lambda holds its own copy of the gift, so it doesn't depend on the caller's.
            icon.GetObject().SetActive(false);
            gift.Reveal();
            if (gift.prop) BoardEffects::Show(landingEffect, home);
        }));
}

// While the prop has no view yet, this calls itself again after 0.1 seconds. Only a Hidden prop is
// changed, so a second call finds it Static and leaves it alone.
void PropGift::Reveal() const {
    if (!prop) {
        if (GameManager::PlayerData)
            GameManager::PlayerData->SyncAllItemData(/*sendExpAndItemEvent=*/false);
    } else if (!prop->GetProp()) {
        // Its picture is still loading.
        GameManager::Task->AddDelayTriggerTask(0.1f,
                                               On(prop.Get(), [gift = *this] { gift.Reveal(); }));
    } else if (prop->GetMovementState() == PropMovementState::Hidden) {
        prop->GetProp()->SetMovementState(PropMovementState::Static);
        prop->GetProp()->GetTransform().SetScale(1);
    }
}
