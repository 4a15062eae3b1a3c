/*
 * Plays one floating label per call of ShowHint: it pops up, rises, fades and then hides its form.
 * ResetAll brings the label back to its starting state, both before a new hint and on release, so
 * a form that is used again carries nothing over.
 */
#include "events/multienergy/MultiEnergyWeakHintMenu.h"

#include "engine/base/Format.h"
#include "engine/draw/GroupAlpha.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Transform.h"
#include "events/multienergy/MultiplierIndex.h"
#include "services/language/LocalizedText.h"
#include "ui/GameUIComponent.h"

FIELDS_OF_AFTER(MultiEnergyWeakHintMenu, UIForm, root, rootCg, imgs, weakHintText, newStartPos,
                voffset, sizePercentage)

void MultiEnergyWeakHintMenu::ShowHint(int multiplier) {
    constexpr float Pop = 0.15f, Rise = 0.8f, RiseHeight = 80;
    ResetAll();
    SetHintText(Format("UI.MultiEnergy.Boost.WeakHint.{0}", multiplier));
    ShowOnlyMultiplier(imgs, multiplier);
    root->SetScale(0);
    root->GetObject().SetActive(true);
    // The rise joins the second scaling, so it runs from 0.15 to 0.95 seconds, and the form is
    // hidden at that same moment, Pop + Rise.
    Sequence(*root)
        .Append(Motion::Scale(*root, 1.1f, Pop))
        .Append(Motion::Scale(*root, 1, Pop))
        .Join(Motion::MoveLocalY(*root, newStartPos.y + RiseHeight, Rise))
        .Insert(Pop + 0.6f, Motion::Fade(*rootCg, 0, 0.3f))
        .InsertCall(Pop + Rise, On(Showing(), [this] { GameManager::UI->HideUIForm(this); }));
}

void MultiEnergyWeakHintMenu::SetHintText(const std::string& term) {
    // Parameters 0 and 1 hold the opening and closing tags, so a translation decides which of its
    // words are shifted and resized.
    weakHintText->SetParameterValue(
        "0", Format("<voffset={0}em><size={1}%>", voffset, sizePercentage), false);
    weakHintText->SetParameterValue("1", "</size></voffset>", false);
    weakHintText->SetTerm(term);
}

void MultiEnergyWeakHintMenu::ResetAll() {
    root->GetObject().SetActive(false);
    // Running motions are stopped before the values are reset, or they would go on changing them.
    Motion::Kill(root->GetObject());
    rootCg->alpha = 1;
    root->SetLocalPosition(newStartPos);
}

void MultiEnergyWeakHintMenu::OnRelease() {
    ResetAll();
    UIForm::OnRelease();
}
