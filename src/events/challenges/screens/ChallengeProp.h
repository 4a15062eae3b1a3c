// The row of a milestone: a bar while it is not reached, then a button that claims it.
#pragma once

#include <vector>

#include "events/challenges/Challenge.h"

class DelayButton;
class GroupAlpha;
class LocalizedText;
class RectMaskSlider;
class Skeleton;
class Text;
class UISingleItem;

class ChallengeProp : public Component {
public:
    Ref<GroupAlpha> notReachedCanvasGroup, reachedCanvasGroup;
    Ref<DelayButton> claimButton;
    Ref<UISingleItem> rewardItem;
    Ref<Skeleton> lockSpine;  // on the reward, until the paid track is taken
    std::vector<Ref<SceneObject>> taskTypeImages;
    Ref<LocalizedText> descriptionLocalize;
    Ref<RectMaskSlider> slider;
    Ref<Text> sliderValueText;
    HAS_FIELDS

    // Shows the progress that the player has seen before.
    void ApplyInfo(const Milestone& of, bool isBought);
    const Milestone& GetMilestone() const { return milestone; }
    // Runs the bar up to the present progress; `reached` runs when it passes the goal.
    void AnimateToRecent(float seconds, Action<> reached);
    void PlayLockAnim();
    // Fades, and lets the rows below close up.
    void Leave(Action<> gone);

protected:
    // Fills in the words, the task's picture and the reward.
    virtual void Describe() = 0;
    void ShowTaskType(int index);

private:
    void ShowProgress(float progress);
    void ShowReached(bool isReached);
    void TurnToReached();

    Milestone milestone;
    bool lastIsReach = false;
};
