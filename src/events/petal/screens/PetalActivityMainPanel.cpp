/*
 * Shows the petals of the round and, once it is full, opens its box. The claim button starts an
 * animation, at whose end the model draws the props; they are placed one by one and reported back,
 * and then the blossom panel takes over. Score, round and unsent props stay in the model, so the
 * panel holds no progress of its own and sets its looks afresh at each opening.
 */
#include "events/petal/screens/PetalActivityMainPanel.h"

#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Image.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/petal/PetalActivityModel.h"
#include "events/petal/screens/PetalOnCard.h"
#include "framework/events/EventComponent.h"
#include "framework/sound/SoundExtension.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/Square.h"
#include "merge/props/Prop.h"
#include "player/PlayerDataComponent.h"
#include "rewards/RewardManager.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/effects/loops/LoopingEffects.h"

FIELDS_OF_AFTER(PetalActivityMainPanel, Popup, progressBarMask, barRefs, shadows, recipes, okButton,
                claimButton, unfinishedCG, finishedCG, uiCG, blackBG, boxTransform, boxShakeRoot,
                boxParticle, boxTransformOriginalRef, boxTransformTargetRef, boxBreatheEffect,
                claimBreatheEffect)

namespace {
using Panel = PetalActivityMainPanel;
constexpr float ShakeSeconds = 0.75f, SecondsPerProp = 0.1f;

PetalActivityModel& Model() {
    return PetalActivityModel::Instance();
}

// Placing props needs the main board to be the recent one and its squares to exist; the square at
// 0, 0 is the sample for the rest.
bool IsMainBoardLive() {
    return GameManager::Merge->RecentType == MergeComponentType::MainBoard_1 &&
           GameManager::Merge->GetSquare(0, 0);
}
}  // namespace

// A run whose time is over can still be looked at, and its full box opened, until the run is
// closed.
bool PetalActivityMainPanel::CanOpen() {
    return Model().IsHeld();
}

void PetalActivityMainPanel::OnOpen(const Value&) {
    Bind(okButton, &Panel::OnCloseClicked);
    Bind(claimButton, &Panel::OpenBox);
    CountDownTo(Model().GetEndTime());
    ResetLooks();
    ShowPetals(Model().GetScore());
    if (Model().IsRoundFull()) ShowFullRound();
}

// Both loops are ended here whatever the score was, since OpenBox ends only that of the box.
void PetalActivityMainPanel::OnRelease() {
    boxBreatheEffect->EndBreatheImmediate();
    claimBreatheEffect->EndBreatheImmediate();
    Popup::OnRelease();
}

// Opening a box leaves the panel faded and the box moved and shrunk to nothing, so these values
// are put back before another showing.
void PetalActivityMainPanel::ResetLooks() {
    uiCG->alpha = unfinishedCG->alpha = 1;
    finishedCG->alpha = 0;
    blackBG->SetAlpha(0.9f);
    boxParticle->SetScale(0);
    boxTransform->SetPosition(boxTransformOriginalRef->GetPosition());
    boxTransform->SetScale(1);
}

void PetalActivityMainPanel::ShowPetals(int score) {
    const bool isFull = Model().IsRoundFull();
    claimButton->GetObject().SetActive(isFull);
    okButton->GetObject().SetActive(!isFull);
    // With 3 petals, slots 0 to 2 show as filled, 3 and 4 as empty, and the bar grows to the size
    // of barRefs[2].
    for (int i = 0; const auto& empty : shadows) empty->SetActive(i++ >= score);
    for (int i = 0; const auto& filled : recipes) filled->SetActive(i++ < score);
    progressBarMask->SetWidth(0);
    // A score of 0 has no bar size: the index would be -1, and at() would throw.
    if (score == 0) return;
    Showing().Own(
        Motion::Resize(*progressBarMask, barRefs.at(score - 1)->GetSize(), isFull ? 0.5f : 0.25f)
            .Delay(0.2f));
}

void PetalActivityMainPanel::ShowFullRound() {
    boxParticle->SetScale(0.4f);
    boxBreatheEffect->StartBreathe();
    claimBreatheEffect->StartBreathe();
    Showing().Own(Sequence(*this)
                      .Append(Motion::Scale(*boxParticle, 1, 0.5f))
                      .Insert(0.6f, Motion::Fade(*unfinishedCG, 0, 0.5f))
                      .Insert(1, Motion::Fade(*finishedCG, 1, 0.3f)));
}

void PetalActivityMainPanel::OpenBox() {
    // Without the board or a config row the panel just closes. The model is not touched, so the
    // round stays full.
    if (!IsMainBoardLive() || !Model().GetCurrentCongfig()) return HideThisForm();
    Showing().Mask(GlobalMaskReason::PetalActivityRewardDistribute);
    boxBreatheEffect->EndBreatheImmediate();
    Showing().Own(
        Sequence(*this)
            .Append(Motion::ShakeLocal(*boxShakeRoot, {4, 1}, ShakeSeconds, 25, false))
            .Join(Motion::Move(*boxTransform, boxTransformTargetRef->GetPosition(), 0.55f))
            .Join(Motion::Scale(*boxTransform, 1.5f, 0.4f).Ease(Ease::Linear))
            .Join(Motion::Fade(*uiCG, 0, 0.4f))
            .Join(Motion::Fade(*blackBG, 0, 0.4f))
            .OnComplete(On(this, &Panel::EmptyBox)));
}

void PetalActivityMainPanel::EmptyBox() {
    SoundExtension::PlayAudio("SFX_shopBuySuccess");
    Sequence emptying(*this);
    // The model is asked once, before the first step: it draws the box and starts the next round,
    // and the props count as unsent. They come out 0.1 seconds apart, so with three of them the
    // box starts to shrink at 0.3.
    for (int propId : Model().OpenBox())
        emptying.Call(On(this, [=, this] { PlaceProp(propId); })).Wait(SecondsPerProp);
    emptying.Append(Motion::Scale(*boxTransform, 0.4f, 0.4f).Ease(Ease::InBack))
        .Call(On(this, [this] { boxTransform->SetScale(0); }))
        .Wait(0.5f)
        .OnComplete(On(this, &Panel::ShowNextRound));
    Showing().Own(emptying);
}

void PetalActivityMainPanel::PlaceProp(int propId) {
    SoundExtension::PlayAudio("SFX_Click");
    const Vector2 box = boxTransform->GetPosition();
    if (Square* square = GameManager::Merge->GetRandomEmptySquare()) {
        GameManager::Merge->GenerateProp(
            {.propId = propId,
             .square = square,
             .position = box,
             .movementState = PropMovementState::NewBouncing,
             .onSpawnPropComplete = [](Prop& prop) { prop.ShowPropTrailEffect(); }});
    } else {
        // On a full board the prop is handed over before its flight starts, so having it does not
        // depend on the flight.
        GameManager::PlayerData->AddExtraAdditionalPropID(propId);
        RewardManager::Instance().SimpleFlyMergePropToAdditionalPropUnit(
            propId, box, "MainBoard", 0, "OnlyImageFlyRewardWithTrail");
    }
    // The prop counts as sent once either branch has handed it over. If the panel goes away
    // midway, those not yet placed are still listed as unsent.
    Model().RecordRewardSent(propId);
}

void PetalActivityMainPanel::ShowNextRound() {
    // The model is already in the next round, so the entrance redraws its progress from the new
    // score.
    GameManager::Event->Fire(CommonEventType::PetalActivityRewardGet);
    GameManager::UI->HideUIForm(this);
    if (!Model().ActivityActive()) return;  // the last box: no blossoms follow
    GameManager::UI->ShowUIFormWithGlobalMask(Model().Skinned("PetalActivityAnimPanel"), {},
                                              [] { PetalOnCard::RefreshAll(); });
}
