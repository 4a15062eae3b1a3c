/*
 * Claims reached stages the moment the score changes, then shows the result in steps. A claim
 * masks the screen and moves the state from Idle to WaitingForIcon; the landing icon or a timeout
 * moves it to Presenting, where the bar fills, the celebration runs and the chest panel opens.
 * Closing that panel redraws the bar for the new stage and returns to Idle. The model is therefore
 * ahead of the bar during a claim, and stageCache remembers which stage is still on show.
 */
#include "events/kit/scene/StageBar.h"

#include <algorithm>
#include <utility>

#include "engine/base/Format.h"
#include "engine/base/Numbers.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "events/kit/run/BoardEventTraits.h"
#include "events/kit/run/StagedEventModel.h"
#include "events/kit/scene/EventMainBoard.h"
#include "events/kit/scene/NewPropGenerator.h"
#include "framework/core/GameManager.h"
#include "framework/events/CommonEventArgs.h"
#include "merge/props/PropsManager.h"
#include "rewards/RewardManager.h"
#include "ui/GameUIComponent.h"
#include "ui/GlobalMaskReason.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/sliders/CircleProgressBar.h"
#include "ui/widgets/sliders/EasyProgressBar.h"

FIELDS_OF(StageBar, progressText, infoButton, stageNumText | MayBeMissing,
          progressBar | MayBeMissing, progressCircle | MayBeMissing, completedText | MayBeMissing)

namespace {
constexpr float FillSeconds = 0.5f;
// Limit on waiting for the scoreHit event; after it the bar fills anyway, so a claim cannot hang
// on an icon that does not land.
constexpr float LongestIconFlight = 3;
constexpr int MostStagesAtOnce = 50;
constexpr GlobalMaskReason ClaimMask = GlobalMaskReason::ExcavationBoardClaimReward;
}  // namespace

void StageBar::OnInit() {
    // A leftover Presenting would make OnCommonEvent ignore later score changes, so both flags
    // start afresh.
    state = State::Idle;
    delayForClaim = false;
    infoButton->OnInit(On(Showing(), [this] {
        GameManager::UI->ShowUIFormWithGlobalMask(Event().AssetName("StageRewardPanel"));
    }));
    Refresh(0);
}

void StageBar::OnRelease() {
    infoButton->OnReset();
}

void StageBar::OnCommonEvent(const CommonEventArgs& event) {
    const BoardEventTraits::Events& events = Event().Traits().events;
    // Claiming is the last condition because it pays: it must not run while a chest is being
    // presented or stages are held back.
    if (event.Type == events.scoreChanged && state != State::Presenting && !delayForClaim &&
        ClaimReachedStages()) {
        state = State::WaitingForIcon;
        // The stage is captured after the claim. If a further claim comes before the icon lands,
        // the stage no longer matches, the older timer does nothing and the newer one takes over.
        After(LongestIconFlight, On(this, [this, paid = Staged().GetStage()] {
                  if (state == State::WaitingForIcon && Staged().GetStage() == paid)
                      FillProgressBar();
              }));
    } else if (event.Type == events.scoreHit && state == State::WaitingForIcon) {
        FillProgressBar();
    } else if (event.Type == events.scoreHit && state == State::Idle) {
        // Without a claim the bar follows the score only when the icon lands, not when the model
        // changes.
        Refresh(FillSeconds);
    }
}

// ---- What it shows

void StageBar::Refresh(float seconds) {
    const StagedEventModel& event = Staged();
    const int target = event.TargetOf(event.GetStage());
    // The exchange stores the new stage and yields the old one. On a change the bar is emptied at
    // once, so that it grows from zero rather than shrinking from the last stage's fill.
    if (std::exchange(stageCache, event.GetStage()) != event.GetStage()) SetFill(0, target, 0);
    // A score beyond the target is capped: 7 of 10 gives 0.7, 14 of 10 gives 1. Without a target
    // the bar is full and its text is hidden below.
    const float part = target > 0 ? static_cast<float>(std::min(event.GetScore(), target)) /
                                        static_cast<float>(target)
                                  : 1;
    SetFill(part, target, target > 0 ? seconds : 0);
    progressText->GetObject().SetActive(target > 0);
    if (completedText) completedText->SetActive(target < 1);
    ShowStage();
}

void StageBar::ShowStage() {
    if (!stageNumText) return;
    stageNumText->GetObject().SetActive(true);
    // Counts from one while a reward lies ahead: with 2 stages completed it reads 3. When no
    // reward is left it stays at the number completed.
    stageNumText->SetText(
        std::to_string(Staged().GetStage() + (Staged().GetCurrentRewardInfo() ? 1 : 0)));
}

void StageBar::SetFill(float part, int target, float seconds, Action<> finished) {
    // Turns the shown fraction back into a score, so the text counts along with the bar. Captured
    // by value, because the bar may call it after SetFill has returned.
    const Action<float> write = On(Showing(), [=, this](float shown) {
        constexpr double Slack = 1e-3;  // 7 of 10 must not read 6 through rounding
        progressText->SetText(
            Format("{0}/{1}", ToInt(static_cast<double>(shown) * target + Slack), target));
    });
    const bool isImmediate = seconds <= 0;
    if (isImmediate) write(part);
    if (progressBar) {
        progressBar->SetValue(part, isImmediate, seconds, write, finished);
    } else if (progressCircle) {
        UIEasyAnim::SetValueForCircleProgressBar(*progressCircle, part, isImmediate, seconds, write,
                                                 finished);
    } else {
        finished();
    }
}

// ---- A stage is reached

bool StageBar::ClaimReachedStages() {
    // One score change can reach several stages; they are claimed together and share one
    // presentation. The cap ends the loop even if the model keeps paying.
    int claimed = 0;
    while (claimed < MostStagesAtOnce && Staged().TryClaimStageReward()) ++claimed;
    if (claimed == 0) return false;
    // Stays on through the icon's flight, the fill and the celebration; PresentChest takes it off,
    // so an override of Celebrate has to call `next`.
    Showing().Mask(ClaimMask);
    OnClaimed();
    return true;
}

bool StageBar::ExternalTryClaimReward() {
    if (state != State::Idle || delayForClaim || !ClaimReachedStages()) return false;
    FillProgressBar();
    return true;
}

// Fills to the target of stageCache, not of the model's stage, which has already moved on. If
// stage 2 needed 10, the text ends at 10/10 before Refresh turns to stage 3. Presenting is set
// first, so neither the timer nor another scoreHit starts a second fill.
void StageBar::FillProgressBar() {
    state = State::Presenting;
    SetFill(1, Staged().TargetOf(stageCache), FillSeconds,
            On(Showing(), [this] { Celebrate(On(Showing(), [this] { PresentChest(); })); }));
}

void StageBar::PresentChest() {
    Showing().Unmask(ClaimMask);
    RewardManager::Instance().ShowNeedGetRewards(Event().Traits().chestPanel, false,
                                                 On(Showing(), [this] {
                                                     Refresh(FillSeconds);
                                                     AfterChest(On(Showing(), [this] {
                                                         state = State::Idle;
                                                         // Idle comes first, because IsPlaying is true in the
                                                         // other states and the board is about to be asked
                                                         // whether it may go on.
                                                         Board().ProceedWhenAtRest();
                                                     }));
                                                 }));
}
