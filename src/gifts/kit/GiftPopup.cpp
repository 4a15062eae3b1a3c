/*
 * Runs a gift popup from its entrance to the claim, while derived classes supply the rewards, the
 * greeting and the giving. OnOpen hides all parts and fills the slots, and OnShowInit then starts
 * the figure. The figure's reward event sets off the effects and the content, and the button comes
 * last. Without a skeleton the content appears at once.
 */
#include "gifts/kit/GiftPopup.h"

#include "engine/draw/GroupAlpha.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Skeleton.h"
#include "framework/steps/HandOver.h"
#include "framework/steps/TaskComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/items/FillSlots.h"
#include "ui/widgets/items/ItemSlot.h"

FIELDS_OF_AFTER(GiftPopup, Popup, confirmButton, itemSlots, skeleton | MayBeMissing,
                colourStripParticle | MayBeMissing, firecrackParticle1 | MayBeMissing,
                firecrackParticle2 | MayBeMissing, contentCanvasGroup | MayBeMissing,
                skeletonIntroAnimationName, skeletonIdleAnimationName, skeletonRewardEventName)

namespace {
constexpr float FigureDelay = 0.5f, ColourStripSeconds = 2, ContentFadeSeconds = 0.5f;

// Accepts null, because several parts may be missing from a layout.
void Hide(const Component* part) {
    if (part) part->GetObject().SetActive(false);
}
}  // namespace

void GiftPopup::OnOpen(const Value&) {
    Hide(skeleton.Get());
    Hide(colourStripParticle.Get());
    Hide(firecrackParticle1.Get());
    Hide(firecrackParticle2.Get());
    Hide(contentCanvasGroup.Get());
    Hide(confirmButton.Get());
    Bind(confirmButton, &GiftPopup::OnClaimButtonClicked);

    // Kept until the claim, so the player gets the same list that the slots show.
    rewardList = Rewards();
    FillSlots(itemSlots, rewardList);
    WriteGreeting();
}

void GiftPopup::OnShowInit() {
    Popup::OnShowInit();
    if (!skeleton) return ShowContent(0);
    GameManager::Task->AddDelayTriggerTask(FigureDelay, On(Showing(), [this] { BringGift(); }));
}

void GiftPopup::BringGift() {
    skeleton->GetObject().SetActive(true);
    // With a skeleton, this event is the only way to the content and the button, so the intro clip
    // has to raise it under the configured name.
    skeleton->PlayClip(skeletonIntroAnimationName)
        .OnEvent(skeletonRewardEventName, On(Showing(), [this] { Celebrate(); }));
    skeleton->Queue(skeletonIdleAnimationName, true);
}

void GiftPopup::Celebrate() {
    if (colourStripParticle)
        colourStrips.Play(colourStripParticle->GetObject(), ColourStripSeconds);
    // The second firecracker follows the first by 0.05 seconds.
    FireAfter(0.1f, firecrackParticle1);
    FireAfter(0.15f, firecrackParticle2);
    ShowContent(ContentFadeSeconds);
}

void GiftPopup::FireAfter(float seconds, const Ref<Particles>& firecracker) {
    if (!firecracker) return;
    GameManager::Task->AddDelayTriggerTask(seconds, On(Showing(), [firecracker] {
                                               firecracker->GetObject().SetActive(true);
                                               firecracker->Play();
                                           }));
}

// With 0 the content is fully visible and the button comes at once. With 0.5 the content starts at
// alpha 0 and the button waits for the end of the fade, so it can't be pressed earlier. Without a
// content group there is nothing to fade, and only the button is shown.
void GiftPopup::ShowContent(float fadeSeconds) {
    const Action<> offerButton =
        On(Showing(), [this] { confirmButton->GetObject().SetActive(true); });
    if (!contentCanvasGroup) return offerButton();

    contentCanvasGroup->GetObject().SetActive(true);
    contentCanvasGroup->alpha = fadeSeconds > 0 ? 0 : 1;
    if (fadeSeconds <= 0) return offerButton();
    Showing().Own(Motion::Fade(*contentCanvasGroup, 1, fadeSeconds).OnComplete(offerButton));
}

// The queue's step ends when the rewards have landed, not when the popup has gone.
void GiftPopup::OnClaimButtonClicked() {
    if (!rewardList.empty()) {
        // Taken out before the popup hides, so that hiding no longer ends the queue's step; the
        // callback given to Claim does that instead.
        const HandOver waiting(onHideCompleteAction.Take());
        // The exchange empties the list, so a second click finds nothing to claim and only hides
        // the popup.
        Claim(std::exchange(rewardList, {}), Always([waiting] { waiting.Run(); }));
    }
    HideThisForm();
}

void GiftPopup::OnRelease() {
    colourStrips.Stop();
    // The slots were filled in OnOpen and are released here, before the base class releases the
    // popup itself.
    for (const auto& slot : itemSlots) slot->OnRelease();
    Popup::OnRelease();
}
