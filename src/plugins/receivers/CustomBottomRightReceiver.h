// A receiver that slides in at the bottom of the screen while something flies to it, and out again.
// CustomBottomRightReceiverManager makes them.
#pragma once

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "framework/assets/ResourceManager.h"
#include "ui/flights/IItemFlyReceiver.h"

class CustomBottomRightReceiverBehaviour;
class CustomBottomRightReceiverManager;
class Particles;

class CustomBottomRightReceiver : public Component, public IItemFlyReceiver {
public:
    static constexpr float HideTimeout = 2;  // seconds after the last icon was announced

    // Without content, the plug-in's asset is loaded when it is first shown.
    void Initialize(CustomBottomRightReceiverManager& owner,
                    CustomBottomRightReceiverBehaviour& contentBehaviour,
                    SceneObject* content = nullptr, Transform* iconTransform = nullptr,
                    Particles* effect = nullptr);
    void SetVisual(Transform* iconTransform, Particles* effect);

    // Called for each icon that is about to fly here.
    void Show();
    void Hide();
    void HideAfterLastHit();  // once its plug-in lets it go
    void Tick(float elapsedSeconds);
    void PlayPunch();
    void StopPunch();

    ::ReceiverType ReceiverType() const override;
    SceneObject& GetReceiverObject() override;
    Vector2 GetItemTargetPos(const MergeItemData& item) override;
    void OnFlyHit(const MergeItemData& item) override;
    void OnFlyEnd(const MergeItemData& item) override;
    void RegisterOnFlyEndCallback(Action<> callback) override;

    SceneObject* ContentObject() const { return content.Get(); }
    bool IsLoaded() const { return static_cast<bool>(content); }
    bool IsShowing() const { return isShowing; }
    int PendingHitCount() const { return pendingHitCount; }
    Transform& BottomRightNotShownRef() const;
    Transform& BottomRightShownRef() const;
    Transform& FlyTargetTransRef() const;

    void WhenDisabled() override;
    void WhenDestroyed() override;

private:
    void EnsureContentLoaded();
    void OnContentLoaded(SceneObject& loaded);
    void SlideTo(const Transform& place, float seconds, EaseCurve ease);

    Ref<CustomBottomRightReceiverManager> manager;
    Ref<CustomBottomRightReceiverBehaviour> behaviour;
    AssetHandle assetHandle;
    bool loading = false;
    bool initialized = false;
    float remainingTime = 0;
    int pendingHitCount = 0;
    Tween moveTween, punchTween;
    Ref<Transform> icon;
    Ref<Particles> hitEffect;
    Vector2 iconScale{1, 1};
    ActionList onFlyEnd;
    Ref<SceneObject> content;
    bool isShowing = false;
};
