// Shortcuts for developers; in other builds they do nothing. Their tokens never count for the team
// rank.
#pragma once

namespace WC26FlipBingoDebug {
inline constexpr int DefaultDebugTokenCount = 9999;

void EnsureScheduleStarted();
void EnsureDebugTokenCount();  // when the player has none
void AddDebugTokens(int amount);
void EnsureScheduleAndOpenFlipBingoMenu();
}  // namespace WC26FlipBingoDebug
