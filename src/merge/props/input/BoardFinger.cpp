/*
 * Turns a screen point into the scene object whose collider lies on top there, and asks the
 * tutorial whether a step runs and whether a point falls outside its hole.
 */
#include "merge/props/input/BoardFinger.h"

#include "engine/frame/Screen.h"
#include "engine/scene/Collider.h"
#include "engine/scene/Scene.h"
#include "player/fronts/TutorialFront.h"
#include "ui/GameUIComponent.h"

SceneObject* BoardFinger::ObjectUnder(Vector2 point) {
    const Collider* top = Scene::ColliderAt(Screen::ToWorld(point));
    return top ? &top->GetObject() : nullptr;
}

bool BoardFinger::IsGuideRunning() {
    return TutorialFront::Get().HasCurrentStep();
}

bool BoardFinger::IsOutsideGuide(Vector2 point) {
    return IsGuideRunning() && TutorialFront::Get().IsOutsideHole(point);
}
