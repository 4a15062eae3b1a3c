// Places where flying rewards land, for screens that need no more than that. They are found by
// their type while they are active; the one that became active last gets the reward.
//
//   <FlyReceiverWithPunchAndEffect name="receiver" receiverType="SpirePackToken"/>
#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"
#include "ui/flights/IItemFlyReceiver.h"
#include "ui/flights/receivers/PunchGate.h"

// Base of those that are a widget of their own.
class FlyReceiver : public Component, public IItemFlyReceiver {
public:
    ::ReceiverType receiverType = ::ReceiverType::None;
    HAS_FIELDS

    ::ReceiverType ReceiverType() const override { return receiverType; }
    SceneObject& GetReceiverObject() override { return GetObject(); }
    Vector2 GetItemTargetPos(const MergeItemData& item) override;
    void RegisterOnFlyEndCallback(Action<> action) override { onFlyEndCache = std::move(action); }

    void WhenEnabled() override;
    void WhenDisabled() override;

    Action<> onFlyEndCache;

protected:
    // What an arrival means for the boards: props that were on their way now wait beside them.
    void TellBoards(const MergeItemData& item);
};

// Gives way at the end of each flight. Its callback stays until it is replaced.
class FlyReceiverWithPunchAndEffect : public FlyReceiver {
public:
    Ref<Particles> punchParticle;
    float punchEffectDuration = 0.25f;
    HAS_FIELDS

    void OnFlyEnd(const MergeItemData& item) override;
    void ExternalPlayPunchAnim();
    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    PunchGate gate{0.25f};
};

// Sounds at each part that arrives. Its callback runs once.
class SimpleFlyReceiver : public FlyReceiver {
public:
    void OnFlyHit(const MergeItemData& item) override;
    void OnFlyEnd(const MergeItemData& item) override;
};
