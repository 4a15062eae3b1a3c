/*
 * Settles one flight, whichever way it ends. On the regular way Arrive tells the receiver,
 * releases the pending amount and runs the completion; the destructor does what is left of the
 * last two when the final holder lets go. Calls to the receiver, the pool and the caller go
 * through Safely, so that a failing one does not stop the next.
 */
#include "ui/flights/Landing.h"

#include "engine/base/Guard.h"
#include "player/items/PendingItemPool.h"
#include "ui/flights/FlyReward.h"

Landing::Landing(FlyReward& icon, const MergeItemData& item, ReceiverRef receiver,
                 Action<> finished, int pendingItemPoolTaskID)
    : icon(&icon),
      use(icon.use.Life()),
      item(item),
      receiver(receiver),
      finished(std::move(finished)),
      pendingItemPoolTaskID(pendingItemPoolTaskID),
      target(icon.GetTransform().GetPosition()) {}

Landing::~Landing() {
    ReleasePending();
    if (!arrived) Safely("the end of a flight", [&] { std::exchange(finished, nullptr)(); });
    MarkFinished();
}

Vector2 Landing::Aim() {
    if (IsIconHere()) target = icon->GetTransform().GetPosition();
    return GetTarget();
}

Vector2 Landing::GetTarget() {
    // A receiver that fails once is not asked at each step of the way.
    const auto ask = [&] { target = receiver->GetItemTargetPos(item); };
    // After a failure the last known target stays in use.
    if (receiver && !targetFails) targetFails = !Safely("an icon's target", ask);
    return target;
}

void Landing::Hit() {
    if (receiver) Safely("an icon's hit", [&] { receiver->OnFlyHit(item); });
}

void Landing::Arrive() {
    // Set before the calls, so that the completion runs once even if one of them leads back here.
    if (std::exchange(arrived, true)) return;
    if (receiver) Safely("an icon's landing", [&] { receiver->OnFlyEnd(item); });
    ReleasePending();
    Safely("the end of a flight", [&] { std::exchange(finished, nullptr)(); });
}

void Landing::MarkFinished() {
    if (icon && IsIconHere()) icon->getRewardAnimFinish = true;
}

void Landing::ReleasePending() {
    // Taken out first, so that a second call finds -1 and does nothing.
    const int id = std::exchange(pendingItemPoolTaskID, -1);
    if (id >= 0) Safely("a pending reward", [&] { PendingItemPool::Instance().ExecuteTask(id); });
}
