// On some weekdays a player without energy meets a ladder of offers, free or for diamonds, which are
// taken strictly in order. User data: true when the player has tapped the energy bar.
#pragma once

#include <vector>

#include "engine/scene/Component.h"
#include "rewards/RewardedAdOffer.h"
#include "ui/popups/Popup.h"

class DelayButton;
class ItemSlot;
class Particles;
class SceneObject;
class Skeleton;
class Text;
class Transform;
struct EndlessEnergyData;

// One rung.
class EndlessEnergyProp : public Component {
public:
    Ref<ItemSlot> reward;
    Ref<DelayButton> costDiaButton, freeButton;
    Ref<Text> diacostText;
    Ref<Skeleton> lockSkeleton;
    Ref<Transform> purchasedMarkTrans;
    Ref<Particles> purchasedMarkSE;
    Ref<SceneObject> bottomArrowObj;
    HAS_FIELDS

    // Hides itself when the table has no such rung.
    void ApplyInfo(int id, Action<EndlessEnergyProp&> clicked);
    void ShowLock(bool isOpen, bool skipAnim);
    void PlayClaimed();
    const EndlessEnergyData* GetRow() const { return dataCache; }

private:
    const EndlessEnergyData* dataCache = nullptr;
};

class EndlessEnergyMenu : public Popup {
public:
    std::vector<Ref<EndlessEnergyProp>> propList;  // from the top
    Ref<Transform> titleTransform;
    Ref<SceneObject> watchAdsProp;
    Ref<DelayButton> watchAdsButton;
    HAS_FIELDS

protected:
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;
    void OnTimeOver() override;

private:
    void InitEndlessProp();
    void OnRungClicked(EndlessEnergyProp& rung);
    bool Pay(int diamonds);
    void ClaimReward(EndlessEnergyProp& rung);
    void UnlockSecondPropAndRotate();
    void OnRewardAdEarned();

    std::vector<Vector2> places;  // of the rungs
    RewardedAdOffer ad;
    bool everClaimedSomeReward = false;
    bool fromEnergyBarClickCache = false;
};
