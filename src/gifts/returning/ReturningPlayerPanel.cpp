/*
 * Shows the three gift days and leads the player through one claim. Opening sets up cards and bar
 * from the claimed count, plays the entrance under an input mask and then unmasks. A press masks
 * again and runs the bar, the cards and the crackers side by side; when the bar reports back, the
 * model credits the gift, and the panel closes once the icons have landed. The model's count stays
 * unchanged until that credit, so the animations can rely on it.
 */
#include "gifts/returning/ReturningPlayerPanel.h"

#include "engine/draw/GroupAlpha.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Sequence.h"
#include "framework/steps/TaskComponent.h"
#include "gifts/returning/ReturningPlayerModel.h"
#include "gifts/returning/ReturningPlayerPanelDayProp.h"
#include "gifts/returning/ReturningPlayerPanelProgressSlider.h"
#include "player/PlayerDataComponent.h"
#include "services/remote/FirebaseComponent.h"

FIELDS_OF_AFTER(ReturningPlayerPanel, Popup, progressSlider, day1Prop, day2Prop, day3Prop,
                crackParticle, fireCrackParticle, titleTrans, day1PropFinalPosRef,
                day2PropFinalPosRef, day3PropFinalPosRef)

namespace {
constexpr auto Mask = GlobalMaskReason::ReturningPlayerAnim;
constexpr float CrackDelay = 0.8333333f, CrackRepeatSeconds = 3, CardSeconds = 0.4f;

ReturningPlayerModel& Model() {
    return ReturningPlayerModel::Instance();
}

int ClaimedCount() {
    return Model().Data.accumulatedClaimedRewardNum;
}

Tween Grow(Transform& part) {
    part.SetScale(0);
    return Motion::Scale(part, 1, 0.5f).Ease(Ease::OutBack);
}
}  // namespace

bool ReturningPlayerPanel::CanOpen() {
    return Model().NeedToPopUpReturningReward();
}

void ReturningPlayerPanel::OnOpen(const Value&) {
    // Stays on until OnEntered, so that no claim can start while the cards are still moving.
    Showing().Mask(Mask);
    crackParticle->GetObject().SetActive(false);
    fireCrackParticle->GetObject().SetActive(false);
    // All three cards receive the claim action, but Init shows the button on today's alone.
    for (int day = 0; day < ReturningPlayerModel::Days; ++day)
        CardOf(day)->Init(ClaimedCount(), day, On(Showing(), [this] { OnClaimBtnClicked(); }));
    progressSlider->SetToDay(ClaimedCount());
    PlayEnterAnim();
}

ReturningPlayerPanelDayProp* ReturningPlayerPanel::CardOf(int dayIndex) const {
    const std::array cards{day1Prop.Get(), day2Prop.Get(), day3Prop.Get()};
    // After the third day the callers ask for index 3, get null and skip the step.
    return dayIndex < std::ssize(cards) ? cards[static_cast<std::size_t>(dayIndex)] : nullptr;
}

// Each card slides out from the place of the one before it.
void ReturningPlayerPanel::PlayEnterAnim() {
    Sequence entry(*this);
    entry.Insert(0, Grow(*titleTrans)).Insert(0.1f, Grow(progressSlider->GetTransform()));

    // The first card starts at its own place and so just fades in; the second starts at the first
    // one's place, the third at the second's.
    Vector2 from = day1PropFinalPosRef->GetLocalPosition();
    int day = 0;
    for (const auto& place : {day1PropFinalPosRef, day2PropFinalPosRef, day3PropFinalPosRef}) {
        ReturningPlayerPanelDayProp& card = *CardOf(day);
        // The cards start at 0.2, 0.3 and 0.4 seconds; with 0.4 seconds of movement each, the last
        // one stands at 0.8.
        const float start = 0.2f + 0.1f * static_cast<float>(day++);
        const Vector2 to = place->GetLocalPosition();
        // The exchange returns the previous place as the starting point and stores this one for
        // the next card.
        card.GetTransform().SetLocalPosition(std::exchange(from, to));
        auto& rootCanvas = card.GetObject().FindOrAdd<GroupAlpha>();
        rootCanvas.alpha = 0;
        entry.Insert(start, Motion::Fade(rootCanvas, 1, CardSeconds).Ease(Ease::InOutSine));
        entry.Insert(start, Motion::MoveLocal(card, to, CardSeconds).Ease(Ease::OutBack));
    }
    // The sequence belongs to this showing of the panel, as does the callback that lifts the mask.
    Showing().Own(entry.OnComplete(On(Showing(), [this] { OnEntered(); })));
}

void ReturningPlayerPanel::OnEntered() {
    Showing().Unmask(Mask);
    if (auto* today = CardOf(ClaimedCount())) today->PlayLockUnlockAnimOnTodayState();
}

void ReturningPlayerPanel::OnClaimBtnClicked() {
    // Blocks a second press until OnClaimAnimFinished, since the count that marks today's card
    // hasn't risen yet.
    Showing().Mask(Mask);
    GameManager::Task->AddDelayTriggerTask(CrackDelay,
                                           On(Showing(), [this] { PlayCrackParticle(); }));
    const int today = ClaimedCount();
    // The bar takes the count including today: on the first day `today` is 0 and it runs to 1. Its
    // callback is what leads to the credit.
    progressSlider->AnimateToDay(today + 1, On(Showing(), [this] { OnClaimAnimFinished(); }));
    CardOf(today)->AnimateFromTodayStateToClaimedState();
    if (auto* tomorrow = CardOf(today + 1)) tomorrow->AnimateFromLockedToUnlocked();
}

void ReturningPlayerPanel::PlayCrackParticle() {
    crack.Play(crackParticle->GetObject(), 1);
    fireCrackParticle->GetObject().SetActive(true);
    LoopCrackEffect();
}

void ReturningPlayerPanel::LoopCrackEffect() {
    fireCrackParticle->Play();
    // Each round schedules the next, so the crackers repeat every three seconds for as long as the
    // callback's showing lasts.
    GameManager::Task->AddDelayTriggerTask(CrackRepeatSeconds,
                                           On(Showing(), [this] { LoopCrackEffect(); }));
}

void ReturningPlayerPanel::OnClaimAnimFinished() {
    Showing().Unmask(Mask);
    const PlayerDataComponent& player = *GameManager::PlayerData;
    // The event must go out before the claim. The count is still that of the days before, hence
    // the + 1, and the third claim would reset the level that is reported here.
    GameManager::Firebase->RecordMessageByEvent(
        Format("BackReward_day{0}", ClaimedCount() + 1),
        {{"singlewave", player.GetOrderSingleWaveRewardIndex()},
         {"playerlevel", player.GetLevel()},
         {"backRewardType", Model().Data.returningRewardLevel}});
    Model().ClaimReturningReward(On(Showing(), [this] { HideThisForm(); }));
}

void ReturningPlayerPanel::OnRelease() {
    crack.Stop();
    // The cards let go of their buttons and slots before the base class releases the popup.
    for (int day = 0; day < ReturningPlayerModel::Days; ++day) CardOf(day)->OnRelease();
    Popup::OnRelease();
}
