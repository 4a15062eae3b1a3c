/*
 * Pops a bubble with a prop's picture up over a target and shrinks it away again when its time has
 * run out or on request. Showing sets lifeTime, and OnUpdate counts it down. One kind can mark or
 * fade its picture; the other remembers its instrument and starts it by a button.
 */
#include "merge/ui/bubbles/BubbleIndicator.h"

#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "framework/events/EventComponent.h"
#include "merge/board/BoardEvents.h"
#include "merge/props/Prop.h"
#include "merge/props/PropLogic.h"
#include "merge/ui/PropIcon.h"
#include "player/fronts/TutorialFront.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF(BubbleIndicatorBase, imageOnBubble)
FIELDS_OF_AFTER(InstrumentBubbleIndicator, BubbleIndicatorBase, exclamationMark)
FIELDS_OF_AFTER(FastCookingBubbleIndicator, BubbleIndicatorBase, fastCookButton)

namespace {
constexpr float PopSeconds = 0.2f;
}

Vector2 BubbleIndicatorBase::PlaceOf(const PropLogic& prop) {
    // The square comes first, then the prop's own object; with neither, the position is a default
    // one.
    if (prop.GetSquare()) return prop.GetSquare()->GetTransform().GetPosition();
    return prop.GetProp() ? prop.GetProp()->GetTransform().GetPosition() : Vector2();
}

void BubbleIndicatorBase::ShowBubbleOnTargetPropLogic(PropLogic& target, int propId) {
    imageOnBubble->Show(propId);
    lifeTime = TOTAL_LIFE_TIME;
    GetObject().SetActive(true);
    Transform& place = GetTransform();
    // A hide still under way must be stopped, or its end would switch off the bubble that has just
    // been shown.
    Motion::Kill(place);
    place.SetPosition(PlaceOf(target));
    place.SetScale(0);
    Motion::Scale(place, 1, PopSeconds).Ease(Ease::OutBack).Delay(DelayTime());
}

void BubbleIndicatorBase::HideBubble() {
    Motion::Kill(GetTransform());
    // The object stays active until it has shrunk, otherwise the motion would not be seen.
    Motion::Scale(GetTransform(), 0, PopSeconds).Ease(Ease::InBack).OnComplete(On(this, [this] {
        GetObject().SetActive(false);
    }));
}

void BubbleIndicatorBase::InstantHideBubble() {
    // With no life left, OnUpdate does not start a second hide.
    lifeTime = 0;
    Motion::Kill(GetTransform());
    GetObject().SetActive(false);
}

void BubbleIndicatorBase::OnUpdate(float elapseSeconds) {
    if (!IsAlive()) return;
    lifeTime -= elapseSeconds;
    // Reached only in the update in which the life runs out; later ones return at the top.
    if (!IsAlive()) HideBubble();
}

// ---- The instrument that a material needs

void InstrumentBubbleIndicator::ShowBubbleOnTargetPropLogic(PropLogic& target, int propId) {
    BubbleIndicatorBase::ShowBubbleOnTargetPropLogic(target, propId);
    // The bubble is used again, so the mark and the fading of the last showing are undone. Callers
    // set them after this call.
    exclamationMark->SetActive(false);
    imageOnBubble->SetAlpha(1);
}

void InstrumentBubbleIndicator::ShowExclamationMark() {
    exclamationMark->SetActive(true);
}

void InstrumentBubbleIndicator::SetImageHalfTrans() {
    imageOnBubble->SetAlpha(0.5f);
}

// ---- Starting an instrument

void FastCookingBubbleIndicator::OnInit() {
    fastCookButton->OnInit(On(this, &FastCookingBubbleIndicator::OnFastCookButtonClicked));
}

void FastCookingBubbleIndicator::ShowBubbleOnTargetPropLogic(PropLogic& instrument, int dishId) {
    // The same dish on the same instrument neither pops up again nor gets a new life time.
    if (targetPropLogicCache != &instrument || imageOnBubble->GetPropId() != dishId)
        BubbleIndicatorBase::ShowBubbleOnTargetPropLogic(instrument, dishId);
    targetPropLogicCache = &instrument;
    if (!TutorialFront::Get().HasCurrentStep())
        TutorialFront::Get().ShowWeakHintForStartCooking(fastCookButton->GetTransform(), 0.4f);
}

void FastCookingBubbleIndicator::HideBubble() {
    BubbleIndicatorBase::HideBubble();
    // Forgetting the target lets the same dish pop up anew next time.
    targetPropLogicCache = nullptr;
}

void FastCookingBubbleIndicator::InstantHideBubble() {
    BubbleIndicatorBase::InstantHideBubble();
    targetPropLogicCache = nullptr;
}

void FastCookingBubbleIndicator::OnFastCookButtonClicked() {
    // The instrument may have been started from elsewhere while the bubble stood.
    if (!targetPropLogicCache || targetPropLogicCache->IsCookingOrCookingFinished()) return;
    if (targetPropLogicCache->StartCooking())
        GameManager::Event->Fire(SelectedPropChangeEventArgs{});
    // The bubble goes even if the start was refused.
    HideBubble();
}
