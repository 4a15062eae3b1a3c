// Shows the energy of a battery that was tapped, and lets it fly to its counter. The player owns it
// already.
#pragma once

#include "ui/popups/PopupMenuForm.h"

class BlackBgManager;
class DelayButton;
class Skeleton;
class UISingleItem;

class BatteryActivatePanel : public PopupMenuForm, public ICustomOnEscapeBtnClicked {
public:
    Ref<DelayButton> claimBtn;
    Ref<Transform> claimBtnRoot;
    Ref<Skeleton> batterySkeleton;
    Ref<BlackBgManager> blackBg;
    Ref<UISingleItem> energyPropSingleItem;
    Ref<GroupAlpha> energyPropCG;
    HAS_FIELDS

    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
    void OnShowInit() override;
    void OnRelease() override;
    void OnEscapeBtnClicked() override { Close(); }
    void Close();

private:
    void ShowBattery();
    void OfferClaim();
};
