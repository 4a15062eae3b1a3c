// The operations page: spending, packs, ads, passes and cards.
#include "ads/AdsComponent.h"
#include "ads/AdsModel.h"
#include "ads/AdsReturnRecoveryGuard.h"
#include "cards/CardCollectionManager.h"
#include "debug/cheats/Cheats.h"
#include "debug/cheats/OperationsWindow.h"
#include "engine/base/EngineLog.h"
#include "offers/catalogue/QuestProgress.h"
#include "offers/kit/OfferBasics.h"
#include "offers/kit/TierLadder.h"
#include "offers/packs/singlewave/SingleWavePackModel.h"
#include "offers/packs/treasure/EndlessTreasureModels.h"
#include "offers/passes/task/TaskPassManager.h"
#include "offers/passes/weekly/WeeklyPassModel.h"
#include "player/PlayerDataComponent.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "tables/DataTableComponent.h"
#include "tables/tiers/DTPlayerGroupConfig.h"

namespace {
// In dollars. After the last one no price is forced.
const std::vector<float> NativePrices = {0.001f, 0.021f, 0.026f, 0.031f, 0.041f, 0.051f};
// Both price lists must stay in ascending order, since ForcedPriceButton searches them with
// upper_bound.
const std::vector<float> RewardPrices = {0.001f, 0.03f, 0.04f, 0.06f, 0.071f, 0.091f, 0.11f};

// Finds the first price above the present one, or -1 past the end. For the reward list 0.03 gives
// 0.04, and 0.11 gives -1; from -1 the search lands on 0.001, which closes the round. The present
// price need not be in the list.
DebugButton ForcedPriceButton(const char* caption, RewardAdUnit::Kind kind,
                              const std::vector<float>& prices) {
    // The kind's number is the index, so the array needs a slot for it. The reference reaches the
    // static array itself, which is why the button may keep it after this function returns.
    float& price = RewardAdUnit::debug_ForceNextPrice[static_cast<int>(kind)];
    const auto higher = std::upper_bound(prices.begin(), prices.end(), price);
    const float next = higher == prices.end() ? -1 : *higher;
    return {Format(caption, price), Always([&price, next] { price = next; })};
}

// None, NativeReward, Reward, and none again.
DebugButton AdPriorityButton() {
    using enum RewardAdUnit::Kind;
    // The kind may be empty. An empty one also differs from Reward, so it enters the branch below
    // and becomes NativeReward; Reward skips the branch and leaves the next one empty.
    const auto kind = GameManager::Ads->DebugHighPrioType();
    const char* name = !kind ? "None" : kind == Reward ? "Reward" : "NativeReward";
    AdsComponent::HighPrioType next;
    if (kind != Reward) next = kind ? Reward : NativeReward;
    return {Format("当前广告强制优先级：{0}", name),
            Always([next] { GameManager::Ads->SetDebugHighPrioType(next); })};
}

// Walks the task types by number from 0 up to and including TopUp_17, so a type numbered after
// that one is left out until the bound is moved. The count goes in as a single update for a type:
// +1000 is one call with 1000, not a thousand calls.
DebugButton AllQuestsButton(int count) {
    return {Format("+{0}", count), Always([count] {
                for (int type = 0; type <= static_cast<int>(TaskPassTaskType::TopUp_17); ++type)
                    QuestProgress::UpdateTasksInAllSimilarManager(
                        static_cast<TaskPassTaskType>(type), count);
            })};
}

DebugButton PassPointsButton(int points) {
    return {Format("添加BP点数 {0}", points),
            Always([points] { GameManager::PlayerData->AddTaskPassPoint(points); })};
}

// A tier below 1 means that the pack has not been set up. The ladder is then not asked for a
// package, and the label shows -1 in its place.
void DrawSingleWavePack(DebugPage& page) {
    const SingleWavePackModel& pack = SingleWavePackModel::Instance();
    const TierLadder tiers(Offers::Ladder(ProductNameType::SinglewaveCompletedPack_199,
                                          SingleWavePackModel::MaxOfferTier));
    const int tier = pack.Data.offerTier;
    page.Heading("------- SingleWavePack（真机测十档）-------");
    page.Label(
        Format("当前 IAP 分组对应允许档位(1~10)：{0} ~ {1}", tiers.Lowest(), tiers.Highest()));
    page.Label(Format("offerTier={0}  商品={1}  窗口有效={2}  待自动弹={3}",
                      tier < 1 ? "未初始化" : std::to_string(tier),
                      tier < 1 ? "-1" : EnumName(tiers.PackageOf(tier)), pack.IsPackActive(),
                      pack.NeedPendingAutoPopup()));
    // The buttons pass only a step. Whether the new tier stays within the allowed range is left to
    // DebugAdjustOfferTier.
    page.Row({{"档位 -1", [] { SingleWavePackModel::Instance().DebugAdjustOfferTier(-1); }},
              {"档位 +1", [] { SingleWavePackModel::Instance().DebugAdjustOfferTier(1); }}});
}
}  // namespace

void OperationsWindow::DrawSpending(DebugPage& page) {
    const int code = AdsModel::Instance().PlayerIAPGroupCode();
    page.Label(Format("当前氪金总量：{0} ，Code:{1}", AdsModel::Instance().Data.iapValue2, code));
    // Both the table and the row for this code may be missing. Either case ends in the label that
    // names the code, and the prices are not read.
    const auto* groups = TableOf<DTPlayerGroupConfig>();
    const PlayerGroupConfig* group = groups ? groups->GetConfig(code) : nullptr;
    page.Label(
        group ? Format("IAP分组价(表 min/max 美分)：{0} ~ {1}", group->minPrice, group->maxPrice)
              : Format("IAP分组价(表)：无配置(code={0})", code));
    // The answer to "has paid" is taken from IsRemoveAds, not from the total shown above.
    page.Label(Format("是否已氪金 = : {0}", GameManager::PlayerData->IsRemoveAds()));
    page.Label(Format("GetDayNumPassedSinceFirstTopUp : {0}",
                      PlayerBehaviorModel::Instance().GetDayNumPassedSinceFirstTopUp()));
    page.Label(
        "用于判断玩家每天可以看广告回复体力次数用到的“距离第一次购买的天数” "
        "注意：它和字面意思并不一样");
}

// The outcome of a reopening is kept in members, because the page is drawn again after the press
// and a local text would be gone. A label appears once there is something to say.
void OperationsWindow::DrawPacks(DebugPage& page) {
    DrawSingleWavePack(page);
    page.Button("Matrix礼包：重开当期（沿用本期购买结果选档）", On(this, [this] {
                    matrixPackReopenResult = Cheats::ReopenMatrixPack();
                    EngineLog::Info("{0}", matrixPackReopenResult);
                }));
    if (!matrixPackReopenResult.empty()) page.Label(matrixPackReopenResult);
    // This pack and ComboFivePack share one result text, so the later press replaces the earlier
    // answer. Unlike the Matrix result, it is not written to the log here.
    page.Button("SpirePack：重开当期（礼包结束后使用）",
                On(this, [this] { endedPackReopenResult = Cheats::ReopenFinishedSpirePack(); }));
    page.Button("ComboFivePack：重开当期（礼包结束后使用）", On(this, [this] {
                    endedPackReopenResult = Cheats::ReopenFinishedComboFivePack();
                }));
    if (!endedPackReopenResult.empty()) page.Label(endedPackReopenResult);
    // The next layer is reached by recording a taken reward, not by setting a layer number.
    page.Button("无尽宝箱 开启下一层", [] { EndlessTreasureModel::Instance().RecordTakeReward(); });
}

void OperationsWindow::DrawAds(DebugPage& page) {
    using Kind = RewardAdUnit::Kind;
    // Dereferenced without a check, so the ads component must exist before this page is drawn. The
    // const reference serves the labels; the priority button goes through GameManager::Ads to make
    // its change.
    const AdsComponent& ads = *GameManager::Ads;
    page.Label(Format("NativeRV 上次价值：{0} ，下次价值：{1}", ads.GetNativeRewardedAdUnitPrice(),
                      ads.GetNextNativeRVPrice()));
    page.Row(
        {ForcedPriceButton("NativeRV 下次加载价格强制为：{0}", Kind::NativeReward, NativePrices)});
    page.Label(Format("RV 上次价值：{0} ，下次价值：{1}", ads.GetRewardedAdUnitPrice(),
                      ads.GetNextRVPrice()));
    page.Row({ForcedPriceButton("RV 下次加载价格强制为：{0}", Kind::Reward, RewardPrices)});
    page.Row({AdPriorityButton()});
    page.Label(ads.DEBUG_GETAdsState());
    // A reference to the guard's own switch, so the press flips the value it has at that moment.
    // The forced prices differ: their next value is fixed when the button is drawn. Nothing is
    // saved here.
    bool& rests = AdsReturnRecoveryGuard::Instance().DebugEnableRecovery;
    page.Button(Format("RV广告回归恢复期：{0}", rests ? "开" : "关"),
                Always([&rests] { rests = !rests; }));
}

void OperationsWindow::DrawPasses(DebugPage& page) {
    // The first button fires the task pass event after the progress has changed, so listeners find
    // the new numbers. The second only writes to the log.
    page.Row({{"所有TaskPass任务+10",
               [] {
                   PlayerBehaviorModel::Instance().DEBUG_UpdateAllTaskPassTaskProgress(10);
                   FireTaskPassEvent();
               }},
              {"循环任务+100",
               [] { EngineLog::Info("The task pass has no recurring quest: nothing changes."); }}});
    page.Label("推进全部任务类型:");
    page.Row(
        {AllQuestsButton(1), AllQuestsButton(10), AllQuestsButton(100), AllQuestsButton(1000)});
    page.Row({PassPointsButton(50), PassPointsButton(100), PassPointsButton(1000)});
    page.Row({{"周卡 Type = 1", [] { WeeklyPassModel::Instance().Debug_InitWeeklyPass(1); }},
              {"周卡 Type = 2", [] { WeeklyPassModel::Instance().Debug_InitWeeklyPass(2); }}});
}

// In these codes 20 stands for a card pack and 21 for a joker card, and the middle number is the
// star count: "20|3|1" is a three-star pack, "21|3|1" a three-star joker.
void OperationsWindow::DrawCards(DebugPage& page) {
    using Album = CardCollectionManager;
    using Cheats::Credits;
    page.Heading("-------Card：-------");
    page.Row({{"添加一星卡包", Credits("20|1|1")},
              {"添加二星卡包", Credits("20|2|1")},
              {"添加三星卡包", Credits("20|3|1")}});
    page.Row({{"添加四星卡包", Credits("20|4|1")}, {"添加五星卡包", Credits("20|5|1")}});
    page.Row({{"添加三星小丑卡", Credits("21|3|1")},
              {"添加四星小丑卡", Credits("21|4|1")},
              {"添加五星小丑卡", Credits("21|5|1")}});
    page.Button("添加所有卡牌", [] { Album::Instance().DEBUG_AddAllCard(); });
    page.Row({{"清空所有卡牌收集进度", [] { Album::Instance().DEBUG_CLEAR_ALL_PROGRESS(); }},
              {"一键打开所有卡包(没有表现)", [] { Album::Instance().DEBUG_OPEN_ALL_PACK(); }}});
    page.Heading("-------------------");
}
