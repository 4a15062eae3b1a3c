/*
 * Stand-alone calculations for positions on screen, for the end of a weekday and for the device's
 * memory.
 */
#include "framework/util/GameUtility.h"

#include <algorithm>

#include "engine/base/Numbers.h"
#include "engine/frame/Device.h"
#include "engine/scene/Transform.h"
#include "framework/core/FrameworkError.h"
#include "framework/core/TimeUtil.h"

Vector2 GameUtility::Parabola(Vector2 start, Vector2 end, float height, float part) {
    const Vector2 onGround = Between(start, end, std::clamp(part, 0.0f, 1.0f));
    // 4 * (part - part * part) is 0 at both ends and 1 in the middle: height 10 gives 10 at part
    // 0.5, and -30 at part 1.5, where the clamped ground point stays at `end`.
    return onGround + Vector2(0, 4 * height * (part - part * part));
}

std::vector<Vector2> GameUtility::GetAveragePosition(Vector2 centre, Vector2 step, int count) {
    const int places = std::max(count, 1);
    // Half the row's length before the centre: four places with step 10 around 0 stand at -15, -5,
    // 5 and 15.
    const Vector2 first = centre - step * (static_cast<float>(places - 1) / 2);
    std::vector<Vector2> row;
    for (int i = 0; i < places; ++i) row.push_back(first + step * static_cast<float>(i));
    return row;
}

Vector2 GameUtility::GetNewAnchorPosition(const Transform& rectangle, Vector2 newPivot) {
    return rectangle.ToParentMatrix() * ((newPivot - rectangle.GetPivot()) * rectangle.GetSize());
}

DateTime GameUtility::GetTargetDateEndTime(const std::vector<DayOfWeek>& days) {
    if (days.empty()) throw FrameworkError("Target Date can't be null");
    const DateTime now = TimeUtil::Now();
    int wait = 7;
    // Days until each weekday, 0 for today. On a Friday, Monday gives (1 - 5 + 7) % 7 = 3, and the
    // extra day below leads to the midnight after Monday.
    for (const DayOfWeek day : days)
        wait = std::min(wait, (static_cast<int>(day) - static_cast<int>(now.WeekDay()) + 7) % 7);
    return now.Date().AddDays(wait + 1);
}

double GameUtility::GetSystemMemory() {
    return RoundHalfEven(Device::MemoryMegabytes() / 1024.0 * 100) / 100;
}
