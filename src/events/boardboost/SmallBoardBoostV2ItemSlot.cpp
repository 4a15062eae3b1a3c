/*
 * Draws one level of the boost by comparing its own step with the last step the model counts as
 * shown. OnInit fixes the step and its picture; after that Refresh can be called whenever the
 * shown step changes. OnRelease ends the floating.
 */
#include "events/boardboost/SmallBoardBoostV2ItemSlot.h"

#include "engine/base/Chance.h"
#include "engine/draw/Text.h"
#include "engine/motion/Particles.h"
#include "engine/scene/SceneObject.h"
#include "events/boardboost/SmallBoardBoostV2Model.h"
#include "merge/ui/PropIcon.h"
#include "ui/flights/receivers/PunchGate.h"

FIELDS_OF_AFTER(SmallBoardBoostV2ItemSlot, BoostPropPicture, bgUnfinished, bgCurrent, bgFinished,
                lvText, portraitRef, bgParticle, changeParticle, useBgParticle)

namespace {
constexpr float FloatHeight = 15;
constexpr float FloatDuration = 1.5f;
constexpr float AlphaAhead = 0.6f;
const Colour CurrentLevelColour = Colour::Hex(0xB56B38);
const Colour OtherLevelColour = Colour::Hex(0x9A56D8);
}  // namespace

void SmallBoardBoostV2ItemSlot::OnInit(int step) {
    index = step;
    const auto* config = SmallBoardBoostV2Model::Instance().GetCurrConfig();
    if (!config) return;
    const int level = config->triggerLevel + step;
    ShowProp(config->PropOfLevel(level));
    Refresh();
    if (useBgParticle) StartFloating();
    HideEffect(changeParticle.Get());
    // With trigger level 5, step 0 reads Lv5 and step 2 reads Lv7.
    lvText->SetText("Lv" + std::to_string(level));
}

void SmallBoardBoostV2ItemSlot::StartFloating() {
    // An earlier float has to end first, because its OnKilled puts the slot back home. Otherwise a
    // second OnInit would take a position in mid-float as home and the slot would drift.
    floatTween.Kill();
    const Vector2 home = GetTransform().GetLocalPosition();
    GetTransform().SetLocalPosition({home.x, home.y - FloatHeight / 2});
    const float seconds = FloatDuration + Chance::Range(0.f, 0.2f);
    // It swings between 7.5 below and 7.5 above home without end; the random length and delay keep
    // neighbouring slots out of step.
    floatTween = Motion::MoveLocalY(*this, home.y + FloatHeight / 2, seconds)
                     .Delay(Chance::Range(0.f, 0.3f))
                     .Ease(Ease::InOutSine)
                     .Loops(-1, Loop::Yoyo)
                     .OnKilled(On(this, [=, this] { GetTransform().SetLocalPosition(home); }));
}

void SmallBoardBoostV2ItemSlot::Refresh() {
    // Exactly one of the three backgrounds is on. With step 1 shown, slot 0 is finished, slot 1
    // current and slot 2 still ahead and half transparent.
    const int shown = SmallBoardBoostV2Model::Instance().GetLastStepShown();
    bgUnfinished->SetActive(shown < index);
    bgCurrent->SetActive(shown == index);
    bgFinished->SetActive(shown > index);
    bgParticle->SetActive(shown == index && useBgParticle);
    lvText->SetColour(shown == index ? CurrentLevelColour : OtherLevelColour);
    targetImage->SetAlpha(shown < index ? AlphaAhead : 1);
}

void SmallBoardBoostV2ItemSlot::PlayChangeParticle() {
    PlayEffect(changeParticle.Get());
}

void SmallBoardBoostV2ItemSlot::OnRelease() {
    floatTween.Kill();
}
