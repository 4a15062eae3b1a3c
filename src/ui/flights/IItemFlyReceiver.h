// A place on the screen where flying rewards land: a counter, an entrance, a button. It registers
// with RewardFront while it can be seen.
#pragma once

#include "engine/base/Action.h"
#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"
#include "player/ReceiverType.h"

class SceneObject;
struct MergeItemData;

class IItemFlyReceiver {
public:
    virtual ~IItemFlyReceiver() = default;
    virtual ::ReceiverType ReceiverType() const = 0;
    // Rewards fly here only while it is active.
    virtual SceneObject& GetReceiverObject() = 0;
    // In world units; asked again while something flies, since receivers move.
    virtual Vector2 GetItemTargetPos(const MergeItemData& item) = 0;
    virtual void OnFlyHit(const MergeItemData&) {}  // a part of the reward arrived
    virtual void OnFlyEnd(const MergeItemData&) {}  // all of it
    // The same by the number of a flight in PendingItemPool: its counter may count up.
    void OnFlyEnd(int pendingItemPoolTaskID);
    // Runs at the next OnFlyEnd, where a receiver supports it.
    virtual void RegisterOnFlyEndCallback(Action<>) {}
};

// A weak reference to a receiver: screens close while icons are on their way.
class ReceiverRef {
public:
    ReceiverRef(IItemFlyReceiver* receiver = nullptr)
        : receiver(receiver), life(dynamic_cast<Living*>(receiver)) {}
    IItemFlyReceiver* Get() const { return life ? receiver : nullptr; }
    IItemFlyReceiver* operator->() const { return &(life ? *receiver : ThrowEmpty()); }
    explicit operator bool() const { return static_cast<bool>(life); }
    bool operator==(const IItemFlyReceiver* other) const { return Get() == other; }

private:
    [[noreturn]] static IItemFlyReceiver& ThrowEmpty() { ThrowMissing(typeid(IItemFlyReceiver)); }
    IItemFlyReceiver* receiver = nullptr;
    Ref<Living> life;  // of the component behind the interface
};
