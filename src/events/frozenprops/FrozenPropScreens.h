// The two popups of a selected frozen prop.
#pragma once

#include <vector>

#include "merge/fronts/FrozenProps.h"
#include "ui/popups/Popup.h"

class PropIcon;
class Text;

// Offers to break the ice now, for the one energy that is left of it. Meanwhile it does not melt.
class FrozenPropInfoMenu : public Popup, public IFrozenPropForm {
public:
    Ref<PropIcon> propImage;
    Ref<Text> countdownText;
    Ref<DelayButton> breakButton, cancelButton;
    HAS_FIELDS

    void SetTargetPropLogic(PropLogic* frozen) override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;

private:
    void OnOpen(const Value& userData) override;
    void OnBreakButtonClicked();

    Ref<PropLogic> propLogicCache;  // none until the popup is shown
};

// Explains it: what it merges into, and how long it lasts. Its user data is the prop.
class FrozenPropDescMenu : public Popup {
public:
    std::vector<Ref<PropIcon>> propImageBeforeUpgrade;
    Ref<PropIcon> propImageAfterUpgrade;
    std::vector<Ref<Text>> countDownText;
    HAS_FIELDS

private:
    void OnOpen(const Value& userData) override;
};
