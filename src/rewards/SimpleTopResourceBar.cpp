/*
 * Runs the counters that slide in over a screen. ShowTopRewardRoot moves `topRoot` in and starts a
 * countdown, OnUpdate counts it down and calls HideTopRewardRoot at zero, and `isTopRootShowing`
 * keeps either slide from starting twice. OnUpdate also passes the time on to the counters and the
 * bottom receivers and refits the scale.
 */
#include "rewards/SimpleTopResourceBar.h"

#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "player/fronts/BoardScreen.h"
#include "plugins/receivers/CustomBottomRightReceiver.h"
#include "plugins/receivers/CustomBottomRightReceiverManager.h"
#include "rewards/RewardManager.h"
#include "ui/bars/CurrencyBars.h"
#include "ui/bars/EnergyBar.h"

FIELDS_OF(SimpleTopResourceBar, topRoot, topRootNotShownRef, topRootShownRef,
          topRootOnTitleRef | MayBeMissing, energyBar, coinBar, diamondBar, bottomReceivers)

namespace {
constexpr float SlideTime = 1, HideDelay = 0.4f;
}

void SimpleTopResourceBar::WhenStarted() {
    // Kept before the first layout, which multiplies it.
    topOriginalScale = topRoot->GetScale();
    RefreshTopResourceLayout();
    topRoot->SetPosition(topRootNotShownRef->GetPosition());
    for (CountUpBar* counter : Counters()) counter->OnInit(nullptr, {}, {});
    RewardManager::Instance().RegisterDefaultItemFlyReceiver(bottomReceivers->CommonReceiver());
}

std::vector<CountUpBar*> SimpleTopResourceBar::Counters() const {
    return {energyBar.Get(), coinBar.Get(), diamondBar.Get()};
}

void SimpleTopResourceBar::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    RefreshTopResourceLayout();
    for (CountUpBar* counter : Counters()) counter->OnUpdate(elapseSeconds, realElapseSeconds);
    bottomReceivers->OnUpdate(elapseSeconds);
    if (restTimeToHideTopRoot <= 0) return;
    restTimeToHideTopRoot -= elapseSeconds;
    if (restTimeToHideTopRoot <= 0) HideTopRewardRoot();
}

// A title is covered whole or not at all.
Vector2 SimpleTopResourceBar::GetShownPlace() const {
    const Vector2 place = topRootShownRef->GetPosition();
    const Transform* title = topRootOnTitleRef.Get();
    const bool isOnTitle = title && title->GetRect().Contains(title->ToLocal(place));
    return isOnTitle ? title->GetPosition() : place;
}

void SimpleTopResourceBar::ShowTopRewardRoot() {
    // Each call restarts the 3 seconds, but only the first starts a slide: a second icon 2 s after
    // the first keeps the counters for 5 s in all.
    restTimeToHideTopRoot = TOP_ROOT_EXIST_TIME;
    if (std::exchange(isTopRootShowing, true)) return;
    Motion::Kill(*topRoot);
    Motion::Move(*topRoot, GetShownPlace(), SlideTime).Ease(Ease::OutExpo);
}

void SimpleTopResourceBar::HideTopRewardRoot() {
    restTimeToHideTopRoot = 0;
    if (!std::exchange(isTopRootShowing, false)) return;
    Motion::Kill(*topRoot);
    // The way out may cut the way in short, so the root jumps to its full place first and waits
    // there for HideDelay.
    topRoot->SetPosition(GetShownPlace());
    Motion::Move(*topRoot, topRootNotShownRef->GetPosition(), SlideTime)
        .Delay(HideDelay)
        .Ease(Ease::OutExpo);
}

void SimpleTopResourceBar::RefreshTopResourceLayout() {
    ApplyTopResourceScale(BoardScreen::Get().GetTopScale(GetTransform().GetSize()));
}

bool SimpleTopResourceBar::ApplyTopResourceScale(float scale) {
    // Runs on each update, so an unchanged scale leaves here. The product starts from the original
    // size and does not pile up: an original 1 at 0.9 and then at 0.8 gives 0.8, not 0.72.
    if (!std::isfinite(scale) || scale <= 0 || scale == appliedTopLayoutScale) return false;
    topRoot->SetScale(topOriginalScale * scale);
    appliedTopLayoutScale = scale;
    return true;
}
