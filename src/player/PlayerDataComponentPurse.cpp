// Currencies, experience and level.
#include "engine/base/Numbers.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "player/PlayerDataComponent.h"
#include "player/PlayerHooks.h"
#include "player/fronts/BehaviourRecords.h"
#include "player/fronts/BoardRecords.h"
#include "player/fronts/TutorialFront.h"
#include "player/items/ItemModel.h"
#include "player/level/PlayerLevelModel.h"
#include "services/remote/FirebaseComponent.h"

namespace {
// This guide entry serves as a mark that the first shortage of diamonds was reported.
constexpr auto FirstDiamondShortage = MergeGuideType::Analytics_First_DiamondNotEnough;

ItemModel& Items() {
    return ItemModel::Instance();
}
PlayerLevelModel& Levels() {
    return PlayerLevelModel::Instance();
}

// Takes the arguments by value so that they can be moved into Fire. Without an event component
// they are dropped, and the change they tell of stands all the same.
template <class Args>
void Tell(Args args) {
    if (GameManager::Event) GameManager::Event->Fire(std::move(args));
}
}  // namespace

int PlayerDataComponent::GetCoinNum() const {
    return Items().GetCoinTotal();
}
int PlayerDataComponent::GetDiamondNum() const {
    return Items().GetDiamondTotal();
}
int PlayerDataComponent::GetEnergy() const {
    return Items().GetEnergyTotal();
}
int PlayerDataComponent::GetMurmelCoin() const {
    return Items().GetMurmelCoinTotal();
}
// Reads the model's Current figure, where GetCoinNum reads its Total. The same pair exists for
// diamonds, energy and murmel coins; keep to one of them within a calculation.
int PlayerDataComponent::GetCurCoin() const {
    return Items().GetCoinCurrent();
}
int PlayerDataComponent::GetCurDiamond() const {
    return Items().GetDiamondCurrent();
}
int PlayerDataComponent::GetCurEnergy() const {
    return Items().GetEnergyCurrent();
}
int PlayerDataComponent::GetCurMurmelCoin() const {
    return Items().GetMurmelCoinCurrent();
}

// An amount of 0 or less is refused before the model is asked, since a negative one would turn
// spending into a gain. The event follows only when the model accepted, and carries the change
// with its sign: spending 50 fires -50. After false no event was fired.
bool PlayerDataComponent::UseCoin(int num) {
    if (num <= 0 || !Items().UseCoin(num)) return false;
    Tell(CoinNumChangeEventArgs{-num});
    return true;
}
bool PlayerDataComponent::UseDiamond(int num) {
    if (num <= 0 || !Items().UseDiamond(num)) return false;
    Tell(DiamondNumChangedEventArgs{-num});
    return true;
}
// Spends like the other currencies, and then also runs the hooks. Mind the signs: for 5 spent the
// event carries -5, while the handlers get the positive 5. The event comes first.
bool PlayerDataComponent::UseEnergy(int num) {
    if (num <= 0 || !Items().UseEnergy(num)) return false;
    Tell(EnergyNumChangeEventArgs{-num});
    RunHooks(EnergySpentHandlers(), num);
    return true;
}
bool PlayerDataComponent::UseMurmelCoin(int num) {
    if (num <= 0 || !Items().UseMurmelCoin(num)) return false;
    Tell(MurmelCoinNumChangeEventArgs{-num});
    return true;
}

// Unlike UseCoin, nothing is fired from here, and the amount goes to the model unchecked by this
// method.
void PlayerDataComponent::AddCoin(int num, bool skipTask) {
    Items().AddCoin(num, skipTask);
}
void PlayerDataComponent::AddDiamond(int num) {
    Items().AddDiamond(num);
}
void PlayerDataComponent::AddMurmelCoin(int num) {
    Items().AddMurmelCoin(num);
}
// Amounts of 0 or less are dropped, so neither the energy nor the records move. Otherwise the
// energy is credited first and then booked under its source, which keeps the behaviour records
// apart by where the energy came from.
void PlayerDataComponent::AddEnergy(int num, EnergySource source) {
    if (num <= 0) return;
    Items().AddEnergy(num);
    auto& records = BehaviourRecords::Get();
    // There is no default case, so a compiler that checks switches over enums can point at a new
    // source that was forgotten here.
    switch (source) {
        case EnergySource::Recovery:
            return records.RecordNaturalStaminaRecover(num);
        case EnergySource::Reward:
            return records.RecordRewardStamina(num);
        case EnergySource::Collected:
            return records.RecordCollectableStamina(num);
        case EnergySource::Bubble:
            return records.RecordBubbleBreakStamina(num);
        // Such energy is credited above but appears in none of the stamina records.
        case EnergySource::Other:
            return;
    }
}
void PlayerDataComponent::AddAdditionalCoin(int num) {
    Items().AddAdditionalCoin(num);
}
void PlayerDataComponent::AddAdditionalDiamond(int num) {
    Items().AddAdditionalDiamond(num);
}
void PlayerDataComponent::AddAdditionalMurmelCoin(int num) {
    Items().AddAdditionalMurmelCoin(num);
}
// There is no source to choose here: additional energy is booked as reward stamina, just like
// AddEnergy with EnergySource::Reward.
void PlayerDataComponent::AddAdditionalEnergy(int num) {
    if (num <= 0) return;
    Items().AddAdditionalEnergy(num);
    BehaviourRecords::Get().RecordRewardStamina(num);
}

// Experience is synced before the items, and its event is fired in between. A listener of
// ExpNumRefreshEventArgs therefore runs before the item step of this call. The first flag also
// goes on to the item model, so it governs the events of both.
void PlayerDataComponent::SyncAllItemData(bool sendExpAndItemEvent,
                                          bool syncExtraAdditionalPropAndSendEvent) {
    Levels().SyncExp();
    if (sendExpAndItemEvent) Tell(ExpNumRefreshEventArgs{});
    Items().SyncAllItemData(sendExpAndItemEvent);
    // The second flag guards the sync itself and not just the event: when it is false the && stops
    // before SyncAllExtraAdditionalPropIDs is called. When it is true, the event still depends on
    // what that sync returns.
    if (syncExtraAdditionalPropAndSendEvent && BoardRecords::Get().SyncAllExtraAdditionalPropIDs())
        Tell(AdditionalPropAddEventArgs{});
}

int PlayerDataComponent::GetAccelerateItem() const {
    return Items().GetAccelerateItem();
}
void PlayerDataComponent::SetAccelerateItem(int num) {
    Items().SetAccelerateItem(num);
}

// Meant to be called at each shortage; the guide entry lets only the first one through. It is
// marked before the message is sent, so it counts as reported even when there is no Firebase
// component. Restarting that guide would allow another message.
void PlayerDataComponent::RecordMessageForFirstDiamondNotEnough() {
    if (TutorialFront::Get().IsFinished(FirstDiamondShortage)) return;
    TutorialFront::Get().MarkFinished(FirstDiamondShortage);
    if (GameManager::Firebase)
        GameManager::Firebase->RecordMessageByEvent(
            "Diamond_Not_Enough_FirstTime",
            {{"LevelNum", GetLevel()}, {"SingleWaveNum", GetOrderSingleWaveRewardIndex()}});
}

int PlayerDataComponent::GetExp() const {
    return Levels().GetExp();
}
void PlayerDataComponent::SetExp(int exp) {
    Levels().SetExp(exp);
}
void PlayerDataComponent::AddAdditionalExp(int num) {
    Levels().AddAdditionalExp(num);
}
int PlayerDataComponent::GetLevel() const {
    return Levels().GetLevel();
}
int PlayerDataComponent::GetAnimLevel() const {
    return Levels().GetAnimLevel();
}

// Brings the shown level up to the given one. Each level passed on the way is looked at, so a jump
// from 5 to 8 checks 6, 7 and 8 and expands the storage once for each that unlocks some. For a
// level equal to or below the old one the loop does nothing, but the level is still stored and
// announced.
void PlayerDataComponent::SetAnimLevel(int level) {
    // Has to be read before the new level is stored, because the loop, the handlers and the
    // message below all compare with it.
    const int old = GetAnimLevel();
    for (int passed = old + 1; passed <= level; ++passed)
        if (BoardRecords::Get().IsStorageUnlockLevel(passed)) ExpandStorageCapacityByLevel();
    Levels().SetAnimLevel(level);
    if (GameManager::Event) GameManager::Event->Fire(CommonEventType::PlayerAnimLevelChangeEvent);
    // Runs after the store and the event, so handlers that ask for the shown level already get the
    // new one, and learn the old one from the first argument.
    RunHooks(ShownLevelHandlers(), old, level);
    // Holds only for the step that crosses from 27 or below to 28 or above. A jump from 25 to 30
    // counts, a step from 29 to 30 does not.
    if (level >= 28 && old <= 27 && GameManager::Firebase)
        GameManager::Firebase->RecordMessageByEvent("PlayerReachedLv28");
}

// Expands by one step for each call and does not ask whether a level grants it; SetAnimLevel makes
// that check before it calls.
void PlayerDataComponent::ExpandStorageCapacityByLevel() {
    BoardRecords::Get().ExpandStorageCapacityByLevel();
    if (GameManager::Event) GameManager::Event->Fire(CommonEventType::ExpandStorageEvent);
}

bool PlayerDataComponent::HaveLevelRewardToClaim() const {
    return Levels().HaveLevelRewardToClaim();
}
bool PlayerDataComponent::GetTargetLevelRewardIsClaimed(int level) const {
    return Levels().GetTargetLevelRewardIsClaimed(level);
}
void PlayerDataComponent::SetTargetLevelRewardIsClaimed(int level) {
    Levels().SetTargetLevelRewardIsClaimed(level);
}
bool PlayerDataComponent::GetTargetBPAreaIsBought(int startLevel) const {
    return Levels().GetTargetBPAreaIsBought(startLevel);
}
void PlayerDataComponent::SetTargetBPAreaIsBought(int startLevel) {
    Levels().SetTargetBPAreaIsBought(startLevel);
}
// Kept apart from GetTargetLevelRewardIsClaimed: the same level can have its plain reward claimed
// and its BP reward still open.
bool PlayerDataComponent::GetTargetLevelBPRewardIsClaimed(int level) const {
    return Levels().GetTargetLevelBPRewardIsClaimed(level);
}
void PlayerDataComponent::SetTargetLevelBPRewardIsClaimed(int level) {
    Levels().SetTargetLevelBPRewardIsClaimed(level);
}
int PlayerDataComponent::GetObservedBoxBreakLv() const {
    return Levels().GetObservedBoxBreakLv();
}
void PlayerDataComponent::SetObservedBoxBreakLv(int level) {
    Levels().SetObservedBoxBreakLv(level);
}
