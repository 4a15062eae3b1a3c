/*
 * Slides a landing place for flying icons into view, counts the icons still due, and slides it out
 * again. Show raises the count and restarts the timeout; OnFlyHit lowers the count and Tick runs
 * the time down, and both can end in Hide. Content is either handed to Initialize or loaded on the
 * first Show, and until it is there the plug-in hears neither OnShow nor OnHide. Initialize has to
 * come before Show, because the places are resolved through the manager and the behaviour.
 */
#include "plugins/receivers/CustomBottomRightReceiver.h"

#include "engine/base/Guard.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/SceneObject.h"
#include "framework/assets/ResourceComponent.h"
#include "framework/core/Log.h"
#include "plugins/RewardBehaviours.h"
#include "plugins/receivers/CustomBottomRightReceiverManager.h"
#include "ui/flights/receivers/PunchGate.h"

void CustomBottomRightReceiver::Initialize(CustomBottomRightReceiverManager& owner,
                                           CustomBottomRightReceiverBehaviour& contentBehaviour,
                                           SceneObject* shown, Transform* iconTransform,
                                           Particles* effect) {
    // The first call wins: a repeated one keeps the owner, the behaviour and the present state.
    if (manager) return;
    manager = &owner;
    behaviour = &contentBehaviour;
    GetTransform().SetPosition(BottomRightNotShownRef().GetPosition());
    // Without content, OnInit waits for OnContentLoaded; only the waiting position is set by now.
    if (!shown) return;
    content = shown;
    SetVisual(iconTransform ? iconTransform : &shown->GetTransform(), effect);
    initialized = true;
    behaviour->OnInit(*this);
}

void CustomBottomRightReceiver::SetVisual(Transform* iconTransform, Particles* effect) {
    // Must run before the fields change: it gives the old icon its rest scale back. Otherwise,
    // setting the same icon again in mid-punch would record a shrunken scale as the one to return
    // to.
    StopPunch();
    icon = iconTransform;
    hitEffect = effect;
    iconScale = icon ? icon->GetScale() : Vector2(1, 1);
}

::ReceiverType CustomBottomRightReceiver::ReceiverType() const {
    return behaviour ? behaviour->ReceiverType() : ::ReceiverType::None;
}

// ---- Sliding in and out

void CustomBottomRightReceiver::Show() {
    // Three calls in a row leave three hits pending and the full 2 seconds, but start only one
    // slide.
    remainingTime = HideTimeout;
    ++pendingHitCount;
    if (!isShowing) {
        isShowing = true;
        SlideTo(BottomRightShownRef(), behaviour->Slide().in, Ease::OutQuart);
        if (IsLoaded()) behaviour->OnShow(*this);
    }
    EnsureContentLoaded();
}

void CustomBottomRightReceiver::Hide() {
    remainingTime = 0;
    pendingHitCount = 0;
    // Clearing the flag in the test lets a second Hide stop here, so the plug-in gets one OnHide
    // for a showing.
    if (!std::exchange(isShowing, false)) return;
    const ReceiverSlide slide = behaviour->Slide();
    SlideTo(BottomRightNotShownRef(), slide.out, slide.leaving);
    if (IsLoaded()) behaviour->OnHide(*this);
}

void CustomBottomRightReceiver::HideAfterLastHit() {
    pendingHitCount = 0;
    if (!isShowing) return;
    // The minimum can only shorten the wait: with 1.4 s left and a stay of 0.5 s it becomes 0.5,
    // while 0.3 s left stays 0.3.
    remainingTime = std::min(remainingTime, behaviour->Slide().staysAfterLastHit);
    if (remainingTime <= 0) Hide();
}

void CustomBottomRightReceiver::Tick(float elapsedSeconds) {
    if (!isShowing) return;
    remainingTime -= elapsedSeconds;
    if (remainingTime <= 0) Hide();
}

void CustomBottomRightReceiver::SlideTo(const Transform& place, float seconds, EaseCurve ease) {
    moveTween.Kill();
    moveTween = Motion::Move(GetTransform(), place.GetPosition(), seconds).Ease(std::move(ease));
}

// ---- Content

void CustomBottomRightReceiver::EnsureContentLoaded() {
    // While a load is running, further calls of Show do not start another. After a failed load
    // both conditions are clear again, so the next Show retries.
    if (IsLoaded() || loading || ReceiverType() == ::ReceiverType::Common) return;
    loading = true;
    const std::string address = behaviour->AddressableAddress();
    const auto failed = [=, this](LoadResourceStatus, const std::string& error) {
        Log::Error("BottomRight receiver {0} 加载失败: {1}\n{2}", EnumName(ReceiverType()), address,
                   error);
        loading = false;
        // The exchange leaves an empty handle behind, so WhenDestroyed does not release the same
        // one again.
        GameManager::Resource->Release(std::exchange(assetHandle, {}));
        Hide();
    };
    assetHandle = GameManager::Resource->InstantiateAsync(
        address, &GetObject(), On(this, &CustomBottomRightReceiver::OnContentLoaded),
        On(this, failed));
}

void CustomBottomRightReceiver::OnContentLoaded(SceneObject& loaded) {
    loading = false;
    loaded.GetTransform().SetLocalPosition({0, 0});
    content = &loaded;
    SetVisual(&loaded.GetTransform(), nullptr);
    initialized = true;
    behaviour->OnInit(*this);
    // The receiver may have been hidden while its content was loading. If it still shows, the
    // plug-in now gets the OnShow that Show had to skip; if not, the slide is cut short and it
    // waits at its hidden place.
    if (isShowing) return behaviour->OnShow(*this);
    moveTween.Kill();
    GetTransform().SetPosition(BottomRightNotShownRef().GetPosition());
}

// ---- Landing

SceneObject& CustomBottomRightReceiver::GetReceiverObject() {
    return icon ? icon->GetObject() : GetObject();
}

Vector2 CustomBottomRightReceiver::GetItemTargetPos(const MergeItemData&) {
    return FlyTargetTransRef().GetPosition();
}

void CustomBottomRightReceiver::RegisterOnFlyEndCallback(Action<> callback) {
    onFlyEnd.Append(std::move(callback));
}

void CustomBottomRightReceiver::OnFlyHit(const MergeItemData& item) {
    PlayPunch();
    // With three icons announced, the first two hits leave 2 and 1, and the third reaches 0 and
    // starts the leaving. If the plug-in wants no stay, Hide and its OnHide have run before the
    // OnFlyHit below.
    if (--pendingHitCount <= 0) HideAfterLastHit();
    behaviour->OnFlyHit(*this, item);
}

void CustomBottomRightReceiver::OnFlyEnd(const MergeItemData& item) {
    if (behaviour->UseFlyEndAsFlyHit()) return OnFlyHit(item);
    PlayPunch();
    PlayEffect(hitEffect.Get());
    ActionList callbacks = onFlyEnd.Take();
    // A plug-in that fails here does not keep the registered callbacks from running.
    Safely("a receiver's plug-in", [&] { behaviour->OnFlyEnd(*this, item); });
    callbacks.Run("the end of a flight");
}

void CustomBottomRightReceiver::PlayPunch() {
    if (!icon) return;
    StopPunch();
    Transform& target = *icon;
    // Half a second in all (2/15 + 1/6 + 1/5): a rest scale of 1 goes to 0.8, then 1.1, then back
    // to 1. Each step is a multiple of iconScale, so repeated punches do not add up.
    punchTween = Sequence(target)
                     .Append(Motion::Scale(target, iconScale * 0.8f, 2.0f / 15))
                     .Append(Motion::Scale(target, iconScale * 1.1f, 1.0f / 6))
                     .Append(Motion::Scale(target, iconScale, 0.2f));
}

void CustomBottomRightReceiver::StopPunch() {
    if (!punchTween.IsRunning()) return;
    punchTween.Kill();
    if (icon) icon->SetScale(iconScale);
}

// ---- Its end

void CustomBottomRightReceiver::WhenDisabled() {
    moveTween.Kill();
    StopPunch();
    remainingTime = 0;
    pendingHitCount = 0;
    const bool wasShowing = std::exchange(isShowing, false);
    // Without Initialize there is no manager to resolve the waiting place with.
    if (!manager) return;
    GetTransform().SetPosition(BottomRightNotShownRef().GetPosition());
    if (wasShowing && IsLoaded()) behaviour->OnHide(*this);
}

void CustomBottomRightReceiver::WhenDestroyed() {
    moveTween.Kill();
    punchTween.Kill();
    onFlyEnd.Clear();
    // Pairs OnRelease with OnInit: a receiver whose content never arrived gets neither.
    if (std::exchange(initialized, false) && behaviour) behaviour->OnRelease(*this);
    if (assetHandle.IsValid() && GameManager::Resource) GameManager::Resource->Release(assetHandle);
}

// ---- Places

Transform& CustomBottomRightReceiver::BottomRightNotShownRef() const {
    return manager->ResolveRef(behaviour->BottomRightNotShownRefIndex(),
                               manager->bottomRightNotShownRef);
}
Transform& CustomBottomRightReceiver::BottomRightShownRef() const {
    return manager->ResolveRef(behaviour->BottomRightShownRefIndex(), manager->bottomRightShownRef);
}
Transform& CustomBottomRightReceiver::FlyTargetTransRef() const {
    return manager->ResolveRef(behaviour->FlyTargetTransRefIndex(), manager->flyTargetTransRef);
}
