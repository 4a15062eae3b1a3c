/*
 * Shows the progress through a cycle of thirty signed days. OnInit draws the standing state before
 * today is signed, and AnimateTo fills the bar to the new total and opens a box if that day has
 * one. Both reduce the total to a day within the cycle, but treat its end differently.
 */
#include "gifts/signin/DailySignInAccumulatedSignSlider.h"

#include "engine/draw/Image.h"
#include "engine/motion/Skeleton.h"
#include "engine/motion/Tween.h"

FIELDS_OF(DailySignInAccumulatedSignSlider, sliderFrontImage, textGOs, checkImages, boxSkeletons)

namespace {
constexpr int Cycle = 30;
}

void DailySignInAccumulatedSignSlider::OnInit(int accumulatedDays) {
    // A total of 30 gives 0 here: the finished round is wiped and the track starts anew with
    // closed boxes.
    const int days = accumulatedDays % Cycle;
    Motion::Kill(*sliderFrontImage);
    sliderFrontImage->SetFill(CalculateFillAmount(days));
    for (std::size_t box = 0; box < threshold.size(); ++box) {
        const bool isOpen = days >= threshold[box];
        textGOs.at(box)->SetActive(!isOpen);
        checkImages.at(box)->SetFill(isOpen ? 1 : 0);
        boxSkeletons.at(box)->PlayClip(isOpen ? "idle3" : "idle");
    }
}

void DailySignInAccumulatedSignSlider::AnimateTo(int accumulatedDays, Action<> done) {
    // The day just signed must still show the full track, so 30 and 60 stay 30 instead of becoming
    // 0; 45 becomes 15.
    const int days = accumulatedDays % Cycle == 0 ? Cycle : accumulatedDays % Cycle;
    Motion::Fill(*sliderFrontImage, CalculateFillAmount(days), 0.5f).OnComplete(On(this, [=, this] {
        OpenBox(days, done);
    }));
}

void DailySignInAccumulatedSignSlider::OpenBox(int days, const Action<>& done) {
    // Just the exact day opens a box: 15 opens the second, 16 none.
    const auto reached = std::ranges::find(threshold, days);
    if (reached == threshold.end()) return done();
    const auto box = static_cast<std::size_t>(reached - threshold.begin());
    textGOs.at(box)->SetActive(false);
    Motion::Fill(*checkImages.at(box), 1, 0.4f);
    boxSkeletons.at(box)->PlayClip("open").OnComplete(done);
}

float DailySignInAccumulatedSignSlider::CalculateFillAmount(int days) {
    // Each stretch ends on the day before a box, and the next begins beyond that box: day 7 gives
    // 0.187, day 8 gives 0.277.
    if (days < 8) return CaculateLerp(0, 7, days, 0.1f, 0.187f);
    if (days < 15) return CaculateLerp(8, 14, days, 0.277f, 0.404f);
    if (days < 22) return CaculateLerp(15, 21, days, 0.497f, 0.644f);
    if (days < Cycle) return CaculateLerp(22, 29, days, 0.739f, 0.898f);
    return 1;
}

float DailySignInAccumulatedSignSlider::CaculateLerp(int lowKey, int highKey, int key, float low,
                                                     float high) {
    // Day 11 between 8 and 14 is 3 of 6 steps, so the fill is halfway from 0.277 to 0.404, about
    // 0.34.
    const int steps = std::clamp(key, lowKey, highKey) - lowKey;
    return std::lerp(low, high, static_cast<float>(steps) / static_cast<float>(highKey - lowKey));
}
