// A round as a row of stages, one for each number of finished waves, with the racers' faces on
// them. Who has got further since the last look hops there. The order waves' panel and the jump
// menu both show it.
#pragma once

#include "events/kit/contest/ContestWidgets.h"
#include "events/stagecompetition/StageCompActivityModel.h"
#include "ui/forms/FormShowing.h"

class CountdownTimer;
class DelayButton;
class Skeleton;

class StageCompActivityHeadPortrait : public RacerBadge {
public:
    Ref<Transform> rankRoot;
    Ref<Text> rankText;
    HAS_FIELDS

    void Init(const StageCompActivityPlayerData& hiker, Vector2 place);  // without its rank
    Tween Appear(float delay);
    Tween ShowRankImg(float delay);
};

class StageCompActivityJumpStageProp : public Component {
public:
    Ref<SceneObject> playerStageImg, NotPlayerStageImg, flag;
    Ref<Text> numberText;
    std::vector<Ref<Transform>> slots;
    HAS_FIELDS

    void Init(int points, int goal, float width);
    void SetHasPlayer(bool hasPlayer);
    Vector2 PlaceOf(std::size_t slot) const;  // in the view
    std::size_t TakeSlot();                   // the lowest free one
    void FreeSlot(std::size_t slot) { isTaken[slot] = false; }

private:
    std::vector<bool> isTaken;
};

class StageCompActivityJumpStageRoot : public Component {
public:
    Ref<DelayButton> infoButton;  // opens the main menu
    Ref<CountdownTimer> countDownTimer;
    Ref<Transform> stageRoot;                            // holds a sample
    Ref<Skeleton> stageSkeleton, twoFrontPlateSkeleton;  // behind and before the stages
    std::vector<Ref<StageCompActivityHeadPortrait>> headPortraits;
    HAS_FIELDS

    // Builds the view and plays it for as long as `showing` lasts. `finished` runs once everybody
    // stands where they are now.
    void Play(FormShowing& showing, float speed, Action<> finished);
    void ShowInWavePanel(FormShowing& showing);
    void EachFrame() override;

private:
    StageCompActivityJumpStageProp& StageOf(int points) const;
    void StartCountdown(FormShowing& showing);
    // Returns the second at which the last one has landed.
    float PlayJumps(FormShowing& showing, const std::vector<StageCompActivityPlayerData>& hikers,
                    const std::vector<std::size_t>& slots);

    std::vector<StageCompActivityJumpStageProp*> allProps;
};
