/*
 * Moves the bar to the stop for a number of claimed days and pops the check mark found there.
 * SetToDay sets the state at opening, and AnimateToDay plays the step of one claim and reports
 * when it is over.
 */
#include "gifts/returning/ReturningPlayerPanelProgressSlider.h"

#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"
#include "ui/widgets/sliders/RectMaskSlider.h"

FIELDS_OF(ReturningPlayerPanelProgressSlider, rewardBackParticles, rectSlider, checkMark1,
          checkMark2)

namespace {
float BarAfter(int claimedCount) {
    // Indexed by claimed days, 0 to 3; the clamp keeps other counts inside the table.
    constexpr float magicSliderValue[] = {0, 0.35f, 0.66f, 1};
    return magicSliderValue[std::clamp(claimedCount, 0, 3)];
}
}  // namespace

void ReturningPlayerPanelProgressSlider::SetToDay(int claimedCount) {
    ShowGlowAt(claimedCount);
    rectSlider->SetValue(BarAfter(claimedCount));
    checkMark1->GetObject().SetActive(claimedCount > 0);
    checkMark2->GetObject().SetActive(claimedCount > 1);
}

void ReturningPlayerPanelProgressSlider::AnimateToDay(int claimedCount, Action<> done) {
    // No day has index -1, so all glows go out.
    ShowGlowAt(-1);
    rectSlider->SetValue(BarAfter(claimedCount - 1));
    rectSlider->DOValue(BarAfter(claimedCount), 0.5f).Ease(Ease::InOutSine);
    // The mark starts 0.1 seconds before the bar arrives.
    Sequence(*this).Wait(0.4f).Call(On(this, [=, this] { PopCheckMark(claimedCount, done); }));
}

void ReturningPlayerPanelProgressSlider::ShowGlowAt(int dayIndex) {
    int day = 0;
    for (const Ref<SceneObject>& glow : rewardBackParticles) glow->SetActive(day++ == dayIndex);
}

void ReturningPlayerPanelProgressSlider::PopCheckMark(int claimedCount, const Action<>& done) {
    // The third day has no mark, so `done` runs after 0.4 seconds there, and after about 0.9 on
    // the first two.
    if (claimedCount != 1 && claimedCount != 2) return done();
    Transform& mark = claimedCount == 1 ? *checkMark1 : *checkMark2;
    mark.GetObject().SetActive(true);
    mark.SetScale(0);
    Motion::Scale(mark, 1, 0.5f).Ease(Ease::OutBack).OnComplete(done);
}
