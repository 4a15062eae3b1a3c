/*
 * Finds the place on screen where a flying reward should land. An item is first mapped to a
 * ReceiverType, and then receivers of that type are sought among the registered ones, in the
 * bottom part of the resource bar and at last in the default list. The lookup is not a plain
 * query, because it may bring the bar or one of its receivers on screen.
 * PrepareSimpleTopResourceBar has to have loaded the bar before the last two places can be used.
 */
#include "engine/scene/SceneObject.h"
#include "framework/assets/ResourceComponent.h"
#include "framework/core/Log.h"
#include "plugins/receivers/CustomBottomRightReceiverManager.h"
#include "rewards/RewardManager.h"
#include "rewards/SimpleTopResourceBar.h"
#include "ui/widgets/screen/OpaqueArea.h"

namespace {
bool Has(const std::vector<ReceiverRef>& list, const IItemFlyReceiver& receiver) {
    return std::find(list.begin(), list.end(), &receiver) != list.end();
}
// Also sweeps out references whose receiver is already gone, so the lists do not gather dead
// entries.
void TakeOut(std::vector<ReceiverRef>& list, const IItemFlyReceiver& receiver) {
    std::erase_if(list, [&](const ReceiverRef& each) { return !each || each == &receiver; });
}

// An active receiver covered by an opaque area does not count, as the icon would fly to something
// the player cannot see.
bool IsInSight(const SceneObject& receiver) {
    return receiver.IsActive() && !OpaqueArea::Hides(receiver);
}

// Read from top to bottom by ReceiverTypeOf, where the first test that holds wins. If an item can
// pass two tests, the order of the rows decides. An item that passes none gets
// ReceiverType::Common.
const struct {
    bool (MergeItemData::*is)() const;
    ReceiverType type;
} ReceiversOfItems[] = {
    {&MergeItemData::isExp, ReceiverType::Exp},
    {&MergeItemData::IsCoin, ReceiverType::Coin},
    {&MergeItemData::IsDiamond, ReceiverType::Diamond},
    {&MergeItemData::IsEnergy, ReceiverType::Energy},
    {&MergeItemData::IsTaskPassScore, ReceiverType::TaskPassScore},
    {&MergeItemData::IsAccelerateItem, ReceiverType::AccelerateItem},
    {&MergeItemData::IsSmallBoardMergeProp, ReceiverType::SmallBoardMergeProp},
    {&MergeItemData::IsGateboardMergeProp, ReceiverType::GateBoardMergeProp},
    {&MergeItemData::IsJokerCard, ReceiverType::CardCollection},
    {&MergeItemData::IsMurmelCoin, ReceiverType::MurmelCoin},
    {&MergeItemData::IsSevenDayTaskToken, ReceiverType::SevenDayChallengeToken},
    {&MergeItemData::IsSevenDayWinningStreakToken,
     ReceiverType::SevenDayChallengeWinningStreakToken},
    {&MergeItemData::IsWishBoardMergeProp, ReceiverType::WishActivityBoardMergeProp},
    {&MergeItemData::IsCakeBoardMergeProp, ReceiverType::CakeActivityBoardMergeProp},
    {&MergeItemData::IsFarmBoardMergeProp, ReceiverType::FarmActivityBoardMergeProp},
    {&MergeItemData::IsRebateBoardMergeProp, ReceiverType::RebateActivityBoardMergeProp},
    {&MergeItemData::IsColossalBoardMergeProp, ReceiverType::ColossalActivityBoardMergeProp},
    {&MergeItemData::IsLotteryWheelGachaToken, ReceiverType::LotteryWheelToken},
    {&MergeItemData::IsLotteryWheelV2Token, ReceiverType::LotteryWheelV2Token},
    {&MergeItemData::IsLotteryWheelV2Ticket, ReceiverType::LotteryWheelV2Ticket},
    {&MergeItemData::IsSpirePackToken, ReceiverType::SpirePackToken},
};
}  // namespace

void RewardManager::RegisterItemFlyReceiver(IItemFlyReceiver& receiver) {
    // A second entry would outlive nothing, since TakeOut removes all equal ones, but a repeated
    // call hints at unbalanced registration and is logged. The default list ignores repeats
    // silently.
    if (Has(itemFlyReceivers, receiver)) return Log::Warning("ItemFlyReceiver already registered");
    itemFlyReceivers.push_back(&receiver);
}

void RewardManager::UnregisterItemFlyReceiver(IItemFlyReceiver& receiver) {
    TakeOut(itemFlyReceivers, receiver);
}

void RewardManager::RegisterDefaultItemFlyReceiver(IItemFlyReceiver& receiver) {
    if (!Has(defaultItemFlyReceivers, receiver)) defaultItemFlyReceivers.push_back(&receiver);
}

void RewardManager::UnregisterDefaultItemFlyReceiver(IItemFlyReceiver& receiver) {
    TakeOut(defaultItemFlyReceivers, receiver);
}

ReceiverType RewardManager::ReceiverTypeOf(const MergeItemData& item) {
    for (auto& row : ReceiversOfItems)
        if ((item.*row.is)()) return row.type;
    return ReceiverType::Common;
}

IItemFlyReceiver* RewardManager::GetReceiverByItemType(const MergeItemData& item) {
    return GetLastItemReceiverByType(ReceiverTypeOf(item));
}

// Returns null if no receiver can be found, so callers must be ready for that.
IItemFlyReceiver* RewardManager::GetLastItemReceiverByType(::ReceiverType type) {
    // Searched from the newest to the oldest: with coin receivers A and then B registered, B wins
    // while it is in sight, and A takes over when B is hidden or gone.
    for (auto each = itemFlyReceivers.rbegin(); each != itemFlyReceivers.rend(); ++each) {
        IItemFlyReceiver* receiver = each->Get();
        if (receiver && receiver->ReceiverType() == type &&
            IsInSight(receiver->GetReceiverObject()))
            return receiver;
    }
    IItemFlyReceiver* shown = nullptr;
    // No registered receiver is in sight, so the bar is asked to show one of its own for this
    // type.
    if (simpleTopResourceBar && simpleTopResourceBar->bottomReceivers->TryShowReceiver(type, shown))
        return shown;
    // Accelerating items may land on a common receiver instead. The search restarts with Common,
    // which cannot enter this branch again, so it recurses only once.
    if (type == ReceiverType::AccelerateItem)
        return GetLastItemReceiverByType(ReceiverType::Common);
    if (!simpleTopResourceBar) return nullptr;
    // Other types bring up the top row of the bar. These two show the common bottom receiver
    // instead, but what that call finds is not returned: the default list still picks the target.
    if (type != ReceiverType::TaskPassScore && type != ReceiverType::OpenShellActivityToken) {
        simpleTopResourceBar->ShowTopRewardRoot();
    } else {
        simpleTopResourceBar->bottomReceivers->TryShowReceiver(ReceiverType::Common, shown);
    }
    return FindIItemFlyReceiverInDefaultReceiverList(type);
}

// Tries the exact type, then Common, then the first receiver still alive. Hence a result may be of
// another type than the one asked for, and a caller that needs the exact type has to check it.
// Null means the list holds no living receiver.
IItemFlyReceiver* RewardManager::FindIItemFlyReceiverInDefaultReceiverList(
    ::ReceiverType type) const {
    const auto find = [this](::ReceiverType wanted) -> IItemFlyReceiver* {
        for (auto& each : defaultItemFlyReceivers)
            if (each && each->ReceiverType() == wanted) return each.Get();
        return nullptr;
    };
    if (IItemFlyReceiver* receiver = find(type)) return receiver;
    // Logged as soon as the exact type is missing, even when one of the fallbacks below succeeds.
    Log::Warning("Unexpected FindIItemFlyReceiverInDefaultReceiverList failed {0}", EnumName(type));
    if (IItemFlyReceiver* common = find(ReceiverType::Common)) return common;
    for (auto& each : defaultItemFlyReceivers)
        if (each) return each.Get();
    return nullptr;
}

void RewardManager::PrepareSimpleTopResourceBar() {
    // The exchange sets isBarLoading and reads its old value in one go, so calls made during a
    // load do not start a second one. Once the bar exists, the flag is not touched.
    if (simpleTopResourceBar || std::exchange(isBarLoading, true)) return;
    GameManager::Resource->InstantiateAsync("SimpleTopResourceBar", &GetObject(),
                                            On(this,
                                               [this](SceneObject& object) {
                                                   // Cleared on success and on failure alike, so that a
                                                   // failed load can be tried again by the next call.
                                                   isBarLoading = false;
                                                   simpleTopResourceBar =
                                                       object.Find<SimpleTopResourceBar>();
                                               }),
                                            On(this, [this] { isBarLoading = false; }));
}

void RewardManager::HideSimpleTopResourceBar() {
    if (!simpleTopResourceBar) return;
    simpleTopResourceBar->HideTopRewardRoot();
    simpleTopResourceBar->bottomReceivers->HideAll();
}
