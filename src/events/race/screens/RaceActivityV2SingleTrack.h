// One lane of the race's popup, and the chests that land above the leading lanes.
#pragma once

#include "engine/base/Geometry.h"
#include "events/kit/contest/ContestWidgets.h"
#include "events/kit/contest/Racer.h"

class DelayButton;
class FormShowing;

class RaceActivityV2SingleTrack : public RacerBadge {
public:
    Ref<Transform> chestAndEffectParentRoot;
    Ref<DelayButton> rankButton;                // shows what this rank pays
    Ref<Transform> yachetProgressRefRectTrans;  // from the start line up to the goal
    Ref<Transform> yachetImg;                   // the rider
    Ref<SceneObject> trailEffectRoot;
    Ref<Transform> endTransRef, reachGoalRef;
    Ref<PointsBubble> bubble;
    HAS_FIELDS

    // Rides from the points last seen to the present ones. `reachedGoal` is the player's alone.
    void ApplyInfo(const Racer& racer, int total, bool isDecided, FormShowing& showing,
                   Action<> arrived, Action<> reachedGoal);
    int GetRank() const { return rank; }
    // A racer at the goal has taken its chest. When the round is decided, chests stay to be seen
    // for those who arrive just now.
    bool ShowsChest(bool isDecided) const {
        return !(isDecided ? finishedBeforeAnim : finishedAfterAnim);
    }
    bool HasFinished() const { return finishedAfterAnim; }

private:
    Vector2 CalculateYachetImgLocalPosition(int points, int total) const;

    int rank = 0;
    bool finishedBeforeAnim = false, finishedAfterAnim = false;
    bool everFormedReachGoal = false;
};

class RaceActivityV2TrackChestAndEffectRoot : public Component {
public:
    Ref<Transform> chestTrans;
    // The first rank's alone: a trail falls, and bursts.
    Ref<Transform> chestTrail, trailStartRef, trailEndRef;
    Ref<SceneObject> finalFinishEffect;
    HAS_FIELDS

    void Init();
    void PlayAnim(SceneObject& holder, bool showsChest, FormShowing& showing, Action<> done);
};
