/*
 * Decides whether a merge brings a bubble, with or without an ad box, and whether a bubble may be
 * had for an ad or leave a coin. The questions weigh limits held in the merge model, the orders'
 * prop graph, odds from the prop table and counters in the behaviour records. The Record methods
 * write the counters and times that later questions read, so a caller has to record what it really
 * made. Asking for an ad box bubble also writes, since it counts the merge.
 */
#include "merge/inventory/BubbleManager.h"

#include "engine/base/Chance.h"
#include "framework/core/Log.h"
#include "framework/core/TimeUtil.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/model/MergeModel.h"
#include "merge/inventory/PropsIngrediantManager.h"
#include "merge/props/PropLogic.h"
#include "player/MergeGuideType.h"
#include "player/PlayerDataComponent.h"
#include "player/PlayerHooks.h"
#include "player/fronts/BehaviourRecords.h"
#include "player/fronts/TutorialFront.h"
#include "services/experiments/ABTestManager.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropData.h"

namespace {
constexpr int DAILY_MAX_ADSBUY_COUNT = 15;
constexpr int EVERY_HALF_HOUR_BUBBLE_MAX_COUNT = 10;
constexpr int EVERY_HOUR_BREAK_BUBBLE_FOR_COIN_MAX_COUNT = 15;
constexpr int ADSBOX_NEED_MERGE_TIMES = 10;
// By the highest price in diamonds that the player paid for a bubble lately.
constexpr int BUBBLE_LEVELS_BOUNDARY[] = {10, 20, 30, 50, 100, 200, 400};

BehaviourRecords& Records() {
    return BehaviourRecords::Get();
}

bool KnowsBubbles() {
    return TutorialFront::Get().IsFinished(MergeGuideType::MergeGuide_36_1);
}

// Whether the current orders would lack a prop even with one more of it.
bool IsStillWanted(int propID) {
    // The extra one goes in before the question, because a graph settles its answer when it is
    // first asked. With two wanted and none held, one more still leaves a gap; with one wanted it
    // does not.
    auto orders = PropsIngrediantManager::Instance().GetCurrentPropGraph();
    if (!orders) return false;
    orders->AddSupply(propID, 1);
    return orders->IsInShortage(propID);
}

// Not after the clock was set back: the wait would last until it has caught up.
bool IsWithin(std::int64_t seconds, std::int64_t since) {
    // With a span of 10 seconds, 9 passed seconds are within it and 10 are not.
    const std::int64_t passed = TimeUtil::GetRecentTimeStampInSeconds() - since;
    return passed >= 0 && passed < seconds;
}

// Places in a prop's list of odds count from 1.
float GetOdds(const MergePropData& prop) {
    const int paid = MergeModel::Instance().GetMaxPurchaseIn7Days();
    // The tier is one more than the number of boundaries reached: a highest price of 35 passes 10,
    // 20 and 30 and reads place 4, and a price below 10 reads place 1. A list too short for the
    // tier gives -1, which the caller takes as no bubble.
    const auto tier = static_cast<std::size_t>(
        1 + std::ranges::count_if(BUBBLE_LEVELS_BOUNDARY,
                                  [&](int boundary) { return paid >= boundary; }));
    const std::vector<float> odds = prop.BubblePossibilities();
    return tier < odds.size() ? odds[tier] : -1;
}
}  // namespace

void BubbleManager::ResetPropLimits() {
    const PropsIngrediantManager& analysis = PropsIngrediantManager::Instance();
    SlotMap<int, int> discounted, forced;
    analysis.ResetPropLimitToProduceDiscountBubble(discounted);
    analysis.ResetPropLimitToForceProduceBubble(forced);
    MergeModel::Instance().SetPropLimitToProduceDiscountBubble(discounted);
    MergeModel::Instance().SetPropLimitToForceProduceBubble(forced);
}

// Unlike ResetPropLimits, this leaves the limits for discounted bubbles alone and hands the new
// count to the model only to lower what is there.
void BubbleManager::RefreshPropLimitToForceProduceBubbleAfterTaskSubmitted() {
    SlotMap<int, int> needed;
    PropsIngrediantManager::Instance().ResetPropLimitToForceProduceBubble(needed);
    MergeModel::Instance().LowerPropLimitToForceProduceBubble(needed);
}

// The out parameter is written before any check, so it holds the next prop's id even when the
// answer is false, and a negative one when the route has no next prop.
bool BubbleManager::IsDowngradedMustDropBubbleProp(int propID,
                                                   int& originalMustDropBubblePropID) const {
    const int next = GameManager::Merge->GetNextRankPropID(propID);
    originalMustDropBubblePropID = next;
    if (next < 0 || !MergeModel::Instance().IsMustDropBubbleProp(next)) return false;
    return std::ranges::any_of(GameManager::Merge->GetSquares().All(), [next](const Square* each) {
        const PropLogic* prop = each->GetFilledProp();
        return prop && prop->propId == next && prop->IsFrozenProp();
    });
}

// The order of the checks is the order of precedence. A missing row, a prohibitive price or the
// unfinished tutorial refuse even the debug switch. `mustDropBubble` then passes over the pause
// and the room on the board, while `forceGenerateBubble` passes over only the count, the odds and
// the need of the orders.
bool BubbleManager::CanProduceBubble(int propID, bool mustDropBubble, bool forceGenerateBubble) {
    constexpr int NeverInBubble = 10'000;
    constexpr std::int64_t TimeOfTwo = 10;  // seconds
    const auto* props = TableOf<DTMergePropData>();
    const MergePropData* prop = props ? props->GetDataRow(propID) : nullptr;
    if (!prop || prop->DiaBuyPropBuy() >= NeverInBubble || !KnowsBubbles()) return false;
    if (debugMode_alwaysPopBubble) return true;
    if (mustDropBubble) {
        Log::Warning("Bubble Generate Because mustDropBubble");
        return true;
    }
    // `bubbleBefore` is the time of the last bubble but one, so two bubbles may come quickly and
    // the third has to wait. After bubbles at seconds 100 and 104, one at 109 is refused and one
    // at 110 may pass.
    if (IsWithin(TimeOfTwo, bubbleBefore) || !GameManager::Merge->IfCanGenerateANewBubbleOf(
                                                 propID, MAX_BUBBLE_COUNT, ADSBOX_BUBBLE_PROPID))
        return false;
    if (forceGenerateBubble) {
        Log::Warning("Bubble Generate Because forceGenerateBubble");
        return true;
    }
    if (Records().GetBubbleCountSinceFirstBubbleSpawn() >= EVERY_HALF_HOUR_BUBBLE_MAX_COUNT)
        return false;
    const float odds = GetOdds(*prop);
    if (odds < 0 || !IsStillWanted(propID)) return false;
    const float drawn = Chance::Range(0.f, 1.f);
    // Odds of 0.3 spawn a bubble for a draw of 0.25, but not for 0.31.
    const bool isSpawned = odds >= drawn;
    Log::Warning(" result {0} target {1} => Spawn {2}", drawn, odds, isSpawned);
    return isSpawned;
}

void BubbleManager::RecordBubbleGenerated() {
    // Moves the previous time back one place and stores the current one in a single step. Both
    // times live only in this object, while the count goes to the records.
    bubbleBefore = std::exchange(lastBubble, TimeUtil::GetRecentTimeStampInSeconds());
    Records().RecordBubbleGenerated();
    RunHooks(QuestCounters(), TaskPassTaskType::BubbleSpawn_11, 1);
}

bool BubbleManager::CanProduceAdsBoxBubble() {
    constexpr int FirstWave = 5, PatientLevel = 15;
    if (ABTestManager::PlayerIsIAPScheme() || !KnowsBubbles() ||
        GameManager::PlayerData->GetOrderSingleWaveRewardIndex() < FirstWave)
        return false;
    const std::int64_t wait = TimeUtil::SECONDS_PER_HOUR *
                              (GameManager::PlayerData->GetAnimLevel() < PatientLevel ? 1 : 2);
    // This returns before the count goes up, so merges made during the wait do not bring the next
    // ad box nearer.
    if (IsWithin(wait, Records().GetLastAdsBoxBubbleSpawnTimeStamp())) return false;
    const int merges = Records().GetAccumulatedBoxBubbleMergeTimes() + 1;
    Records().SetAccumulatedBoxBubbleMergeTimes(merges);
    // With 9 merges stored, this one makes 10 and the answer is yes. It stays yes for later merges
    // that pass the checks above until RecordAdsBoxBubbleGenerated sets the count to 0.
    return merges >= ADSBOX_NEED_MERGE_TIMES;
}

void BubbleManager::RecordAdsBoxBubbleGenerated() {
    // Count and time are reset together: the wait starts now, and counting begins at 0 once it is
    // over.
    Records().SetAccumulatedBoxBubbleMergeTimes(0);
    Records().SetLastAdsBoxBubbleSpawnTimeStamp(TimeUtil::GetRecentTimeStampInSeconds());
    RunHooks(QuestCounters(), TaskPassTaskType::BubbleSpawn_11, 1);
}

// The prop does not matter here: all bubbles share the one daily allowance.
bool BubbleManager::CanShowAdsBuy(int) const {
    if (Records().GetTodayBubbleAdsBuyNum() < DAILY_MAX_ADSBUY_COUNT) return true;
    Log::Warning("Bubble Watch Ads Limit Reached");
    return false;
}
void BubbleManager::RecordTodayAdsBuy() {
    Records().RecordBubbleTodayAdsBuy();
}

bool BubbleManager::BreakBubbleCanCreateCoin() {
    return Records().GetCoinCountSinceFirstCoin() < EVERY_HOUR_BREAK_BUBBLE_FOR_COIN_MAX_COUNT;
}
void BubbleManager::RecordCoinCreatedFromBubble() {
    Records().RecordCoinCreatedFromBubble();
}
