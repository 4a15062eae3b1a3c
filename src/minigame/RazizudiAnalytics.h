// The puzzle's reports. Their values are read at the moment of the call.
#pragma once

#include <string>

class RazizudiGame;

namespace RazizudiAnalytics {
inline constexpr int MilestoneMaxLevel = 100;

// Found at the start of a level, and reported again with its end.
struct Attempt {
    bool isFirstOpen = false, isAfterSuccess = false;
};

void RecordOpen();
void RecordFeatureEnabled(const std::string& campaign);
Attempt RecordStart(const RazizudiGame& game);
void RecordLevelCompleted(const RazizudiGame& game, Attempt attempt);  // before the win is stored
void RecordLevelFailed(const RazizudiGame& game, Attempt attempt);
void RecordClickHint(const RazizudiGame& game);  // a cat was revealed
void RecordFillHint(const RazizudiGame& game);   // a hint was shown
void TryRecordTutorialStart();                   // once an install
void RecordTutorialEnd();
void RecordTutorialCampaignEnd();
}  // namespace RazizudiAnalytics
