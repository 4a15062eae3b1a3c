/*
 * Shows a reward as one picture with its amount and breaks it into small icons that carry shares
 * to the counter. OnInit and OnShow prepare the picture; Fly then asks the pool for small icons,
 * bursts the picture, raises the amount and sends the icons off in turn. Callbacks are tied to
 * `use`, so those of an earlier use do not touch a reused icon. OnReset must run before the object
 * goes back to its pool, since it returns the small icons.
 */
#include "ui/flights/BurstFlight.h"

#include "engine/base/Chance.h"
#include "engine/base/Format.h"
#include "engine/base/Guard.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/frame/Clock.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "framework/assets/pools/ObjectPoolComponent.h"
#include "player/items/GameExtension.h"
#include "ui/flights/IconFlight.h"
#include "ui/flights/Landing.h"
#include "ui/flights/receivers/PunchGate.h"
#include "ui/fronts/RewardFront.h"

FIELDS_OF_AFTER(BurstFlight, FlyReward, rewardImage, numText, fadeText,
                rewardBgEffect | MayBeMissing, resourceBody, doubleEffect | MayBeMissing)

namespace {
// Icons that fly from the board are shown small; what comes out of them is not.
constexpr float LeastScale = 0.7f;
}  // namespace

void BurstFlight::OnInit(const MergeItemData& item, int rewardTypeCount, bool automatic,
                         RewardArea* rewardArea) {
    // Goes first: it stores the item and calls RefreshAmountText, which writes both texts from it.
    FlyReward::OnInit(item, rewardTypeCount, automatic, rewardArea);
    // Answers to Spawn calls of an earlier use are dropped, so they would not count this down.
    awaited = 0;
    const bool inPanel = RewardFront::Get().IsPanelShown();
    GetTransform().SetScale(1);
    Motion::Kill(*resourceBody);
    resourceBody->SetScale(1);
    resourceBody->GetObject().SetActive(inPanel || !kind.onlyBigInPanels);
    rewardImage->SetColour({});
    rewardImage->GetTransform().SetScale(1);
    if (inPanel) ShowRewardBgEffect();
}

void BurstFlight::OnShow(const Action<>& shown) {
    // Only the small icons will be seen here, so `shown` runs at once and without a pop.
    if (kind.onlyBigInPanels && !RewardFront::Get().IsPanelShown()) {
        HideRewardBgEffect();
        resourceBody->GetObject().SetActive(false);
        return FlyReward::OnShow(shown);
    }
    resourceBody->GetObject().SetActive(true);
    Pop(0.16f, 0.2f, 0.2f, shown);
}

void BurstFlight::OnHide(const Action<>& hidden) {
    FlyReward::OnHide(hidden);
    numText->SetColour({});
    numText->GetTransform().SetScale(1);
    HideEffect(doubleEffect.Get());
}

void BurstFlight::OnReset() {
    FlyReward::OnReset();
    fadeText->GetObject().SetActive(false);
    Motion::Kill(fadeText->GetObject());
    GiveBackSmallIcons();
}

void BurstFlight::OnRelease() {
    FlyReward::OnRelease();
    Motion::Kill(fadeText->GetObject());
}

void BurstFlight::RefreshAmountText() {
    GameExtension::SetItemText(*numText, mergeItemData);
    numText->SetColour({});
    numText->GetObject().SetActive(true);
    GameExtension::SetItemAddText(*fadeText, mergeItemData);
    fadeText->SetAlpha(0);  // until it rises
    fadeText->GetObject().SetActive(true);
}

void BurstFlight::DoubleRefreshAmountText() {
    PlayEffect(doubleEffect.Get());
    SwapNumber(*numText, On(use, [this] {
        GameExtension::SetItemText(*numText, mergeItemData, !kind.looseDouble);
        GameExtension::SetItemAddText(*fadeText, mergeItemData);
    }));
}

void BurstFlight::HideAmountText() {
    numText->GetObject().SetActive(false);
}

void BurstFlight::ShowRewardBgEffect() {
    if (rewardBgEffect) rewardBgEffect->SetActive(true);
}
void BurstFlight::HideRewardBgEffect() {
    if (rewardBgEffect) rewardBgEffect->SetActive(false);
}

int BurstFlight::SmallIconCount(int amount) const {
    // With a most of 7, an amount of 3 gives 3 icons and 50 gives 7; a negative amount gives none.
    return kind.always ? kind.most : std::clamp(amount, 0, kind.most);
}

int BurstFlight::ShareOf(int amount, int count, int index) {
    // 50 over 7 icons makes 7 for each of the first six and 50 - 6 * 7 = 8 for the last, so the
    // shares add up to the amount.
    const int share = count > 0 ? amount / count : 0;
    return index == count - 1 ? amount - index * share : share;
}

Routine BurstFlight::Fly(std::shared_ptr<Landing> landing) {
    if (!kind.tellsCaller) landing->ForgetCaller();
    co_await NextFrame();
    // The icon may have been reset or destroyed during a wait, so this is asked before it is
    // touched again. Leaving early lets go of the landing, whose destructor settles the flight.
    if (!landing->IsIconHere()) co_return;
    HideRewardBgEffect();
    landing->Aim();
    const int wanted = SmallIconCount(mergeItemData.itemNum);
    // Asked for before the burst, so that loading overlaps with it.
    CallSmallIcons(wanted);
    if (resourceBody->GetObject().IsActiveSelf()) {
        co_await Seconds(Burst());
        if (!landing->IsIconHere()) co_return;
    }

    // The icons wait for those still being loaded, but not longer than this.
    constexpr double patience = 1;
    const double latest = Clock::Time() + patience;
    while (awaited > 0 && Clock::Time() < latest) {
        co_await NextFrame();
        if (!landing->IsIconHere()) co_return;
    }
    RaiseAmount();
    // Counts the icons that came, not those wanted, so the shares cover the whole amount even when
    // some failed. Latecomers stay hidden until GiveBackSmallIcons.
    const int count = static_cast<int>(smallIcons.size());
    for (int i = 0; i < count; ++i) {
        SendOff(i, count, landing);
        co_await Seconds(Interval);
        if (!landing->IsIconHere()) co_return;
    }
    // No icon came to carry a share, so the counters get the whole amount here.
    if (count == 0 && mergeItemData.itemNum > 0) kind.landed(mergeItemData.itemNum);

    // The last icon rests for 0.04 s and flies for 0.4 s. The loop has waited out the first part,
    // this is the second, and the 0.3 s below keep Arrive behind its hit.
    co_await Seconds(0.4);
    if (!landing->IsIconHere()) co_return;
    amountAppears.Kill();  // a single icon arrives before that is over
    Motion::Fade(*fadeText, 0, 0.5f);
    co_await Seconds(0.3);
    landing->Arrive();
    co_await Seconds(0.2);
    landing->MarkFinished();
}

float BurstFlight::Burst() {
    Transform& big = *resourceBody;
    Sequence(big)
        .Append(Motion::Scale(big, big.GetScale() * 1.1f, 0.15f))
        .Append(Motion::Scale(big, 0, 0.2f))
        .Call(On(big, [&big] { big.GetObject().SetActive(false); }));
    return 0.35f;
}

void BurstFlight::CallSmallIcons(int count) {
    std::erase(smallIcons, nullptr);
    const int missing = count - static_cast<int>(smallIcons.size());
    if (missing <= 0) return;
    awaited = missing;
    const auto take = [this](SceneObject& instance) {
        // Counts down also for an instance without a RotateIcon, or Fly would wait for it until
        // its patience ends.
        --awaited;
        auto* icon = instance.Find<RotateIcon>();
        if (!icon) return GameManager::ObjectPool->Unspawn(kind.smallIcon, instance);
        icon->OnHide();
        smallIcons.push_back(icon);
    };
    for (int i = 0; i < missing; ++i)
        GameManager::ObjectPool->Spawn(kind.smallIcon, kind.smallIcon, {}, &GetObject(),
                                       On(use, take), On(use, [this] { --awaited; }));
}

void BurstFlight::GiveBackSmallIcons() {
    for (auto& icon : std::exchange(smallIcons, {})) {
        if (!icon) continue;
        // Killed first, or a tween could go on moving an icon that is back in the pool.
        Motion::Kill(icon->GetObject());
        icon->OnReset();
        GameManager::ObjectPool->Unspawn(kind.smallIcon, icon->GetObject());
    }
}

void BurstFlight::RaiseAmount() {
    constexpr float height = 250;
    Transform& place = fadeText->GetTransform();
    Motion::Kill(fadeText->GetObject());
    place.SetScale(0);
    place.SetLocalPosition({0, 0});
    fadeText->SetAlpha(0);
    fadeText->GetObject().SetLastSibling();
    amountAppears = Motion::Fade(*fadeText, 1, 1);
    // An icon at scale 0.5 gives 0.7 / 0.5 = 1.4, so the text appears at 0.7 in all; at full size
    // the 1 wins.
    const float scale = std::max(1.0f, LeastScale / GetTransform().GetScale().x);
    Sequence(place)
        .Append(Motion::Scale(place, scale, 0.34f))
        .Append(Motion::MoveLocalY(place, height, 2.5f).Ease(Ease::Linear));
}

void BurstFlight::SendOff(int index, int count, const std::shared_ptr<Landing>& landing) {
    const Ref<RotateIcon> icon = smallIcons[static_cast<std::size_t>(index)];
    // The icon of this slot is gone, but its share still counts, or the total would fall short.
    if (!icon) return kind.landed(ShareOf(mergeItemData.itemNum, count, index));
    // Four columns side by side, at -0.06, -0.02, 0.02 and 0.06, then again from the left.
    const Vector2 scatter{static_cast<float>(index % 4) * 0.04f - 0.06f,
                          Chance::Range(0.0f, 0.08f)};
    Transform& place = icon->GetTransform();
    place.SetPosition(GetTransform().GetPosition() + scatter);
    Skeleton& graphic = *icon->skeletonGraphic;
    graphic.SetAlpha(0);
    icon->OnShow();
    // Undoes the scale of this object, the parent of the small icons: 0.5 there makes 2 here.
    place.SetScale(1 / GetTransform().GetScale().x);
    Motion::Fade(graphic, 1, 0.5f);
    Motion::Scale(graphic.GetTransform(), kind.smallScale, 0.4f);

    const int share = ShareOf(mergeItemData.itemNum, count, index);
    const IconFlight flight{
        .rest = Interval, .seconds = 0.4f, .ease = Ease::InCubic, .follows = true};
    // The callback holds the landing too, so the landing lasts until the last small icon is down,
    // even if the routine ends earlier. The counters get the share before the receiver hears of
    // the hit.
    flight.Start(place, Always([=](Vector2& to) { to = landing->GetTarget(); }), On(use, [=, this] {
                     if (icon) icon->OnHide();
                     kind.landed(share);
                     landing->Hit();
                 }));
}
