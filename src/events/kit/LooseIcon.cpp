/*
 * Makes an item's picture as a scene object of its own and ties its life to the sequence that
 * moves it: the caller adds the motion to what Flight returns.
 */
#include "events/kit/LooseIcon.h"

#include "engine/draw/Image.h"
#include "engine/draw/Pictures.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "player/items/ItemIcons.h"

Transform& LooseIcon::Create(const MergeItemData& item, SceneObject& parent, Vector2 position,
                             float scale) {
    constexpr Vector2 Size{250, 250};
    auto& image = SceneObject::Create("looseIcon", &parent).Add<Image>();
    image.SetPicture(Pictures::Find(GameUtility::GetRewardIcon(item)));
    image.takesTouches = false;
    Transform& icon = image.GetTransform();
    icon.SetSize(Size);
    icon.SetPosition(position);
    icon.SetScale(scale);
    return icon;
}

Sequence LooseIcon::Flight(Transform& icon) {
    Sequence flight(icon);
    // Hung on the kill and not on arrival, so that a flight cut short removes its icon too.
    flight.OnKilled(On(&icon, [&icon] { icon.GetObject().Destroy(); }));
    return flight;
}
