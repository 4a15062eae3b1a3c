/*
 * Puts hearts, the rule highlight and tool charges straight onto scene objects. The hearts and the
 * tool button are rewritten whole on each Show, while the rule bar runs a looping tween on itself
 * that is killed before another starts. No heart count is stored: the active flags left by the
 * last Show tell which hearts were lost.
 */
#include "minigame/board/RazizudiStatusViews.h"

#include <cmath>
#include <numbers>

#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF(RazizudiHeartsView, lifeImg, heartLostParticle)
FIELDS_OF(RazizudiRuleBarView, highlight)
FIELDS_OF(RazizudiToolButtonView, button, numText, numRoot, plusMark)

namespace {
constexpr float HeartLostParticleHideDelay = 1.5f;
constexpr float HighlightPeriod = 0.6f, HighlightFloor = 0.4f;
constexpr int HighlightLoops = 2;
}  // namespace

void RazizudiHeartsView::Show(int hearts) {
    for (int slot = 0; slot < std::ssize(lifeImg); ++slot) {
        SceneObject& heart = *lifeImg[slot];
        // Reads the old flag before SetActive below overwrites it. Going from 3 hearts to 2, slot
        // 2 is still active here and bursts.
        if (slot >= hearts && heart.IsActiveSelf()) {
            heartLostParticle->GetTransform().SetPosition(heart.GetTransform().GetPosition());
            burst.Play(*heartLostParticle, HeartLostParticleHideDelay);
        }
        heart.SetActive(slot < hearts);
    }
}

void RazizudiRuleBarView::PlayHighlight(RazizudiRuleType rule) {
    StopHighlight();
    // Rule value 1 is panel 0, so a value of 0 gives -1 and lights nothing.
    const int panel = static_cast<int>(rule) - 1;
    if (panel < 0 || panel >= std::ssize(highlight)) return;
    const auto glow = On(this, [this, panel](float time) {
        const float swing = std::sin(std::numbers::pi_v<float> * time);
        highlight[panel]->alpha = HighlightFloor + (1 - HighlightFloor) * swing;
    });
    Motion::Number(*this, 0, 1, HighlightPeriod, glow)
        .Loops(HighlightLoops)
        .OnComplete(On(this, &RazizudiRuleBarView::StopHighlight));
}

void RazizudiRuleBarView::StopHighlight() {
    Motion::Kill(*this);
    for (const auto& each : highlight) each->alpha = 0;
}

void RazizudiToolButtonView::Show(int count, bool clicksAllowed, bool isUsable) {
    numText->SetText(std::to_string(count));
    numRoot->SetActive(count > 0);
    plusMark->SetActive(count < 1);
    // Without charges isUsable is ignored, so the button with the plus mark works whenever clicks
    // are allowed.
    button->interactable = clicksAllowed && (count < 1 || isUsable);
}
