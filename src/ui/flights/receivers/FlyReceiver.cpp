/*
 * Registers landing places for flying rewards and reacts to what arrives there. A receiver enters
 * RewardFront when it is enabled and leaves it when it is disabled. At the end of a flight the two
 * derived kinds run the stored callback first and then TellBoards, which turns the receiver's type
 * into a sync of player data or an event for a board.
 */
#include "ui/flights/receivers/FlyReceiver.h"

#include "engine/motion/Particles.h"
#include "engine/scene/SceneObject.h"
#include "framework/events/EventComponent.h"
#include "framework/sound/SoundExtension.h"
#include "player/PlayerDataComponent.h"
#include "tables/items/MergeItemData.h"
#include "ui/fronts/RewardFront.h"

FIELDS_OF(FlyReceiver, receiverType)
FIELDS_OF_AFTER(FlyReceiverWithPunchAndEffect, FlyReceiver, punchParticle | MayBeMissing,
                punchEffectDuration)

Vector2 FlyReceiver::GetItemTargetPos(const MergeItemData&) {
    return GetTransform().GetPosition();
}

void FlyReceiver::WhenEnabled() {
    RewardFront::Get().RegisterItemFlyReceiver(*this);
}
void FlyReceiver::WhenDisabled() {
    RewardFront::Get().UnregisterItemFlyReceiver(*this);
}

// The type of the receiver decides, not the item. Both battle board types fire the same event, and
// a type that is not listed, such as Coin, tells nobody.
void FlyReceiver::TellBoards(const MergeItemData& item) {
    switch (receiverType) {
        case ReceiverType::Common:
            return GameManager::PlayerData->SyncSpecificExtraAdditionalPropID(item);
        case ReceiverType::BattleBoardGenerator:
        case ReceiverType::BattleBoardMergeProp:
            return GameManager::Event->Fire(CommonEventType::BattleBoardActivityNewPropNumChange);
        case ReceiverType::SmallBoardMergeProp:
            return GameManager::Event->Fire(CommonEventType::SmallBoardActivityNewPropNumChange);
        case ReceiverType::GateBoardMergeProp:
            return GameManager::Event->Fire(CommonEventType::GateboardActivityNewPropNumChange);
        default:
            return;
    }
}

void FlyReceiverWithPunchAndEffect::WhenEnabled() {
    // Hidden before the receiver can be found, so that a particle left active does not show until
    // something lands.
    HideEffect(punchParticle.Get());
    FlyReceiver::WhenEnabled();
}

void FlyReceiverWithPunchAndEffect::WhenDisabled() {
    HideEffect(punchParticle.Get());
    FlyReceiver::WhenDisabled();
}

void FlyReceiverWithPunchAndEffect::ExternalPlayPunchAnim() {
    // Copied at each punch, so the value from the layout replaces the one the gate was built with.
    // At 0.25, two flights that end 0.1 seconds apart give one punch, yet the callback and
    // TellBoards run for both.
    gate.seconds = punchEffectDuration;
    gate.Punch(GetTransform(), punchParticle.Get());
}

void FlyReceiverWithPunchAndEffect::OnFlyEnd(const MergeItemData& item) {
    ExternalPlayPunchAnim();
    onFlyEndCache();
    TellBoards(item);
}

void SimpleFlyReceiver::OnFlyHit(const MergeItemData&) {
    switch (receiverType) {
        case ReceiverType::Coin:
            SoundExtension::PlayAudio("SFX_COIN_Hit");
            return;
        case ReceiverType::Diamond:
        case ReceiverType::ExcavationBoardScore:
            SoundExtension::PlayAudio("SFX_DIAMOND_Hit");
            return;
        case ReceiverType::Energy:
            SoundExtension::PlayAudio("SFX_ENERGY_Hit");
            return;
        default:
            return;
    }
}

void SimpleFlyReceiver::OnFlyEnd(const MergeItemData& item) {
    // The field is emptied before the call, so a callback that registers a new one does not lose
    // it.
    std::exchange(onFlyEndCache, nullptr)();
    TellBoards(item);
}
