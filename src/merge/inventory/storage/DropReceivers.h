// The two buttons over which props travel between the main board and the storage.
#pragma once

#include "engine/motion/Tween.h"
#include "merge/props/PropsManager.h"
#include "ui/flights/IItemFlyReceiver.h"

class MergeStorageProp;
class Particles;

// The main board's storage button: what is dropped on it is put away. Speed-up cards land here too.
class StorageButtonDropReceiver : public CustomPropReceiver, public IItemFlyReceiver {
public:
    Ref<Transform> animScaleRoot;  // grows while a prop is held over it
    Ref<SceneObject> hoverImage, normalImage;
    Ref<Particles> flyEndParticle, hoverParticle;
    HAS_FIELDS

    void OnInit();
    void OnRelease();
    void WhenDisabled() override;

    bool Takes(const PropLogic& prop) const override;
    Square* OnPutOn(PropLogic& dropped) override;
    // False when there is no room for it, or it is being unlocked.
    bool TryStoreProp(PropLogic& prop);
    void OnHoverEnter() override { SetHover(true); }
    void OnHoverExit() override { SetHover(false); }
    void ShowPutIntoAnim();
    void ShowHintAnim() override;
    void StopHintAnim() override;

    ::ReceiverType ReceiverType() const override { return ::ReceiverType::AccelerateItem; }
    SceneObject& GetReceiverObject() override { return GetObject(); }
    Vector2 GetItemTargetPos(const MergeItemData& item) override;
    void OnFlyEnd(const MergeItemData&) override { ShowPutIntoAnim(); }

private:
    void SetHover(bool on);

    bool isInHover = false;
    Tween animSequence;  // of the hint
};

// The storage's button that leads back: what is dropped on it goes onto the main board.
class StorageMenuBoardButtonDropReceiver : public Component {
public:
    void OnPutOn(MergeStorageProp& dropped);
    void SetHover(bool on);
    void ShowButtonAnim();

private:
    bool isInHover = false;
};
