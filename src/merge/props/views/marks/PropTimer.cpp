/*
 * Drives a timer ring that shows either passed time or a number of extra uses, and the burst that
 * plays when it is sped up. StartAccelerateAnim hides the ring and makes Show do nothing until
 * EndAccelerateAnim, which lifts this block but leaves showing the ring to a later Show.
 */
#include "merge/props/views/marks/PropTimer.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/Skeleton.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/TimeUtil.h"
#include "framework/steps/TaskComponent.h"

FIELDS_OF(PropTimer, cooldownCover, extraCountText, countDownText, timerRoot)
FIELDS_OF(PropTimerAccelerateEffect, figure)

void PropTimer::Show() {
    if (!inAccelerateAnim) GetObject().SetActive(true);
}
void PropTimer::Hide() {
    GetObject().SetActive(false);
}

// Asked in every frame: texts change only with what they tell.
void PropTimer::UpdateCooldownCover(float passTime, float totalTime, bool showCountDownText) {
    cooldownCover->SetFill(passTime / totalTime);
    extraCountText->GetObject().SetActive(false);
    countDownText->GetObject().SetActive(showCountDownText);
    // Forgetting the count makes the next ShowExtraCountText write its text again.
    shownCount = -1;
    // The cast drops the fraction: 10.5 of 60 seconds passed leave 49. The exchange runs only
    // while the text is shown, so a hidden text does not mark a value as written.
    const int rest = static_cast<int>(totalTime - passTime);
    if (showCountDownText && std::exchange(shownSeconds, rest) != rest)
        countDownText->SetText(TimeUtil::TranslateDeltaTimeToString(rest));
}

void PropTimer::ShowExtraCountText(int count) {
    cooldownCover->SetFill(1);
    countDownText->GetObject().SetActive(false);
    extraCountText->GetObject().SetActive(true);
    if (std::exchange(shownCount, count) != count) extraCountText->SetText(std::to_string(count));
}

void PropTimer::StartAccelerateAnim() {
    inAccelerateAnim = true;
    Hide();
}

void PropTimer::EndAccelerateAnim() {
    inAccelerateAnim = false;
    timerRoot->SetLocalPosition({});
    Motion::MoveLocal(*timerRoot, {35, 35}, 0.2f).Delay(0.2f);
}

void PropTimerAccelerateEffect::PlaySpeedUpEffect(Action<> ended, float after) {
    // Set before the delay, so the wait counts as playing too.
    isPlayingAnim = true;
    const auto burst = [this, ended] {
        figure->GetObject().SetActive(true);
        figure->PlayClip("action").OnComplete(On(this, [this, ended] {
            figure->GetObject().SetActive(false);
            // Cleared first, so that the caller's action already finds IsPlayingAnim false.
            isPlayingAnim = false;
            ended();
        }));
    };
    if (after <= 0) return burst();
    GameManager::Task->AddDelayTriggerTask(after, On(this, burst));
}
