// Gives icons a place to land when no counter for them is on the screen: the board's button at the
// lower right, the storage of generators at the lower left, and what features plug in. It stands on
// the simple top resource bar, whose layout names the places.
//
//   bottomReceivers->TryShowReceiver(type, receiver)      true: fly to `receiver`
//   bottomReceivers->OnUpdate(elapsedSeconds)             each frame, from the bar
#pragma once

#include <vector>

#include "engine/base/SlotMap.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"
#include "player/ReceiverType.h"

class CustomBottomRightReceiver;
class CustomBottomRightReceiverBehaviour;
class IItemFlyReceiver;
class Particles;
class SceneObject;
class Transform;

class CustomBottomRightReceiverManager : public Component {
public:
    // The two receivers that are always there, and the buttons that they show.
    Ref<SceneObject> bottomRightRoot, bottomLeftRoot;
    Ref<Transform> mergeButtonTrans, generatorStorageButtonTrans;
    Ref<Particles> mergeButton_effect;
    // Where a receiver waits, where it is shown, and where icons fly to.
    Ref<Transform> bottomRightNotShownRef, bottomRightShownRef, flyTargetTransRef;
    std::vector<Ref<Transform>> Refs;  // other places, which plug-ins name by index
    HAS_FIELDS

    // Makes the two receivers; further calls change nothing.
    void Initialize();
    CustomBottomRightReceiver& CommonReceiver();
    // Shows the receiver of that type, which answers true.
    bool TryShowReceiver(::ReceiverType type, IItemFlyReceiver*& receiver);
    void HideReceiver(::ReceiverType type);
    void HideAll();
    void OnUpdate(float elapsedSeconds);

    const SlotMap<::ReceiverType, Ref<CustomBottomRightReceiver>>& Receivers() const {
        return receivers;
    }
    // The place that a plug-in names, or else the usual one.
    Transform& ResolveRef(int index, const Ref<Transform>& usual) const;

private:
    CustomBottomRightReceiverBehaviour* FindBehaviour(::ReceiverType type) const;
    CustomBottomRightReceiver& MakeReceiver(::ReceiverType type,
                                            CustomBottomRightReceiverBehaviour& behaviour);

    SlotMap<::ReceiverType, Ref<CustomBottomRightReceiver>> receivers;
};
