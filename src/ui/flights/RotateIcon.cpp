/*
 * Switches pooled currency icons on and off: showing sets the icon to scale 1, and hiding
 * deactivates it before its skeleton shrinks to the resting scale.
 */
#include "ui/flights/RotateIcon.h"

#include "engine/motion/Particles.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"

FIELDS_OF(RotateIcon, skeletonGraphic, trailRenderer | MayBeMissing)

void RotateIcon::OnInit() {
    GetTransform().SetScale(1);
}

void RotateIcon::OnReset() {
    constexpr float restScale = 0.45f;
    // Scales the skeleton inside the icon, while OnInit scales the icon itself.
    if (skeletonGraphic) skeletonGraphic->GetTransform().SetScale(restScale);
}

void RotateIcon::OnShow() {
    OnInit();
    GetObject().SetActive(true);
}

void RotateIcon::OnHide() {
    GetObject().SetActive(false);
    OnReset();
}

void RotateIcon::WhenEnabled() {
    if (trailRenderer) trailRenderer->Clear();
}
