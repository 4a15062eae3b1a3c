/*
 * Takes an icon for each reward from the object pools, pops them in one by one, and later sends
 * them to their receivers. The order is OnInit, waiting for CheckLoadComplete, OnShow, then
 * ShowGetRewardAnim, which hides the icons and reports back when they have landed or time is up.
 * OnReset gives the icons back and makes the area ready for another round. Spawn callbacks and
 * timers are bound to `use`, so those of an earlier round are dropped after a reset.
 */
#include "rewards/RewardArea.h"

#include "engine/frame/Clock.h"
#include "engine/scene/SceneObject.h"
#include "framework/assets/pools/ObjectPoolComponent.h"
#include "framework/events/EventComponent.h"
#include "framework/steps/TaskComponent.h"
#include "player/PlayerDataComponent.h"
#include "player/items/PendingItemPool.h"
#include "rewards/RewardManager.h"
#include "ui/flights/FlyReward.h"

namespace {
constexpr float PopInterval = 0.05f, PopTime = 0.27f;
constexpr float FlightInterval = 0.04f;
constexpr float FlightTimeout = 5;  // seconds until icons that never land are counted, too

void GiveBack(FlyReward& icon) {
    // The name is also the key of the pool, and is copied before the icon is reset and released.
    const std::string pool = icon.Name();
    icon.OnReset();
    icon.OnRelease();
    GameManager::ObjectPool->Unspawn(pool, icon.GetObject());
}
}  // namespace

// ---- Loading

void RewardArea::OnInit(const std::vector<MergeItemData>& inputRewardList, bool autoGetReward) {
    // The qualified call runs this class's reset even where a derived class overrides it.
    RewardArea::OnReset();
    rewardList = inputRewardList;
    GetTransform().SetScale(RewardRowsScale(RewardTypeCount()));
    for (int i = 0; i < RewardTypeCount(); ++i) InternalInitReward(rewardList[i], autoGetReward, i);
}

std::string RewardArea::FlyRewardName(const MergeItemData& item) const {
    if (item.IsCoin()) return "CoinFlyReward";
    if (item.IsDiamond()) return "DiamondFlyReward";
    if (item.IsEnergy()) return "EnergyFlyReward";
    if (item.IsLotteryWheelV2Ticket()) return "LotteryWheelV2TicketPanelFlyReward";
    if (item.isExp()) return "ExpFlyReward";
    return "DefaultFlyReward";
}

// Only diamonds get another icon; the rest falls through to the base class.
std::string RewardArea_IAPDiamond::FlyRewardName(const MergeItemData& item) const {
    return item.IsDiamond() ? "DiamondFlyReward_ForIAPDiamond" : RewardArea::FlyRewardName(item);
}

void RewardArea::InternalInitReward(const MergeItemData& item, bool autoGetReward, int index) {
    const std::string name = FlyRewardName(item);
    const auto arrived = [=, this](SceneObject& object) {
        // Counted down before anything can fail, so an unusable icon does not keep the area
        // loading forever.
        --loading;
        object.SetActive(false);
        object.GetTransform().SetScale(1);
        auto* icon = object.Find<FlyReward>();
        // An object without a FlyReward, or one whose set-up fails, returns to its pool and never
        // enters the list. The index is kept because icons may arrive in another order than the
        // rewards.
        const bool isReady = icon && Safely(name, [&] {
                                 icon->OnInit(item, RewardTypeCount(), autoGetReward, this);
                                 icon->sortingIndex = index;
                             });
        if (!isReady) return GameManager::ObjectPool->Unspawn(name, object);
        rewardFlyObjects.push_back(icon);
    };
    // Raised before the request, so that a callback which runs at once finds its own count to take
    // back.
    ++loading;
    GameManager::ObjectPool->Spawn(name, name, GetTransform().GetPosition(), &GetObject(),
                                   On(&use, arrived), On(&use, [this] { --loading; }));
}

bool RewardArea::CheckLoadComplete() const {
    // Arrived icons must also have finished their own set-up. An empty reward list is complete
    // immediately.
    return loading == 0 && std::all_of(rewardFlyObjects.begin(), rewardFlyObjects.end(),
                                       [](const Ref<FlyReward>& icon) {
                                           return !icon || icon->CheckInitCompleted();
                                       });
}

// ---- Showing

const std::vector<Ref<FlyReward>>& RewardArea::Icons() {
    // Icons that no longer exist go first, because the comparison below dereferences both sides.
    std::erase_if(rewardFlyObjects, [](const Ref<FlyReward>& icon) { return !icon; });
    std::stable_sort(rewardFlyObjects.begin(), rewardFlyObjects.end(),
                     [](const Ref<FlyReward>& a, const Ref<FlyReward>& b) {
                         return a->sortingIndex < b->sortingIndex;
                     });
    return rewardFlyObjects;
}

Vector2 RewardArea::GetRewardLocalPosition(int index) const {
    return RewardPlace(index, IconCount());
}

void RewardArea::OnShow(Action<> shown, float callbackOffset) {
    float delay = 0;
    for (int i = 0; const Ref<FlyReward>& icon : Icons()) {
        icon->GetTransform().SetLocalPosition(GetRewardLocalPosition(i));
        // Four icons start at 0, 0.05, 0.10 and 0.15 s, so `shown` runs at 0.15 + 0.27 = 0.42 s
        // plus the offset. Without icons it still runs, after 0.27 s plus the offset.
        delay = PopInterval * static_cast<float>(i++);
        GameManager::Task->AddDelayTriggerTask(delay, On(&use, [icon] {
                                                   if (icon) icon->OnShow();
                                               }));
    }
    GameManager::Task->AddDelayTriggerTask(delay + PopTime + callbackOffset,
                                           On(&use, [shown] { shown(); }));
}

void RewardArea::HideFlyerRewardBgEffect() {
    for (const auto& icon : Icons()) Safely("reward's glow", [&] { icon->HideRewardBgEffect(); });
}

void RewardArea::DoubleNumberText(const Action<>& shown) {
    for (const auto& icon : Icons()) icon->DoubleNumberText();
    GameManager::Task->AddDelayTriggerTask(1, On(&use, [shown] { shown(); }));
}

// ---- Flying

void RewardArea::ShowGetRewardAnim(Action<> onGetRewardComplete) {
    Start(FlyOff(std::move(onGetRewardComplete)));
}

Routine RewardArea::FlyOff(Action<> onGetRewardComplete) {
    bool isLost = false;
    // Goes by index and copies each reference, because the list may change while the routine waits
    // between two flights.
    for (std::size_t i = 0; i < rewardFlyObjects.size(); ++i) {
        const Ref<FlyReward> icon = rewardFlyObjects[i];
        if (!icon) continue;
        // One failed start does not stop the others: that icon goes back to its pool, and isLost
        // brings about a counter sync at the end.
        if (!Safely("reward flight", [&] { FlyOff(*icon); })) {
            isLost = true;
            if (icon) GiveBack(*icon);
        }
        co_await Seconds(FlightInterval);
    }
    // The 5 seconds begin after the last take-off, not the first.
    const double end = Clock::Time() + FlightTimeout;
    const auto haveLanded = [this] {
        return std::all_of(
            rewardFlyObjects.begin(), rewardFlyObjects.end(),
            [](const Ref<FlyReward>& icon) { return !icon || icon->GetRewardAnimFinish(); });
    };
    co_await Until([=] { return haveLanded() || Clock::Time() > end; });
    // What a lost icon would have told the counters.
    if (isLost || !haveLanded()) GameManager::PlayerData->SyncAllItemData();
    // The icons are hidden before the callback, which comes last because its owner may go on to
    // other things from there.
    OnHide();
    onGetRewardComplete();
}

void RewardArea::FlyOff(FlyReward& icon) {
    const MergeItemData item = icon.ItemData();
    GameManager::Event->Fire(RewardStartFlyingEventArgs{item});
    IItemFlyReceiver* receiver = RewardManager::Instance().GetReceiverByItemType(item);
    // Card packs get a pending task that lasts as long as the wait for landing; -1 tells the icon
    // that there is none.
    const int pending =
        item.IsCardPack() ? PendingItemPool::Instance().AddTask(item, FlightTimeout) : -1;
    Start(icon.ShowGetRewardAnim(item, receiver, {}, pending));
}

void RewardArea::OnHide() {
    for (const auto& icon : Icons()) icon->OnHide();
    GameManager::PlayerData->SyncAllItemData(false, false);
}

void RewardArea::OnReset() {
    // Retired before the count is cleared: a late arrival from the old round would otherwise push
    // `loading` to -1 and add its icon to the new one.
    use.Retire();
    StopRoutines();
    loading = 0;
    rewardList.clear();
    // The exchange empties the list before icons are given back, so it holds none that are already
    // in a pool. Locked icons are left out, and a failure with one does not keep the others from
    // returning.
    for (const auto& icon : std::exchange(rewardFlyObjects, {}))
        if (icon && !icon->IsLocked()) Safely("reward's icon", [&] { GiveBack(*icon); });
}
