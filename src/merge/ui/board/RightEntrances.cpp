/*
 * Passes the life of a form on to the live events that have an entrance on the board, and supplies
 * a breathing glow and a radial image. The root fetches the active behaviours once in OnInit,
 * updates that same list each time and gives it up in OnRelease.
 */
#include "merge/ui/board/RightEntrances.h"

#include "engine/base/Guard.h"
#include "engine/draw/GroupAlpha.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/MainBoardBehaviours.h"

FIELDS_OF_AFTER(MergeMainBoardRightEntranceRoot, UIForm, entranceRootTrans)
FIELDS_OF(MainBoardRightEntranceBreathEffect, canvasGroup, cycleTime)

void MergeMainBoardRightEntranceRoot::OnInit(UIGroup* group, const Action<>& ready,
                                             const Value& userData) {
    entranceBehaviours = CustomContentBehaviourCollection::Instance()
                             .GetActiveBehaviours<MainBoardRightEntranceBehaviour>();
    // The entrances start before the base class is handed ready, so they are in place by the time
    // it can be called.
    for (auto* each : entranceBehaviours)
        Safely("an entrance's start", [&] { each->OnInit(entranceRootTrans->GetObject()); });
    UIForm::OnInit(group, ready, userData);
}

void MergeMainBoardRightEntranceRoot::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    // Walks a copy, because an update that leads to OnRelease empties the member in the middle of
    // the loop.
    for (auto* each : std::vector(entranceBehaviours))
        Safely("an entrance's update", [&] { each->OnUpdate(elapseSeconds, realElapseSeconds); });
    UIForm::OnUpdate(elapseSeconds, realElapseSeconds);
}

void MergeMainBoardRightEntranceRoot::OnRelease() {
    for (auto* each : std::exchange(entranceBehaviours, {}))
        Safely("an entrance's release", [&] { each->OnRelease(); });
    UIForm::OnRelease();
}

void MainBoardRightEntranceBreathEffect::StartBreathe() {
    // A second call replaces the running fade instead of adding another to it.
    Motion::Kill(*this);
    canvasGroup->alpha = 0.2f;
    // With cycleTime 2 the glow takes one second from 0.2 up to 1 and one second back.
    Motion::Fade(*canvasGroup, 1, cycleTime / 2).Loops(-1, Loop::Yoyo).Bind(*this);
}

void MainBoardRightEntranceBreathEffect::EndBreathe() {
    // The endless fade must stop before alpha is set, or it would light the glow again.
    Motion::Kill(*this);
    canvasGroup->alpha = 0;
}

void MainBoardRightEntranceRadialImage::WhenCreated() {
    Image::WhenCreated();
    mode = ImageMode::Filled;
    fillWay = FillWay::Radial;
}
