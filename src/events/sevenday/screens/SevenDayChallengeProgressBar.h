// The bar of ribbons in the village chores, which pays its rewards as they are reached.
#pragma once

#include <vector>

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "events/sevenday/screens/SevenDayChallengePopUp.h"
#include "player/RewardPanelType.h"

class DelayButton;
class GroupAlpha;
class Image;
class RectMaskSlider;
class SceneObject;
class Sequence;
class Text;
class UISingleItem;
struct SevenDayProgressRewardInfo;

class SevenDayProgressReward : public Component {
public:
    Ref<DelayButton> button;
    Ref<GroupAlpha> picture;
    Ref<UISingleItem> rewardItem;  // the final box has none
    Ref<Text> thresholdText;
    Ref<SceneObject> greenCheck, glow;
    HAS_FIELDS
};

class SevenDayChallengeProgressBar : public Component {
public:
    std::vector<Ref<SevenDayProgressReward>> rewards;
    Ref<Image> finalRewardImage, finalRewardImage_Add;  // the box, and what flashes over it
    Ref<RectMaskSlider> slider;
    Ref<Text> recentValueText;
    HAS_FIELDS

    // How far the bar is filled: each reward has a fifth of it.
    static float FillFor(int tokens, const SevenDayProgressRewardInfo& row);

    void OnInit(SevenDayChallengePopUp& popup);
    void OnRelease();
    // Grows to the player's ribbons, and then claims.
    void UpdateProgress();
    // Claims and shows what is reached; without that the streak's chest, if it is due.
    void ClaimWhatIsReached();

private:
    float Fill() const;
    void ShowClaimed();
    void InsertFlashOfFinalBox(Sequence& show) const;
    void PlayClaim(const std::vector<int>& indices, RewardPanelType panel, Action<> onCollected);

    Ref<SevenDayChallengePopUp> popup;
    Tween growing;
    bool isClaiming = false;
};
