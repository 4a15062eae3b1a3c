// What each kind of item does for its owner when it is credited. Their order: props of the main
// board; experience, currencies and accelerate cards; stars; task pass, seven-day challenge, race,
// contests, parrot, merge masters, cooking, spire, jungle, cat rescue, crayon, WC26, park,
// excavation, prize wheels, jigsaw, cake and farm; storage slots; portraits; offer keys; props of
// side boards; card packs and jokers.
//
// Offer keys: endless treasure, its second kind, spire, combo of five, one-plus-two, prize wheels,
// energy challenge, pack challenge, task pass, rock party, weekly pass, WC26 stages, ads event,
// piggy bank, guaranteed packs, small-board pass; any other key, and those of the first three, may
// belong to a seasonal one-plus-two pack.
#include "player/rewards/CreditEffects.h"

#include "cards/CardCollectionModel.h"
#include "engine/base/Numbers.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "player/PlayerDataComponent.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "player/behaviour/taskpass/TaskPassEventArgs.h"
#include "player/fronts/ItemLooks.h"
#include "services/remote/FirebaseExtension.h"

namespace {
using Reward = const MergeItemData&;
using Source = const std::string&;

PlayerDataComponent& Player() {
    return *GameManager::PlayerData;
}

void CreditProp(Reward prop, Source source, bool isSyncData) {
    for (int i = 0; i < prop.itemNum; ++i) {
        if (isSyncData) {
            Player().AddAdditionalPropIdFirst(prop.itemID);
            GameManager::Event->Fire(AdditionalPropAddEventArgs{true, "Reward"});
        } else {
            Player().AddExtraAdditionalPropID(prop.itemID);
        }
        FirebaseExtension::RecordPropGet(source, prop);
    }
}

void CreditExp(Reward exp, Source, bool isSyncData) {
    if (!isSyncData) return Player().AddAdditionalExp(exp.itemNum);
    Player().SetExp(AddSaturated(Player().GetExp(), exp.itemNum));
    GameManager::Event->Fire(ExpNumRefreshEventArgs{});
}

void CreditCoins(Reward coins, Source source, bool isSyncData) {
    if (isSyncData) {
        Player().AddCoin(coins.itemNum);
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
        Player().AddEnergy(energy.itemNum, PlayerDataComponent::EnergySource::Reward);
        GameManager::Event->Fire(EnergyNumChangeEventArgs{energy.itemNum});
    } else {
        Player().AddAdditionalEnergy(energy.itemNum);
    }
    FirebaseExtension::RecordEnergyGet(source, energy.itemNum);
}

void CreditMurmelCoins(Reward coins, Source, bool isSyncData) {
    if (!isSyncData) return Player().AddAdditionalMurmelCoin(coins.itemNum);
    Player().AddMurmelCoin(coins.itemNum);
    GameManager::Event->Fire(MurmelCoinNumChangeEventArgs{coins.itemNum});
}

void CreditAccelerateCards(Reward cards, Source source, bool) {
    Player().SetAccelerateItem(AddSaturated(Player().GetAccelerateItem(), cards.itemNum));
    GameManager::Event->Fire(AccelerateCardNumChangedEventArgs{cards.itemNum});
    FirebaseExtension::RecordCookingBoostGet(source, cards.itemNum);
}

// The VIP pass, the super VIP pass, and what makes the first into the second.
void CreditTaskPass(Reward key, Source, bool) {
    enum { Vip, SuperVip, Upgrade };
    const int pass = key.GetTaskPassKey();
    if (pass != Upgrade) Player().SetTaskPassHasPurchaseBP(true);
    if (pass == SuperVip || (pass == Upgrade && Player().GetTaskPassHasPurchaseBP()))
        Player().SetTaskPassHasPurchaseSuperBP(true);
    GameManager::Event->Fire(TaskPassEventArgs{TaskPassEventType::TaskPassTaskStateChange});
}

void CreditJokers(Reward jokers, Source, bool) {
    const int star = ItemLooks::ResolveJokerCardStar(jokers.itemID);
    for (int i = 0; i < jokers.itemNum; ++i) CardCollectionModel::Instance().AddJokerCard(star);
}
}  // namespace

const std::vector<CreditEffect>& CreditEffects() {
    static const std::vector<CreditEffect> effects = {
        {"main-board prop", [](Reward item) { return item.IsMergeProp(); }, CreditProp},
        {"experience", [](Reward item) { return item.isExp(); }, CreditExp},
        {"coins", [](Reward item) { return item.IsCoin(); }, CreditCoins},
        {"diamonds", [](Reward item) { return item.IsDiamond(); }, CreditDiamonds},
        {"energy", [](Reward item) { return item.IsEnergy(); }, CreditEnergy},
        {"Murmel coins", [](Reward item) { return item.IsMurmelCoin(); }, CreditMurmelCoins},
        {"accelerate cards", [](Reward item) { return item.IsAccelerateItem(); },
         CreditAccelerateCards},
        // One step of the star box, however many stars are shown.
        {"star", [](Reward item) { return item.IsStar(); },
         [](Reward, Source, bool) { Player().AddStarTreasureBoxProgress(); }},
        {"task pass points", [](Reward item) { return item.IsTaskPassScore(); },
         [](Reward points, Source, bool) { Player().AddTaskPassPoint(points.itemNum); }},
        {"storage slots", [](Reward item) { return item.IsStorageExpandItem(); },
         [](Reward slots, Source, bool) {
             for (int i = 0; i < slots.itemNum; ++i) Player().ExpandStorageCapacityByItem();
         }},
        {"portrait or frame", [](Reward item) { return item.IsHeadPortraitOrFrame(); },
         [](Reward portrait, Source, bool) { Player().AddUnlockedPortraitID(portrait.itemID); }},
        {"task pass", [](Reward item) { return item.IsIAPKey() && item.GetTaskPassKey() >= 0; },
         CreditTaskPass},
        {"ads event key", [](Reward item) { return item.IsIAPKey() && item.IsAdsActivityKey(); },
         [](Reward, Source, bool) { PlayerBehaviorModel::Instance().AddAdsActivityClaimChance(); }},
        // One pack, whatever the count.
        {"pack with promised cards",
         [](Reward item) { return item.IsIAPKey() && item.IsGuaranteeCardPackToken(); },
         [](Reward, Source, bool) { CardCollectionModel::Instance().AddGuaranteeCardPackToken(); }},
        {"jokers", [](Reward item) { return item.IsJokerCard(); }, CreditJokers},
    };
    return effects;
}
