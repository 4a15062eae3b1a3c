// One task pool on the tombola's main screen. It begins as the player saw it last and catches up;
// however many tasks were done since, one token flies to the counter.
#pragma once

#include <optional>

#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "events/wheel/LotteryWheelModel.h"

class LotteryWheelTaskCard;
class Particles;
class Transform;
struct LotteryWheelTaskPool;

class LotteryWheelTaskProp : public Component {
public:
    int taskPoolType = 1;  // which of the two pools
    Ref<LotteryWheelTaskCard> card;
    Ref<Transform> tokenTrans, tokenFlyItem;
    Ref<Particles> completedEffect;
    HAS_FIELDS

    void OnInit();
    bool DeliversToken() const { return pool && shownIndex != now.index; }
    // The catching up; null when there is nothing to show. The token lands at `counter`.
    std::optional<Sequence> Play(Vector2 counter, Action<> onTokenHit);
    // The card of a delivered token makes room for the next task's.
    Sequence TurnOver();

private:
    void ShowTask(int index, int progress);
    void AppendTokenFlight(Sequence& show, Vector2 counter);

    const LotteryWheelTaskPool* pool = nullptr;  // null when all its tasks are done
    LotteryWheelModel::TaskState now;
    int shownIndex = 0, shownProgress = 0;
};
