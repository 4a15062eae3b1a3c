/*
 * Gives developers a quick way into the bingo: start the schedule, fill up the tokens, open the
 * menu. The build check hangs on NDEBUG.
 */
#include "events/bingo/WC26FlipBingoDebug.h"

#include "engine/base/Numbers.h"
#include "events/bingo/WC26ActivityModel.h"
#include "events/bingo/screens/WC26FlipBingoMenu.h"
#include "framework/core/Log.h"
#include "ui/GameUIComponent.h"

namespace {
#ifdef NDEBUG
constexpr bool IsDeveloperBuild = false;
#else
constexpr bool IsDeveloperBuild = true;
#endif

WC26ActivityModel& Model() {
    return WC26ActivityModel::Instance();
}
}  // namespace

void WC26FlipBingoDebug::EnsureScheduleStarted() {
    if (!IsDeveloperBuild) return;
    // Without a schedule this stops here, but EnsureScheduleAndOpenFlipBingoMenu still goes on to
    // the tokens and the menu.
    if (!WC26ActivityModel::ActivityDataTable().GetCurrentActivitySchedule())
        return Log::Warning("WC26: 当前无有效排期，请调整时间或配置 DTWC26.xlsx");
    Model().EnsureScheduleStartedIfNeeded();
}

// Has no build check of its own, as AddDebugTokens makes it.
void WC26FlipBingoDebug::EnsureDebugTokenCount() {
    if (Model().TokenCount() < 1) AddDebugTokens(DefaultDebugTokenCount);
}

void WC26FlipBingoDebug::AddDebugTokens(int amount) {
    if (!IsDeveloperBuild || amount < 1) return;
    // Saturating, so repeated calls cannot overflow the count.
    Model().SetTokenCount(AddSaturated(Model().TokenCount(), amount));
}

void WC26FlipBingoDebug::EnsureScheduleAndOpenFlipBingoMenu() {
    if (!IsDeveloperBuild) return;
    EnsureScheduleStarted();
    EnsureDebugTokenCount();
    GameManager::UI->ShowUIFormWithGlobalMask<WC26FlipBingoMenu>();
}
