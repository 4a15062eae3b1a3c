#include "game/Fronts.h"

#include "framework/core/Singleton.h"
#include "merge/board/MergeModel.h"
#include "player/rewards/RewardManager.h"
#include "services/experiments/ABTestManager.h"
#include "tables/fronts/TableChoices.h"

namespace {
struct TableExperiments : TableChoices, Singleton<TableExperiments> {
    bool PlayerIsIAPScheme() const override { return ABTestManager::PlayerIsIAPScheme(); }
    bool UseDiaBuyPropABTestColumns() const override {
        return ABTestManager::UseDiaBuyPropABTestColumns();
    }
    bool UseMergeTaskOverrider() const override { return ABTestManager::UseMergeTaskOverrider(); }
    int GetEffectiveActivityScheduleABTestArm() const override {
        return ABTestManager::GetEffectiveActivityScheduleABTestArm();
    }
};
}  // namespace

void InstallFronts() {
    BoardRecords::Install<MergeModel>();
    TableChoices::Install<TableExperiments>();
    RewardFront::Install<RewardManager>();
}
