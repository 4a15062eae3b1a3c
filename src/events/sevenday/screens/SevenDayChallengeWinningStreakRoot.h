// The stars of weeks that were finished in a row, their chest, and the star that breaks.
#pragma once

#include <vector>

#include "engine/scene/Component.h"
#include "events/sevenday/screens/SevenDayChallengePopUp.h"
#include "rewards/panels/ChestScreens.h"
#include "ui/flights/receivers/FlyReceiver.h"

class DelayButton;
class FormShowing;
class GroupAlpha;
class Image;
class SceneObject;
class Skeleton;
class Transform;
struct MergeItemData;

class SevenDayChallengeWinningStreakRoot : public FlyReceiver {
public:
    Ref<DelayButton> infoButton, chestInfoBoxButton;
    std::vector<Ref<Transform>> stars;
    Ref<SceneObject> starGetParticle, closedChest, openedChest;
    Ref<Skeleton> starShine;
    Ref<Transform> stepOneRectTransRef, stepTwoRectTransRef;
    HAS_FIELDS

    void OnInit(SevenDayChallengePopUp& popup);
    void CheckCanClaimWinningStreakOnEnter();
    // After the final box. Without a streak in this week `then` runs at once.
    void LightNewStar(Action<> then);
    // Takes away the star that was drawn only to be lost, and tells where it was.
    Vector2 TakeLostStar();
    Vector2 GetItemTargetPos(const MergeItemData& item) override;
    // The new star lights up where it lands.
    void OnFlyEnd(const MergeItemData& item) override;

private:
    Transform& NewestStar() const;

    Ref<SevenDayChallengePopUp> popup;
};

class SevenDayChallengeStarLostRoot : public Component {
public:
    Ref<GroupAlpha> rootCanvasGroup;
    Ref<DelayButton> fullScreenButton;
    Ref<Image> blackBg, star;
    Ref<Transform> infoTrans, tapToContinueTrans;
    Ref<SceneObject> breakParticle;
    HAS_FIELDS

    void ShowStarLost(Vector2 start, FormShowing& showing);

private:
    void Dismiss(FormShowing& showing);
};

class SDCWinningStreakBoxRewardPanel : public ClaimChestPanel {
public:
    SDCWinningStreakBoxRewardPanel();

protected:
    void Enter() override;
};
