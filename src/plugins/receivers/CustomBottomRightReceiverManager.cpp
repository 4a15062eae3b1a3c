/*
 * Keeps one receiver for each type and decides which one slides in for an icon. The two built-in
 * ones wrap objects of the layout; the others are made when first asked for, from the active
 * plug-in of that type, and are reused afterwards. TryShowReceiver and CommonReceiver call
 * Initialize themselves, so either may come first. OnUpdate has to run regularly, since it drives
 * the timeouts by which receivers hide.
 */
#include "plugins/receivers/CustomBottomRightReceiverManager.h"

#include "engine/base/Format.h"
#include "engine/motion/Particles.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/Log.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/RewardBehaviours.h"
#include "plugins/receivers/CustomBottomRightReceiver.h"

FIELDS_OF(CustomBottomRightReceiverManager, bottomRightRoot, bottomLeftRoot, mergeButtonTrans,
          generatorStorageButtonTrans, mergeButton_effect | MayBeMissing, bottomRightNotShownRef,
          bottomRightShownRef, flyTargetTransRef, Refs)

void CustomBottomRightReceiverManager::Initialize() {
    // The entry for Common marks the set-up as done.
    if (receivers.contains(ReceiverType::Common)) return;
    // Static, because the receivers hold only references to their behaviours, which have to
    // outlive this call.
    static CommonBottomRightReceiverBehaviour common;
    static GeneratorStorageBottomRightReceiverBehaviour generatorStorage;
    const auto add = [this](SceneObject& root, CustomBottomRightReceiverBehaviour& behaviour,
                            Transform& icon, Particles* effect) {
        auto& receiver = root.FindOrAdd<CustomBottomRightReceiver>();
        // The root is passed as its own content, so a built-in receiver counts as loaded at once
        // and requests no asset.
        receiver.Initialize(*this, behaviour, &root, &icon, effect);
        receivers[behaviour.ReceiverType()] = &receiver;
    };
    add(*bottomRightRoot, common, *mergeButtonTrans, mergeButton_effect.Get());
    add(*bottomLeftRoot, generatorStorage, *generatorStorageButtonTrans, nullptr);
}

CustomBottomRightReceiver& CustomBottomRightReceiverManager::CommonReceiver() {
    Initialize();
    return **receivers.Find(ReceiverType::Common);
}

bool CustomBottomRightReceiverManager::TryShowReceiver(ReceiverType type,
                                                       IItemFlyReceiver*& receiver) {
    Initialize();
    // Cleared first, so a caller that gets false finds null here and not an old receiver.
    receiver = nullptr;
    const Ref<CustomBottomRightReceiver>* known = receivers.Find(type);
    const bool isBuiltIn =
        type == ReceiverType::Common || type == ReceiverType::GeneratorStorageItem;
    // An entry can outlast its receiver. For a plugged-in type the empty reference then leads to a
    // new receiver below.
    CustomBottomRightReceiver* found = known ? known->Get() : nullptr;
    if (!isBuiltIn) {
        // Looked up on each request, even when a receiver exists: a type whose plug-in is no
        // longer active, or names no asset, is refused.
        CustomBottomRightReceiverBehaviour* behaviour = FindBehaviour(type);
        if (!behaviour || behaviour->AddressableAddress().empty()) return false;
        if (!found) found = &MakeReceiver(type, *behaviour);
    }
    found->Show();
    receiver = found;
    return true;
}

CustomBottomRightReceiverBehaviour* CustomBottomRightReceiverManager::FindBehaviour(
    ReceiverType type) const {
    CustomBottomRightReceiverBehaviour* found = nullptr;
    for (auto* each : CustomContentBehaviourCollection::Instance()
                          .GetActiveBehaviours<CustomBottomRightReceiverBehaviour>()) {
        if (each->ReceiverType() != type) continue;
        // Two active plug-ins for one type cancel each other: neither is chosen, and
        // TryShowReceiver answers false.
        if (found) {
            Log::Error("重复的 BottomRight receiver 配置: {0}", EnumName(type));
            return nullptr;
        }
        found = each;
    }
    return found;
}

CustomBottomRightReceiver& CustomBottomRightReceiverManager::MakeReceiver(
    ReceiverType type, CustomBottomRightReceiverBehaviour& behaviour) {
    SceneObject& object =
        SceneObject::Create(Format("BottomRight_{0}", EnumName(type)), &GetObject());
    Transform& place = object.GetTransform();
    // The new object takes its anchors, pivot, size and scale from the lower right root. This
    // comes before Initialize, which then sets its position.
    const Transform& sample = bottomRightRoot->GetTransform();
    place.SetAnchors(sample.GetAnchorMin(), sample.GetAnchorMax());
    place.SetPivot(sample.GetPivot());
    place.SetSizeDelta(sample.GetSizeDelta());
    place.SetScale(sample.GetScale());
    auto& receiver = object.Add<CustomBottomRightReceiver>();
    // No content is given, so the asset is requested by the Show that follows in TryShowReceiver.
    receiver.Initialize(*this, behaviour);
    receivers[type] = &receiver;
    return receiver;
}

void CustomBottomRightReceiverManager::HideReceiver(ReceiverType type) {
    const auto* receiver = receivers.Find(type);
    if (receiver && *receiver) (*receiver)->Hide();
}

void CustomBottomRightReceiverManager::HideAll() {
    // Unlike HideReceiver, this lets each receiver stay for the short time its plug-in asks for,
    // and drops the hits still pending.
    for (auto& [type, receiver] : receivers)
        if (receiver) receiver->HideAfterLastHit();
}

void CustomBottomRightReceiverManager::OnUpdate(float elapsedSeconds) {
    for (auto& [type, receiver] : receivers)
        if (receiver) receiver->Tick(elapsedSeconds);
}

Transform& CustomBottomRightReceiverManager::ResolveRef(int index,
                                                        const Ref<Transform>& usual) const {
    // With three entries in Refs, index 2 picks the last one; -1, 3 or an entry that is empty
    // gives the usual place.
    const auto place = static_cast<std::size_t>(index);
    return index >= 0 && place < Refs.size() && Refs[place] ? *Refs[place] : *usual;
}
