/*
 * Shows an item's picture as an icon and flies it to the place that a Landing names. OnInit starts
 * the load into an ImageSlot, and CheckInitCompleted asks that same slot whether it is done. Fly
 * waits a frame, sets the aim and starts an IconFlight that keeps asking the Landing for its
 * target, as the receiver may move. Both kinds of flight end in Land, which hides the icon and
 * reports the arrival. Callbacks that touch the icon are bound to its current use, because the
 * object may serve another reward by the time they run.
 */
#include "ui/flights/PictureFlyRewards.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/Particles.h"
#include "engine/scene/SceneObject.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "framework/sound/SoundExtension.h"
#include "player/items/GameExtension.h"
#include "ui/flights/IconFlight.h"
#include "ui/flights/Landing.h"
#include "ui/flights/receivers/PunchGate.h"
#include "ui/fronts/RewardFront.h"

// The two effects may be missing from a layout, so the code tests them or hands them to helpers
// that accept null. rewardImage and numText are dereferenced without a test and must be there.
FIELDS_OF_AFTER(DefaultFlyReward, FlyReward, rewardImage, numText, rewardBgEffect | MayBeMissing,
                doubleEffect | MayBeMissing)
FIELDS_OF_AFTER(OnlyImageFlyReward, FlyReward, rewardImage, displayPosRef | MayBeMissing)
FIELDS_OF_AFTER(SimpleFlyReward, FlyReward, overRideName)

namespace {
constexpr Vector2 NumberPlace{0, -150};

// Counters count up; other things are only heard.
void Announce(const MergeItemData& item, bool mute) {
    // mute reaches the last branch alone: a muted icon of 20 coins still fires
    // CoinNumChangeEventArgs with 20.
    if (item.IsEnergy()) {
        GameManager::Event->Fire(EnergyNumChangeEventArgs{item.itemNum});
    } else if (item.IsCoin()) {
        GameManager::Event->Fire(CoinNumChangeEventArgs{item.itemNum});
    } else if (item.IsDiamond()) {
        GameManager::Event->Fire(DiamondNumChangedEventArgs{item.itemNum});
    } else if (!mute) {
        SoundExtension::PlayAudio(item.IsTaskPassScore() ? "SFX_ENERGY_Hit" : "SFX_itemget");
    }
}

// The order matters: MarkFinished comes before Arrive, so that reward areas waiting for the flight
// are released before the receiver and the caller react. The scale goes back to 1 because a
// DefaultFlyReward arrives at half size.
void Land(FlyReward& icon, Landing& landing, bool mute = false) {
    icon.OnHide();
    icon.GetTransform().SetScale(1);
    landing.MarkFinished();
    landing.Arrive();
    Announce(icon.ItemData(), mute);
}
}  // namespace

// ---- DefaultFlyReward

void DefaultFlyReward::OnInit(const MergeItemData& item, int rewardTypeCount, bool automatic,
                              RewardArea* rewardArea) {
    FlyReward::OnInit(item, rewardTypeCount, automatic, rewardArea);
    InitRewardImage();
    // The glow belongs to the reward panel, so it is lit only if the panel is up at this moment.
    // Fly puts it out before the icon leaves.
    if (RewardFront::Get().IsPanelShown()) ShowRewardBgEffect();
}

void DefaultFlyReward::InitRewardImage() {
    SetRewardImagePerfectSize();
    // No callback is passed here; whoever waits for the picture polls CheckInitCompleted.
    picture.Load(*rewardImage, mergeItemData, {}, false);
}

void DefaultFlyReward::SetRewardImagePerfectSize() {
    Transform& place = rewardImage->GetTransform();
    place.SetLocalPosition({0, 42});
    place.SetSize({296, 296});
    place.SetScale(1);
}

void DefaultFlyReward::OnShow(const Action<>& shown) {
    numText->SetColour({});
    ShowAmountText();
    Pop(0.15f, 0.15f, 0.15f, shown);
}

// Resets the number and stops the doubling effect, so that a hide in the middle of a doubling
// leaves no trace on the next show.
void DefaultFlyReward::OnHide(const Action<>& hidden) {
    FlyReward::OnHide(hidden);
    numText->SetColour({});
    numText->GetTransform().SetScale(1);
    HideEffect(doubleEffect.Get());
}

void DefaultFlyReward::OnReset() {
    picture.Release();
    FlyReward::OnReset();
    // mute lasts for one use. It is cleared here and in OnRelease, so it has to be set again for
    // each new reward.
    mute = false;
    rewardImage->SetColour({});
    numText->SetColour({});
}

void DefaultFlyReward::OnRelease() {
    picture.Release();
    FlyReward::OnRelease();
    mute = false;
}

void DefaultFlyReward::RefreshAmountText() {
    numText->GetTransform().SetLocalPosition(NumberPlace);
    numText->SetColour({});
    GameExtension::SetItemText(*numText, mergeItemData, false);
    ShowAmountText();
}

void DefaultFlyReward::DoubleRefreshAmountText() {
    numText->GetTransform().SetLocalPosition(NumberPlace);
    PlayEffect(doubleEffect.Get());
    // The new text is written by the callback and takes mergeItemData as it is then, not as it was
    // when the swap began.
    SwapNumber(*numText,
               On(use, [this] { GameExtension::SetItemText(*numText, mergeItemData, false); }));
}

void DefaultFlyReward::ShowAmountText() {
    numText->GetObject().SetActive(true);
}
void DefaultFlyReward::HideAmountText() {
    numText->GetObject().SetActive(false);
}

void DefaultFlyReward::ShowRewardBgEffect() {
    if (rewardBgEffect) rewardBgEffect->SetActive(true);
}
void DefaultFlyReward::HideRewardBgEffect() {
    if (rewardBgEffect) rewardBgEffect->SetActive(false);
}

// The Landing is held by shared pointer, here and in the callbacks, so it outlives the waits. When
// the icon has gone into another use after the frame, the routine just ends, and the destructor of
// the Landing makes up for the calls that are left out.
Routine DefaultFlyReward::Fly(std::shared_ptr<Landing> landing) {
    co_await NextFrame();
    if (!landing->IsIconHere()) co_return;
    HideRewardBgEffect();
    landing->Aim();
    // Starts slowly and speeds up: with a cubic ease the icon has covered about an eighth of the
    // way after 0.18 of the 0.36 seconds.
    const IconFlight flight{
        .seconds = 0.36f, .endScale = 0.5f, .ease = Ease::InCubic, .follows = true};
    // The target callback touches only the Landing it holds, so it may always run. The one for the
    // end touches the icon and is therefore bound to its use.
    flight.Start(GetTransform(), Always([=](Vector2& to) { to = landing->GetTarget(); }),
                 On(use, [=, this] { Land(*this, *landing, mute); }));
}

// ---- ArcFlyReward

void ArcFlyReward::OnShow(const Action<>& shown) {
    Pop(0.15f, 0.15f, 0.15f, shown);
}

Routine ArcFlyReward::Fly(std::shared_ptr<Landing> landing) {
    co_await NextFrame();
    if (!landing->IsIconHere()) co_return;
    HideRewardBgEffect();
    landing->Aim();
    if (const Ref<Transform> display = DisplayPlace()) {
        Motion::Move(GetTransform(), display->GetPosition(), 0.1f);
        // The move takes 0.1 of these 0.25 seconds, so the icon rests at the display place for
        // about 0.15 before it leaves. The use is checked again, since it may have ended during
        // the wait.
        co_await Seconds(0.25);
        if (!landing->IsIconHere()) co_return;
    }
    const IconFlight flight{.seconds = 1, .arc = 0.2f, .ease = Ease::InOutSine, .follows = true};
    flight.Start(GetTransform(), Always([=](Vector2& to) { to = landing->GetTarget(); }),
                 On(use, [=, this] { Land(*this, *landing); }));
}

// ---- OnlyImageFlyReward

void OnlyImageFlyReward::OnInit(const MergeItemData& item, int rewardTypeCount, bool automatic,
                                RewardArea* rewardArea) {
    FlyReward::OnInit(item, rewardTypeCount, automatic, rewardArea);
    flyAnimType = 0;
    // Cleared before the load starts, so that a picture which is ready at once cannot run actions
    // left from an earlier use.
    imageReadyCallback.Clear();
    picture.Load(*rewardImage, item, On(use, [this] { imageReadyCallback.Run(Name()); }));
}

void OnlyImageFlyReward::OnReset() {
    picture.Release();
    imageReadyCallback.Clear();
    FlyReward::OnReset();
    rewardImage->SetColour({});
}

void OnlyImageFlyReward::OnRelease() {
    picture.Release();
    imageReadyCallback.Clear();
    FlyReward::OnRelease();
}

void OnlyImageFlyReward::WhenImageReady(Action<> ready) {
    if (picture.IsDone()) return ready();
    imageReadyCallback.Append(std::move(ready));
}

// Null also when the layout has no displayPosRef; the icon then goes straight into its arc.
Ref<Transform> OnlyImageFlyReward::DisplayPlace() const {
    return flyAnimType == 1 ? displayPosRef : nullptr;
}
