// The way through the park: a platform for each stage and one for the finish, winding upward in a
// scroll view, with the faces of the player and six rivals that jump along it or fall off.
#pragma once

#include <vector>

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"
#include "tables/items/MergeItemData.h"

class DelayButton;
class GroupAlpha;
class HeadPortrait;
class RectMaskSlider;
class SceneObject;
class ScrollView;
class Text;
class Transform;
class UISingleItem;

// Shows as many rewards as there are slots, and hides the slots that stay empty.
void ShowParkRewards(const std::vector<Ref<UISingleItem>>& slots,
                     const std::vector<MergeItemData>& rewards);

class AmusementParkHeadPortrait : public Component {
public:
    Ref<HeadPortrait> portrait;
    Ref<GroupAlpha> body;  // what hops and falls
    Ref<SceneObject> sleepMark;
    HAS_FIELDS

    void Stand(Vector2 place, bool isAsleep = false);
    void Appear(float delay);
    void JumpTo(Vector2 place, float delay);
    void Fall(bool toTheRight, float delay);
};

class AmusementParkMainMenuStageProp : public Component {
public:
    Ref<Text> stageIDText;
    std::vector<Ref<Transform>> rides;  // one of them stands beside it
    Ref<Transform> passedRoot, progressRoot;
    Ref<SceneObject> numberRoot, finishRoot;
    Ref<RectMaskSlider> progressSlider;
    Ref<Text> progressText;
    Ref<DelayButton> stagePropInfoButton;
    Ref<GroupAlpha> rewardCanvasGroup;  // what the stage before it pays
    std::vector<Ref<UISingleItem>> rewardItems;
    Ref<Transform> playerSpot;
    std::vector<Ref<Transform>> rivalSpots;
    HAS_FIELDS

    void Show(int stageID);
    Vector2 PlaceOf(const Transform& spot) const;  // on the path
    void ShowProgressBar(float delay);
    void ShowPassedRoot(float delay);
    void PlayRewardDisappearAnim();
};

class AmusementParkPath : public Component {
public:
    static constexpr float ResultSeconds = 2;

    Ref<ScrollView> scrollRect;
    Ref<SceneObject> stageRoot, rivalRoot;  // each holds a sample
    Ref<AmusementParkHeadPortrait> player;
    HAS_FIELDS

    // Everything as the park stands now.
    void Refresh();
    void ScrollToStage(int stageID, float seconds);
    void PlayStartStagePortraitAnim();
    // Returns the portraits of the rivals who get through as well.
    std::vector<int> PlayPlayerWinAnim(int passingRivals);
    void PlayPlayerLoseAnim();

    const std::vector<AmusementParkMainMenuStageProp*>& Stages() const { return stages; }
    AmusementParkMainMenuStageProp& Stage(int stageID) const;  // the finish beyond the last

private:
    void PlayRivals(const std::vector<bool>& passes);

    std::vector<AmusementParkMainMenuStageProp*> stages;
    std::vector<AmusementParkHeadPortrait*> rivals;
};
