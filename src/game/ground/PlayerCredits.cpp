// What the items that belong to no feature do when they are credited.
#include "engine/base/Numbers.h"
#include "framework/core/GameManager.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "player/PlayerDataComponent.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "player/behaviour/taskpass/TaskPassEventArgs.h"
#include "plugins/Feature.h"
#include "services/remote/FirebaseExtension.h"

namespace {
using Reward = const MergeItemData&;
using Source = const std::string&;

// Looked up at each call rather than kept. The component must exist by the time something is
// credited.
PlayerDataComponent& Player() {
    return *GameManager::PlayerData;
}

// Credits props one by one, since each is added by its ID alone. With itemNum 3 and isSyncData
// true, three IDs are added and three events fired; with 0 nothing happens. With isSyncData false
// the IDs go to the extra list and no event tells the screens yet.
void CreditProp(Reward prop, Source source, bool isSyncData) {
    for (int i = 0; i < prop.itemNum; ++i) {
        if (isSyncData) {
            Player().AddAdditionalPropIdFirst(prop.itemID);
            GameManager::Event->Fire(AdditionalPropAddEventArgs{});
        } else {
            Player().AddExtraAdditionalPropID(prop.itemID);
        }
        // Stands outside the branch, so both ways are recorded.
        FirebaseExtension::RecordPropGet(source, prop);
    }
}

// Experience has no record of its source, so that parameter stays unnamed.
void CreditExp(Reward exp, Source, bool isSyncData) {
    // Returning the void call ends the function here: the amount is set aside, and neither the
    // total nor the screens change.
    if (!isSyncData) return Player().AddAdditionalExp(exp.itemNum);
    // The sum is saturated, so a very large reward stops at the limit of the number instead of
    // wrapping round to a negative one.
    Player().SetExp(AddSaturated(Player().GetExp(), exp.itemNum));
    GameManager::Event->Fire(ExpNumRefreshEventArgs{});
}

// The pattern of the currencies: with isSyncData the balance changes now and an event is fired,
// otherwise the amount is set aside. The record is written in either case.
void CreditCoins(Reward coins, Source source, bool isSyncData) {
    if (isSyncData) {
        Player().AddCoin(coins.itemNum);
        // The event carries the amount gained, not the new balance, and comes after the balance
        // has changed, so a listener that reads it sees the new value.
        GameManager::Event->Fire(CoinNumChangeEventArgs{coins.itemNum});
    } else {
        Player().AddAdditionalCoin(coins.itemNum);
    }
    FirebaseExtension::RecordCoinGet(source, coins.itemNum);
}

void CreditDiamonds(Reward diamonds, Source source, bool isSyncData) {
    if (isSyncData) {
        Player().AddDiamond(diamonds.itemNum);
        GameManager::Event->Fire(DiamondNumChangedEventArgs{diamonds.itemNum});
    } else {
        Player().AddAdditionalDiamond(diamonds.itemNum);
    }
    FirebaseExtension::RecordDiaGet(source, diamonds.itemNum);
}

void CreditEnergy(Reward energy, Source source, bool isSyncData) {
    if (isSyncData) {
        // Energy also names where it came from, which coins and diamonds do not.
        Player().AddEnergy(energy.itemNum, PlayerDataComponent::EnergySource::Reward);
        GameManager::Event->Fire(EnergyNumChangeEventArgs{energy.itemNum});
    } else {
        Player().AddAdditionalEnergy(energy.itemNum);
    }
    FirebaseExtension::RecordEnergyGet(source, energy.itemNum);
}

void CreditMurmelCoins(Reward coins, Source, bool isSyncData) {
    // Set aside without an event. Unlike coins, neither way writes a record.
    if (!isSyncData) return Player().AddAdditionalMurmelCoin(coins.itemNum);
    Player().AddMurmelCoin(coins.itemNum);
    GameManager::Event->Fire(MurmelCoinNumChangeEventArgs{coins.itemNum});
}

// Has no way to set cards aside, so the flag is ignored and the total, the event and the record
// follow at once.
void CreditAccelerateCards(Reward cards, Source source, bool) {
    Player().SetAccelerateItem(AddSaturated(Player().GetAccelerateItem(), cards.itemNum));
    GameManager::Event->Fire(AccelerateCardNumChangedEventArgs{cards.itemNum});
    FirebaseExtension::RecordCookingBoostGet(source, cards.itemNum);
}

// The VIP pass, the super VIP pass, and what makes the first into the second.
void CreditTaskPass(Reward key, Source, bool) {
    // The values 0, 1 and 2 are matched against GetTaskPassKey, so their order must not change.
    enum { Vip, SuperVip, Upgrade };
    const int pass = key.GetTaskPassKey();
    // Key 0 sets only the first flag. Key 1 sets this one and, in the next step, the super flag as
    // well.
    if (pass != Upgrade) Player().SetTaskPassHasPurchaseBP(true);
    // An upgrade needs the first pass to be owned already. With key 2 and no pass, neither flag
    // changes.
    if (pass == SuperVip || (pass == Upgrade && Player().GetTaskPassHasPurchaseBP()))
        Player().SetTaskPassHasPurchaseSuperBP(true);
    // Fired whichever key came, even if no flag was changed.
    GameManager::Event->Fire(TaskPassEventArgs{TaskPassEventType::TaskPassTaskStateChange});
}

// Pictures of what a feature has paid in another way.
bool IsOnlyShown(Reward item) {
    constexpr int Ids[] = {1005, 1026, 1801, 6201, 6202, 10301, 10401, 10501, 10802};
    // Both must fit: an ID from the list under another item type is not meant.
    return static_cast<int>(item.itemType) == 1 &&
           std::count(std::begin(Ids), std::end(Ids), item.itemID) > 0;
}
}  // namespace

// Pairs a test for an item with what is done to credit it. The tests read only the item, while the
// player's data is looked up when a credit runs, so this may be called before that component
// exists.
void AddPlayerCredits(Feature& player) {
    player.Credits([](Reward item) { return item.IsMergeProp(); }, CreditProp);
    player.Credits([](Reward item) { return item.isExp(); }, CreditExp);
    player.Credits([](Reward item) { return item.IsCoin(); }, CreditCoins);
    player.Credits([](Reward item) { return item.IsDiamond(); }, CreditDiamonds);
    player.Credits([](Reward item) { return item.IsEnergy(); }, CreditEnergy);
    player.Credits([](Reward item) { return item.IsMurmelCoin(); }, CreditMurmelCoins);
    player.Credits([](Reward item) { return item.IsAccelerateItem(); }, CreditAccelerateCards);
    // One step of the star box, however many stars are shown.
    player.Credits([](Reward item) { return item.IsStar(); },
                   [](Reward, Source, bool) { Player().AddStarTreasureBoxProgress(); });
    player.Credits([](Reward item) { return item.IsTaskPassScore(); },
                   [](Reward points, Source, bool) { Player().AddTaskPassPoint(points.itemNum); });
    player.Credits([](Reward item) { return item.IsStorageExpandItem(); },
                   [](Reward slots, Source, bool) {
                       // The call adds one step and takes no amount, so it is repeated: itemNum 2
                       // expands the storage twice.
                       for (int i = 0; i < slots.itemNum; ++i)
                           Player().ExpandStorageCapacityByItem();
                   });
    // Unlocked by ID; the number of items plays no part.
    player.Credits(
        [](Reward item) { return item.IsHeadPortraitOrFrame(); },
        [](Reward portrait, Source, bool) { Player().AddUnlockedPortraitID(portrait.itemID); });
    // Purchase keys are divided between this entry and the next by a second test. A negative pass
    // key is not taken here.
    player.Credits([](Reward item) { return item.IsIAPKey() && item.GetTaskPassKey() >= 0; },
                   CreditTaskPass);
    player.Credits(
        [](Reward item) { return item.IsIAPKey() && item.IsAdsActivityKey(); },
        [](Reward, Source, bool) { PlayerBehaviorModel::Instance().AddAdsActivityClaimChance(); });
    // No action goes with these, so the item is recognised and nothing is credited.
    player.Credits(IsOnlyShown, nullptr);
}
