/*
 * Shows the farm's building, its change from stage to stage and the bubble in which it speaks.
 * StatueUpgradeAnim1 plays the completion of a stage and ends by opening the store;
 * StatueUpgradeAnim2 brings on the next building while BuildingMask is held. The first skin slides
 * two backgrounds with a skeleton each, the third keeps that course with another bubble, and the
 * fifth swaps still images instead. The stage in Staged() has already moved on when
 * StatueUpgradeAnim1 runs.
 */
#include "events/farm/statues/FarmActivityStatue.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "engine/draw/Graphic.h"
#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Image.h"
#include "engine/motion/Ease.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/farm/FarmActivityModel.h"
#include "events/kit/scene/EventMainBoard.h"
#include "events/kit/scene/NewPropGenerator.h"
#include "framework/sound/SoundExtension.h"
#include "merge/props/PropsManager.h"
#include "player/fronts/TutorialFront.h"
#include "services/language/LocalizedText.h"

FIELDS_OF_AFTER(FarmActivityStatue, FarmActivityStatueBase, statueSpine, statueSpine2,
                backgroundTrans, background2Trans, backgroundRef, background2Ref, background3Ref,
                textBubbleTrans, textBubbleLocale)
FIELDS_OF_AFTER(FarmActivityStatueV3, FarmActivityStatue, normalTextBubbleBg, finalTextBubbleBg,
                textBubbleCanvasGroup, textBubbleFromRef, textBubbleTargetRef)
FIELDS_OF_AFTER(FarmActivityStatueV5, FarmActivityStatueV3, statueImgs, levelSwitchEffect,
                levelSwitchEffectDuration)

// ---- The first skin

void FarmActivityStatue::OnInit() {
    FarmActivityStatueBase::OnInit();
    // The bubble is hidden by its scale and not switched off, so showing it is just a tween up to
    // 1.
    textBubbleTrans->SetScale(0);
    StatueInit();
}

int FarmActivityStatue::PlaceInPass(int stage) const {
    // With 7 stages, stage 7 is place 0 again and stage 9 is place 2. The lower bound of 1
    // prevents a division by zero when there are no stages.
    return stage % std::max(Staged().StageCount(), 1);
}

void FarmActivityStatue::ShowBuilding(Skeleton& building, int stage) const {
    building.SetColour({});
    // Clips are numbered from 1, so place 0 plays "idle1".
    building.PlayClip(Format("idle{0}", PlaceInPass(stage) + 1), true);
}

void FarmActivityStatue::StatueInit() {
    ShowBuilding(*statueSpine, Staged().GetStage());
    backgroundTrans->SetPosition(backgroundRef->GetPosition());
    background2Trans->SetPosition(background2Ref->GetPosition());
}

// Tint and scale take separate targets because a skeleton is squeezed through its parent, while a
// still image is squeezed itself. The whole pulse lasts 0.12 s.
void FarmActivityStatue::Pulse(Graphic& picture, const Transform& body) {
    constexpr float Half = 0.06f;
    Sequence(picture)
        .Append(Motion::Tint(picture, {0.8f, 0.8f, 0.8f, 1}, Half))
        .Join(Motion::Scale(body, 0.98f, Half))
        .Append(Motion::Tint(picture, {}, Half))
        .Join(Motion::Scale(body, 1, Half));
}

void FarmActivityStatue::ClickStatue() {
    Pulse(*statueSpine, statueSpine->GetObject().GetParent()->GetTransform());
}

void FarmActivityStatue::Say(const std::string& what) {
    // `what` must start with its own dot, as in ".BuildComplete", since none is added between the
    // parts.
    textBubbleLocale->SetTerm("UI.Farm" + Event().CurrentSuffix() + what);
    ShowTextBubble();
}

void FarmActivityStatue::ShowTextBubble() {
    Showing().Own(Motion::Scale(*textBubbleTrans, 1, 0.3f).Ease(Ease::OutBack));
}

void FarmActivityStatue::HideTextBubble() {
    Showing().Own(Motion::Scale(*textBubbleTrans, 0, 0.3f).Ease(Ease::InBack));
}

void FarmActivityStatue::StatueUpgradeAnim1() {
    Say(".BuildComplete");
    After(0.8f, On(this, [this] {
              HideTextBubble();
              OpenStore();
          }));
}

void FarmActivityStatue::StatueUpgradeAnim2() {
    const int stage = Staged().GetStage();
    // The mask is lifted only in the last step of the sequence below, so a new step must not end
    // the sequence before that.
    Showing().Mask(BuildingMask);
    // The next building is dressed on the spare skeleton while that is still off its place.
    ShowBuilding(*statueSpine2, stage);
    // The steps add up to 1.5 + 0.3 + 0.9 + 0.3 = 3 s, the default GetAnim2Time of FarmStageBar.
    // Change one and the other has to follow.
    NewSequence()
        .Append(Motion::Move(*backgroundTrans, background3Ref->GetPosition(), 1.5f))
        .Join(Motion::Move(*background2Trans, backgroundRef->GetPosition(), 1.5f))
        .Wait(0.3f)
        .Call(On(this,
                 [=, this] {
                     // The building is the last of its pass when the stage after it wraps to place
                     // 0: with 7 stages that is stage 6, as 7 % 7 = 0.
                     Say(PlaceInPass(stage + 1) == 0 ? ".StartFinalBuilding" : ".StartBuilding");
                 }))
        .Wait(0.9f)
        .Call(On(this, &FarmActivityStatue::HideTextBubble))
        .Wait(0.3f)
        .Call(On(this, [this] {
            // After the swap `statueSpine` and `backgroundTrans` again mean the pair in view. Both
            // must be swapped together, and the pair that slid out is parked as the spare for the
            // next stage.
            std::swap(statueSpine, statueSpine2);
            std::swap(backgroundTrans, background2Trans);
            background2Trans->SetPosition(background2Ref->GetPosition());
            Showing().Unmask(BuildingMask);
        }));
}

// ---- The third skin

void FarmActivityStatueV3::ShowBubbleBackground(bool isFinal) {
    normalTextBubbleBg->SetActive(!isFinal);
    finalTextBubbleBg->SetActive(isFinal);
}

void FarmActivityStatueV3::StatueUpgradeAnim1() {
    // Chosen before the bubble opens. The "final" background marks a finished building here,
    // whichever stage of the pass it is.
    ShowBubbleBackground(true);
    FarmActivityStatue::StatueUpgradeAnim1();
}

void FarmActivityStatueV3::StatueUpgradeAnim2() {
    ShowBubbleBackground(false);
    FarmActivityStatue::StatueUpgradeAnim2();
}

void FarmActivityStatueV3::ShowTextBubble() {
    // Alpha hides the bubble while the scale jumps to 1, so it fades in at full size instead of
    // growing.
    textBubbleCanvasGroup->alpha = 0;
    textBubbleTrans->SetScale(1);
    NewSequence()
        .Append(Motion::Fade(*textBubbleCanvasGroup, 1, 0.2f))
        .Join(Motion::Move(*textBubbleTrans, textBubbleTargetRef->GetPosition(), 0.3f));
}

void FarmActivityStatueV3::HideTextBubble() {
    // The bubble stays readable for another 0.5 s after the call, slides back until 0.8 s and only
    // then drops to scale 0.
    NewSequence()
        .Insert(0.5f, Motion::Move(*textBubbleTrans, textBubbleFromRef->GetPosition(), 0.3f))
        .Insert(0.6f, Motion::Fade(*textBubbleCanvasGroup, 0, 0.2f))
        .Call(On(this, [this] { textBubbleTrans->SetScale(0); }));
}

// ---- The fifth skin

namespace {
constexpr float ShowNextImgDelay = 1.4f;
constexpr float BubbleHold = 0.5f;
}  // namespace

void FarmActivityStatueV5::StatueInit() {
    statueSpine->GetObject().SetActive(false);
    statueSpine2->GetObject().SetActive(false);
    levelSwitchEffect->GetObject().SetActive(false);
    // Image 0 stands for a building in progress, whatever the stage; image n shows the nth
    // completed building of the pass.
    ShowStatueImg(0);
}

void FarmActivityStatueV5::ShowStatueImg(int index) {
    // With no images `statueImg` is left as it was, which is why its users check it.
    if (statueImgs.empty()) return;
    // An index past the end shows the last image: with 4 images, index 6 gives image 3.
    statueImg = statueImgs[std::min(static_cast<std::size_t>(index), statueImgs.size() - 1)];
    for (const auto& image : statueImgs) image->GetObject().SetActive(image == statueImg);
}

void FarmActivityStatueV5::ClickStatue() {
    if (statueImg) Pulse(*statueImg, statueImg->GetTransform());
}

float FarmActivityStatueV5::PredictAutoPopStoredItemsTime() const {
    // The store opens only after the switch effect and the bubble, so both are added to the time
    // that FarmStageBar waits before the chest.
    return levelSwitchEffectDuration + BubbleHold +
           FarmActivityStatueV3::PredictAutoPopStoredItemsTime();
}

void FarmActivityStatueV5::StatueUpgradeAnim1() {
    // One is taken off because the stage has moved on: with 7 stages, stage 7 gives image 7 and
    // stage 8 gives image 1.
    const int completed = PlaceInPass(Staged().GetStage() - 1) + 1;
    Play(*levelSwitchEffect);
    SoundExtension::PlayAudio("SFX_SnowManSwitch");
    if (statueImg) statueImg->GetObject().SetActive(false);
    // If the effect lasts 2 s, the new image appears under it at 1.4 s, the effect goes off at 2 s
    // and the store opens at 2.5 s. The lower bound of 0 keeps the second wait from going negative
    // with a short effect.
    NewSequence()
        .Wait(ShowNextImgDelay)
        .Call(On(this, [=, this] { ShowStatueImg(completed); }))
        .Wait(std::max(levelSwitchEffectDuration - ShowNextImgDelay, 0.0f))
        .Call(On(this,
                 [this] {
                     levelSwitchEffect->GetObject().SetActive(false);
                     ShowBubbleBackground(true);
                     Say(".StartFinalBuilding");
                 }))
        .Wait(BubbleHold)
        .Call(On(this, [this] {
            HideTextBubble();
            OpenStore();
        }));
}

void FarmActivityStatueV5::AnnounceBuilding(Action<> announced) {
    ShowBubbleBackground(false);
    Say(".StartBuilding");
    // `announced` runs when the bubble begins to hide, not when it is gone.
    After(BubbleHold, On(this, [=, this] {
              HideTextBubble();
              announced();
          }));
}

void FarmActivityStatueV5::StatueUpgradeAnim2() {
    Showing().Mask(BuildingMask);
    ShowStatueImg(0);
    AnnounceBuilding(On(this, [this] { Showing().Unmask(BuildingMask); }));
}

void FarmActivityStatueV5::TryShowFirstStartBuilding() {
    FarmActivityModel& farm = FarmActivityModel::Instance();
    // The bubble gives way to the story and to tutorials. Returning here leaves the flag unset, so
    // a later call can try again.
    if (farm.GetStartBuildingBubblePoped() || !Board().IsStoryFinished() ||
        Board().TutorialIsOn() || TutorialFront::Get().HasCurrentStep())
        return;
    // Marked before the bubble opens, so a second call in the meantime does not announce it twice.
    farm.SetStartBuildingBubblePoped();
    AnnounceBuilding({});
}
