/*
 * Gives reward panels their shared course of showing, claiming and hiding. OnShow brings in the
 * background, fits the card and lets the RewardArea reveal its icons; only when that ends does the
 * tip appear and the caller learn that claiming is possible. OnHide and ShrinkAway are two ways to
 * close, which differ in when they report completion. Delayed steps are bound to the panel through
 * On(this, ...).
 */
#include "rewards/RewardPanel.h"

#include "engine/motion/Particles.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Button.h"
#include "framework/steps/TaskComponent.h"
#include "rewards/RewardArea.h"
#include "rewards/RewardManager.h"
#include "rewards/panels/PanelMotion.h"
#include "ui/BlackBgManager.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF(RewardPanel, ClearBg | MayBeMissing, titleText, tipText, blackBg,
          claimButton | MayBeMissing, tipBg | MayBeMissing, card | MayBeMissing)
FIELDS_OF_AFTER(RewardPanelWithEffect, RewardPanel, crackParticle)

namespace {
constexpr float ClearBgTime = 8;
// Of the card, around the middles of its icons. Its title needs some width, too.
constexpr Vector2 CardMargin{400, 520};
constexpr float NarrowestCard = 820, WidestCard = 1020;
}  // namespace

// Forced hiding still goes through OnShow, with 0 in place of 1, because the background also holds
// the button used when there is no claim button.
void RewardPanel::ShowBackground(float fadeTime) {
    GetObject().SetFirstSibling();
    blackBg->OnShow(fadeTime, true, RewardManager::Instance().ForceHideRewardPanelBg ? 0 : 1);
}

void RewardPanel::FitCard(const RewardArea& rewardArea) {
    if (!card) return;
    const Vector2 size = RewardRowsSize(rewardArea.RewardTypeCount()) + CardMargin;
    // Only the width is clamped. Rows of 300 by 200 give 700 by 720 with the margin, and the card
    // becomes 820 by 720.
    card->SetSize({std::clamp(size.x, NarrowestCard, WidestCard), size.y});
}

void RewardPanel::RevealRewards(RewardArea& rewardArea, Action<> claimable) {
    const auto end = [=, this] {
        // The tip is left out when rewards are claimed automatically, but claimable runs in both
        // cases.
        if (!autoGetReward) ShowTip();
        claimable();
    };
    rewardArea.OnShow(On(this, end), 0);
}

void RewardPanel::ShowTip() {
    tipText->GetObject().SetActive(true);
    Tip().GetObject().SetActive(true);
    // Starts from nothing, so that the tip pops up to full size instead of flashing at its old
    // scale.
    Tip().SetScale(0);
    Motion::Scale(Tip(), 1, 0.35f).Ease(Ease::OutBack);
}

void RewardPanel::HideTitleAndTip() {
    titleText->GetObject().SetActive(false);
    tipText->GetObject().SetActive(false);
    Tip().GetObject().SetActive(false);
}

void RewardPanel::OnShow(RewardArea& rewardArea, Action<> onShowComplete) {
    ShowBackground(0.4f);
    FitCard(rewardArea);
    RevealRewards(rewardArea, std::move(onShowComplete));
    PanelMotion::PopIn(*titleText);
}

// onHideComplete is called before this returns, even without quickHide. The background then waits
// 0.2 and fades for 0.4, so it is still visible for about 0.6 after completion was reported.
void RewardPanel::OnHide(bool quickHide, Action<> onHideComplete, Action<> onBlackBgHideStart) {
    if (quickHide) {
        blackBg->OnHide(0, onBlackBgHideStart);
    } else {
        GameManager::Task->AddDelayTriggerTask(
            0.2f, On(this, [=, this] { blackBg->OnHide(0.4f, onBlackBgHideStart); }));
    }
    HideTitleAndTip();
    onHideComplete();
}

// Unlike OnHide, the slow way reports completion only after the texts have shrunk, while the
// background starts to fade at once.
void RewardPanel::ShrinkAway(bool quickHide, Action<> onHideComplete,
                             const Action<>& onBlackBgHideStart) {
    blackBg->OnHide(quickHide ? 0 : 0.2f, onBlackBgHideStart);
    if (!quickHide) return ShrinkTexts(std::move(onHideComplete));
    HideTitleAndTip();
    onHideComplete();
}

void RewardPanel::ShrinkTexts(Action<> gone) {
    PanelMotion::ShrinkOut(*titleText);
    // The tip's motion alone signals the end for both texts, and hiding comes before the callback,
    // so the caller finds them already gone.
    PanelMotion::ShrinkOut(Tip(), On(this, [=, this] {
                               HideTitleAndTip();
                               gone();
                           }));
}

// With a claim button, only that button claims; without one, a click anywhere on the background's
// button does. ClearOnClickEvent makes the same choice, so it undoes the right one.
void RewardPanel::SetOnClickEvent(Action<> onClick) {
    if (claimButton) return claimButton->OnInit(std::move(onClick));
    blackBg->clickButton->Bind(std::move(onClick));
}

void RewardPanel::ClearOnClickEvent() {
    if (claimButton) return claimButton->OnReset();
    blackBg->clickButton->Unbind();
}

void RewardPanel::SetClearBgActive(bool isActive) {
    if (ClearBg) ClearBg->SetActive(isActive);
    // A pending timer is removed first, so switching on again starts a full 8 anew and the old
    // timer cannot cut it short. A taskId of 0 means no timer is pending.
    if (taskId) GameManager::Task->RemoveDelayTriggerTask(std::exchange(taskId, 0));
    if (!isActive) return;
    taskId = GameManager::Task->AddDelayTriggerTask(ClearBgTime, On(this, [this] {
                                                        // The task has run, so its id is forgotten and a
                                                        // later call does not try to remove it.
                                                        taskId = 0;
                                                        if (ClearBg) ClearBg->SetActive(false);
                                                    }));
}

void RewardPanelWithEffect::OnShow(RewardArea& rewardArea, Action<> onShowComplete) {
    // The base call only starts the reveal, so the particles play alongside it rather than after
    // it.
    RewardPanel::OnShow(rewardArea, std::move(onShowComplete));
    PanelMotion::PlayFor(*crackParticle, 1);
}
