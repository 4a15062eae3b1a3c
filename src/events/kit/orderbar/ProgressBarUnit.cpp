/*
 * Runs a unit of the order bar from spawn to unspawn. OnSpawn wires the button, listens for the
 * status event and shows the event's state; later status events show it anew or have the bar
 * remove the unit. Flying tokens borrow an inactive item of `flyItems`, move under the top bar
 * while they fly, and come back through TakeBack, which frees them for the next flight.
 */
#include "events/kit/orderbar/ProgressBarUnit.h"

#include "engine/base/Format.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "events/kit/orderbar/MergeTokenFlight.h"
#include "framework/events/CommonEventArgs.h"
#include "framework/events/EventComponent.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/countdown/CountdownTimer.h"
#include "ui/widgets/countdown/TimeUp.h"
#include "ui/widgets/sliders/RectMaskSlider.h"

FIELDS_OF_AFTER(ProgressBarUnit, MergeBarUnit, button, flyRewardTo, panelName,
                countDownTimer | MayBeMissing, progressSlider | MayBeMissing,
                progressText | MayBeMissing, scoreIcon | MayBeMissing, redPoint | MayBeMissing,
                flyItems | MayBeMissing)

void ProgressBarUnit::OnSpawn(const Value&) {
    button->OnInit(On(this, &ProgressBarUnit::OnButtonClick));
    GameManager::Event->Subscribe<CommonEventArgs>(
        On(Spawned(), [this](const CommonEventArgs& event) {
            if (event.Type == StatusEvent()) OnStatusChange();
        }));
    // RewardFly finds the slot of an item by the item's index, so both lists need the same length.
    flyingPictures.resize(flyItems.size());
    ShowEvent();
}

void ProgressBarUnit::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    if (countDownTimer) countDownTimer->OnUpdate(elapseSeconds, realElapseSeconds);
}

void ProgressBarUnit::OnRefresh() {
    if (IsRunning()) Refresh(false);
}

void ProgressBarUnit::OnUnspawn() {
    button->OnReset();
    if (countDownTimer) countDownTimer->OnReset();
    // Tokens still in flight are stopped and hidden as well, so the next spawn finds every item
    // free.
    tokenPicture.Release();
    for (ImageSlot& picture : flyingPictures) picture.Release();
    for (const auto& flyItem : flyItems)
        if (flyItem) TakeBack(*flyItem);
}

void ProgressBarUnit::OnStatusChange() {
    if (IsRunning()) return ShowEvent();
    GetGameTopBar()->UnspawnGameBarUnit(GetLogic());
}

// Includes the countdown: one run of the event may follow another within a frame.
void ProgressBarUnit::ShowEvent() {
    if (const auto end = EndTime(); end && countDownTimer) {
        countDownTimer->CountdownOver.Add(On(this, &ProgressBarUnit::OnCountdownOver));
        countDownTimer->StartCountdown(*end);
    }
    if (const std::string icon = TokenIcon(); scoreIcon && !icon.empty())
        tokenPicture.Load(*scoreIcon, icon, {}, false);
    // Jumps to the state, as the bar may still show an earlier one that it should not grow from.
    Refresh(true);
}

void ProgressBarUnit::OnButtonClick() {
    GameManager::UI->ShowUIFormWithGlobalMask(panelName);
}

void ProgressBarUnit::OnCountdownOver() {
    // ShowEvent adds this handler only when the layout has a countdown, so the pointer is set
    // here.
    ShowTimeIsUp(*countDownTimer);
}

// Uses the slider and the text unchecked: a unit whose layout lacks either must not call it.
void ProgressBarUnit::ShowProgress(int score, int target, bool skipAnim, const char* pattern) {
    constexpr float GrowSeconds = 0.5f;
    // A target of 0 counts as full. A score of 30 out of 20 fills the bar to 1, while the text
    // still says 30/20.
    const float share = target > 0 ? static_cast<float>(score) / static_cast<float>(target) : 1;
    const float fill = std::clamp(share, 0.0f, 1.0f);
    if (!skipAnim && progressSlider->GetValue() < fill) {
        progressSlider->DOValue(fill, GrowSeconds);
    } else {
        progressSlider->SetValue(fill);
    }
    progressText->SetText(Format(pattern, score, target));
}

void ProgressBarUnit::OnTopBarActivityRewardHit() {
    Refresh(false);
    MergeBarUnit::OnTopBarActivityRewardHit();
}

void ProgressBarUnit::RewardFly(Vector2 from, int count, int delayStep, bool fromTopBar) {
    const auto free = std::ranges::find_if(
        flyItems, [](const Ref<SceneObject>& item) { return item && !item->IsActiveSelf(); });
    // With no free item there is no landing either, so this call brings no refresh.
    if (free == flyItems.end()) return;

    SceneObject& token = **free;
    Image& picture = *token.FindBeneath<Image>(true);
    if (const std::string icon = FlyingIcon(count); !icon.empty())
        flyingPictures[free - flyItems.begin()].Load(picture, icon, {}, false);
    Text& number = *token.FindBeneath<Text>(true);
    number.SetText(Format("+{0}", count));
    // Set on each flight, because the item may come from one that hid its count.
    number.GetObject().SetActive(!fromTopBar);
    // Only for the flight; TakeBack hangs the item under the unit again.
    token.SetParent(&GetGameTopBar()->rewardFlyerRoot->GetObject());
    token.SetActive(true);

    const MergeTokenFlight flight{.from = from,
                                  .target = flyRewardTo,
                                  .lift = HopLift(),
                                  .delayStep = delayStep,
                                  .isStraight = fromTopBar};
    // On landing the item is freed first, and then the unit refreshes, which lets the bar grow to
    // the new score.
    flight.Start(token.GetTransform(), picture.GetTransform(), On(Spawned(), [this, &token] {
                     TakeBack(token);
                     OnTopBarActivityRewardHit();
                 }));
}

void ProgressBarUnit::TakeBack(SceneObject& flyItem) {
    // Killing the tweens comes first, so that a flight cut short neither moves the item further
    // nor reports a landing. Being inactive is what marks the item as free.
    Motion::Kill(flyItem);
    flyItem.SetActive(false);
    flyItem.SetParent(&GetObject());
}
