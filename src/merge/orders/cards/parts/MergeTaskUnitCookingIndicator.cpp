/*
 * Shows how the cooking of a target stands, and pops up a bubble when a material for it arrives or
 * goes into the instrument. Init finds the recipe and subscribes to both events;
 * UpdateCookingState then brings the latest count, which drives the marks and also helps to decide
 * whether a material is still wanted. Init begins with OnRelease, so one indicator can serve one
 * target after another.
 */
#include "merge/orders/cards/parts/MergeTaskUnitCookingIndicator.h"

#include "engine/base/Lists.h"
#include "engine/draw/Image.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"
#include "framework/events/EventComponent.h"
#include "merge/board/BoardEvents.h"
#include "merge/board/MergeComponent.h"
#include "merge/inventory/Production.h"
#include "merge/props/PropsManager.h"
#include "tables/cooking/DTMergeLevelGoodsCooking.h"
#include "tables/items/MergeItemData.h"
#include "tables/props/DTMergePropData.h"
#include "ui/widgets/Throb.h"

FIELDS_OF(MergeTaskUnitCookingIndicator, operatingMark, finishedMark, bubbleRoot, yellowBubble,
          greenBubble, materialImage)

namespace {
void Rest(Transform& part, bool isShown) {
    // The motion has to end first, or a running turn or throb would write over the pose set here.
    Motion::Kill(part);
    part.SetScale(1);
    part.SetRotation(0);
    part.GetObject().SetActive(isShown);
}
}  // namespace

void MergeTaskUnitCookingIndicator::Init(int targetPropID) {
    OnRelease();
    const MergePropData* prop = Production::FindProp(targetPropID);
    if (prop && Production::IsCooked(*prop)) cookingData = Production::FindRecipe(targetPropID);
    // Without a recipe the method ends before subscribing. The event handlers use cookingData
    // untested and rely on that.
    GetObject().SetActive(cookingData != nullptr);
    if (!cookingData) return;
    GameManager::Event->Subscribe<PropChangeEventArgs>(
        On(watching, [this](const PropChangeEventArgs& event) { OnPropChange(event); }));
    GameManager::Event->Subscribe<PropPutIntoInstrumentEventArgs>(
        On(watching,
           [this](const PropPutIntoInstrumentEventArgs& event) { OnPutIntoInstrument(event); }));
}

void MergeTaskUnitCookingIndicator::UpdateCookingState(const OrderTarget& now) {
    // The stored target is renewed on each call, but the marks are touched only when the cooking
    // state differs. Otherwise every new count would start the turning afresh.
    if (std::exchange(target, now).cooking != now.cooking) ShowState();
}

void MergeTaskUnitCookingIndicator::ShowState() {
    Rest(*operatingMark, target.cooking == CookingState::Cooking);
    Rest(*finishedMark, target.cooking == CookingState::Cooked);
    if (target.cooking == CookingState::Cooking)
        Motion::Rotate(*operatingMark, 360, 1, Turn::Full).Ease(Ease::Linear).Loops(-1);
    if (target.cooking == CookingState::Cooked) Throb(*finishedMark);
}

void MergeTaskUnitCookingIndicator::OnRelease() {
    // Goes before the clearing of cookingData, which the handlers read.
    watching.Retire();
    cookingData = nullptr;
    target = {};
    // The target has just been reset to CookingState::None, so this hides both marks.
    ShowState();
    Rest(*bubbleRoot, false);
    material.Release();
}

bool MergeTaskUnitCookingIndicator::IsWanted(int materialId) const {
    // IsEnough starts from the last count handed in and, if that falls short, asks the board, so a
    // dish already in the making needs no more material.
    return Contains(cookingData->MaterialIDList(), materialId) && !target.IsEnough();
}

void MergeTaskUnitCookingIndicator::OnPropChange(const PropChangeEventArgs& event) {
    const bool hasCome = event.propChangeType == PropChangeType::Generate ||
                         event.propChangeType == PropChangeType::CancelSell;
    PropsManager* input = PropsManager::Instance.Get();
    if (hasCome && GameManager::Merge->RecentType == MergeComponentType::MainBoard_1 && input &&
        IsWanted(event.PropID) && input->GetTargetPropIDTaskMatchingState_CanBe3(event.PropID))
        ShowBubble(event.PropID, true);
}

void MergeTaskUnitCookingIndicator::OnPutIntoInstrument(
    const PropPutIntoInstrumentEventArgs& event) {
    const MergePropData* instrument = Production::FindProp(event.InstrumentID);
    // The instrument must be of the series that the recipe names; the same material put into
    // another one shows nothing.
    if (instrument && instrument->Series == cookingData->instrumentType && IsWanted(event.PropID))
        ShowBubble(event.PropID, false);
}

void MergeTaskUnitCookingIndicator::ShowBubble(int materialId, bool isGreen) {
    SceneObject& bubble = bubbleRoot->GetObject();
    // A bubble on show is not interrupted. It takes 0.3 + 0.5 + 0.2 = 1 s, and a material that
    // comes in that time gets none.
    if (bubble.IsActiveSelf()) return;
    bubble.SetActive(true);
    greenBubble->SetActive(isGreen);
    yellowBubble->SetActive(!isGreen);
    material.Load(*materialImage, MergeItemData::FromSinglePropID(materialId), {}, false);
    bubbleRoot->SetScale(0);
    Sequence(*bubbleRoot)
        .Append(Motion::Scale(*bubbleRoot, 1, 0.3f).Ease(Ease::OutBack))
        .Wait(0.5f)
        .Append(Motion::Scale(*bubbleRoot, 0, 0.2f).Ease(Ease::InOutSine))
        .OnComplete(On(bubble, [&bubble] { bubble.SetActive(false); }));
}
