/*
 * Swings a pointer by a time counter and turns its angle into a damage segment. Starting a swing
 * converts the current angle back into a time, and each frame advances that time and sets the
 * angle from it. The tutorial's swing adds a stored action, which runs once on the return to zero
 * or on disabling.
 */
#include "events/penguin/screens/PenguinContestWheel.h"

#include "engine/frame/Clock.h"
#include "engine/scene/Transform.h"

FIELDS_OF(PenguinContestWheel, fixedRoot)

namespace {
constexpr float Span = 2 * PenguinContestWheel::MaxAngle;
constexpr float ClearOfZero = 8;  // degrees

float SmoothStep(float part) {
    return part * part * (3 - 2 * part);
}

// Valid from 0 to 1 only, as std::asin has no result outside -1 to 1; hence the clamp in
// StartSwing.
float InverseSmoothStep(float value) {
    return 0.5f - std::sin(std::asin(1 - 2 * value) / 3);
}
}  // namespace

// The angle is first brought into -180 to 180, so 350 counts as -10 and gives 60. At exactly 42
// the first segment wins, giving 15; angles past the ends fall into the outer segments.
int PenguinContestWheel::EvaluateSegmentIndex(float angle) {
    constexpr float tolerance = 0.001f;
    constexpr int last = SegmentValues.size() - 1;
    angle = std::remainder(angle, 360.0f);
    for (int i = 0; i < last; ++i)
        if (angle >= AngleBoundaries[i + 1] - tolerance) return i;
    return last;
}

// The phase runs 0 to 2, up to 1 and then back down; one way takes 140 / 120, about 1.17 seconds.
float PenguinContestWheel::AngleAt(float swingTime) {
    const float phase = std::fmod(DegreesPerSecond * swingTime / Span, 2.0f);
    return Span * SmoothStep(1 - std::abs(phase - 1)) - MaxAngle;
}

void PenguinContestWheel::StartSwing() {
    const float part = InverseSmoothStep(std::clamp((angle + MaxAngle) / Span, 0.0f, 1.0f));
    // Picks the falling half of the swing: at angle 0 the part is 0.5, the phase 1.5 and the time
    // 1.75 seconds.
    swingTime = Span * (2 - part) / DegreesPerSecond;
    isRunning = true;
}

void PenguinContestWheel::StartSwingUntilReturnZero(Action<> onReturned) {
    onReturnZero = std::move(onReturned);
    leftZero = std::abs(angle) > ClearOfZero;
    StartSwing();
}

void PenguinContestWheel::StopSwing() {
    isRunning = false;
    onReturnZero = nullptr;
}

void PenguinContestWheel::ResetToInitial() {
    StopSwing();
    SetAngle(0);
}

void PenguinContestWheel::EachFrame() {
    if (!isRunning) return;
    const float previous = angle;
    swingTime += static_cast<float>(Clock::UnscaledDelta());
    SetAngle(AngleAt(swingTime));
    if (!onReturnZero) return;

    // Tested before leftZero is updated, so the frame that first gets clear of zero can't also
    // count as the return.
    const bool hasReturned = leftZero && previous * angle <= 0;
    leftZero = leftZero || std::abs(angle) > ClearOfZero;
    if (hasReturned) FinishReturn();
}

void PenguinContestWheel::WhenDisabled() {
    if (onReturnZero) return FinishReturn();
    StopSwing();
}

void PenguinContestWheel::FinishReturn() {
    // Copied first because the reset clears the member, and run last so that it may start a new
    // swing.
    const Action<> returned = onReturnZero;
    ResetToInitial();
    returned();
}

void PenguinContestWheel::SetAngle(float to) {
    angle = to;
    fixedRoot->SetRotation(to);
}
