/*
 * Shows stored settings on buttons and moves a setting on by one step when its button is pressed.
 * The experiments stand in tables of captions, member pointers and cycles, so one Draw serves them
 * all and a further experiment of this kind needs only a row. Draw hands the chosen member to
 * Cycles, which finds the following value with Next and, on the press, writes it and saves the
 * model. The ads state reuses Cycles on its own model and adds a field for a typed number.
 */
#include "debug/cheats/OperationsWindow2.h"

#include "ads/limits/AdsStateModel.h"
#include "framework/core/TimeUtil.h"
#include "framework/util/WholeNumber.h"
#include "offers/packs/treasure/EndlessTreasureModels.h"
#include "services/experiments/ABTestManager.h"
#include "services/experiments/ABTestModel.h"

namespace {
using Arms = ABTestModelData;
// Each value leads to the next, and the last one to the first. So does a value that is not listed.
using Cycle = std::vector<int>;

// The arm is a pointer to a member of the model's data, not a value, so a constant table can name
// a field that is read and written later. A row without a cycle runs 0, 1, 2 and back to 0.
struct Experiment {
    std::string caption;
    int Arms::*arm;
    Cycle cycle = {0, 1, 2};
};

// Starting the cycle at 1 keeps the round 0, 1, 2, 0, but sends an unlisted value to 1, where the
// default cycle would send it to 0.
const Experiment AdLimit = {"RV收紧门槛AB_20260721(0:default 1:IsRemoveAds 2:>=2000):",
                            &Arms::rvLimitPaidTier_20260721,
                            {1, 2, 0}};

const Experiment Running[] = {
    {"订单AB_20261019(0:不参与 1:基准组 2:替换表，切换后重启):", &Arms::mergeTask_20261019},
    {"连胜失败降倍率AB_20261027(0:不参与 1:回最低 2:降一级):",
     &Arms::streakContestFailDrop_20261027},
    {"回收任务V2奖励AB_20261028(0:不参与 1:原版 2:体力0.4):", &Arms::recycleTaskV2Reward_20261028},
    {"FeverMode和生成器CD(0、1:不开 2:开):", &Arms::feverModeAndGeneratorCD_20260803},
    {"冰冻道具持续时间AB_20260817(0:不参与 1:基准组 2:ABTest列):",
     &Arms::frozenPropLastSeconds_20260817},
    {"FeverMode和生成器CD V2_20260903(iOS，0:不参与 1:基准组 2:实验组):",
     &Arms::feverModeAndGeneratorCDV2_20260903},
    {"气泡钻石价AB_20260701(0:同原价列 1:原价列 2:ABTest列):",
     &Arms::diaBuyPropPriceABTest_20260701},
    {"钻石买体力价格阶梯_20260409(0:default 1:原版10~160 2:封顶40):",
     &Arms::lowerEnergyDiaPrice_20260409},
    {"EndlessGenerator_20251111(1:排期 2:CD-12h 3:CD-48h):",
     &Arms::endlessGeneratorStyle20251111,
     {1, 2, 3}},
    {"任务奖励版本_251208(1:原 2:_251208):", &Arms::taskRewardUse251208Version, {1, 2}},
};

// A cycle without 0 can be entered from 0 but never leads back to it: with {1, 2, 3} a stored 0
// goes to 1, and with {2, 1} it goes to 2.
const Experiment Decided[] = {
    {"商品列表版本(0:原表 1:原表 2:V2 3:V3):",
     &Arms::remoteConfig_UseShopPackageV2_20250815,
     {1, 2, 3, 0}},
    {"四倍体力解锁等级_251223(0,1:50->34 2:34 3:28):",
     &Arms::multiEnergyx4ToLowerLevel_251223,
     {1, 2, 3}},
    {"无尽体力排期_20260305(0:原版 1:增加 2:减少):", &Arms::endlessEnergySchedule_20260305},
    {"气泡折扣排期_20260121(已结束,1:基准 2:实验):", &Arms::bubbleSaleSchedule_20260121, {2, 1}},
};

// The search leaves out the last value, so "not found" covers both that value and an unlisted one,
// and both go to the front. With {1, 2, 3}, 2 gives 3, while 3 and 0 give 1. The cycle must not be
// empty, since end() - 1 would then be invalid.
int Next(int value, const Cycle& cycle) {
    const auto found = std::find(cycle.begin(), cycle.end() - 1, value);
    return found == cycle.end() - 1 ? cycle.front() : *(found + 1);
}

// The next value is worked out here, when the button is drawn, so the cycle may be a temporary
// list. The model and the member are held by reference and must outlive the button.
Action<> Cycles(SavedModel& model, int& member, const Cycle& cycle) {
    return On(&model, [&model, &member, next = Next(member, cycle)] {
        member = next;
        model.SaveToLocal();
    });
}

void Draw(DebugPage& page, const Experiment& experiment) {
    ABTestModel& model = ABTestModel::Instance();
    int& arm = model.Data.*experiment.arm;
    page.Button(experiment.caption + std::to_string(arm), Cycles(model, arm, experiment.cycle));
}

void DrawScheduleExperiments(DebugPage& page) {
    ABTestModel& model = ABTestModel::Instance();
    int& arm = model.Data.activityScheduleABTest_20260520;
    page.Button(Format("活动排期AB_20260520(有效/新/旧):{0}/{1}/{2}",
                       ABTestManager::GetEffectiveActivityScheduleABTestArm(), arm,
                       model.Data.activityScheduleABTest_20260506),
                Cycles(model, arm, {1, 2, 3, 0}));
    // This variant is reached through a getter and a setter, so Cycles, which needs a member to
    // refer to, does not fit.
    const int variant = EndlessTreasureModel::Instance().GetABTest20250730Variant();
    page.Button(Format("无尽宝箱排期AB_20250730:{0}", variant), Always([variant] {
                    EndlessTreasureModel::Instance().Debug_SetABTest20250730Variant(
                        Next(variant, {1, 2, 3}));
                }));
}
}  // namespace

void OperationsWindow2::OnDrawScrollableWindow(DebugPage& page) {
    page.Heading("ABTest / 广告调试");
    Draw(page, AdLimit);
    page.Heading("— 进行中 ABTest —");
    for (const Experiment& experiment : Running) Draw(page, experiment);
    DrawScheduleExperiments(page);
    page.Heading("— 已落地 ABTest（回归调试）—");
    for (const Experiment& experiment : Decided) Draw(page, experiment);
    page.Heading("— 已固定 ABTest（只读）—");
    page.Label(Format("减少奖励 ReduceReward_20251010(新用户固定2): {0}",
                      ABTestManager::RemoteConfig_ReduceReward20251010()));
    page.Label(Format("活动奖励 ActivityReward_20260630(全员固定2): {0}",
                      ABTestManager::RemoteConfig_ActivityReward_20260630()));
    DrawAdsState(page);
}

void OperationsWindow2::DrawAdsState(DebugPage& page) {
    AdsStateModel& model = AdsStateModel::Instance();
    AdsStateModelData& state = model.Data;
    page.Heading("— 广告状态 —");
    page.Button(Format("玩家渠道(adsIdentity) = {0}", state.adsIdentity),
                Cycles(model, state.adsIdentity, {-1, 0, 1, 2, 3}));
    page.Button("设置广告状态为: (点击修改->)", On(this, &OperationsWindow2::EnterAdsState));
    page.TextField(adsStateString);
    page.Label(Format("当前广告状态(adsState) = {0}", state.adsState));
    // The caption calls the limit active above 0, so of these three values only 1 turns it on.
    page.Button(Format("激活限制广告次数(adsStateLimitAdsActivated>0) = {0}",
                       state.adsStateLimitAdsActivated),
                Cycles(model, state.adsStateLimitAdsActivated, {-1, 0, 1}));
    const auto seconds = state.nextAdsStateCheckTimeStamp - TimeUtil::GetRecentTimeStampInSeconds();
    page.Label(Format("nextAdsStateCheckTimeStamp about {0} seconds {1} hrs", seconds,
                      seconds / TimeUtil::SECONDS_PER_HOUR));
    page.Label(Format("accumulatedChargedMoney {0} in UDS", state.accumulatedChargedMoney));
    page.Label(Format("IAPScheme_getfreeBubbleTimes: {0}", state.IAPScheme_getfreeBubbleTimes));
}

// The typed number goes to InitNextCheckTimeStamp; adsState is not assigned here. A standard
// exception from the reading or from that call puts the field back to "0".
void OperationsWindow2::EnterAdsState() {
    try {
        AdsStateModel::Instance().InitNextCheckTimeStamp(ReadWholeNumber(adsStateString));
    } catch (const std::exception&) {
        adsStateString = "0";
    }
}
