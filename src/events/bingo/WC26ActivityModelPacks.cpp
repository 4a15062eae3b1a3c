// The packs of the stages: their price tier, the player's decision, and what they pay.
#include <array>
#include <iterator>

#include "engine/base/Lists.h"
#include "events/bingo/WC26ActivityModel.h"
#include "events/kit/ProgressReport.h"
#include "framework/events/EventComponent.h"
#include "offers/catalogue/TakeOffer.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/AdsFront.h"
#include "player/items/Summed.h"

namespace {
constexpr std::array PackPriceTier1PlayerIAPGroupCodes{1000, 1111, 1112, 1113, 1211, 1212, 1213,
                                                       1221, 1222, 1223, 2111, 2112, 2211, 2212,
                                                       2221, 2222, 3111, 3211, 3221};
constexpr const char* PackSource = "WC26FlipBingo_Line_Pack";
constexpr const char* PastPackSource = "WC26FlipBingo_Line_Pack_Retroactive";
}  // namespace

// Codes are compared whole, not by prefix: 2212 is listed and gives tier 1, while 2213, 0 or
// another unlisted code gives tier 2.
int WC26ActivityModel::ResolvePackPriceTierFromPlayerGroup(int groupCode) {
    return Contains(PackPriceTier1PlayerIAPGroupCodes, groupCode) ? 1 : 2;
}

// Works by adding the stage index to the first product of the tier, so each tier's products must
// stay consecutive and in stage order in ProductNameType. A tier other than 2 counts as tier 1.
ProductNameType WC26ActivityModel::GetStagePackProduct(int stageIndex, int tier) {
    const ProductNameType first = tier == 2 ? ProductNameType::FlipBingoStagePack_Stage1_Tier2
                                            : ProductNameType::FlipBingoStagePack_Stage1_Tier1;
    // Index -1 becomes 0, and an index past the end becomes the last product, so the cast cannot
    // run out of the tier's range.
    const int offset = std::clamp(stageIndex, 0, StagePackProductStageCount - 1);
    return static_cast<ProductNameType>(static_cast<int>(first) + offset);
}

// A tier recorded for the stage wins over the player's present group, so a later change of group
// does not alter that stage's price or rewards. Without an entry the tier follows the group of the
// moment.
int WC26ActivityModel::GetStagePackPriceTier(int stageIndex) const {
    if (stageIndex >= 0 && stageIndex < std::ssize(Data.stagePackPriceTiers))
        return Data.stagePackPriceTiers[stageIndex];
    return ResolvePackPriceTierFromPlayerGroup(AdsFront::Get().PlayerIAPGroupCode());
}

ProductNameType WC26ActivityModel::GetCurrentStagePackProduct() const {
    return GetStagePackProduct(Data.stage, GetCurrentStagePackPriceTier());
}

bool WC26ActivityModel::HasPurchasedStagePack(int stageIndex) const {
    return Contains(Data.purchasedPackStageIndices, stageIndex);
}

bool WC26ActivityModel::HasDeclinedPackOfferForCurrentStage() const {
    return Contains(Data.declinedPackOfferStageIndices, Data.stage);
}

bool WC26ActivityModel::IsAwaitingStagePackDecision() {
    return IsRoundComplete() && !HasPurchasedCurrentStagePack() &&
           !HasDeclinedPackOfferForCurrentStage();
}

bool WC26ActivityModel::IsCurrentStageCompletionGateCleared() {
    return IsRoundComplete() && !IsAwaitingStagePackDecision();
}

// Before the round is complete the gate is not cleared, so the pack is open to purchase. On
// earlier stages, declining after completion closes it; on the last stage it stays on offer even
// then.
bool WC26ActivityModel::CanPurchaseCurrentStagePack() {
    if (!ActivityStarted() || HasPurchasedCurrentStagePack() || !CurrentStageRow()) return false;
    return IsLastStage() || !IsCurrentStageCompletionGateCleared();
}

std::vector<int> WC26ActivityModel::UnpaidPackLines() {
    return CompleteLinesAmong(AllLinesOf(CurrentStageRow()), Data.claimedPackLineIds);
}

// Built from the same lines and the same sum as the payment in MarkStagePackPurchased, so the
// preview matches what a purchase would pay now.
WC26ActivityModel::Items WC26ActivityModel::CollectUnclaimedCurrentStagePackRewardsPreview() {
    return CollectMergedPackLineRewardsForStage(Data.stage, UnpaidPackLines());
}

// Uses the tier of the given stage, not of the current one. Lines without a reward row are
// skipped, so the result can be empty.
WC26ActivityModel::Items WC26ActivityModel::CollectMergedPackLineRewardsForStage(
    int stageIndex, const std::vector<int>& lineIds) const {
    const int infoID = GetStageInfoIDForIndex(stageIndex);
    Items rewards;
    for (const int line : lineIds)
        if (auto* row = ActivityDataTable().GetWC26FlipBingoLineReward(infoID, stageIndex, line))
            AddAll(rewards, row->GetPackRewardsForTier(GetStagePackPriceTier(stageIndex)));
    return Summed(rewards);
}

bool WC26ActivityModel::TakeCurrentStagePack() {
    return CanPurchaseCurrentStagePack() && TakeOffer(GetCurrentStagePackProduct(), [] {
               Instance().MarkCurrentStagePackPurchased();
           });
}

void WC26ActivityModel::MarkCurrentStagePackPurchased() {
    if (!ActivityStarted() || HasPurchasedCurrentStagePack() || !CurrentStageRow()) return;
    MarkStagePackPurchased(Data.stage);
    ReportWithLevel(
        "CardFlip_PackageBuy", "SingleWave",
        {{"StageNum", Data.stage}, {"PackageID", EnumName(GetCurrentStagePackProduct())}});
}

// A negative stage has no offer to decline. Declining twice leaves one entry.
void WC26ActivityModel::DeclineCurrentStagePackOffer() {
    if (Data.stage < 0) return;
    AddOnce(Data.declinedPackOfferStageIndices, Data.stage);
    SaveToLocal();
}

// Keys count stages from 1 and the record from 0: key 3 stands for index 2.
void WC26ActivityModel::OnStagePackKeyGranted(int stageNumber) {
    if (stageNumber < 1 || stageNumber > StagePackProductStageCount) return;
    // A key within the current stage's own offer is a purchase, and is reported as one.
    if (IsTakingOffer() && stageNumber - 1 == Data.stage) MarkCurrentStagePackPurchased();
    // After a purchase reported just above, the stage is owned and settled, so this call returns
    // at its first check.
    MarkStagePackPurchased(stageNumber - 1);
}

// A stage is settled once its index is in the retroactive list. One that is owned but not settled
// may come through again, which gives an unpaid past stage another try.
void WC26ActivityModel::MarkStagePackPurchased(int stageIndex) {
    const bool isSettled = Contains(Data.retroactivePackRewardGrantedStageIndices, stageIndex);
    if (!ActivityStarted() || (isSettled && HasPurchasedStagePack(stageIndex))) return;
    // Ownership goes in before the payment below, because TryClaimPackLineRewardsMerged refuses to
    // pay for a pack that is not owned.
    AddOnce(Data.purchasedPackStageIndices, stageIndex);
    SaveToLocal();
    GameManager::Event->Fire(WC26ActivityEventArgs{WC26ActivityEventType::StagePackPurchaseChange});
    if (isSettled) return;

    const bool isCurrent = stageIndex == Data.stage;
    if (isCurrent) TryClaimPackLineRewardsMerged(UnpaidPackLines(), PackSource);
    // The current stage is settled even if no line was due yet: lines completed later can still be
    // paid through TryClaimPackLineRewardsMerged, which does not look at this list. A stage still
    // ahead is neither paid nor settled here.
    if (isCurrent || TryGrantPastStagePackRewards(stageIndex)) {
        Data.retroactivePackRewardGrantedStageIndices.push_back(stageIndex);
        SaveToLocal();
    }
}

bool WC26ActivityModel::TryClaimPackLineRewardsMerged(const std::vector<int>& lineIds,
                                                      const std::string& source) {
    const std::vector<int> due = CompleteLinesAmong(lineIds, Data.claimedPackLineIds);
    if (!HasPurchasedCurrentStagePack() || due.empty()) return false;
    // Lines are marked and saved before the credit, so a repeated call finds nothing due and
    // cannot pay them twice.
    AddAll(Data.claimedPackLineIds, due);
    SaveToLocal();
    Credit(CollectMergedPackLineRewardsForStage(Data.stage, due), source);
    return true;
}

// Pays all lines of a stage that was left with its pack unpaid, without asking which were
// complete. With the player at index 3, key 2 pays index 1 if that index was deferred.
bool WC26ActivityModel::TryGrantPastStagePackRewards(int stageIndex) {
    if (stageIndex >= Data.stage || !Contains(Data.deferredPackRetroactiveStageIndices, stageIndex))
        return false;
    const Items rewards =
        CollectMergedPackLineRewardsForStage(stageIndex, AllLinesOf(GetStageRow(stageIndex)));
    // Returns before the erase, so the stage stays deferred and can be tried again.
    if (rewards.empty()) return false;
    std::erase(Data.deferredPackRetroactiveStageIndices, stageIndex);
    SaveToLocal();
    Credit(rewards, PastPackSource);
    return true;
}

// Reads Data.stage, so it must run before the stage moves on. An owned pack with no unpaid line is
// settled; one not bought, or with lines still due, is deferred for TryGrantPastStagePackRewards.
// Saving is left to the caller.
void WC26ActivityModel::SettlePackOfLeftStage() {
    const bool isPaid = HasPurchasedCurrentStagePack() && UnpaidPackLines().empty();
    AddOnce(isPaid ? Data.retroactivePackRewardGrantedStageIndices
                   : Data.deferredPackRetroactiveStageIndices,
            Data.stage);
}
