/*
 * Draws one level of a pass and lets its two rewards be claimed. A derived class fills it and
 * answers what is reached, bought and claimed. RefreshLayout turns those answers into a picture,
 * either at once or by playing the reach animation, which brings up the claim buttons at its end.
 * The object comes from a pool, so OnRelease has to stop what still moves and unbind the buttons
 * before another level uses it.
 */
#include "offers/passes/columns/PassLevelColumn.h"

#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "offers/kit/ItemRow.h"
#include "offers/kit/OfferFlow.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF(PassLevelColumn, indexText, indexText_Reached, processSlider, lastIndexGO, reachedMark,
          leftReachedEffect, reachedEffect, rightReachedEffect, lockSkeleton, leftItems, rightItems,
          leftRewardButton, rightRewardButton, leftRewardClaimButton, rightRewardClaimButton,
          leftGetImg, rightGetImg, rightCanClaimOrCanActivateEffect | MayBeMissing,
          normalLeftTextColor, claimedLeftTextColor, normalRightTextColor, claimedRightTextColor)

namespace {
// Swings between 1.125 and 0.9375 and ends at 1, where it began, so the endless loop has no jump.
// One round takes four times 0.75, or 3 seconds.
void Pulse(DelayButton& button) {
    Sequence pulse(button);
    for (const float scale : {1.125f, 0.9375f, 1.125f, 1.0f})
        pulse.Append(Motion::Scale(button, scale, 0.75f));
    pulse.Loops(-1);
}

void ShowClaimButton(DelayButton& button, bool canClaim, bool popsIn = false) {
    // A button that already pops in or pulses is left alone; otherwise every refresh would start
    // its motion again.
    if (canClaim && Motion::IsTweening(button)) return;
    Motion::Kill(button);
    button.GetObject().SetActive(canClaim);
    // A hidden button goes back to full size, because the pulse may have been stopped at any
    // scale.
    button.GetTransform().SetScale(canClaim && popsIn ? 0 : 1);
    if (!canClaim) return;
    if (!popsIn) return Pulse(button);
    // Grows from 0 past full size and settles within 0.4 seconds. The pulse starts only then, so
    // the two do not fight over the scale.
    Sequence(button)
        .Append(Motion::Scale(button, 1.09f, 0.2f))
        .Append(Motion::Scale(button, 1, 0.2f))
        .OnComplete(On(&button, [&button] { Pulse(button); }));
}

void ShowClaimed(DelayButton& card, SceneObject& tick, bool isClaimed) {
    // Sets both outcomes explicitly, as the card may last have shown a claimed reward of another
    // level.
    tick.SetActive(isClaimed);
    card.GetObject().FindOrAdd<GroupAlpha>().alpha = isClaimed ? 0.5f : 1;
}
}  // namespace

void ShowPassLock(Skeleton& lock, bool isOpen, bool skipAnim) {
    SceneObject& object = lock.GetObject();
    // Stops a running clip and restores the pose, so a pooled lock that once sprang open looks
    // shut again.
    if (!isOpen || skipAnim) {
        lock.ClearTracks();
        lock.ResetPose();
        object.SetActive(!isOpen);
    } else if (object.IsActiveSelf() && !lock.GetCurrent().IsCurrent()) {
        // Reached only with a visible lock that is not playing yet, so repeated refreshes do not
        // restart the clip. The lock disappears when the clip has ended.
        lock.PlayClip("active").OnComplete(On(&object, [&object] { object.SetActive(false); }));
    }
}

void ShowButtonLock(DelayButton& button, Skeleton& lock, bool isOpen, bool skipAnim) {
    button.GetObject().Find<Image>()->grey = !isOpen;
    ShowPassLock(lock, isOpen, skipAnim);
}

void PassLevelColumn::Fill(int number, bool isFirst, const std::vector<MergeItemData>& free,
                           const std::vector<MergeItemData>& premium) {
    // Bound on each fill because OnRelease unbinds them. False stands for the free reward on the
    // left, true for the premium one on the right.
    for (auto& button : {leftRewardButton, leftRewardClaimButton})
        button->OnInit(On(this, [this] { OnClaimClicked(false); }));
    for (auto& button : {rightRewardButton, rightRewardClaimButton})
        button->OnInit(On(this, [this] { OnClaimClicked(true); }));
    for (auto& text : {indexText, indexText_Reached}) text->SetText(std::to_string(number));
    lastIndexGO->SetActive(isFirst);
    leftItems->Show(free);
    rightItems->Show(premium);
    // Without animation, so that a level reached long ago does not replay its road when it scrolls
    // into view.
    RefreshLayout(true);
}

void PassLevelColumn::OnRelease() {
    reaching.Kill();
    for (auto& button : {leftRewardButton, rightRewardButton}) button->OnReset();
    for (auto& button : {leftRewardClaimButton, rightRewardClaimButton}) {
        button->OnReset();
        // Ends the endless pulse. If it went on, the next level's ShowClaimButton would take the
        // button for one already in motion and return early.
        ShowClaimButton(*button, false);
    }
}

float PassLevelColumn::RefreshLayout(bool skipAnim) {
    // The running animation ends with ShowClaimState, which reads the state anew, so a refresh in
    // between can be ignored. A refresh that skips animation goes on and replaces it.
    if (!skipAnim && reaching.IsRunning()) return 0;
    reaching.Kill();
    // The slider remembers whether the road has been shown as filled: a reached level below 1
    // still has its animation to play. The returned seconds let the caller wait for it.
    if (!skipAnim && IsReached() && processSlider->GetValue() < 1) {
        PlayReached();
        return ReachSeconds();
    }
    processSlider->SetValue(IsReached() ? 1 : 0);
    reachedMark->GetObject().SetActive(IsReached());
    // An animation killed midway can leave the mark at any scale from 0 to 1.3.
    reachedMark->SetScale(1);
    ShowClaimState(skipAnim);
    return 0;
}

void PassLevelColumn::PlayReached() {
    // The road fills until 0.7. The mark appears at 0.5 with scale 0 and swells from 0.51 to about
    // 0.743, the small gap making sure that it has been set to 0 first.
    constexpr float FillSeconds = 0.7f, PopAt = 0.5f, Swing = 7 / 30.0f;
    const auto pop = [this] {
        reachedMark->SetScale(0);
        reachedMark->GetObject().SetActive(true);
        leftReachedEffect->Play();
        reachedEffect->Play();
        if (IsBought()) rightReachedEffect->Play();
    };
    const auto fill = On(this, [this](float value) { processSlider->SetValue(value); });
    reaching = Sequence(*this)
                   .Append(Motion::Number(*this, 0, 1, FillSeconds, fill))
                   .InsertCall(PopAt, On(this, pop))
                   .Insert(PopAt + 0.01f, Motion::Scale(*reachedMark, 1.3f, Swing))
                   .Append(Motion::Scale(*reachedMark, 0.9f, Swing))
                   .Append(Motion::Scale(*reachedMark, 1, 0.2f))
                   .InsertCall(ReachSeconds(), On(this, [this] { ShowClaimState(false); }));
}

void PassLevelColumn::ShowClaimState(bool skipAnim) {
    // Only the free reward's button pops in; the premium one starts with its pulse.
    ShowClaimButton(*leftRewardClaimButton, CanClaim(false), !skipAnim);
    ShowClaimButton(*rightRewardClaimButton, CanClaim(true));
    leftRewardButton->interactable = CanClaim(false);
    rightRewardButton->interactable = CanClaim(true);
    ShowClaimed(*leftRewardButton, *leftGetImg, IsClaimed(false));
    ShowClaimed(*rightRewardButton, *rightGetImg, IsClaimed(true));
    leftItems->SetTextColor(IsClaimed(false) ? claimedLeftTextColor : normalLeftTextColor);
    rightItems->SetTextColor(IsClaimed(true) ? claimedRightTextColor : normalRightTextColor);
    SetShown(rightCanClaimOrCanActivateEffect, !IsClaimed(true));
    ShowPassLock(*lockSkeleton, IsBought(), skipAnim);
}

void PassLevelColumn::OnClaimClicked(bool premium) {
    // Asked again on the tap, since the cards stay bound even when nothing can be claimed.
    if (IsMenuBusy() || !CanClaim(premium)) return;
    Claim(premium);
    // Must follow Claim, because the ticks and buttons are drawn from the state that it changes.
    RefreshLayout(true);
}
