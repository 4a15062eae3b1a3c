/*
 * Keeps the screen's darkness continuous when one dark layer gives way to another. A single Dusk
 * sits on the popup group's object and is found, or added, through Find. Darkness that loses its
 * owner goes onto a veil beneath the popups, which then fades; a background that comes up takes
 * over as much of it as it can show. Each handover goes through EndAll, which reads the present
 * darkness and clears veil and mask, so nothing is counted twice.
 */
#include "ui/popups/Dusk.h"

#include <algorithm>

#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Image.h"
#include "engine/frame/Clock.h"
#include "engine/scene/SceneObject.h"
#include "ui/GameUIComponent.h"
#include "ui/forms/UIGroup.h"
#include "ui/popups/PopupMenuForm.h"

namespace {
constexpr float FadeSeconds = 0.25f;
constexpr float Faint = 0.01f;

// What a background's picture takes of the light. See general.art.
float StrengthOf(const Image& background) {
    const PicturePtr& picture = background.GetPicture();
    if (!picture) return 1;
    if (picture->address.ends_with("[dim]")) return 0.62f;
    return picture->address.ends_with("[dim-deep]") ? 0.86f : 0;
}
}  // namespace

Dusk* Dusk::Find() {
    const UIGroup* popups =
        GameManager::UI ? GameManager::UI->GetUIGroup(UIFormType::PopupUI) : nullptr;
    return popups ? &popups->GetObject().FindOrAdd<Dusk>() : nullptr;
}

// The veil takes the popup group's own sibling index under the same parent, so it is drawn just
// beneath the popups. It starts transparent and lets touches through.
void Dusk::WhenCreated() {
    SceneObject& object = SceneObject::Create("dusk", GetObject().GetParent());
    object.SetSiblingIndex(GetObject().SiblingIndex());
    object.GetTransform().FillParent();
    veil = &object.Add<Image>();
    veil->SetColour(Colour::Hex(0x3e2618, 0));
    veil->takesTouches = false;
}

float Dusk::DarknessOf(const Image& background) {
    return background.GetAlpha() * StrengthOf(background);
}

// Both alphas must be read before the tweens are killed and the veil is cleared.
float Dusk::EndAll() {
    const bool isMasked = mask && maskFade.IsRunning();
    const float dark = std::max(veil->GetAlpha(), isMasked ? mask->GetAlpha() : 0);
    maskFade.Kill(true);
    Motion::Kill(*veil);
    veil->SetAlpha(0);
    return dark;
}

void Dusk::Spread(float darkness, float seconds) {
    veil->SetAlpha(darkness);
    Motion::Fade(*veil, 0, FadeSeconds).Delay(seconds).Ease(Ease::InQuad);
}

void Dusk::OfferToLatest() {
    if (rising && rising->IsActive() && rise.IsRunning()) Darken(rising.Get());
}

void Dusk::Leave(float darkness, float seconds) {
    Dusk* dusk = darkness < Faint ? nullptr : Find();
    if (!dusk) return;
    // The darker of the two counts, not their sum: 0.62 left while the veil is at 0.3 gives 0.62.
    dusk->Spread(std::max(darkness, dusk->EndAll()), seconds);
    dusk->OfferToLatest();
}

void Dusk::LeaveOf(const PopupMenuForm& popup, float seconds) {
    Image* background = popup.bgImage.Get();
    if (!background || !background->IsActive() || StrengthOf(*background) <= 0) return;
    // The alphas of all groups above dim the picture too: strength 0.62 at full alpha in a group
    // at 0.5 leaves 0.31.
    float seen = 1;
    for (const SceneObject* each = &background->GetObject(); each; each = each->GetParent())
        if (const auto* group = each->Find<GroupAlpha>()) seen *= group->alpha;
    background->SetEnabled(false);
    Leave(DarknessOf(*background) * seen, seconds);
}

void Dusk::Add(const Graphic& mask, Tween fade) {
    Dusk* dusk = Find();
    if (!dusk) return;
    dusk->mask = &mask;
    dusk->maskFade = std::move(fade);
    // While a hold lasts, the mask's darkness moves to the veil at once and stays there for the
    // remaining time.
    if (const double left = dusk->heldUntil - Clock::UnscaledTime(); left > 0)
        dusk->Spread(dusk->EndAll(), static_cast<float>(left));
    dusk->OfferToLatest();
}

void Dusk::Hold(float seconds) {
    if (Dusk* dusk = Find()) dusk->heldUntil = Clock::UnscaledTime() + seconds;
}

void Dusk::Darken(Image* background) {
    // Comes before the null check, so that without a background the veil still fades out what is
    // left.
    const float left = TakeOver(background);
    if (!background) return;
    Motion::Kill(*background);
    background->SetAlpha(std::max(background->GetAlpha(), left));
    const Tween rise = Motion::Fade(*background, 1, 0.2f);
    if (Dusk* dusk = Find()) {
        dusk->rising = background;
        dusk->rise = rise;
    }
}

float Dusk::TakeOver(const Image* background) {
    Dusk* dusk = Find();
    const float dark = dusk ? dusk->EndAll() : 0;
    if (dark < Faint) return 0;
    const float strength = background ? StrengthOf(*background) : 0;
    const float alpha = strength > 0 ? std::min(dark / strength, 1.0f) : 0;
    // Layers multiply the light they let through. Dark 0.8 on strength 0.62 gives alpha 1, and the
    // veil adds 1 - 0.2 / 0.38, about 0.47. Dark 0.5 gives alpha 0.81 and leaves nothing.
    const float rest = 1 - (1 - dark) / std::max(1 - alpha * strength, Faint);
    if (rest > Faint) dusk->Spread(rest, 0);
    return alpha;
}

void Dusk::AwaitAfter(const Component& popup) {
    if (Dusk* dusk = Find()) dusk->closing = &popup;
}

bool Dusk::IsAwaitedAfter(const Component& popup) {
    Dusk* dusk = Find();
    // Asking clears the note, whichever popup asks, so the answer is true at most once.
    return dusk && std::exchange(dusk->closing, nullptr) == &popup;
}
