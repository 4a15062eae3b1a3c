// A task of the village chores: as a row of the popup, and as the banner that says it is done.
#pragma once

#include <deque>
#include <vector>

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "events/sevenday/screens/SevenDayChallengePopUp.h"
#include "map/top/MapTopPopupBannerManager.h"
#include "ui/widgets/ImageSlot.h"

class DelayButton;
class GroupAlpha;
class Image;
class LocalizedText;
class RectMaskSlider;
class SceneObject;
class Text;
class Transform;
class UISingleItem;
struct SevenDayChallengeTaskProgressData;

// What both show.
class SevenDayTaskCard : public Component {
public:
    Ref<Image> backImage_Completed, taskPassTaskTypeImage;
    Ref<LocalizedText> taskDescriptionLocalize;
    Ref<RectMaskSlider> progressSlider;
    Ref<Text> progressText;
    Ref<Transform> rewardRoot;
    std::vector<Ref<UISingleItem>> rewardItems;
    HAS_FIELDS

    void Show(const SevenDayChallengeTaskProgressData& task);
    void ShowProgress(int progress, int condition);
    void OnRelease();

private:
    ImageSlot icon;
};

class SevenDayChallengeProp : public SevenDayTaskCard {
public:
    Ref<Transform> entranceAnimScaleRoot, pulseRoot;
    Ref<SceneObject> checkMark, claimInfo;
    Ref<GroupAlpha> lockedMask;
    Ref<Image> finishedMask;
    // Where the description stands, and its colours.
    Ref<Transform> taskDescriptionNotClaimedTransRef, taskDescriptionClaimedTransRef;
    Colour colorForNormalDescriptionText, colorForCompletedDescriptionText;
    Ref<DelayButton> typeButton, wholePropButton;
    std::vector<Ref<DelayButton>> rewardInfoButtons;
    HAS_FIELDS

    void ApplyInfo(int taskID, SevenDayChallengePopUp& popup, bool unlocked);
    void PlayEnterAnim(float delay);
    void PlayUnlockAnim(float delay);

private:
    const SevenDayChallengeTaskProgressData& Task() const;
    void ShowState(bool unlocked);
    void Claim();

    int taskID = 0;
    Ref<SevenDayChallengePopUp> popup;
    Tween pulse;
};

class SevenDayChallengeAchieveProp : public MapTopPopupBanner {
public:
    Ref<SevenDayTaskCard> card;
    Ref<Image> additiveImg;
    Ref<SceneObject> claimInfo;
    HAS_FIELDS

    void OnInit(const Values& taskData) override;
    void ApplyInfoForRewardAnim(const SevenDayChallengeTaskProgressData& task,
                                Action<> onAnimFinished);
};

// Shows these banners one after another beneath any object, without the map's own queue.
class SevenDayChallengeAchieveManager : public Component {
public:
    static inline Ref<SevenDayChallengeAchieveManager> Instance;

    Ref<SceneObject> rewardPropRoot;
    HAS_FIELDS

    void WhenCreated() override { Instance = this; }
    void ShowTaskFinish(int taskID);

private:
    void ShowNext();

    Ref<SevenDayChallengeAchieveProp> achieveProp;
    std::deque<int> pendingTaskIDs;
    bool isBusy = false;  // loads the banner, or shows it
};
