/*
 * Plays the popup of an activated battery as a chain of stages. The background fades in, the
 * battery clip plays and the energy appears, then the claim button comes and input is freed, and
 * closing sends the energy off in pieces. Each stage is started by a delay or by the end of a
 * clip, tied to the current showing. The form masks input from its opening until the button is
 * offered.
 */
#include "merge/ui/tools/BatteryActivatePanel.h"

#include "engine/base/Chance.h"
#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Image.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "framework/sound/SoundExtension.h"
#include "framework/steps/TaskComponent.h"
#include "merge/props/tools/ToolMenus.h"
#include "merge/props/views/collecting/CollectFlights.h"
#include "player/items/PendingItemPool.h"
#include "ui/BlackBgManager.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/effects/UIEasyAnim.h"
#include "ui/popups/Dusk.h"
#include "ui/widgets/items/UISingleItem.h"

FIELDS_OF_AFTER(BatteryActivatePanel, PopupMenuForm, claimBtn, claimBtnRoot, batterySkeleton,
                blackBg, energyPropSingleItem, energyPropCG)

void BatteryActivatePanel::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    claimBtn->OnInit(On(this, &BatteryActivatePanel::Close));
    const MergeItemData energy = MergeItemData::EnergyItemData(EnergyOfABattery);
    energyPropSingleItem->InitWithNoPlusNorx(energy);
    // The counter leaves it out until the pieces take over.
    constexpr float Longest = 600;
    const int held = PendingItemPool::Instance().AddTask(energy, Longest);
    // Tied to the end of the showing and not to Close, so the energy held back is let go even when
    // the form ends in another way. The action captures only the task's number and needs nothing
    // from the panel.
    Showing().AtEnd(Always([held] { PendingItemPool::Instance().ExecuteTask(held); }));
    PopupMenuForm::OnInit(group, ready, userData);
}

void BatteryActivatePanel::OnShowInit() {
    constexpr float Fade = 0.2f;
    PopupMenuForm::OnShowInit();
    // Not before whoever opens it has let go of the same reason.
    GameManager::Task->AddDelayTriggerTask(
        0, On(Showing(), [this] { Showing().Mask(GlobalMaskReason::OpenUIForm); }));
    // The later stages bring these in one by one, so a form that is shown again must start with
    // them hidden and the energy fully transparent.
    batterySkeleton->GetObject().SetActive(false);
    claimBtnRoot->GetObject().SetActive(false);
    energyPropCG->alpha = 0;
    blackBg->GetObject().SetActive(false);
    blackBg->OnShow(Fade, true, 1);
    GameManager::Task->AddDelayTriggerTask(Fade, On(Showing(), [this] { ShowBattery(); }));
}

void BatteryActivatePanel::ShowBattery() {
    SoundExtension::PlayAudio("SFX_UseBattery");
    batterySkeleton->SetSpeed(1.5f);
    batterySkeleton->GetObject().SetActive(true);
    batterySkeleton->PlayClip("show").OnComplete(On(Showing(), [this] { OfferClaim(); }));
    batterySkeleton->UpdateNow();
    // The energy is fully visible 1.5 seconds after the battery starts, which is 1.7 seconds after
    // OnShowInit with the background's fade.
    Showing().Own(Motion::Fade(*energyPropCG, 1, 0.6f).Delay(0.9f));
}

void BatteryActivatePanel::OfferClaim() {
    batterySkeleton->PlayClip("loop", true);
    UIEasyAnim::SetAppearanceScaleInAnim(*claimBtnRoot, 0, 0.4f, 0.2f, 0.3f);
    // Lifts the mask that OnShowInit set, so the reason must be the same. The extra half second
    // keeps taps out while the button scales in.
    GameManager::Task->AddDelayTriggerTask(
        0.5f, On(Showing(), [this] { Showing().Unmask(GlobalMaskReason::OpenUIForm); }));
}

void BatteryActivatePanel::Close() {
    constexpr float Spread = 0.08f, Interval = 0.14f;
    const IconFlight dip{.rest = 0.35f, .seconds = 0.5f, .arc = -0.25f, .ease = Ease::Linear};
    const Vector2 here = energyPropSingleItem->GetTransform().GetPosition();
    float delay = 0;
    // The pieces leave one after another from scattered points around the item: three shares would
    // start after 0, 0.14 and 0.28 seconds.
    for (const int share : CollectFlights::Shares(EnergyOfABattery)) {
        CollectFlights::FlyOne(MergeItemData::EnergyItemData(share),
                               here + Chance::InCircle() * Spread, dip, delay);
        delay += Interval;
    }
    // The darkness is read while the background is still shown, because the next line hides it
    // without a fade and Dusk::Leave continues from this value.
    const float dark = Dusk::DarknessOf(*blackBg->GetObject().Find<Image>());
    blackBg->OnHide(0);
    Dusk::Leave(dark);
    GameManager::UI->HideUIForm(this);
}

void BatteryActivatePanel::OnRelease() {
    energyPropSingleItem->OnRelease();
    PopupMenuForm::OnRelease();
}
