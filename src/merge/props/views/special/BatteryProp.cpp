/*
 * Cuts the charge bar to a height that depends on the prop's id and switches between the idle and
 * full clips.
 */
#include "merge/props/views/special/BatteryProp.h"

#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"

FIELDS_OF_AFTER(BatteryProp, Prop, skeleton, chargeBarMask, chargeBar, charge2Line, charge1Line)

void BatteryProp::Initialize(PropLogic& logic) {
    constexpr int BATTERY_CHARGE3 = 100774, BATTERY_CHARGE2 = 100775, BATTERY_CHARGE1 = 100776;
    Prop::Initialize(logic);
    skeleton->PlayClip("idle", true);
    // The width is kept, and an id other than these three keeps the height as well.
    Vector2 size = chargeBarMask->GetSize();
    if (GetId() == BATTERY_CHARGE3) size.y = chargeBar->GetSize().y;
    if (GetId() == BATTERY_CHARGE2) size.y = charge2Line->GetAnchoredPosition().y;
    if (GetId() == BATTERY_CHARGE1) size.y = charge1Line->GetAnchoredPosition().y;
    chargeBarMask->SetSize(size);
}

void BatteryProp::SetCharging(bool on) {
    // charging begins as true, which matches the idle clip from Initialize, so a first SetGray
    // plays nothing.
    if (std::exchange(charging, on) != on) skeleton->PlayClip(on ? "idle" : "full", true);
}
