/*
 * Shows one milestone in two steps: first the progress that the player saw last time, then a run
 * up to the present one. ApplyInfo sets the first state and has to come before AnimateToRecent,
 * which swaps the bar for the claim button when the goal is reached.
 */
#include "events/challenges/screens/ChallengeProp.h"

#include "engine/base/Format.h"
#include "engine/base/Numbers.h"
#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Text.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/motion/Tween.h"
#include "services/language/LocalizedText.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/items/UISingleItem.h"
#include "ui/widgets/sliders/RectMaskSlider.h"

FIELDS_OF(ChallengeProp, notReachedCanvasGroup, reachedCanvasGroup, claimButton, rewardItem,
          lockSpine, taskTypeImages, descriptionLocalize, slider, sliderValueText)

void ChallengeProp::ApplyInfo(const Milestone& of, bool isBought) {
    milestone = of;
    // Judged by what the player has seen: with goal 10, 3 seen and 12 now, the row opens unreached
    // at 3/10, and AnimateToRecent runs it to 10/10.
    lastIsReach = milestone.observed >= milestone.goal;
    lockSpine->GetObject().SetActive(!isBought);
    descriptionLocalize->SetParameterValue("0", std::to_string(milestone.goal), false);
    Describe();
    ShowProgress(static_cast<float>(std::min(milestone.observed, milestone.goal)));
    ShowReached(lastIsReach);
}

void ChallengeProp::ShowTaskType(int index) {
    for (int i = 0; i < std::ssize(taskTypeImages); ++i) taskTypeImages[i]->SetActive(i == index);
}

void ChallengeProp::ShowProgress(float progress) {
    // A goal of 0 shows a full bar instead of dividing by zero.
    slider->SetValue(milestone.goal > 0 ? progress / static_cast<float>(milestone.goal) : 1);
    sliderValueText->SetText(Format("{0}/{1}", ToInt(progress), milestone.goal));
}

void ChallengeProp::ShowReached(bool isReached) {
    notReachedCanvasGroup->GetObject().SetActive(!isReached);
    reachedCanvasGroup->GetObject().SetActive(isReached);
}

void ChallengeProp::AnimateToRecent(float seconds, Action<> reached) {
    // A row already shown as reached has no bar to run, and `reached` is not called for it.
    if (lastIsReach) return;
    Motion::Number(*this, static_cast<float>(milestone.observed),
                   static_cast<float>(std::min(milestone.progress, milestone.goal)), seconds,
                   On(this, &ChallengeProp::ShowProgress))
        .Ease(Ease::Linear)
        .OnComplete(On(this, [this, reached] {
            if (!milestone.IsReached()) return;
            TurnToReached();
            reached();
        }));
}

void ChallengeProp::TurnToReached() {
    // Set before the fades, so that a further AnimateToRecent returns at once.
    lastIsReach = true;
    Motion::Fade(*notReachedCanvasGroup, 0, 0.3f).OnComplete(On(this, [this] {
        // The halves swap only after the first has faded; alpha and scale start at 0 so that the
        // button does not flash up before it grows.
        ShowReached(true);
        reachedCanvasGroup->alpha = 0;
        Motion::Fade(*reachedCanvasGroup, 1, 0.4f);
        claimButton->GetTransform().SetScale(0);
        Motion::Scale(claimButton->GetTransform(), 1, 0.2f).Ease(Ease::OutBack);
    }));
}

void ChallengeProp::PlayLockAnim() {
    lockSpine->PlayClip("active");
}

void ChallengeProp::Leave(Action<> gone) {
    // The row keeps its place while it fades and only then shrinks. The object is just hidden; the
    // menu destroys it in OnRelease.
    Sequence(*this)
        .Append(Motion::Fade(GetObject().FindOrAdd<GroupAlpha>(), 0, 0.5f))
        .Append(Motion::Resize(*this, {}, 0.3f))
        .Call(On(this, [this, gone] {
            GetObject().SetActive(false);
            gone();
        }));
}
