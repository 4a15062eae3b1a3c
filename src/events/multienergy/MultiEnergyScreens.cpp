/*
 * Fills the screens that announce and explain a lent multiplier. They ask the manager which
 * multiplier applies, show the matching picture out of each list and build text terms from the
 * number. The tutorial form wraps a tutorial component and hides itself through that component's
 * onClosed, so the callback has to be set before the tutorial can close.
 */
#include "events/multienergy/MultiEnergyScreens.h"

#include "engine/base/Format.h"
#include "engine/draw/Image.h"
#include "engine/motion/Skeleton.h"
#include "events/multienergy/MultiEnergyButton.h"
#include "events/multienergy/MultiEnergyManager.h"
#include "events/multienergy/MultiplierIndex.h"
#include "services/language/LocalizedText.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/Dusk.h"

FIELDS_OF_AFTER(MultiEnergyTempStartMenu, Popup, skinPacks, skeleton, descLocale, greatButton,
                fakeBtn)
FIELDS_OF_AFTER(MultiEnergyTutorial, ActivityTutorialBase, pic1, pic2, pic3, locale1, locale3)
FIELDS_OF_AFTER(MultiEnergyTutorialMenu, UIForm, tutorial)
FIELDS_OF(MultiEnergyShopTip, body, marks, infoButton)

namespace {
// These picture lists begin at multiplier 2, so 2, 4 and 8 are found at indices 0, 1 and 2.
constexpr int LowestLent = 2;
}

void MultiEnergyTempStartMenu::OnOpen(const Value&) {
    const MultiEnergyManager& manager = MultiEnergyManager::Instance();
    const int target = manager.GetTempMultiEnergyTarget();
    Bind(greatButton, &MultiEnergyTempStartMenu::OnCloseClicked);
    CountDownTo(manager.GetTempMultiEnergyEndTimestamp());
    ShowOnlyMultiplier(skinPacks, target, LowestLent);
    skeleton->SetSkin(Format("x{0}", target));
    // The clip is started, posed at once and frozen, so the popup holds the first pose of "show"
    // until OnShowInit lets it run and queues "idle" behind it.
    skeleton->PlayClip("show");
    skeleton->UpdateNow();
    skeleton->Freeze(true);
    // The term for 4 has no suffix, while a target of 2 gives "UI.TimeLimitedMultiEnergy.2".
    descLocale->SetTerm(target == 4 ? "UI.TimeLimitedMultiEnergy"
                                    : Format("UI.TimeLimitedMultiEnergy.{0}", target));
    fakeBtn->OnInit();
    // Pairs the OnInit above with a release when this showing ends. In between, OnUpdate passes
    // each frame on to the button.
    Showing().AtEnd(On(fakeBtn.Get(), &MultiEnergyButton::OnRelease));
}

void MultiEnergyTempStartMenu::OnShowInit() {
    Popup::OnShowInit();
    skeleton->Freeze(false);
    skeleton->Queue("idle");
}

void MultiEnergyTempStartMenu::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    Popup::OnUpdate(elapseSeconds, realElapseSeconds);
    fakeBtn->OnUpdate(elapseSeconds, realElapseSeconds);
}

void MultiEnergyTutorial::ShowFor(int multiplier) {
    for (const auto* pictures : {&pic1, &pic2, &pic3})
        ShowOnlyMultiplier(*pictures, multiplier, LowestLent);
    locale1->SetTerm(Format("UI.MultiEnergy.Tutorial.1.{0}x", multiplier));
    locale3->SetTerm(Format("UI.MultiEnergy.Tutorial.3.{0}x", multiplier));
    Show();
}

void MultiEnergyTutorialMenu::OnShow(const ShowAction& shown, const Value& userData) {
    tutorial->onClosed = On(Showing(), [this] {
        Dusk::Leave(Dusk::DarknessOf(*tutorial->backButton->GetObject().Find<Image>()));
        GameManager::UI->HideUIForm(this);
    });
    // A caller may name the multiplier in userData; without one, as from the shop tip, the
    // tutorial tells of the period's target.
    tutorial->ShowFor(userData.Or(MultiEnergyManager::Instance().GetTempMultiEnergyTarget()));
    UIForm::OnShow(shown, userData);
}

void MultiEnergyTutorialMenu::OnRelease() {
    tutorial->onClosed = nullptr;
    tutorial->OnRelease();
    UIForm::OnRelease();
}

void MultiEnergyShopTip::WhenEnabled() {
    // Without player data there is nothing to ask about the multiplier, so the layout stays as it
    // is.
    if (!body || !GameManager::PlayerData) return;
    const int lent = MultiEnergyFront::Get().GetMultiplierOfBoughtEnergy();
    // A result of 1 means that no multiplier comes with the purchase, and the tip hides.
    body->SetActive(lent > 1);
    ShowOnlyMultiplier(marks, lent, LowestLent);
    infoButton->OnInit(
        [] { GameManager::UI->ShowUIFormWithGlobalMask<MultiEnergyTutorialMenu>(); });
}
