/*
 * Decides which arm of each experiment the player belongs to and answers questions about it. The
 * arms are numbers in ABTestModel's data: the Init functions read remote values through Draw or
 * set fixed arms through Fix and Store, and each change is saved at once. A stored arm is not
 * drawn again, so the Init functions may run repeatedly. The getters below only read, so they
 * depend on the Init functions having run before.
 */
#include "services/experiments/ABTestManager.h"

#include "framework/core/Log.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/BoardRecords.h"
#include "services/experiments/ABTestModel.h"
#include "services/experiments/TaichiModel.h"
#include "services/remote/FirebaseComponent.h"

namespace {
using Data = ABTestModelData;
using Member = int Data::*;

int Arm(Member member) {
    return ABTestModel::Instance().Data.*member;
}
// A negative number means not drawn yet. 0 counts as drawn: the player is settled outside the
// arms.
bool IsDrawn(Member member) {
    return Arm(member) >= 0;
}

// Overwrites whatever was there, unlike Fix, and saves only when the number changes.
void Store(Member member, int arm) {
    if (Arm(member) == arm) return;
    ABTestModel::Instance().Data.*member = arm;
    ABTestModel::Instance().SaveToLocal();
}

void Report(const std::string& event) {
    GameManager::Firebase->RecordMessageByEvent(event);
}

// The arm that is set from afar: "1" to `highest`; 0 for any other text.
int RemoteArm(const std::string& key, int highest, bool warns) {
    const std::string text = GameManager::Firebase->GetString(key, "0");
    // The text must match exactly: with a highest arm of 2, "2" gives 2, while "02" and "3" give
    // 0.
    for (int arm = 1; arm <= highest; ++arm)
        if (text == std::to_string(arm)) return arm;
    // Empty text and "0" are the usual values for no arm, so they cause no warning.
    const bool isUnset = text.empty() || text == "0";
    if (warns && !isUnset) Log::Warning("RemoteConfig_{0} Get Invaild String", key);
    return 0;
}

// Gives an arm only to players who have none; an earlier draw stays.
void Fix(Member member, int arm) {
    if (!IsDrawn(member)) Store(member, arm);
}

// Reports "KEY_ARM", or another ending for the arm.
void Draw(Member member, const std::string& key, int highest, bool warns = true,
          std::vector<std::string> endings = {"1", "2", "3"}) {
    if (IsDrawn(member)) return;
    const int arm = RemoteArm(key, highest, warns);
    // A 0 is stored as well, so a player who finds no remote arm now stays without one even if the
    // remote value changes later.
    Store(member, arm);
    // Arms start at 1 and endings at 0. Arm 2 of the bubble sale reports
    // "BubbleSaleSchedule_20260121_Alter". A custom list needs at least `highest` endings.
    if (arm > 0) Report(key + "_" + endings[static_cast<std::size_t>(arm - 1)]);
}

// Reports "KEY_Trigger" and "KEY_ARM_GP".
void DrawTriggered(Member member, const std::string& key) {
    if (IsDrawn(member)) return;
    const int arm = RemoteArm(key, 2, false);
    Store(member, arm);
    // Without an arm nothing is reported. Arm 1 of the merge task sends
    // "MergeTask_20261019_Trigger" and "MergeTask_20261019_1_GP".
    if (arm == 0) return;
    Report(key + "_Trigger");
    Report(key + "_" + std::to_string(arm) + "_GP");
}

void DrawMultiEnergy() {
    constexpr int lastLevelOfSecondArm = 14;
    const Member member = &Data::multiEnergyx2ToLv12_250815;
    Fix(member, 1);
    // Nobody gets the second arm any more, but players who hold it keep it through level 14. From
    // level 15 on they move to the first.
    if (Arm(member) == 2 && GameManager::PlayerData->GetAnimLevel() > lastLevelOfSecondArm)
        Store(member, 1);
}

void DrawTaskReward() {
    const bool isNewPlayer = GameManager::PlayerData->GetAnimLevel() < 2 &&
                             BoardRecords::Get().GetMainlineTaskVariant() < 1;
    // Must come before Draw: the 0 makes Draw return at once, so only new players take part.
    if (!isNewPlayer) Fix(&Data::taskRewardUse251208Version, 0);
    Draw(&Data::taskRewardUse251208Version, "TaskRewardUse251208Version", 2);
}

void DrawActivitySchedule() {
    // Players who hold an arm of the older schedule keep it and are not drawn for the newer one.
    // GetEffectiveActivityScheduleABTestArm finds either.
    if (!IsDrawn(&Data::activityScheduleABTest_20260506))
        Draw(&Data::activityScheduleABTest_20260520, "ActivityScheduleABTest_20260520", 3);
}

// Players who came to the paying scheme in an earlier version are reported once.
void ReportScheme() {
    if (Arm(&Data::playerIsIAPScheme) != 1) return;
    // The 2 marks the report as done. PlayerIsIAPScheme accepts any number above 0, so its answer
    // does not change.
    Store(&Data::playerIsIAPScheme, 2);
    Report("PlayerIsIAPScheme");
}
}  // namespace

void ABTestManager::VeryFirstInit() {
    // Puts a player without a value outside the scheme. An existing 1 or 2 survives, and
    // ReportScheme ignores the 0.
    Fix(&Data::playerIsIAPScheme, 0);
}

void ABTestManager::InitABTestConfig_MergeTask_20261019() {
    const bool isNewPlayer = GameManager::PlayerData->GetFinishedMergeTaskIds().empty();
    // Anyone who has finished a merge task is settled at 0 before the draw, which then does
    // nothing.
    if (!isNewPlayer) Fix(&Data::mergeTask_20261019, 0);
    DrawTriggered(&Data::mergeTask_20261019, "MergeTask_20261019");
}

// Fix settles an experiment for players without an arm, Draw and DrawTriggered ask the remote
// configuration, and Store moves everyone. Remote values count as they are at this moment, since
// the result is kept.
void ABTestManager::InitABTestConfigInProcedureMap() {
    Fix(&Data::remoteConfig_UseShopPackageV2_20250815, 3);
    DrawMultiEnergy();
    Fix(&Data::reduceReward20251010, 2);
    Draw(&Data::endlessGeneratorStyle20251111, "EndlessGeneratorStyle20251111", 3);
    DrawTaskReward();
    Draw(&Data::bubbleSaleSchedule_20260121, "BubbleSaleSchedule_20260121", 2, true,
         {"Base", "Alter"});
    Fix(&Data::endlessEnergySchedule_20260305, 1);
    Draw(&Data::lowerEnergyDiaPrice_20260409, "LowerEnergyDiaPrice_20260409", 2);
    Draw(&Data::diaBuyPropPriceABTest_20260701, "DiaBuyPropPriceABTest_20260701", 2);
    DrawActivitySchedule();
    TaichiModel::Instance().FetchThresholds();
    // Store instead of Fix: players with another arm are moved to 2 as well.
    Store(&Data::activityReward_20260630, 2);
    Draw(&Data::rvLimitPaidTier_20260721, "RVLimitPaidTier_20260721", 2, false);
    DrawTriggered(&Data::feverModeAndGeneratorCD_20260803, "FeverModeAndGeneratorCD_20260803");
    Fix(&Data::feverModeAndGeneratorCDV2_20260903, 0);
    InitABTestConfig_MergeTask_20261019();
    DrawTriggered(&Data::streakContestFailDrop_20261027, "StreakContestFailDrop_20261027");
    DrawTriggered(&Data::recycleTaskV2Reward_20261028, "RecycleTaskV2Reward_20261028");
    ReportScheme();
}

void ABTestManager::InitABTestConfig_FrozenPropLastSeconds_20260817() {
    DrawTriggered(&Data::frozenPropLastSeconds_20260817, "FrozenPropLastSeconds_20260817");
}

void ABTestManager::InitABTestConfig_MultiEnergyBehaviourABTest_20260616(int lastLevel) {
    const Member member = &Data::multiEnergyBehaviourABTest_20260616;
    // Above lastLevel the player stays undrawn, not settled at 0. Nothing is reported here;
    // ReportMultiEnergyBehaviourABTest_20260616 does that separately.
    if (!IsDrawn(member) && GameManager::PlayerData->GetAnimLevel() <= lastLevel)
        Store(member, RemoteArm("MultiEnergyBehaviourABTest_20260616", 2, true));
}

void ABTestManager::ReportMultiEnergyBehaviourABTest_20260616() {
    constexpr int reported = 10;  // is added to the arm
    const Member member = &Data::multiEnergyBehaviourABTest_20260616;
    const int arm = Arm(member);
    // Lets only an unreported arm through. Arm 1 is stored as 11 afterwards and arm 2 as 12, so a
    // second call stops here, as do 0 and an undrawn arm. Code that reads this member must expect
    // the raised numbers too.
    if (arm != 1 && arm != 2) return;
    const std::string event = "ABTestEvent_20260616_MultiEnergy";
    Report(event);
    Report(event + "_GP_" + std::to_string(arm));
    Store(member, arm + reported);
}

bool ABTestManager::PlayerIsIAPScheme() {
    return Arm(&Data::playerIsIAPScheme) > 0;
}

// Returns the stored number unchanged, so it is negative before the draw. The same holds for the
// other getters that return Arm directly.
int ABTestManager::RemoteConfig_UseShopPackageV2OrV3() {
    return Arm(&Data::remoteConfig_UseShopPackageV2_20250815);
}
int ABTestManager::RemoteConfig_LowerEnergyDiaPrice_20260409() {
    return Arm(&Data::lowerEnergyDiaPrice_20260409);
}
int ABTestManager::RemoteConfig_DiaBuyPropPriceABTest_20260701() {
    return Arm(&Data::diaBuyPropPriceABTest_20260701);
}

bool ABTestManager::UseDiaBuyPropABTestColumns() {
    // Only the second arm counts: undrawn, 0 and 1 all mean no. The other tests for 2 below work
    // alike.
    return RemoteConfig_DiaBuyPropPriceABTest_20260701() == 2;
}
int ABTestManager::RemoteConfig_BubbleSaleSchedule_20260121() {
    return Arm(&Data::bubbleSaleSchedule_20260121);
}
int ABTestManager::RemoteConfig_EndlessEnergySchedule_20260305() {
    return Arm(&Data::endlessEnergySchedule_20260305);
}

int ABTestManager::RemoteConfig_multiEnergyx2ToLv12_250815() {
    const Member member = &Data::multiEnergyx2ToLv12_250815;
    // Before the draw this gives 1, the arm that DrawMultiEnergy would fix.
    return IsDrawn(member) ? Arm(member) : 1;
}
int ABTestManager::RemoteConfig_multiEnergyx4ToLowerLevel_251223() {
    const Member member = &Data::multiEnergyx4ToLowerLevel_251223;
    // The fallback of 2 applies only while nothing is drawn; a stored 0 is returned as 0.
    return IsDrawn(member) ? Arm(member) : 2;
}
bool ABTestManager::UseFeverModeAndGeneratorCDExperiment() {
    return Arm(&Data::feverModeAndGeneratorCD_20260803) == 2;
}
bool ABTestManager::UseFeverModeAndGeneratorCDV2Experiment() {
    // Follows the arm of the first experiment, not the V2 member that
    // InitABTestConfigInProcedureMap fixes at 0.
    return UseFeverModeAndGeneratorCDExperiment();
}
bool ABTestManager::UseFrozenPropLastSecondsExperiment() {
    return Arm(&Data::frozenPropLastSeconds_20260817) == 2;
}
bool ABTestManager::RemoteConfig_EndlessGeneratorUseSchedule() {
    // Also true for 0 and before the draw; only arms 2 and 3 turn the schedule off.
    return Arm(&Data::endlessGeneratorStyle20251111) < 2;
}

int ABTestManager::RemoteConfig_TaskRewardUse251208Version() {
    return Arm(&Data::taskRewardUse251208Version);
}
int ABTestManager::RemoteConfig_ReduceReward20251010() {
    return Arm(&Data::reduceReward20251010);
}
int ABTestManager::RemoteConfig_MergeTask_20261019() {
    return Arm(&Data::mergeTask_20261019);
}

bool ABTestManager::UseMergeTaskOverrider() {
    return RemoteConfig_MergeTask_20261019() == 2;
}
bool ABTestManager::UseRecycleTaskV2EnergyReward() {
    return Arm(&Data::recycleTaskV2Reward_20261028) == 2;
}

int ABTestManager::GetEffectiveActivityScheduleABTestArm() {
    // The order matters: the newer schedule is asked first, and a 0 drawn there is returned
    // without a look at the older one.
    for (Member each :
         {&Data::activityScheduleABTest_20260520, &Data::activityScheduleABTest_20260506})
        if (IsDrawn(each)) return Arm(each);
    return 0;
}
int ABTestManager::RemoteConfig_ActivityReward_20260630() {
    return Arm(&Data::activityReward_20260630);
}

int ABTestManager::GetActivityRewardConfigDictionaryIndex() {
    // Turns the arm into an index: 2 gives 1, and anything else, undrawn included, gives 0.
    return RemoteConfig_ActivityReward_20260630() == 2 ? 1 : 0;
}
int ABTestManager::ResolvePlayerActivityTierDictionaryEntry(const std::vector<int>& entries,
                                                            int group, int rewardSet) {
    const int count = static_cast<int>(entries.size());
    // Groups count from 1. This also rejects every group when the list is empty, so back() below
    // has an entry to return.
    if (group <= 0 || group > count) return -1;
    // With entries {5, 6, 9} and group 2, reward set 0 gives 6 and reward set 1 gives 9. Set 1
    // takes the last entry for any valid group, but group 4 still gives -1.
    return rewardSet == 1 ? entries.back() : entries[static_cast<std::size_t>(group - 1)];
}
bool ABTestManager::UseStreakContestFailDropOneLevel() {
    return Arm(&Data::streakContestFailDrop_20261027) == 2;
}

bool ABTestManager::UseMidRTierForPaidRVLimit() {
    return Arm(&Data::rvLimitPaidTier_20260721) == 2;
}
