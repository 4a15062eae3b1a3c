// Base of the popups: a panel that jumps in before a dimmed background. While another popup lies on
// top it is out of sight.
//
// A popup's layout is its panel; the background around it is made here:
//
//   <PiggyBankPopUp size="900 1180" style="panel" title="UI.PiggyBank.Title"> ...
//
// A layout that names a node "cachedTransform" is taken as it stands, and brings its own
// background.
#pragma once

#include "engine/draw/Image.h"
#include "engine/scene/Transform.h"
#include "ui/forms/UIForm.h"

class GroupAlpha;

class PopupMenuForm : public UIForm {
public:
    Ref<Transform> cachedTransform;  // the panel
    Ref<Image> bgImage;              // what dims the screen behind it
    bool hideWhenCovered = true;
    bool playPopUpSE = true;
    bool playPopUpAnim = true;
    FIELDS_AFTER(PopupMenuForm, UIForm, cachedTransform | MayBeMissing, bgImage | MayBeMissing,
                 hideWhenCovered, playPopUpSE, playPopUpAnim)

    // Closes the popup: the panel goes, the background fades. A call while it closes is dropped.
    virtual void HideThisForm(const Action<>& closed = {});
    // The panel stands.
    virtual void OnPopUpAnimCompleted() {}

    void WhenCreated() override;
    void Clear() override;
    void OnShow(const ShowAction& shown, const Value& userData) override;
    void OnHide(const Action<>& hidden, const Value& userData) override;
    void OnCover() override;
    void OnReveal() override;
    void FinishHiding() override;

private:
    void MakeBackground();
    void PlayEntrance();
    // Ends the fade and gives the popup its usual look.
    void Restore();

    MaskToken closingMask;
    Action<> closedAction;  // waits for the end of the fade
    bool isHiding = false;
};
