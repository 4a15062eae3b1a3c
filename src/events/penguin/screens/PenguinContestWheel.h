// The aiming wheel: a pointer that swings back and forth. The segment where it is stopped gives the
// damage of a throw.
#pragma once

#include <array>

#include "engine/base/Action.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class Transform;

class PenguinContestWheel : public Component {
public:
    static constexpr float MaxAngle = 70, DegreesPerSecond = 120;
    // Segment i lies between the borders i and i + 1; a border belongs to the segment before it.
    static constexpr std::array<float, 6> AngleBoundaries{70, 42, 18, -18, -42, -70};
    static constexpr std::array<int, 5> SegmentValues{15, 30, 60, 30, 15};

    Ref<Transform> fixedRoot;  // the pointer
    HAS_FIELDS

    static int EvaluateSegmentIndex(float angle);
    static int EvaluateValue(float angle) { return SegmentValues[EvaluateSegmentIndex(angle)]; }
    // Where the pointer is after so many seconds of a swing that began at the lower end.
    static float AngleAt(float swingTime);

    bool IsRunning() const { return isRunning; }
    float CurrentAngle() const { return angle; }
    // Goes on from where the pointer stands, toward the lower end.
    void StartSwing();
    // For the tutorial: swings out and back, and stops in the middle; at once when the wheel is
    // disabled meanwhile, as under a popup.
    void StartSwingUntilReturnZero(Action<> onReturned);
    void StopSwing();
    void ResetToInitial();

    void EachFrame() override;
    void WhenDisabled() override;

private:
    void FinishReturn();
    void SetAngle(float to);

    bool isRunning = false, leftZero = false;
    float angle = 0, swingTime = 0;
    Action<> onReturnZero;
};
