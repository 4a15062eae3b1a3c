// The end of one flight. It comes on every way out: when the icon arrives, and also when the icon,
// its receiver or the host of the flight is gone or a step fails. The counters then count up, and
// whoever waits for the icon is told.
#pragma once

#include "tables/items/MergeItemData.h"
#include "ui/flights/IItemFlyReceiver.h"

class FlyReward;

class Landing {
public:
    Landing(FlyReward& icon, const MergeItemData& item, ReceiverRef receiver, Action<> finished,
            int pendingItemPoolTaskID);
    ~Landing();  // makes up for what was not called
    Landing(const Landing&) = delete;
    Landing& operator=(const Landing&) = delete;

    // Where to fly: the receiver's place, or that of the icon without one. Asked again on the way,
    // it is the last place that was known when the receiver is gone.
    Vector2 Aim();
    Vector2 GetTarget();
    // A part of the reward has arrived.
    void Hit();
    // All of it has: tells the receiver, releases the pending amount, tells the caller. Once.
    void Arrive();
    // For kinds that never tell their caller.
    void ForgetCaller() { finished = nullptr; }
    // Nothing moves any more. Reward areas wait for it.
    void MarkFinished();
    // The icon is still in the use in which it started.
    bool IsIconHere() const { return use.Alive(); }

private:
    void ReleasePending();

    Ref<FlyReward> icon;
    LifeToken use;
    MergeItemData item;
    ReceiverRef receiver;
    Action<> finished;
    int pendingItemPoolTaskID;
    Vector2 target;
    bool targetFails = false;
    bool arrived = false;
};
