// Stages a won prize: it appears in the middle of the screen, the multiplier's board flies in and
// multiplies it, and after a tap it flies to the reward track. It only shows; the score is already
// the player's.
#pragma once

#include "engine/base/Action.h"
#include "engine/base/Geometry.h"
#include "engine/data/Fields.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"

class Button;
class SceneObject;
class Skeleton;
class StreakMultiplierBoard;
class Text;
class Transform;

class StreakScoreGain : public Component {
public:
    Ref<Transform> middlePos1Ref;  // the prize
    Ref<Transform> middlePos2Ref;  // where the multiplier hits it, and how large it is there
    Ref<Text> rewardNum;
    Ref<Transform> middleRewardScaleRoot;
    Ref<Skeleton> middleRewardSkeleton;
    Ref<SceneObject> MiddleRefEffect, FallGroundEffect, FollowEffect;
    Ref<SceneObject> scoreGainDim, scoreGainContinueTip;
    Ref<Button> scoreGainClickButton;
    HAS_FIELDS

    // Which board and which colour stand for a multiplier: 0 to 3.
    static int MultiplierToShowIndex(int multiplier);

    void Play(int prize, int multiplier, StreakMultiplierBoard& board, Transform& trackIcon,
              Action<> onComplete);
    // Without `onComplete`.
    void StopScoreGain();

private:
    void AppendMultiplying(Sequence& sequence, int prize, int multiplier,
                           StreakMultiplierBoard& board);
    void FlyTo(const Transform& trackIcon, const Action<>& onComplete);
    void PlayFallGroundEffect(const Transform& at, const char* sound);

    Tween scoreGainSeq;
    Ref<SceneObject> boardCopy;
    std::optional<Vector2> numberHome;
};
