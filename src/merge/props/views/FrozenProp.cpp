/*
 * Runs a prop in ice: it counts down to the break time kept in the logic and, when that has
 * passed, takes the prop off the board in return for energy. Prop::EachFrame calls ExtraUpdate,
 * which starts BreakTheBubble; this hands Leave to the logic as what follows the shrinking.
 * inBreakBubbleAnim is set from the start of a break, so the countdown rests and no second break
 * begins, until OnCancelSold clears it.
 */
#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "framework/assets/pools/ObjectPoolComponent.h"
#include "framework/core/TimeUtil.h"
#include "framework/sound/SoundExtension.h"
#include "merge/board/MergeComponent.h"
#include "merge/fronts/FrozenProps.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropsManager.h"
#include "merge/props/views/DefaultProp.h"
#include "merge/props/views/collecting/CollectFlights.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/TutorialFront.h"

FIELDS_OF_AFTER(FrozenProp, DefaultProp, countDownText, iceImgObj)

void FrozenProp::ExtraUpdate() {
    if (!propLogic || inBreakBubbleAnim) return;
    const std::int64_t now = TimeUtil::GetRecentTimeStampInSeconds();
    const std::int64_t whole = FrozenProps::Get().GetBreakSeconds(propLogic->propId);
    // A reference, so the cap below is kept in the logic. With 60 seconds in all, now at 1000 and
    // an end of 1500, the end becomes 1060.
    std::int64_t& end = propLogic->frozenPropBreakTimestamp;
    if (whole > 0) end = std::min(end, now + whole);  // the clock may be set back
    const std::int64_t rest = end - now;
    countDownText->SetText(TimeUtil::TranslateDeltaTimeToString(std::max<std::int64_t>(rest, 0)));
    const PropsManager* input = PropsManager::Instance.Get();
    // A prop that may not break yet stays at zero on its text and is asked again next frame.
    if (rest <= 0 && !propLogic->tempCannotBreak && !propLogic->IsPetrified() && input &&
        input->isMainBoardPropsManager)
        BreakTheBubble();
}

// The picture beats within the ice.
void FrozenProp::OnSelected() {
    TutorialFront::Get().Finish(MergeGuideType::MergeGuide_53_0);
    BeginShow(0.8f);
    if (!body) return;
    // BeginShow stops motions of the prop's own object, not of its body, so an earlier beat is
    // ended here.
    Motion::Kill(*body);
    body->GetTransform().SetScale(1);
    Pulse(body->GetTransform(), {{0.7f, 0.1f}, {1.1f, 0.1667f}, {0.972f, 0.2f}, {1, 0.2667f}});
}

void FrozenProp::BreakIce() {
    iceImgObj->SetActive(false);
    countDownText->GetObject().SetActive(false);
    SceneObject* layer = PropsManager::EffectLayer();
    if (!layer) return;
    GameManager::ObjectPool->SpawnWithRecycle("Effect_Attachment_IceBreak", BorrowedEffect::Pool, 2,
                                              GetTransform().GetPosition(), layer);
}

void FrozenProp::BreakTheBubble() {
    if (!propLogic || std::exchange(inBreakBubbleAnim, true)) return;
    // Early means that something other than the countdown broke it; the record tells the two
    // apart.
    const bool isEarly =
        TimeUtil::GetRecentTimeStampInSeconds() < propLogic->frozenPropBreakTimestamp;
    FrozenProps::Get().Record(isEarly ? "Ice_Break" : "Ice_Disappear", propLogic->propId);
    if (propLogic->IsSelected()) {
        PropsManager::Instance->SetSelectedProp(nullptr);
        PropsManager::Instance->HideSelectedBox();
    }
    // FollowState does nothing in this state, so neither the idle wobble nor a glide gets into the
    // shrinking.
    StoreMovementState(PropMovementState::BreakBubbleAnim);
    SoundExtension::PlayAudio("SFX_StorageSlotBreak");
    countDownText->GetObject().SetActive(false);
    propLogic->ShrinkAway(On(this, &FrozenProp::Leave));
}

// Another board was opened before it had merged or broken: it is whole again.
void FrozenProp::OnCancelSold() {
    DefaultProp::OnCancelSold();
    if (body) body->SetActive(true);
    iceImgObj->SetActive(true);
    countDownText->GetObject().SetActive(true);
    if (std::exchange(inBreakBubbleAnim, false)) StoreMovementState(PropMovementState::Static);
}

// Something is left of it: one energy.
void FrozenProp::Leave() {
    // The logic may be gone by the time the shrinking ends; then nothing is paid.
    if (!propLogic) return;
    const MergeItemData energy = MergeItemData::EnergyItemData(1);
    GameManager::PlayerData->AddEnergy(energy.itemNum, PlayerDataComponent::EnergySource::Bubble);
    CollectFlights::FlyOne(energy, GetTransform().GetPosition(),
                           {.rest = 0.2f, .seconds = 0.4f, .ease = Ease::InOutSine});
    // Released after the flight has read the position, and before the map is saved.
    GameManager::Merge->ReleaseProp(propLogic.Get(), true);
    GameManager::Merge->SavePropDistributedMap();
}
