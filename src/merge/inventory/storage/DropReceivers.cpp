/*
 * Moves props between board and storage when they are dropped on one of two buttons, and animates
 * those buttons. On the way in, OnPutOn asks Takes, then TryStoreProp, which writes the prop to
 * the player's data, releases it from the board and saves. On the way out,
 * MergeStoragePropsManager does the moving and the button only shows the result. Hover, bump and
 * hint all change scale, so each stops or checks what may still be running.
 */
#include "merge/inventory/storage/DropReceivers.h"

#include "engine/motion/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/SceneObject.h"
#include "framework/events/EventComponent.h"
#include "framework/sound/SoundExtension.h"
#include "merge/board/BoardEvents.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/SavedData.h"
#include "merge/fronts/StoragePack.h"
#include "merge/inventory/storage/board/MergeStoragePropsManager.h"
#include "merge/props/PropLogic.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/TutorialFront.h"
#include "ui/UIExtension.h"
#include "ui/flights/receivers/PunchGate.h"
#include "ui/fronts/RewardFront.h"

namespace {
// The old motion is stopped first, or two would pull at the same scale when the pointer enters and
// leaves quickly.
void Grow(const Component& button, bool isHovered) {
    Motion::Kill(button);
    Motion::Scale(button, isHovered ? 1.1f : 1, 0.1f).Ease(Ease::InOutSine);
}

void Bump(const Component& button) {
    Motion::Kill(button);
    Sequence(button)
        .Append(Motion::Scale(button, 1.3f, 0.2f).Ease(Ease::InOutSine))
        .Append(Motion::Scale(button, 1, 0.2f).Ease(Ease::InOutSine));
}

// A prop whose time has run out no longer counts as unlocking, even with startUnlock still set.
bool IsUnlocking(const PropLogic& prop) {
    return prop.startUnlock && prop.GetRestUnlockTime() > 0;
}
}  // namespace

// ---- Into the storage

FIELDS_OF(StorageButtonDropReceiver, animScaleRoot, hoverImage, normalImage, flyEndParticle,
          hoverParticle)

void StorageButtonDropReceiver::OnInit() {
    WhenDisabled();
    // Has to be paired with OnRelease, or the front would keep a receiver that is gone.
    RewardFront::Get().RegisterItemFlyReceiver(*this);
}

void StorageButtonDropReceiver::OnRelease() {
    RewardFront::Get().UnregisterItemFlyReceiver(*this);
}

void StorageButtonDropReceiver::WhenDisabled() {
    HideEffect(flyEndParticle.Get());
    HideEffect(hoverParticle.Get());
}

bool StorageButtonDropReceiver::Takes(const PropLogic& prop) const {
    return prop.CanDropIntoStorage();
}

Square* StorageButtonDropReceiver::OnPutOn(PropLogic& dropped) {
    if (!Takes(dropped)) return nullptr;
    // On success the prop has been released, so the branch for it must not touch `dropped` any
    // more.
    if (TryStoreProp(dropped)) {
        ShowPutIntoAnim();
        SoundExtension::PlayAudio("SFX_PutIntoStorage");
        TutorialFront::Get().Finish(MergeGuideType::MergeGuide_39_1);
    } else if (IsUnlocking(dropped)) {
        // TryStoreProp answers false for two reasons, so the cause is asked again here. A prop
        // that is unlocking while the storage is full gets this hint, and the storage pack is not
        // offered.
        UIExtension::ShowWeakHint("Merge.PropIsUnlocking");
    } else {
        UIExtension::ShowWeakHint("Merge.BackpackFull");
        StoragePack::Get().TryToTriggerStoragePack();
        StoragePack::Get().PopUpIfDue();
    }
    OnHoverExit();
    return nullptr;
}

bool StorageButtonDropReceiver::TryStoreProp(PropLogic& prop) {
    PlayerDataComponent& player = *GameManager::PlayerData;
    // With 20 of 20 places taken there is still room if the special page accepts this prop.
    const bool hasRoom = player.GetStorageRecentNum() < player.GetStorageCapacity() ||
                         player.TestSaveToStorageSpecialPage(prop.propId);
    if (!hasRoom || IsUnlocking(prop)) return false;
    // The prop's state has to be saved before ReleaseProp takes the prop away.
    player.AddPropToStorage(prop.Save());
    GameManager::Merge->ReleaseProp(&prop, true);
    // At once: storage and board are one record, which must never hold the prop twice.
    GameManager::Merge->SavePropDistributedMap(true);
    GameManager::Event->Fire(ChessboardLayoutChangeEventArgs{});
    return true;
}

void StorageButtonDropReceiver::SetHover(bool on) {
    // Stores the new state and compares the old one in a single step. The exit that OnPutOn calls
    // and a later one from the pointer therefore animate only once.
    if (std::exchange(isInHover, on) == on) return;
    Grow(*animScaleRoot, on);
    hoverImage->SetActive(on);
    normalImage->SetActive(!on);
    hoverParticle->GetObject().SetActive(on);
}

void StorageButtonDropReceiver::ShowPutIntoAnim() {
    Bump(*this);
    PlayEffect(flyEndParticle.Get());
}

// Three rounds of 0.35 + 0.7 seconds, a little over three seconds in all. A hint still running is
// stopped first.
void StorageButtonDropReceiver::ShowHintAnim() {
    StopHintAnim();
    animSequence = Sequence(*this)
                       .Append(Motion::Scale(*this, 1.2f, 0.35f).Ease(Ease::InOutQuad))
                       .Append(Motion::Scale(*this, 1, 0.7f).Ease(Ease::InOutQuad))
                       .Loops(3);
}

void StorageButtonDropReceiver::StopHintAnim() {
    if (!animSequence.IsRunning()) return;  // a bump plays to its end
    // Killing it leaves the scale wherever it was, so it is set back to 1 by hand.
    animSequence.Kill();
    GetTransform().SetScale(1);
}

Vector2 StorageButtonDropReceiver::GetItemTargetPos(const MergeItemData&) {
    return GetTransform().GetPosition();
}

// ---- Out of the storage

void StorageMenuBoardButtonDropReceiver::OnPutOn(MergeStorageProp& dropped) {
    // The button bumps only if the prop could be taken out; the tutorial step is finished either
    // way.
    if (MergeStoragePropsManager::Instance->TryTakeOutProp(dropped, true)) ShowButtonAnim();
    TutorialFront::Get().Finish(MergeGuideType::MergeGuide_39_3);
}

void StorageMenuBoardButtonDropReceiver::SetHover(bool on) {
    if (std::exchange(isInHover, on) != on) Grow(*this, on);
}

void StorageMenuBoardButtonDropReceiver::ShowButtonAnim() {
    Bump(*this);
}
