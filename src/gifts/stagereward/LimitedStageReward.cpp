/*
 * Decides from one record and the clock whether the event's start or settlement popup is due, and
 * describes both popups as rows for the main board. The two exclude each other, since a start
 * needs currentID at 0 or below and a settlement needs it above.
 */
#include "gifts/stagereward/LimitedStageReward.h"

#include "framework/core/TimeUtil.h"
#include "merge/fronts/MergeMastersFront.h"
#include "merge/fronts/StageCompetition.h"
#include "player/PlayerDataComponent.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/popups/GeneralBoardPopupBehaviours.h"
#include "tables/GameConfig.h"

namespace {
const LimitedStageRewardModelData& Record() {
    return LimitedStageRewardModel::Instance().Data;
}

// A Merge Masters round that is merely due counts too, not just a running one.
bool IsBusyWithAnotherContest() {
    const MergeMastersFront& masters = MergeMastersFront::Get();
    return masters.MergeMastersRound() || masters.MergeMastersAreDue() ||
           StageCompetition::Get().IsRoundRunning();
}
}  // namespace

bool LimitedStageRewardManager::ShowEntrance() {
    return Record().currentID > 0;
}

std::int64_t LimitedStageRewardManager::GetActivityEndTimeStamp() {
    if (Record().StartTimeStamp < 1) return TimeUtil::GetRecentTimeStampInSeconds();
    // With 1000 as start and 600 as duration the end is 1600, and the settlement is due from 1600
    // on.
    return Record().StartTimeStamp + Record().ActivityDuration;
}

bool LimitedStageRewardManager::ShouldShowStartPopup() {
    // With now at 1000000 the limit is 740800: a finish at 740799 has rested long enough, one at
    // 740800 has not. A record with no finish holds 0 and passes.
    const std::int64_t restedSince =
        TimeUtil::GetRecentTimeStampInSeconds() - ACTIVITY_CD_THRESHOLD;
    return GameManager::PlayerData->GetOrderSingleWaveRewardIndex() >=
               GameConfig::UnlockLimitedStageRewardSingleWave &&
           !ShowEntrance() && !IsBusyWithAnotherContest() &&
           Record().lastActivityFinishedTimeStamp < restedSince;
}

bool LimitedStageRewardManager::ShouldShowSettlementPopup() {
    return ShowEntrance() && !Record().HasPopupShown &&
           GetActivityEndTimeStamp() <= TimeUtil::GetRecentTimeStampInSeconds();
}

// Clears the shown mark, which would otherwise hold back the next settlement popup.
void LimitedStageRewardManager::StartActivity() {
    LimitedStageRewardModel::Instance().StartActivity();
}

void LimitedStageRewardBehaviours::GetCustomContentBehaviour(
    CustomContentBehaviourCollection& content) {
    using namespace LimitedStageRewardManager;
    content.Add<GeneralMainBoardPopupBehaviour>(
        PopupRow{.type = ProcessType::LimitedStageRewardSettlementPopup,
                 .priority = 10,
                 .panelName = SettlementPanelAssetName,
                 .remote = true,
                 .filters = {ShouldShowSettlementPopup}});
    content.Add<GeneralMainBoardPopupBehaviour>(
        PopupRow{.type = ProcessType::LimitedStageRewardStartPopup,
                 .priority = 11,
                 .panelName = StartPanelAssetName,
                 .remote = true,
                 .onPopupReady = [] { StartActivity(); },
                 .filters = {ShouldShowStartPopup}});
}
