/*
 * Waits until a place has had no touch for a pause, then runs an action. The wait is a check that
 * schedules itself again through the task component, carrying the time of the last touch along;
 * the guard uses it to drop its mask.
 */
#include "ui/FurtherTaps.h"

#include <memory>

#include "engine/frame/Clock.h"
#include "engine/frame/Input.h"
#include "engine/frame/Screen.h"
#include "framework/core/GameManager.h"
#include "framework/steps/TaskComponent.h"
#include "ui/MaskToken.h"

namespace {
void WaitUntilTapsEnd(Vector2 place, double lastTap, const Action<>& then) {
    constexpr double Pause = 0.7;
    constexpr float Reach = 0.25f;  // world units: half of a wide button
    const double now = Clock::UnscaledTime();
    const Vector2 finger = Screen::ToWorld(Input::PointerPosition());
    // A finger that merely rests there counts too. Last seen at 10.0, the action can run from 10.7
    // on; seen again at 10.5, from 11.2.
    if (Input::TouchCount() > 0 && (finger - place).Length() < Reach) lastTap = now;
    if (now - lastTap >= Pause) return then();
    GameManager::Task->AddDelayTriggerTask(0,
                                           Always([=] { WaitUntilTapsEnd(place, lastTap, then); }));
}
}  // namespace

void AfterFurtherTaps(Vector2 place, Action<> then) {
    WaitUntilTapsEnd(place, Clock::UnscaledTime(), then);
}

void GuardFromFurtherTaps(Vector2 place) {
    // Shared, because the callback that drops the mask has to keep it alive after this function
    // returns.
    const auto mask = std::make_shared<MaskToken>(GlobalMaskReason::EnergyConsumeProcessBuffer);
    AfterFurtherTaps(place, Always([mask] { mask->Drop(); }));
}
