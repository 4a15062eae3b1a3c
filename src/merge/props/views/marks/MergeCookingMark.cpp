/*
 * Shows one of four states of a cooking instrument through its icons, progress bar and glow. Each
 * change of state goes through Enter, which sets the parts and stops the old motion; the SetTo
 * methods then add the motion of the new state, if it has one. SetToCooking may be called again
 * and again with new progress.
 */
#include "merge/props/views/marks/MergeCookingMark.h"

#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "ui/widgets/sliders/RectMaskSlider.h"

FIELDS_OF(MergeCookingMark, topLeft_operatingMark, topLeft_finishedMark, topRight_occupiedMark,
          topRight_uselessOccupiedMark, finishEffectSkeleton, progressSlider)

void MergeCookingMark::Enter(State to) {
    recentState = to;
    topLeft_operatingMark->SetActive(to != State::Finished);
    topLeft_finishedMark->SetActive(to == State::Finished);
    topRight_occupiedMark->SetActive(to == State::Occupied);
    progressSlider->GetObject().SetActive(to == State::Cooking);
    finishEffectSkeleton->GetObject().SetActive(to == State::Finished);
    // Both the beat and the endless turn must end here, and the rotation is reset so that the icon
    // does not stay tilted.
    animation.Kill();
    Motion::Kill(*topLeft_operatingMark);
    topLeft_operatingMark->GetTransform().SetRotation(0);
}

void MergeCookingMark::SetToEmpty() {
    Enter(State::Empty);
}

void MergeCookingMark::SetToOccupied(bool useless) {
    Enter(State::Occupied);
    UpdateUselessMark(useless);
    Beat(*topRight_occupiedMark);
}
void MergeCookingMark::UpdateUselessMark(bool useless) {
    topRight_uselessOccupiedMark->SetActive(useless);
}

void MergeCookingMark::SetToCooking(float progress) {
    // Only the first call enters the state; later ones just move the bar, so the turn does not
    // start over.
    if (!IsCooking()) {
        Enter(State::Cooking);
        Motion::Rotate(topLeft_operatingMark->GetTransform(), 360, 1, Turn::Full)
            .Ease(Ease::Linear)
            .Loops(-1);
    }
    progressSlider->SetValue(progress);
}

void MergeCookingMark::SetToFinished() {
    Enter(State::Finished);
    finishEffectSkeleton->PlayClip("plus8_NotTarget", true);
    Beat(*topLeft_finishedMark);
}

void MergeCookingMark::HideEffects() {
    // recentState stays, so a SetToCooking during cooking moves the bar without showing it again.
    progressSlider->GetObject().SetActive(false);
    finishEffectSkeleton->GetObject().SetActive(false);
}

void MergeCookingMark::Beat(SceneObject& icon) {
    Transform& figure = icon.GetTransform();
    figure.SetScale(1);
    constexpr struct {
        float scale, seconds;
    } Beats[] = {{0.8f, 0.1667f}, {1.2f, 0.2333f}, {0.92f, 0.2667f}, {1, 0.1667f}};
    Sequence beat(*this);
    for (auto& [scale, seconds] : Beats)
        beat.Append(Motion::Scale(figure, scale, seconds).Ease(Ease::InOutSine));
    // The beats take about 0.83 seconds, so with this pause a round lasts two.
    beat.Wait(1.1667f).Loops(-1);
    animation = beat;
}
