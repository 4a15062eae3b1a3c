/*
 * Shows a closed or an open gate according to GateStages and, once it is open, answers a tap with
 * a confirm popup. Initialize loads the open picture after the base class's own setup and makes
 * the prop immovable. RefreshGateOpenEffect reads the state only when it is called, so a change
 * shows after the next call.
 */
#include "merge/props/views/special/GateProp.h"

#include "engine/draw/Image.h"
#include "engine/scene/SceneObject.h"
#include "merge/fronts/GateStages.h"
#include "merge/props/PropLogic.h"
#include "tables/props/DTMergePropData.h"
#include "ui/GameUIComponent.h"
#include "ui/popups/FormChain.h"
#include "ui/popups/GeneralConfirmPopup.h"

FIELDS_OF_AFTER(GateProp, DefaultProp, image_Open, gateClosed, gateOpen, vortextEffect)

void GateProp::Initialize(PropLogic& logic) {
    DefaultProp::Initialize(logic);
    const MergePropData& row = *logic.propData;
    // An atlas A and an asset Gate give A[Gate_2].
    LoadPicture(openPicture, *image_Open, Format("{0}[{1}_2]", row.GetAtlasName(), row.AssetName));
    logic.SetImmovable(true);
    RefreshGateOpenEffect();
}

void GateProp::OnRelease() {
    openPicture.Release();
    DefaultProp::OnRelease();
}

void GateProp::RefreshGateOpenEffect() {
    const bool isOpen = GateStages::Get().RecentStageGateUnlocked();
    gateClosed->SetActive(!isOpen);
    gateOpen->SetActive(isOpen);
    vortextEffect->SetActive(isOpen);
}

bool GateProp::OnClick() {
    if (!GateStages::Get().RecentStageGateUnlocked()) return false;
    GateStages::Get().OnOpenGateTapped();
    const auto ask = [this](GeneralConfirmPopup& popup) {
        popup.SetInfo("GateboardActivity.NewStage.Title", "GateboardActivity.NewStage.Content",
                      [] { GateStages::Get().AnimateVortexProp(); });
        popup.isNextDark = true;
        FormChain::CloseWithScreenOf(*this, popup);
    };
    // OnClick returns true once the popup is asked for, without waiting for the player's answer.
    GameManager::UI->ShowUIFormWithGlobalMask<GeneralConfirmPopup>(On(this, ask));
    return true;
}
