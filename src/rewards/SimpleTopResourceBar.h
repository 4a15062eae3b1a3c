// Counters above all screens, so that icons have somewhere to land when the screen that is open
// shows none. The upper part slides in when an icon needs it and out again a moment later;
// receivers at the lower corners come and go by themselves.
#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class CoinBarManager;
class CountUpBar;
class CustomBottomRightReceiverManager;
class DiamondBarManager;
class EnergyBar;

class SimpleTopResourceBar : public Component {
public:
    static constexpr float TOP_ROOT_EXIST_TIME = 3;

    Ref<Transform> topRoot, topRootNotShownRef, topRootShownRef;
    Ref<Transform> topRootOnTitleRef;  // taken instead when the shown place lies within its area
    Ref<EnergyBar> energyBar;
    Ref<CoinBarManager> coinBar;
    Ref<DiamondBarManager> diamondBar;
    Ref<CustomBottomRightReceiverManager> bottomReceivers;
    HAS_FIELDS

    void OnUpdate(float elapseSeconds, float realElapseSeconds);
    void ShowTopRewardRoot();
    void HideTopRewardRoot();

    // Fits the upper part to the screen, as the board's own counters are.
    void RefreshTopResourceLayout();
    // A size that is none, or the present one, changes nothing.
    bool ApplyTopResourceScale(float scale);

    void WhenStarted() override;

private:
    std::vector<CountUpBar*> Counters() const;
    Vector2 GetShownPlace() const;
    Vector2 topOriginalScale;
    float appliedTopLayoutScale = 0;
    float restTimeToHideTopRoot = 0;
    bool isTopRootShowing = false;
};
