// The frame of a timed event for players far along the main line: a record, its queries and two
// popups. Nothing starts such an event yet, and the popups are not plugged in.
#pragma once

#include <cstdint>

#include "player/saves/BaseModel.h"
#include "ui/popups/Popup.h"

class CustomContentBehaviourCollection;

struct LimitedStageRewardModelData : BaseModelData {
    int currentID = 0;  // 0 while none runs
    std::int64_t lastActivityFinishedTimeStamp = 0;
    std::int64_t StartTimeStamp = 0;
    bool HasPopupShown = false;  // the settlement
    int ActivityDuration = 0;    // seconds
    FIELDS(LimitedStageRewardModelData, currentID, lastActivityFinishedTimeStamp, StartTimeStamp,
           HasPopupShown, ActivityDuration)
};

class LimitedStageRewardModel
    : public BaseModel<LimitedStageRewardModel, LimitedStageRewardModelData> {
public:
    void StartActivity() { Change(Data.HasPopupShown, false); }
};

namespace LimitedStageRewardManager {
inline constexpr int ACTIVITY_CD_THRESHOLD = 259200;  // three days between two events

bool ShowEntrance();
// Now, for an event that never started.
std::int64_t GetActivityEndTimeStamp();
bool ShouldShowStartPopup();
bool ShouldShowSettlementPopup();
void StartActivity();
}  // namespace LimitedStageRewardManager

namespace LimitedStageRewardBehaviours {
inline constexpr const char* StartPanelAssetName = "LimitedStageRewardStartPanel";
inline constexpr const char* SettlementPanelAssetName = "LimitedStageRewardSettlementPanel";

void GetCustomContentBehaviour(CustomContentBehaviourCollection& content);
}  // namespace LimitedStageRewardBehaviours

class LimitedStageRewardStartPanel : public Popup {};
class LimitedStageRewardSettlementPanel : public Popup {};
